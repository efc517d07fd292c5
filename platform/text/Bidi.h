#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {

// A stretch of a text that reads in one direction, in bytes.
struct TextRun {
    std::uint32_t begin = 0, end = 0;
    bool rightToLeft = false;

    bool operator==(const TextRun&) const = default;
};

// The Unicode bidirectional algorithm (by FriBidi): the directions within a paragraph. Lines are broken in the order of
// the letters, and each line then asks for its runs in the order in which they stand on the screen.
class Bidi {
public:
    // The first letter that has a direction decides how the whole paragraph reads. Drawing what another
    // direction needs is costly, so a paragraph without such letters is told apart fast.
    explicit Bidi(std::string_view paragraph);

    // Whether lines begin at the right.
    bool rightToLeft() const { return _base & 1; }

    // The runs of a line from left to right. The letters of a run keep their order: shaping turns them.
    void line(std::uint32_t begin, std::uint32_t end, std::vector<TextRun>& runs) const;

private:
    std::int8_t _base = 0;
    std::vector<std::int8_t> _levels;  // of every byte; none where everything reads from left to right
    std::string_view _text;
};

}  // namespace platform
