#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace platform {

// A line of text while somebody types it: the cursor and what is selected between it and `mark`, both in bytes.
// Letters with all their accents are one step.
class TextEdit {
public:
    std::size_t longest = 0;  // in letters; 0 for any length

    const std::string& text() const { return _text; }
    void setText(std::string_view text);  // the cursor goes to its end

    std::size_t cursor() const { return _cursor; }
    std::size_t selectionBegin() const { return std::min(_cursor, _mark); }
    std::size_t selectionEnd() const { return std::max(_cursor, _mark); }
    std::string_view selected() const;

    // Each of them says whether the text is another one now.
    bool insert(std::string_view text);  // replaces what is selected
    bool erase(int direction, bool word = false);

    enum class Select { Nothing, Extend };
    void step(int direction, bool word, Select select);  // -1 towards the beginning, 1 towards the end
    void moveTo(std::size_t place, Select select);
    void selectAll();
    void selectWord(std::size_t place);

private:
    std::string clean(std::string_view text, std::size_t room) const;
    std::size_t from(std::size_t place, int direction, bool word) const;

    std::string _text;
    std::size_t _cursor = 0;
    std::size_t _mark = 0;
};

}  // namespace platform
