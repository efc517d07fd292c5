#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace platform {

// The number that a whole text is; absent when it is none or doesn't fit.
template <class Number>
std::optional<Number> parseNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace platform
