#pragma once

#include <chrono>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace framework {

// The value for a placeholder (a gap): a text, a whole number, a time. Texts aren't copied.
class FormatValue {
public:
    FormatValue(std::string_view text) : _value(text) {}
    FormatValue(const std::string& text) : _value(std::string_view(text)) {}
    FormatValue(const char* text) : _value(std::string_view(text)) {}
    FormatValue(std::integral auto number) : _value(std::int64_t(number)) {}
    FormatValue(std::chrono::seconds time) : _value(time) {}

    // False, and nothing written, for a form that this value doesn't have.
    bool write(std::string& out, std::string_view form) const;

private:
    std::variant<std::string_view, std::int64_t, std::chrono::seconds> _value;
};

// String formatting. Fills the placeholders of a pattern: "Level {0}", "{0}:{1:00}", "{0:HH:mm:ss}". Patterns come from
// downloaded tables, so a gap that makes no sense stays as it stands and does no harm.
//
// Numbers have the forms "00" and "D2" (at least so many digits) and "n0" (12,345). A time is written by
// HH, mm and ss, or H, m and s without a leading zero. Doubled braces are braces.
std::string format(std::string_view pattern, std::initializer_list<FormatValue> values);

// A flag as the log writes it.
constexpr const char* flagText(bool flag) { return flag ? "True" : "False"; }

}  // namespace framework
