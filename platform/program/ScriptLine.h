#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The words of one line of a script, taken one after the other. A word with blanks stands in double quotes, where
// \" is a quote and \n a line break; outside of them # begins a comment. Whatever doesn't fit throws
// std::invalid_argument with a message for the script's author.
class ScriptLine {
public:
    explicit ScriptLine(std::string_view text);

    bool isAtEnd() const { return _next == _words.size(); }
    bool has(std::string_view keyword);       // takes it if it stands next, without quotes
    void need(std::string_view keyword);      // it has to
    std::string take(std::string_view what);  // `what` names the word in the message if it is missing
    double number();
    // A number, or a percentage of `whole`. Absent, and nothing is taken, when something else stands next.
    std::optional<float> length(float whole);
    void end() const;  // nothing may be left

private:
    struct Word {
        std::string text;
        bool isQuoted = false;
    };

    std::vector<Word> _words;
    std::size_t _next = 0;
};

}  // namespace platform
