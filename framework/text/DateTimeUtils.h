#pragma once

#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {
class World;
}

// Dates and times as the server and the screens count them. The types name the zone: a `DateTime` is a
// moment, a `LocalDateTime` what the clock on the player's wall shows then.
namespace framework {

using TimeSpan = std::chrono::milliseconds;
using DateTime = std::chrono::sys_time<TimeSpan>;
using LocalDateTime = std::chrono::local_time<TimeSpan>;

namespace DateTimeUtils {

// The world's calendar, which a program's --date sets. Nothing here reads the machine's clock.
DateTime getCurrentDateTime(const platform::World& world);
std::int64_t getCurrentMilliseconds(const platform::World& world);  // since 1970
std::int64_t getCurrentTicks(const platform::World& world);         // of 100 nanoseconds, since the year 1

// Since 1970 on the clock that `time` was read from: a local time gives local milliseconds.
template <class Clock, class Duration>
std::int64_t getMilliseconds(std::chrono::time_point<Clock, Duration> time) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(time.time_since_epoch()).count();
}

// From Unix time (since 1970, UTC).
LocalDateTime getDateTimeFromTicks(std::int64_t ticks);
LocalDateTime getDateTimeFromMilliseconds(std::int64_t milliseconds);
LocalDateTime getDateTimeFromSeconds(std::int64_t seconds);
LocalDateTime getLocalDateTimeFromUnixTimeStamp(std::int64_t unixTimeStamp);
DateTime getDateTimeFromUnixTimeStamp(std::int64_t unixTimeStamp);

LocalDateTime toLocal(DateTime moment);

std::string formatDateTimeToHHmmss(DateTime time);
std::string formatDateTimeToHHmmss(LocalDateTime time);

// Days, hours, minutes and seconds: "1:02:03:04".
std::string timeSpanToFormatedString(TimeSpan timeSpan, std::string_view separator, bool rejectDaysIfZero);

// Up to a day "23:59:59"; beyond it the begun days, in a format with a gap {0}.
std::string getShortTimeByDay(TimeSpan timerTime, std::string_view timerFormat);

}  // namespace DateTimeUtils

}  // namespace framework
