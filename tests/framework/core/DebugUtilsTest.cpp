#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/core/DebugUtils.h"
#include "platform/data/Resources.h"
#include "platform/scene/Log.h"
#include "tests/support/TemporaryFolder.h"

using framework::DebugGroup;
using framework::DebugUtils;

namespace {

struct DebugUtilsTest : testing::Test {
    DebugUtilsTest() { DebugUtils::persistentDataPath = folder; }
    ~DebugUtilsTest() override { DebugUtils::logEnabled = DebugUtils::logToFileEnabled = false; }
    std::string console(const char* text, DebugGroup group) {
        std::string heard;
        auto listening = platform::listenToLog([&](const platform::LogLine& line) { heard = line.text; });
        DebugUtils::log(text, group);
        return heard;
    }
    TemporaryFolder folder;
};

TEST_F(DebugUtilsTest, WritesWhatIsSwitchedOn) {
    DebugUtils::logToFileEnabled = true;
    EXPECT_EQ(console("off", DebugGroup::Other), "");
    DebugUtils::logEnabled = true;
    EXPECT_THAT(console("one", DebugGroup::Other),
                testing::MatchesRegex("\\[[-0-9]+ [:0-9]+\\] <color=#539bef><b>Other</b></color>: one"));
    EXPECT_THAT(console("two", DebugGroup::Adjust), testing::EndsWith("] : two"));
    EXPECT_THAT(platform::readFile(folder / "log_data.txt"),
                testing::Optional(testing::MatchesRegex("\\[.*\\] Other: one\n\\[.*\\] Adjust: two\n")));
}

TEST_F(DebugUtilsTest, TheFileDoesNotGrowForEver) {
    platform::writeFile(folder / "log_data.txt", std::string(DebugUtils::largestFile, 'x'));
    DebugUtils::logFile("one");
    DebugUtils::logFile("two");
    EXPECT_EQ(platform::readFile(folder / "log_data.txt"), "one\ntwo\n");
    EXPECT_EQ(std::filesystem::file_size(folder / "log_data_old.txt"), DebugUtils::largestFile);
}

TEST_F(DebugUtilsTest, AFileThatCantBeWrittenBreaksNobody) {
    DebugUtils::logEnabled = DebugUtils::logToFileEnabled = true;
    DebugUtils::persistentDataPath = folder / "missing";
    EXPECT_THAT(console("still here", DebugGroup::Server), testing::EndsWith("still here"));
}

}  // namespace
