/*
 * Tests how ServiceIntellij colours new elements, sets the number of moves a board should offer
 * and brings in collectables. Colouring connects it to the two searches and runs initAnalysis,
 * after which results are read from the Play, mainly its board and state.colouring. New elements
 * are either marked with markCreate by hand or come from ServiceSloughingField, in both cases
 * before colorizeField.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Field.h"
#include "engine/refill/ServiceIntellij.h"
#include "engine/refill/ServiceSloughingField.h"

namespace engine {
namespace {

using testing::Each;
using testing::ElementsAre;

// The searches are declared before intellij because members are built in that order and it is
// given both. It works on the caller's Play, which must outlive this object.
struct Colouring {
    explicit Colouring(Play& play)
        : searchMatch(play.rules), searchSteps(play.rules), intellij(play, searchMatch, searchSteps) {
        intellij.initAnalysis();
    }
    ServiceSearchMatch searchMatch;
    ServiceSearchStepMatch searchSteps;
    ServiceIntellij intellij;
};

TEST(Colouring, FollowsTheBalancingStepOfTheMove) {
    std::vector<std::string_view> rows(8, "12121212");
    LevelConfig level = levelOf(rows);
    level.levelTarget.limitation.baseValue = 10;
    level.levelTarget.limitation.reset();
    Play plain = playOf(level, rows);
    Colouring colouring(plain);
    EXPECT_EQ(plain.state.colouring.numberMatches, 5);
    EXPECT_THAT(plain.state.colouring.validBalance, Each(11)) << "64 cells for 6 colours";

    level.seedConfig.balancing = {{.numberStep = 0, .numberMatches = 2}, {.numberStep = 3, .numberMatches = 7}};
    Play play = playOf(level, rows);
    Colouring stepped(play);
    std::vector<int> wanted;
    // The number is read before the move is counted, so entry k belongs to k moves made: 0 to 2
    // fall under step 0, 3 and 4 under step 3.
    for (int moves = 0; moves < 5; ++moves) {
        stepped.intellij.colorizeField();
        wanted.push_back(play.state.colouring.numberMatches);
        play.state.target.decLimitation();
    }
    EXPECT_THAT(wanted, ElementsAre(2, 2, 2, 7, 7));
    play.state.target.incLimitation(5);  // extra moves turn the count back
    // The step follows from the moves left and is not remembered: five spent and five given back
    // make 0 again, which is below 3.
    stepped.intellij.colorizeField();
    EXPECT_EQ(play.state.colouring.numberMatches, 2);
}

TEST(Colouring, TurnsAFewNewColoursUntilNoMatchIsReady) {
    std::vector<std::string_view> rows{"220134", "130415", "340143", "415341", "434134"};
    LevelConfig level = levelOf(rows);
    level.paletteConfig.activeColors = {false, true, false, true};
    // The board has two 2s and nine 4s, so a balance of 3 and 20 calls for one 2 and two 4s in the
    // three blanks. The 2 can't go into row 0, which already starts with 2 2.
    level.seedConfig.balancing = {{.numberMatches = 0, .colourBalance = {0, 3, 0, 20, 0, 0, 0}}};
    Play play = playOf(level, rows);
    Colouring colouring(play);
    for (PVector2 blank : {PVector2{0, 2}, PVector2{1, 2}, PVector2{2, 2}})
        play.state.board[blank].element.mark(markCreate);
    colouring.intellij.colorizeField();
    auto colors = colorsOf(play.state.board);
    EXPECT_THAT((std::vector{colors[0][2], colors[1][2], colors[2][2]}), ElementsAre('4', '4', '2'))
        << "2 4 4 would be a match";
}

TEST(Colouring, FillsABoardWithColoursAndMoves) {
    std::vector<std::string_view> rows(8, "********");
    std::vector<PVector2> inputs;
    for (int j = 0; j < 8; ++j) inputs.push_back({0, j});
    for (bool withSeventh : {false, true}) {
        LevelConfig level = levelOf(rows, inputs);
        level.paletteConfig.activeColors.back() = withSeventh;
        Play play = playOf(level, rows);
        Colouring colouring(play);
        // The fall has to come first: it creates the elements that colorizeField then colours.
        ServiceSloughingField(*play.layout, level.pointSoughing).sloughingField(play);
        colouring.intellij.colorizeField();
        int seventh = 0;
        for (int cell = 0; cell < play.state.board.size(); ++cell) {
            const Element& element = play.state.board[cell].element;
            EXPECT_GT(element.color, 0);
            EXPECT_EQ(element.type() == TypeElement::MOSSBEARDS, element.color == 7);
            seventh += element.color == 7;
        }
        EXPECT_EQ(seventh > 0, withSeventh);
        EXPECT_GE(colouring.intellij.findAllStepMatchAndCount(), 5);
        EXPECT_LE(colouring.searchMatch.findAllMatches(play.state.board).size(), 2u)
            << "what can't be helped is resolved next";
    }
}

TEST(Colouring, PlacesPlansInOtherWaysForTools) {
    const std::vector<std::string_view> rows{"1130", "4102", "2034"};
    const Cells blanks{3, 6, 9};
    // Each layout gets its own Play and its own copy of the plan, since it changes both. The
    // answer shows the colours of cells 3, 6 and 9, then what is left of the plan.
    auto place = [&](ServiceIntellij::Counts plan, auto layout) {
        Play play = playOf(rows);
        Colouring colouring(play);
        layout(colouring.intellij, plan);
        std::string colors;
        for (int cell : blanks) colors += char('0' + play.state.board[cell].element.color);
        for (int left : plan) colors += " " + std::to_string(left);
        return colors;
    };
    // Cell 9 gets a 3 that the plan doesn't hold, and colour 2 pays for it: three cells are filled
    // and its 5 drops to 2.
    EXPECT_EQ(place({1, 5}, [&](auto& it, auto& plan) { it.layoutElementsWithoutMatchesRecolors(plan, blanks); }),
              "223 1 2 0 0 0 0 0")
        << "the most frequent colour pays";
    // One jewel is enough here: a 1 in cell 6 makes row 1 read 4 1 1 2, and the 1 above the 4 can
    // move down to complete it. The other blanks stay 0.
    EXPECT_EQ(place({2, 2}, [&](auto& it, auto& plan) { it.layoutElementsWithStepMatchesRecolors(1, plan, blanks); }),
              "010 1 2 0 0 0 0 0");
    EXPECT_EQ(place({3}, [&](auto& it, auto& plan) { it.tryPositionColorsWithStepMatchHook(1, plan, blanks); }),
              "110 1 0 0 0 0 0 0");
    EXPECT_EQ(place({0, 3}, [&](auto& it, auto& plan) { it.tryToPositionColors(2, plan, blanks); }),
              "200 0 2 0 0 0 0 0");
    EXPECT_EQ(place({1, 1}, [&](auto& it, auto& plan) { it.tryPositionColorsWithoutMatch(0, plan, blanks); }),
              "200 1 0 0 0 0 0 0");

    Play play = playOf({"1100", "2342"});
    Colouring colouring(play);
    // A 1 in cell 2 completes 1 1 1, while in cell 3 it would leave a gap. Colours tried on the
    // board must be taken back, as the next line checks.
    EXPECT_THAT(colouring.intellij.findMatchForColor(1, {2, 3}), ElementsAre(2));
    EXPECT_EQ(play.state.board[2].element.color, 0);
    play.state.target.type = TypeTarget::HIGHT_SCORE;
    EXPECT_EQ(colouring.intellij.calcNumMatch(600), 10) << "three jewels of 20 points each";
}

TEST(Colouring, BringsInTheCollectablesThatAreDue) {
    std::vector<std::string_view> rows{"000", "121", "212"};
    LevelConfig level = levelOf(rows, {{0, 0}, {0, 1}, {0, 2}});
    // Cell 0 keeps its plain input and may get no more than a colour; cells 1 and 2 could both let
    // a collectable in.
    level.maskMoveField[1].typeTile = level.maskMoveField[2].typeTile = TypeTile::INPUT_SPECIAL;
    level.levelTarget.type = TypeTarget::RECIPE_SPECIAL;
    level.levelTarget.configuration.push_back(
        {.type = TypeTrSetting::ELEMENT, .component = TrComponent{0, TypeElement::GRAB_2}, .needToCollected = 2});
    Play play = playOf(level, rows);
    Colouring colouring(play);
    for (int cell = 0; cell < 3; ++cell) play.state.board[cell].element.mark(markCreate);
    colouring.intellij.colorizeField();
    const Board& board = play.state.board;
    EXPECT_GT(board[0].element.color, 0);
    EXPECT_EQ(board[1].element.type(), TypeElement::GRAB_2);
    EXPECT_TRUE(board[1].element.has(canGrab));
    EXPECT_EQ(board[2].element.type(), TypeElement::JEWEL) << "one is on the board now";
    EXPECT_GT(board[2].element.color, 0);
}

}  // namespace
}  // namespace engine
