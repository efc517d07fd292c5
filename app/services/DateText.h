#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "framework/text/Format.h"

namespace app {

// A date by a pattern whose gaps 0 to 3 are the year, the month, the day and the time of day.
template <class Clock, class Duration>
std::string dateText(std::string_view pattern, std::chrono::time_point<Clock, Duration> moment) {
    using namespace std::chrono;
    auto midnight = floor<days>(moment);
    year_month_day date{sys_days(midnight.time_since_epoch())};
    return framework::format(
        pattern, {int(date.year()), unsigned(date.month()), unsigned(date.day()), floor<seconds>(moment - midnight)});
}

}  // namespace app
