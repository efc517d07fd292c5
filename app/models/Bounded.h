#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

#include "framework/text/DateTimeUtils.h"

// Arithmetic on numbers that come from the server or from a row, and so may lie at the ends of their range.
namespace app {

// Saturating: a result that doesn't fit is the nearest one that does.
inline int saturated(std::int64_t number) {
    return int(std::clamp<std::int64_t>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
inline int saturatedSum(int a, int b) { return saturated(std::int64_t(a) + b); }

// Unix seconds, held within the years 1700 to 2240, which the system's clock can count.
inline std::int64_t boundedSeconds(std::int64_t unixSeconds) {
    constexpr std::int64_t most = 8'500'000'000;
    return std::clamp(unixSeconds, -most, most);
}
inline framework::DateTime momentOf(std::int64_t unixSeconds) {
    return framework::DateTimeUtils::getDateTimeFromUnixTimeStamp(boundedSeconds(unixSeconds));
}

// Milliseconds, held within ten thousand years: a few of them can be added up.
inline std::int64_t boundedMilliseconds(std::int64_t milliseconds) {
    constexpr std::int64_t most = 315'537'897'600'000;
    return std::clamp(milliseconds, -most, most);
}

}  // namespace app
