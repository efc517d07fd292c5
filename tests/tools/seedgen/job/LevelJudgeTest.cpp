#include <filesystem>
#include <gtest/gtest.h>

#include "tests/support/TemporaryFolder.h"
#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/job/LevelJudge.h"

namespace tools {
namespace {

namespace fs = std::filesystem;

// Game data of its own: the real rules, a level that is easily won and one that can't be.
class LevelJudgeTest : public testing::Test {
protected:
    LevelJudgeTest() {
        const fs::path data = fs::path(platform::assetsFolder()) / "GameData";
        fs::create_directories(folder / "GameData");
        for (const char* shared : {"configPath.txt", "core"})
            fs::create_symlink(data / shared, folder / "GameData" / shared);
        draw(1, "moves 3\ngoal score 60\n");
        draw(2, "moves 1\ngoal score 999999\n");
    }

    fs::path seed(int level, int number) {
        return folder / "GameData" / ("lv" + std::to_string(level)) / "seeds" / (std::to_string(number) + ".txt");
    }
    void draw(int level, const std::string& rules) {
        const std::string board = "board\n. . . .\n. . . .\n. . . .\n. . . .\n";
        writeLevel(readLevelText(rules + board, level, "drawn"), seed(level, 1).parent_path().parent_path());
        for (int number : {1, 4, 5}) platform::writeFile(seed(level, number), "{}");
    }

    // Whether the judge was content.
    bool judge(const std::vector<int>& levels) {
        JobConsole console;
        LevelJudge judge(resources, console, 2, 4, 7);
        for (int level : levels) judge.judge(level);
        return !console.hasComplained();
    }

    TemporaryFolder folder;
    platform::Resources resources{folder};
};

TEST_F(LevelJudgeTest, KeepsThreeFairStartsOfALevel) {
    testing::internal::CaptureStdout();
    EXPECT_TRUE(judge({1}));
    const std::string said = testing::internal::GetCapturedStdout();
    std::array<int, 3> stars{};
    const std::string form =
        "level 1: won 100%% from all starts; from the kept ones 100%% 100%% 100%%; stars %d %d %d\n";
    EXPECT_EQ(std::sscanf(said.c_str(), form.c_str(), &stars[0], &stars[1], &stars[2]), 3) << said;
    EXPECT_GT(stars[0], 0);
    EXPECT_TRUE(std::ranges::is_sorted(stars)) << said;
    for (int number = 1; number <= 3; ++number) {
        const auto level = engine::LoaderLevelDataFromResource(resources).LoadLevel(1, number);
        EXPECT_EQ(level->seedConfig.id, 100 + number);
        EXPECT_EQ(level->seedConfig.typeSID, engine::TypeSid::A);
        EXPECT_EQ(level->seedConfig.primaryField.size(), 16u);
    }
    EXPECT_FALSE(fs::exists(seed(1, 4))) << "of an earlier time";
    EXPECT_FALSE(fs::exists(seed(1, 5)));
}

TEST_F(LevelJudgeTest, KeepsNoStartThatIsOverBeforeItHasBegun) {
    draw(1, "moves 12\ncolours blue green orange red violet\ngoal score 450\n");
    EXPECT_TRUE(judge({1}));
    LevelPlays plays(resources, 2);
    for (int number = 1; number <= 3; ++number) {
        const auto level = engine::LoaderLevelDataFromResource(resources).LoadLevel(1, number);
        EXPECT_LT(LevelFigures(plays.play(*level, 60, engine::Bot::Regular)).wonAtOnce, 0.3) << "start " << number;
    }
}

TEST_F(LevelJudgeTest, ALevelThatIsTooHardKeepsWhatItHas) {
    EXPECT_FALSE(judge({2, 1}));
    EXPECT_EQ(platform::readFile(seed(2, 1)), "{}");
    EXPECT_TRUE(fs::exists(seed(1, 3))) << "the others are judged all the same";
    EXPECT_FALSE(judge({3})) << "there is no such level";
}

}  // namespace
}  // namespace tools
