#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/text/CustomConverters.h"
#include "framework/text/Format.h"
#include "framework/text/ProfileUtils.h"
#include "platform/scene/Log.h"

using framework::format;
using namespace std::chrono_literals;

namespace {

TEST(Format, FillsTheGapsThatMakeSense) {
    struct Case {
        const char* pattern;
        const char* text;
    };
    for (auto [pattern, text] : {
             Case{"Level {0}", "Level 7"},
             Case{"{1} {0} {1}", "gems 7 gems"},
             Case{"{0:00}:{0:D3}", "07:007"},
             Case{"{2:n0} {2:000000000}", "-1,234,567 -001234567"},
             Case{"{3:HH:mm:ss} {3:mm : ss} {3:H}", "01:02:03 02 : 03 1"},
             Case{"{{0}} 100 %n %s", "{0} 100 %n %s"},
             Case{"{9} {x} {} {-1} {0", "{9} {x} {} {-1} {0"},
             Case{"{0:D99999999999999999999} {0:D2147483647} {1:00}",
                  "{0:D99999999999999999999} {0:D2147483647} {1:00}"},
         })
        EXPECT_EQ(format(pattern, {7, "gems", -1234567, 3723s}), text);
}

TEST(CustomConverters, GroupTheDigitsOfAScore) {
    for (auto [score, text] : {std::pair(0, "0"),
                               {999, "999"},
                               {1000, "1,000"},
                               {100000, "100,000"},
                               {1234567, "1,234,567"},
                               {-123, "-123"},
                               {-123456, "-123,456"}})
        EXPECT_EQ(framework::CustomConverters::scoreToString(score), text);
}

TEST(CustomConverters, LoseNoSecondOfAMinute) {
    using framework::CustomConverters::minutesToTimeString;
    EXPECT_EQ(minutesToTimeString(12.5), "12:30");
    EXPECT_EQ(minutesToTimeString(65.25f), "1:5:15");
    EXPECT_EQ(minutesToTimeString(5.05f), "5:3");
    EXPECT_EQ(minutesToTimeString(-1), "");
    EXPECT_EQ(minutesToTimeString(0.0 / 0.0), "");
    for (int second = 0; second < 7200; ++second) {
        std::string expected = std::to_string(second / 60 % 60) + ":" + std::to_string(second % 60);
        if (second >= 3600) expected = "1:" + expected;
        ASSERT_EQ(minutesToTimeString(float(second) / 60), expected);
    }
}

TEST(ProfileUtils, TellsHowLongItTook) {
    std::vector<std::string> lines;
    auto listening = platform::listenToLog([&](const platform::LogLine& line) { lines.emplace_back(line.text); });
    framework::ProfileUtils::startProfile("load");
    framework::ProfileUtils::stopProfile("load");
    framework::ProfileUtils::stopProfile("load");
    EXPECT_THAT(lines,
                testing::ElementsAre(testing::MatchesRegex("PROFILE - #load [0-9.]+ \\| 00:[0-9]+:[0-9]+\\.[0-9]+")));
}

}  // namespace
