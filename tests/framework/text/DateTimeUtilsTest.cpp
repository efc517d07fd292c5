#include <gtest/gtest.h>

#include "framework/text/DateTimeUtils.h"
#include "platform/scene/World.h"
#include "tests/support/TimeZone.h"

using namespace framework::DateTimeUtils;
using framework::TimeSpan;
using namespace std::chrono;

namespace {

TEST(DateTimeUtils, WritesTheTimeThatIsLeft) {
    TimeSpan day = days(1);
    EXPECT_EQ(timeSpanToFormatedString(day + 2h + 3min + 4s, ":", true), "1:02:03:04");
    EXPECT_EQ(timeSpanToFormatedString(2h + 3min + 4s, ":", true), "02:03:04");
    EXPECT_EQ(timeSpanToFormatedString(9s, "-", false), "0-00-00-09");

    EXPECT_EQ(getShortTimeByDay(2 * day + 30min, "{0} d"), "3 d");
    EXPECT_EQ(getShortTimeByDay(2 * day, "{0} d"), "2 d");
    EXPECT_EQ(getShortTimeByDay(day, "{0} d"), "1:00:00:00");
    EXPECT_EQ(getShortTimeByDay(day - 1s, "{0} d"), "23:59:59");
}

TEST(DateTimeUtils, TellsTheClocksApart) {
    const TimeZone zone("UTC-3");
    EXPECT_EQ(getMilliseconds(getDateTimeFromUnixTimeStamp(60)), 60'000);
    EXPECT_EQ(getMilliseconds(getLocalDateTimeFromUnixTimeStamp(60)), 60'000 + 3 * 3'600'000);
    EXPECT_EQ(getDateTimeFromTicks(600'000'000), getDateTimeFromMilliseconds(60'000));
    EXPECT_EQ(formatDateTimeToHHmmss(getDateTimeFromSeconds(-60)), "02:59:00");
    EXPECT_EQ(formatDateTimeToHHmmss(getDateTimeFromUnixTimeStamp(-60)), "23:59:00");

    EXPECT_EQ(getMilliseconds(sys_time<microseconds>(900us)), 0);
    constexpr std::int64_t yearOneToEpoch = 62'135'596'800'000;
    platform::World world;
    world.setNow(sys_seconds(90s));
    EXPECT_EQ(getCurrentMilliseconds(world), 90'000);
    EXPECT_EQ(getCurrentTicks(world), (yearOneToEpoch + 90'000) * 10'000);
}

}  // namespace
