/*
 * Takes a finite decimal number off the front of a text in two steps: a scan settles how many
 * characters belong to it, then the C library converts just those. The text is shortened only on
 * success.
 */
#include "platform/data/Number.h"

#include <clocale>
#include <cmath>
#include <cstdlib>
#include <string>

namespace platform {
namespace {

// How much of the text's front is a decimal number. strtod alone would also take blanks, "0x1" and "nan".
std::size_t lengthOfNumber(std::string_view text) {
    std::size_t at = 0;
    auto take = [&](std::string_view any) {
        const bool isThere = at < text.size() && any.find(text[at]) != any.npos;
        at += isThere;
        return isThere;
    };
    auto takeDigits = [&] {
        const std::size_t first = at;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') ++at;
        return at > first;
    };
    take("-");
    // "5." and ".5" both count, the point included, but a lone "." or "-" gives 0.
    const bool hasWhole = takeDigits(), hasFraction = take(".") && takeDigits();
    if (!hasWhole && !hasFraction) return 0;
    const std::size_t mantissa = at;
    if (!take("eE")) return mantissa;
    take("+-");
    return takeDigits() ? at : mantissa;  // "2em" is 2 with a unit
}

}  // namespace

template <std::floating_point Real>
std::optional<Real> takeReal(std::string_view& text) {
    // Made once and kept for the whole run; a global locale with a decimal comma would otherwise
    // stop the conversion at the point.
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    // The C functions need a terminating zero, which a view doesn't promise.
    const std::string digits(text.substr(0, lengthOfNumber(text)));
    Real number;
    if constexpr (std::same_as<Real, float>)
        number = strtof_l(digits.c_str(), nullptr, plain);
    else
        number = strtod_l(digits.c_str(), nullptr, plain);
    // "1e999" converts to infinity and so is absent.
    if (digits.empty() || !std::isfinite(number)) return std::nullopt;
    text.remove_prefix(digits.size());
    return number;
}

template std::optional<float> takeReal(std::string_view&);
template std::optional<double> takeReal(std::string_view&);

}  // namespace platform
