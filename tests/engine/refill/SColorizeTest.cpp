/*
 * Checks how SColorize shares new jewels out among the colours and how SRangeRandColor draws
 * colours by weight. The sheet tests set play.state.colouring by hand and compare the returned
 * counts, where slot k stands for colour k + 1. Results stay in that state, so one call can sway
 * the next.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Field.h"
#include "engine/refill/SColorize.h"
#include "engine/refill/SRangeRandColor.h"

namespace engine {
namespace {

using testing::ElementsAre;

// A board of 8x8 with so many jewels of each colour, and the balance of its six active colours.
Play balanced(const SColorize::Counts& counts, int balance) {
    std::vector<std::string_view> rows(8, "********");
    LevelConfig level = levelOf(rows);
    level.paletteConfig.activeColors.back() = false;
    Play play = playOf(level, rows);
    int cell = 0;
    for (int color = 1; color <= maxColors; ++color)
        for (int k = 0; k < counts[std::size_t(color - 1)]; ++k) {
            // Jewels go in from cell 0 on, so the counts may add up to 64 at most; the cells after
            // them stay blank.
            Element& element = play.state.board[cell++].element;
            element = *createElement(*play.rules, TypeElement::JEWEL, play.state.nextId);
            element.color = std::int8_t(color);
        }
    play.state.colouring.actionTilesInField = 64;
    play.state.colouring.validBalance = {balance, balance, balance, balance, balance, balance, 0};
    return play;
}

TEST(BalanceSheet, SharesNewElementsOut) {
    Play empty = balanced({}, 6);
    for (int k = 0; k < 2; ++k)
        EXPECT_THAT(SColorize(empty).chooseColorsOnTheBalanceSheet(10), ElementsAre(1, 1, 2, 2, 2, 2, 0));

    Play play = balanced({3, 11, 8, 12, 10, 10, 0}, 11);
    EXPECT_THAT(SColorize(play).chooseColorsOnTheBalanceSheet(10), ElementsAre(2, 1, 2, 1, 2, 2, 0));
    // The first plan is dropped so that the matched colour alone explains the change: one jewel
    // moves from colour 3 to colour 4.
    play.state.colouring.lastResult.reset();
    play.state.colouring.activateInvolvedColor(1);
    EXPECT_THAT(SColorize(play).chooseColorsOnTheBalanceSheet(10), ElementsAre(2, 1, 1, 2, 2, 2, 0))
        << "colour 1 was just matched";
}

TEST(BalanceSheet, AvoidsTheSameColoursTwiceInARow) {
    Play play = balanced({9, 9, 9, 9, 9, 9, 0}, 9);
    SColorize sheet(play);
    EXPECT_THAT(sheet.chooseColorsOnTheBalanceSheet(3), ElementsAre(0, 0, 0, 1, 1, 1, 0));
    EXPECT_THAT(sheet.chooseColorsOnTheBalanceSheet(3), ElementsAre(0, 1, 0, 0, 1, 1, 0));
}

TEST(BalanceSheet, WantsOneOfEachWhenThereIsLittleRoom) {
    Play play = balanced({}, 9);
    SColorize sheet(play);
    sheet.chooseColorsOnTheBalanceSheet(6);
    for (int cell = 0; cell < 40; ++cell)
        play.state.board[cell].element = *createElement(*play.rules, TypeElement::STONE, play.state.nextId);
    sheet.chooseColorsOnTheBalanceSheet(6);
    EXPECT_THAT(play.state.colouring.balance, ElementsAre(1, 1, 1, 1, 1, 1, 0));
}

TEST(BalanceSheet, WhatStandsInAHoleTakesNoRoom) {
    const std::vector<std::string_view> rows{"**", "SS", "SS", "SS", "SS", "SS"};
    LevelConfig level = levelOf({"**", "##", "##", "##", "##", "##"});
    Play play = playOf(level, rows);
    // The ten stones stand on '#' cells; if they counted, they would outnumber the two cells in
    // play.
    play.state.colouring.actionTilesInField = 2;
    play.state.colouring.validBalance = {3, 3, 3, 3, 3, 3, 3};
    EXPECT_THAT(SColorize(play).chooseColorsOnTheBalanceSheet(2), ElementsAre(0, 0, 0, 0, 0, 1, 1));
}

TEST(BalanceSheet, ReplacesAColourByAnActiveOne) {
    Play play = balanced({0, 0, 5, 4, 0, 0, 20}, 9);
    SColorize::Counts plan{0, 0, 2, 1, 0, 0, 0};
    // The plan is changed in place and keeps its sum of 3. Colour 7 has 20 jewels on the board but
    // is switched off, so it can't be the substitute.
    SColorize(play).replaceColor(plan);
    EXPECT_THAT(plan, ElementsAre(0, 0, 1, 2, 0, 0, 0));
}

TEST(RandomColours, FollowTheirWeights) {
    platform::Rng rng(1);
    // Colour 2 is shut out by the second argument in spite of its weight 5, so colour 4 gets 3 /
    // (1 + 3) of 4000, about 3000.
    std::vector<int> counts = SRangeRandColor::getRandColorFromBalance(4000, 2, std::vector<float>{1, 5, 0, 3}, rng);
    EXPECT_EQ(counts[0] + counts[3], 4000);
    EXPECT_NEAR(counts[3], 3000, 150);
    EXPECT_THAT(SRangeRandColor::getRandColorFromBalance(5, 1, std::vector<float>{1, 0}, rng), ElementsAre(0, 0));
}

}  // namespace
}  // namespace engine
