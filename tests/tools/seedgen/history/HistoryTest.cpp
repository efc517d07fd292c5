#include <gtest/gtest.h>

#include "engine/core/CoreConfigurator.h"
#include "engine/powers/ServiceDeletionMatches.h"
#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/history/GameTraking.h"
#include "tools/seedgen/history/LevelStatistics.h"

namespace tools {
namespace {

using namespace engine;

class HistoryTest : public testing::Test {
protected:
    HistoryTest() { configurator.loadPointerToConfig(); }

    // The one match of the board is (0,1) down between two of its colour.
    void load(const std::string& goal, const std::string& first = "G B O R Y\n") {
        configurator.loadLevelConfig(readLevelText("moves 2\nrepaint no\ngoal " + goal + "\nboard\n" + first +
                                                       "B O B Y G\nY R V G R\nO G R V B\nV Y G B O\n",
                                                   1, "test"),
                                     false);
        configurator.loop().restartGameLevel(true);
    }

    platform::Resources resources{platform::assetsFolder()};
    CoreConfigurator configurator{resources, platform::Rng(1)};
    CoreLogic& core = configurator.core();
};

TEST_F(HistoryTest, MovesAreCountedByWhatTheyWere) {
    const std::array<PVector2, 2> swap{{{0, 1}, {1, 1}}};
    struct {
        const char* goal;
        GameDataOfStep expected;
    } cases[] = {{"blue 9", {.numberMatchToTarget = 1}}, {"stone 9", {.numberCompelledMatchEmpty = 1}}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.goal);
        load(test.goal);
        GameTraking tracking;
        tracking.createNewHistory(1, 101);
        ASSERT_TRUE(tracking.findAllStepMatch(core));
        ASSERT_EQ(core.input(swap), TypeInputResult::CORRECT);
        tracking.createNewState({.numberStep = 1,
                                 .direction = Direction::DIR_3,
                                 .typeMatch = TypeActionPackage::MATCH,
                                 .poitnts = {swap.begin(), swap.end()}});
        core.action();
        tracking.addColorsToCurrectState(core);
        EXPECT_EQ(tracking.history().dataOfSteps, test.expected);
        EXPECT_EQ(tracking.history().states.back().stepPointB, swap[1]);
        EXPECT_EQ(tracking.history().states.back().colors[5], -1);

        tracking.createNewState({.typeMatch = TypeActionPackage::POWER_UP, .poitnts = {}});
        EXPECT_EQ(tracking.history().dataOfSteps.numberPowerUp, 1);
        EXPECT_FALSE(tracking.history().states.back().stepPointA);
    }
}

TEST_F(HistoryTest, AMementoKeepsTheMatchesThatWait) {
    load("score 100000");
    SGMemento still(core, TypePriority::ALL);
    EXPECT_FALSE(still.searchSteps.empty());
    const std::array<PVector2, 2> swap{{{0, 1}, {1, 1}}};
    ASSERT_EQ(core.input(swap), TypeInputResult::CORRECT);
    MementoField swapped(core);

    still.applyMemento(core);
    EXPECT_TRUE(core.deletionMatches().shapeContainers.empty());
    EXPECT_TRUE(core.action().empty());

    swapped.applyMementoField(core);
    EXPECT_EQ(core.deletionMatches().shapeContainers.size(), 1u);
    EXPECT_FALSE(core.action().empty());
}

TEST_F(HistoryTest, OnlyMovesThatWereGivenMakeAPlayLong) {
    for (int given : {0, 3}) {
        load("score 100");
        Target target = core.target();
        LevelStatistics statistics(target);
        auto move = [&](int score) {
            target.decLimitation();
            target.incValue(TypeTrSetting::USER_SCORE, score);
            target.checkTarget();
            statistics.setStatisticsByStep(target, {{0, 0.6}, {1, 1}, {2, 1}});
        };
        move(50);
        EXPECT_EQ(statistics.typeSid, TypeSid::N);
        if (given) {
            move(0);
            EXPECT_EQ(statistics.typeSid, TypeSid::C);
            target.incLimitation(given);
        }
        move(50);
        EXPECT_TRUE(statistics.isWin);
        EXPECT_EQ(statistics.stepsCount, given ? 3 : 2);
        EXPECT_EQ(statistics.typeSid, given ? TypeSid::B : TypeSid::A);
    }
}

TEST(SGStatisticTree, CountsWhatAStepWasAndWhatItCouldHaveBeen) {
    SGStatisticTree tree;
    tree.updateStrategy(TypeStepMemento::BOOSTER_STEP, {.isHaveBoosterStep = true, .isHaveTargetStep = true});
    tree.updateStrategy(TypeStepMemento::TARGET_STEP, {.isHaveBlondeStep = true});
    tree.updateStrategy(TypeStepMemento::FORCED_STEP, {.isHaveTargetStep = true});
    tree.updateDirection(TypeSGDirection::FORCED_TOP, {});
    tree.updateDirection(TypeSGDirection::DOWN, {.isHaveTopDirection = true});
    EXPECT_EQ(tree.toTarget, (SGItem{.total = 2, .count = 1}));
    EXPECT_EQ(tree.toBooster, (SGItem{.total = 1, .count = 1}));
    EXPECT_EQ(tree.toBlonde, (SGItem{.total = 1, .count = 0}));
    EXPECT_EQ(tree.topSteps, (SGItem{.total = 2, .count = 1}));
    EXPECT_EQ(tree.toForced, 1);

    tree.addStatisticItem({}, 0.5);
    EXPECT_EQ(tree.toString(),
              "SGStatisticTree \ntypeTree = N\nfinalState = NO_STATE\nnumberStep = 1\n  [ NO_TYPE | NONE | 0.5 | "
              "isBooster(False) | isTarget(False) | isBlonde(False) | isTop(False) | isDown(False)]\n\n");
}

}  // namespace
}  // namespace tools
