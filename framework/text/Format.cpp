#include "framework/text/Format.h"

#include <algorithm>
#include <optional>

#include "framework/text/CustomConverters.h"
#include "platform/data/Number.h"

namespace framework {

namespace {

constexpr std::size_t mostDigits = 32;

std::string padded(std::int64_t number, std::size_t digits) {
    std::string text = std::to_string(number);
    std::size_t sign = number < 0;
    if (text.size() - sign < digits) text.insert(sign, digits + sign - text.size(), '0');
    return text;
}

// How many digits a form wants at least: 3 for "000" and for "D3". Absent for any other form.
std::optional<std::size_t> digitsOf(std::string_view form) {
    std::size_t digits = form.size();
    if (form.starts_with('D') || form.starts_with('d')) {
        const auto number = platform::parseNumber<std::size_t>(form.substr(1));
        if (!number) return std::nullopt;
        digits = *number;
    } else if (form.find_first_not_of('0') != form.npos) {
        return std::nullopt;
    }
    return digits <= mostDigits ? std::optional(digits) : std::nullopt;
}

void writeTime(std::string& out, std::chrono::seconds time, std::string_view form) {
    if (form.empty()) form = "HH:mm:ss";
    std::chrono::hh_mm_ss parts(time);
    for (std::size_t at = 0; at < form.size();) {
        char letter = form[at];
        std::size_t end = std::min(form.find_first_not_of(letter, at), form.size());
        std::size_t digits = std::min<std::size_t>(end - at, 2);
        switch (letter) {
            case 'H': out += padded(parts.hours().count() % 24, digits); break;
            case 'm': out += padded(parts.minutes().count(), digits); break;
            case 's': out += padded(parts.seconds().count(), digits); break;
            default: out += form.substr(at, end - at);
        }
        at = end;
    }
}

// Fills a gap such as "0" or "1:00". Writes nothing and says so where that makes no sense.
bool fill(std::string& out, std::string_view gap, std::initializer_list<FormatValue> values) {
    const std::size_t colon = std::min(gap.find(':'), gap.size());
    const auto index = platform::parseNumber<std::size_t>(gap.substr(0, colon));
    const std::string_view form = gap.substr(std::min(colon + 1, gap.size()));
    return index && *index < values.size() && values.begin()[*index].write(out, form);
}

}  // namespace

bool FormatValue::write(std::string& out, std::string_view form) const {
    if (auto text = std::get_if<std::string_view>(&_value)) {
        if (form.empty()) out += *text;
        return form.empty();
    }
    if (auto time = std::get_if<std::chrono::seconds>(&_value)) {
        writeTime(out, *time, form);
        return true;
    }
    std::int64_t number = std::get<std::int64_t>(_value);
    if (form == "n0" || form == "N0") {
        out += CustomConverters::scoreToString(number);
        return true;
    }
    std::optional<std::size_t> digits = digitsOf(form);
    if (digits) out += padded(number, *digits);
    return digits.has_value();
}

std::string format(std::string_view pattern, std::initializer_list<FormatValue> values) {
    std::string out;
    for (std::size_t at = 0; at < pattern.size(); ++at) {
        const char letter = pattern[at];
        if (letter == '{') {
            const std::size_t end = pattern.find('}', at);
            if (end != pattern.npos && fill(out, pattern.substr(at + 1, end - at - 1), values)) {
                at = end;
                continue;
            }
        }
        out += letter;
        // Doubled braces are one.
        if ((letter == '{' || letter == '}') && pattern.substr(at + 1).starts_with(letter)) ++at;
    }
    return out;
}

}  // namespace framework
