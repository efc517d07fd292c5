#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <vector>

#include "platform/render/Pixels.h"

namespace platform {

// Keeps on disk what has been drawn, so that the next start only reads it. Pictures are found by what they
// were drawn from, so a changed one is simply not there. `find` may be called from any thread.
class PictureCache {
public:
    // Without a file nothing is kept. One that grew too large or is damaged begins anew.
    explicit PictureCache(const std::filesystem::path& file);
    ~PictureCache();

    static std::uint64_t key(std::string_view source, int width, int height);

    std::optional<Pixels> find(std::uint64_t key) const;

    struct Drawn {
        std::uint64_t key;
        Pixels pixels;
    };
    void add(std::vector<Drawn> pictures);  // written while the program goes on

private:
    struct Head {
        std::uint64_t key;
        std::int32_t width, height;
        std::uint64_t mark;  // tells a whole record from rubbish
    };

    int _file = -1;
    std::unordered_map<std::uint64_t, std::int64_t> _places;  // of the heads
    std::jthread _writer;
};

}  // namespace platform
