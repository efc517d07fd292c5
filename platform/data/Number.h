#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string_view>

namespace platform {

// Takes a float or a double off the front of a text: "-1.5e3", whatever the locale. Absent when no finite number
// stands there. It does the work of std::from_chars, which libc++ has for integers only.
template <std::floating_point Real>
std::optional<Real> takeReal(std::string_view& text);

// The number that a whole text is; absent when it is none or doesn't fit.
template <class Number>
std::optional<Number> parseNumber(std::string_view text) {
    if constexpr (std::floating_point<Number>) {
        const std::optional<Number> number = takeReal<Number>(text);
        return text.empty() ? number : std::nullopt;
    } else {
        Number number{};
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
    }
}

}  // namespace platform
