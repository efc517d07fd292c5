#include <gtest/gtest.h>

#include "engine/core/CoreConfigurator.h"
#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/bot/BotConfiguration.h"
#include "tools/seedgen/bot/SGStepMatch.h"
#include "tools/seedgen/bot/StepHeuristics.h"

namespace tools {
namespace {

using namespace engine;

// A board as it is drawn, with the moves that the search finds on it.
class Table {
public:
    explicit Table(const std::string& goal, const std::string& board) {
        configurator.loadPointerToConfig();
        configurator.loadLevelConfig(
            readLevelText(
                "moves 20\nrepaint no\ncolours blue green orange red violet yellow\ngoal " + goal + "\nboard\n" + board,
                1, "test"),
            false);
        configurator.loop().restartGameLevel(true);
    }
    CoreLogic& core() { return configurator.core(); }

    // The move that swaps two cells and takes most along.
    StepMatch move(PVector2 from, PVector2 to) {
        StepMatch found;
        for (const StepMatch& step : core().searchSteps().findAllStepMatchOnField(core().field(), TypePriority::ALL))
            if (step.actionElements == from && step.partner() == to && step.elements.size() > found.elements.size())
                found = step;
        EXPECT_FALSE(found.elements.empty()) << "there is no such move";
        return found;
    }
    StepMatchInfo info(PVector2 from, PVector2 to) { return {move(from, to), core().play()}; }

private:
    platform::Resources _resources{platform::assetsFolder()};

public:
    CoreConfigurator configurator{_resources, platform::Rng(1)};
};

TEST(StepMatchInfo, CountsWhatTheMoveTakesAndTheStonesBesideIt) {
    for (bool isStone : {true, false}) {
        Table table("score 1000", std::string("G B O R Y\n"
                                              "B O B Y G\n") +
                                      (isStone ? "Y s V G R\n" : "Y R V G R\n") +
                                      "O G R V B\n"
                                      "V Y G B O\n");
        const StepMatchInfo info = table.info({0, 1}, {1, 1});
        EXPECT_EQ(info.numberChangeTarget, 3);
        EXPECT_FALSE(info.isChainBooster);
        EXPECT_EQ(info.blockers(TypeElement::STONE), isStone);
        EXPECT_EQ(info.getMaxBlocker(), isStone ? 1 : -1);
        EXPECT_EQ(info.isRemoveBlocker, isStone);
    }
}

TEST(StepMatchInfo, CellsUnderACollectableCountOnceAndNeverItsOwn) {
    Table table("collect 1",
                "G B c R Y\n"
                "B O B Y G\n"
                "Y R V G R\n"
                "O G R V B\n"
                "V Y G B O\n");
    const StepMatchInfo info = table.info({0, 1}, {1, 1});
    EXPECT_EQ(info.numberChangeTarget, 1);  // of the three only (1,2) lies below it
}

TEST(StepMatchInfo, WhatBoostersTakeAlong) {
    const std::string rest = "O G R V B\nV s G B O\n";
    struct {
        const char* name;
        std::string rows;
        bool isSuper, isSuperCombo, isSuperDuper, isChain;
        int targets, stones;
    } cases[] = {
        {"two lines", "G O- B- R Y\nB O Y Y G\nY R V G R\n", false, false, false, false, 8, 0},
        {"two supers", "G * * R Y\nB O Y Y G\nY R V G R\n", true, true, true, true, 24, 1},
        {"a super and a line", "G * B- R Y\nB O Y Y G\nY R V G R\n", true, true, false, true, 5, 0},
        {"a super and a jewel", "G * B R Y\nB O Y B- G\nY R V G R\n", true, false, false, true, 6, 0},
        {"a match with a line that meets another", "G B O R Y\nV O B- B| G\nY R B G R\n", false, false, false, true, 7,
         0},
        {"one that meets stones", "G B O R Y\nV O B- s s\nY R B G R\n", false, false, false, false, 6, 2},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        Table table("score 1000", test.rows + rest);
        const StepMatchInfo info = table.info({0, 1}, {0, 2});
        EXPECT_TRUE(info.isHaveBooster);
        EXPECT_EQ(info.isSuperBooster, test.isSuper);
        EXPECT_EQ(info.isSuperBoosterCombo, test.isSuperCombo);
        EXPECT_EQ(info.isSuperDuperCombo, test.isSuperDuper);
        EXPECT_EQ(info.isChainBooster, test.isChain);
        EXPECT_EQ(info.numberChangeTarget, test.targets);
        EXPECT_EQ(info.blockers(TypeElement::STONE), test.stones);
    }
}

TEST(BotConfiguration, TheFirstStrategyThatFitsDecides) {
    auto step = [](int target, std::initializer_list<std::pair<TypeElement, int>> blockers) {
        StepMatchInfo info;
        info.numberChangeTarget = target;
        info.isChangeTarget = target > 0;
        for (auto [type, count] : blockers) info.numberBlockers[std::size_t(type)] = std::uint8_t(count);
        info.isRemoveBlocker = blockers.size() > 0;
        return info;
    };
    constexpr TypeElement STONE = TypeElement::STONE, LOCKED = TypeElement::LOCKED, STOPPER = TypeElement::STOPPER;
    const std::vector<StepMatchInfo> forTarget{step(4, {{STONE, 1}}), step(4, {{STONE, 3}}), step(9, {})};
    const std::vector<StepMatchInfo> blocked{step(0, {{LOCKED, 5}}), step(0, {{LOCKED, 3}, {STONE, 1}}),
                                             step(0, {{LOCKED, 1}, {STONE, 2}}), step(0, {{STOPPER, 1}, {LOCKED, 4}})};
    struct {
        std::vector<std::string> strategies;
        const std::vector<StepMatchInfo>& steps;
        std::size_t chosen;
    } cases[] = {
        {{"SBD", "Tr_Rck"}, forTarget, 0},  // by target cells, not by stones; of equals the first
        {{"SBD", "Tr"}, forTarget, 2},
        {{"Rb_Cge_Rck"}, blocked, 2},  // by stones
        {{"Spp"}, blocked, 3},
        {{"Rb"}, blocked, 0},
    };
    platform::Rng rng(1);
    for (const auto& test : cases) {
        BotConfiguration bot(test.strategies);
        EXPECT_EQ(&bot.findOneBestStep(test.steps, BoardLayout(), rng), &test.steps[test.chosen])
            << test.strategies.back();
    }
}

TEST(BotConfiguration, WithoutAStrategyTheLowestMoveIsMade) {
    Table table("score 1000",
                "G B O R Y\n"
                "B O B Y G\n"
                "Y R V G R\n"
                "O G R V B\n"
                "V Y V B V\n"
                "O R G V O\n");
    std::vector<StepMatchInfo> steps = StepMatchInfo::createStepMatchData(
        table.core().searchSteps().findAllStepMatchOnField(table.core().field(), TypePriority::ALL),
        table.core().play());
    platform::Rng rng(1);
    EXPECT_TRUE(BotConfiguration().findOneBestStep(steps, table.core().layout(), rng).hasPoint({5, 3}));
}

TEST(StepHeuristics, EachTargetHasItsTaste) {
    const std::string rest = "Y R V G R\nO G R V B\nV Y V B V\nO R G V O\n";
    struct {
        const char* goal;
        std::string rows;
        PVector2 expected;  // a cell of the chosen move
    } cases[] = {
        {"score 1000", "G B O- R| Y\nB O B Y G\n", {0, 3}},  // two boosters side by side
        {"blue 9", "G B O R Y\nB O B Y G\n", {0, 1}},        // the only blue move
        {"floor", "G B O R Y\nB O B_ Y G\n", {1, 2}},
        {"collect 1", "G B c R Y\nB O B- Y G\n", {1, 2}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.goal);
        Table table(test.goal, test.rows + rest);
        const auto& steps = table.core().searchSteps().findAllStepMatchOnField(table.core().field(), TypePriority::ALL);
        platform::Rng rng(1);
        EXPECT_TRUE(StepHeuristics(table.core().play(), rng).findOptimalStepMatch(steps).hasPoint(test.expected));
    }
}

// Moves as the search reports them, over cells of one row.
StepMatch moveOver(int first, int last, Direction direction, bool isCombo = false) {
    StepMatch step{.actionDirection = direction, .isCombo = isCombo, .actionElements = {0, first}, .elements = {}};
    for (int j = first; j <= last; ++j) step.elements.push_back({0, j});
    return step;
}

TEST(Candidates, EachOfTheThreeKeepsItsOwn) {
    constexpr Direction left = Direction::DIR_0, right = Direction::DIR_2, down = Direction::DIR_3;
    const StepMatch small = moveOver(0, 2, left), again = moveOver(0, 2, left), turned = moveOver(0, 2, right);
    const StepMatch large = moveOver(0, 4, down), beside = moveOver(2, 5, left), combo = moveOver(7, 8, left, true);
    Board board(1, 9);

    const std::vector<StepMatch> steps{small, again, turned, large, beside, combo};
    EXPECT_EQ(Candidates::ofNode(steps, board), (std::vector{small, turned, combo, large, small, beside}));
    EXPECT_EQ(Candidates::ofMemento(steps), (std::vector{turned, small, large, beside, combo}));

    const std::vector<StepMatch> comboFirst{combo, small, again};
    EXPECT_EQ(Candidates::ofNode(comboFirst, board), (std::vector{combo, combo, small, again}));

    board[PVector2{0, 0}].element.power = TypePower::BOOSTER_SUPER;
    EXPECT_EQ(Candidates::ofNode(steps, board).size(), steps.size() + 1);
    EXPECT_EQ(Candidates::ofHistory(steps), (std::vector{small, turned, combo, large, small, beside}));
}

}  // namespace
}  // namespace tools
