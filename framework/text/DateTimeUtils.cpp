#include "framework/text/DateTimeUtils.h"

#include <ctime>

#include "framework/text/Format.h"
#include "platform/scene/World.h"

namespace framework::DateTimeUtils {

using namespace std::chrono;

namespace {

using Ticks = duration<std::int64_t, std::ratio<1, 10'000'000>>;

template <class Time>
std::string timeOfDay(Time time) {
    return format("{0:HH:mm:ss}", {floor<seconds>(time) - floor<days>(time)});
}

}  // namespace

DateTime getCurrentDateTime(const platform::World& world) { return floor<TimeSpan>(world.now()); }

std::int64_t getCurrentMilliseconds(const platform::World& world) { return getMilliseconds(world.now()); }

std::int64_t getCurrentTicks(const platform::World& world) {
    constexpr sys_days yearOne = year(1) / January / 1;
    return (floor<Ticks>(world.now()) - yearOne).count();
}

LocalDateTime getDateTimeFromTicks(std::int64_t ticks) {
    return toLocal(DateTime(duration_cast<TimeSpan>(Ticks(ticks))));
}

LocalDateTime getDateTimeFromMilliseconds(std::int64_t milliseconds) {
    return toLocal(DateTime(TimeSpan(milliseconds)));
}

LocalDateTime getDateTimeFromSeconds(std::int64_t seconds) { return getLocalDateTimeFromUnixTimeStamp(seconds); }

LocalDateTime getLocalDateTimeFromUnixTimeStamp(std::int64_t unixTimeStamp) {
    return toLocal(getDateTimeFromUnixTimeStamp(unixTimeStamp));
}

DateTime getDateTimeFromUnixTimeStamp(std::int64_t unixTimeStamp) { return DateTime(seconds(unixTimeStamp)); }

LocalDateTime toLocal(DateTime moment) {
    std::time_t time = system_clock::to_time_t(floor<seconds>(moment));
    std::tm local{};
    localtime_r(&time, &local);
    return LocalDateTime(moment.time_since_epoch() + seconds(local.tm_gmtoff));
}

std::string formatDateTimeToHHmmss(DateTime time) { return timeOfDay(time); }
std::string formatDateTimeToHHmmss(LocalDateTime time) { return timeOfDay(time); }

std::string timeSpanToFormatedString(TimeSpan timeSpan, std::string_view separator, bool rejectDaysIfZero) {
    std::int64_t seconds = timeSpan / 1s;
    std::int64_t days = seconds / 86400;
    std::string text;
    if (days >= 1 || !rejectDaysIfZero) text.append(std::to_string(days)).append(separator);
    for (std::int64_t part : {seconds / 3600 % 24, seconds / 60 % 60, seconds % 60}) {
        if (part <= 9) text += '0';
        text.append(std::to_string(part)).append(separator);
    }
    return text.substr(0, text.size() - separator.size());
}

std::string getShortTimeByDay(TimeSpan timerTime, std::string_view timerFormat) {
    if (timerTime > days(1)) return format(timerFormat, {ceil<days>(timerTime).count()});
    return timeSpanToFormatedString(timerTime, ":", true);
}

}  // namespace framework::DateTimeUtils
