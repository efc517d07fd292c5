/*
 * Shuffles boards that offer no move and checks what comes out for different targets. Shuffle
 * prepares a Play with a booster, a recipe and a floor, and joins the services on it.
 * shufflingFieldByTarget is judged by the moves it creates, shuffleFieldWithInfo by ready matches
 * and by the start and finish it reports for each element.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "Field.h"
#include "engine/refill/ServiceShufflingField.h"

namespace engine {
namespace {

// A board that offers no move, with a booster in the middle.
const std::vector<std::string_view> still{"12341234", "34123412", "12341234", "34123412",
                                          "12341234", "34123412", "12341234", "34123412"};

// The order of the members matters: play comes first because the rest are built from it, and
// shuffling last because it needs intellij and searchSteps.
struct Shuffle {
    explicit Shuffle(TypeTarget type, const std::vector<std::string_view>& rows = still)
        : play(playOf(rows)),
          searchMatch(play.rules),
          searchSteps(play.rules),
          intellij(play, searchMatch, searchSteps),
          shuffling(play, intellij, searchSteps) {
        play.state.target.type = type;
        play.state.target.configuration.push_back(
            {.type = TypeTrSetting::ELEMENT, .component = TrComponent{3, TypeElement::JEWEL}, .needToCollected = 9});
        play.state.board[{4, 3}].element.power = TypePower::BOOSTER_LINE_HOR;
        // This cell needs at least 7 rows and 7 columns, so smaller boards can't be passed in as
        // rows.
        play.state.board[{6, 6}].floor = {.numberLayer = 1, .present = true};
    }
    int countMatches() {
        int count = int(searchMatch.findAllMatches(play.state.board).size());
        // Marks left by the search would otherwise reach the next shuffle, as the power-up test
        // goes on with the same board.
        play.state.board.resetElementMarks();
        return count;
    }
    Play play;
    ServiceSearchMatch searchMatch;
    ServiceSearchStepMatch searchSteps;
    ServiceIntellij intellij;
    ServiceShufflingField shuffling;
};

TEST(Shuffle, PlantsMovesForEveryTarget) {
    for (TypeTarget type :
         {TypeTarget::HIGHT_SCORE, TypeTarget::RECIPE, TypeTarget::RECIPE_SPECIAL, TypeTarget::CLEAR_FLOOR}) {
        Shuffle shuffle(type);
        Board& board = shuffle.play.state.board;
        constexpr PVector2 middle{4, 3};
        ASSERT_FALSE(shuffle.searchSteps.isHaveOneStepMatch(board));
        const std::int32_t booster = board[middle].element.id;
        // Colours are kept by id, so a lost, doubled or recoloured element makes the two maps
        // differ, while a mere change of place doesn't.
        std::map<std::int32_t, int> before, after;
        for (const Box& box : board) before[box.element.id] = box.element.color;

        EXPECT_EQ(shuffle.shuffling.shufflingFieldByTarget(2).size(), 63u);
        for (const Box& box : board) {
            after[box.element.id] = box.element.color;
            EXPECT_EQ(box.element.marks, 0);
        }
        EXPECT_EQ(after, before) << "elements only change places";
        EXPECT_EQ(board[middle].element.id, booster);
        EXPECT_GE(shuffle.intellij.findAllStepMatchAndCount(), 1) << int(type);
    }
}

TEST(Shuffle, ThePowerUpMakesMatchesAndTellsEveryWay) {
    for (TypeTarget type : {TypeTarget::HIGHT_SCORE, TypeTarget::RECIPE, TypeTarget::CLEAR_FLOOR}) {
        Shuffle shuffle(type);
        Board& board = shuffle.play.state.board;
        for (int round = 0; round < 2; ++round) {
            // The shuffle changes the board in place, so startPos can be checked only against a
            // copy taken before it.
            const Board start = board;
            std::vector<ShuffleUnit> units = shuffle.shuffling.shuffleFieldWithInfo(3);
            EXPECT_EQ(units.size(), 63u) << "one for each element that may be shuffled";
            std::map<std::int32_t, int> seen;
            for (const ShuffleUnit& unit : units) {
                ++seen[unit.gElementA.id];
                EXPECT_EQ(start[unit.startPos].element.id, unit.gElementA.id);
                EXPECT_EQ(board[unit.finishPos].element.id, unit.gElementA.id);
            }
            // 63 units with 63 different ids mean that no element is reported twice; the booster
            // is the 64th.
            EXPECT_EQ(seen.size(), 63u);
            EXPECT_GE(shuffle.countMatches(), 1) << int(type);
        }
    }
}

TEST(Shuffle, LooksForPlacesFromTheCornersInTurn) {
    std::string corners;
    // This is not a plain cycle of four: turn 2 gives 1, but turn 6 gives 2.
    for (int k = 0; k < 10; ++k) corners += std::to_string(int(ServiceShufflingField::getTypePlace(k)));
    EXPECT_EQ(corners, "3012302032") << "0 and 1 are the top corners, 0 and 2 the left ones";
}

TEST(Shuffle, LeavesABoardAloneThatCantBeHelped) {
    // The 14 jewels are two of each colour, so no arrangement can bring three together. The call
    // has to come to an end all the same.
    Shuffle shuffle(TypeTarget::HIGHT_SCORE,
                    {"1234567", "SSSSSSS", "2345671", "SSSSSSS", "SSSSSSS", "SSSSSSS", "SSSSSSS"});
    shuffle.shuffling.shufflingFieldByTarget(2);
    EXPECT_FALSE(shuffle.searchSteps.isHaveOneStepMatch(shuffle.play.state.board));
}

}  // namespace
}  // namespace engine
