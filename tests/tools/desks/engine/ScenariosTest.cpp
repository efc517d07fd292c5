#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tools/desks/engine/Scenarios.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;

struct Told {
    std::vector<std::string> entries;
    std::vector<Board> boards;
};

Told play(const Scenario& scenario) {
    static const platform::Resources resources(platform::assetsFolder());
    Told told;
    ScenarioPlayer player(resources, platform::Rng(1), [&](const std::string& entry, const Board& board) {
        told.entries.push_back(entry);
        told.boards.push_back(board);
    });
    player.play(scenario);
    return told;
}

Told play(std::string_view name) { return play(*findScenario(name)); }

int elements(const Board& board) {
    return int(std::count_if(board.begin(), board.end(), [](const Box& box) { return box.hasElement(); }));
}

TEST(Scenarios, EachTellsHowItEnded) {
    for (const Scenario& scenario : scenarios()) {
        SCOPED_TRACE(scenario.name);
        const Told told = play(scenario.name);
        ASSERT_GT(told.entries.size(), 2u);
        // A square is no match, and on a board as it was started there may be none.
        const bool isStill = scenario.name == "test_1_ActionMatchRect" || scenario.name == "test_Substrate";
        if (!scenario.end.empty() && !isStill) {
            EXPECT_EQ(told.entries.back(), scenario.end);
        }
    }
}

TEST(Scenarios, AMatchLeavesItsGap) {
    const Told told = play("test_1_ActionMatch3");
    EXPECT_EQ(told.entries[0], "Test 1 : action match 3");
    EXPECT_THAT(told.entries[1],
                testing::StartsWith("Debug Field (8, 8) \n[ color = 0; type = STONE] [ color = 1; type = "
                                    "JEWEL] [ color = 0; type = STONE] [ color = n; type = ;] "));
    EXPECT_EQ(elements(told.boards[1]), 9);
    EXPECT_LE(elements(told.boards.back()), 6);
    EXPECT_LT(std::stoi(told.entries[2]), std::stoi(told.entries[3]));
}

TEST(Scenarios, ANewOneMayUseWhatNoneUsesYet) {
    const Told told = play(Scenario{.level = 4, .areLinksOpen = true, .drawing = "g", .steps = "types layers"});
    EXPECT_THAT(told.entries[0], testing::HasSubstr("\n[ color = 0; type = GAG] "));
    EXPECT_THAT(told.entries[1], testing::AllOf(testing::HasSubstr("[0] "), testing::HasSubstr("[1] ")));
}

TEST(Scenarios, ARefillIsSeenBeforeAndAfter) {
    const Told told = play("TestServiceIntellij");
    ASSERT_EQ(told.entries.size(), 4u);
    EXPECT_EQ(told.entries[1], "CORRECT");
    EXPECT_LT(elements(told.boards[2]), elements(told.boards[0]));
    EXPECT_EQ(elements(told.boards[3]), elements(told.boards[0]));
}

TEST(Scenarios, TheFreeSwapJoinsWhatLiesApart) {
    const Told told = play("test_DebugSwap");
    EXPECT_EQ(told.entries[2], "ERROR");
    EXPECT_EQ(told.entries[4], "CORRECT");
    const auto id = [&](std::size_t entry, int i, int j) { return told.boards[entry][PVector2{i, j}].element.id; };
    EXPECT_EQ(id(1, 0, 0), id(3, 0, 0));
    EXPECT_EQ(id(1, 0, 0), id(5, 3, 3));
    EXPECT_EQ(id(1, 3, 3), id(5, 0, 0));
}

}  // namespace
}  // namespace tools
