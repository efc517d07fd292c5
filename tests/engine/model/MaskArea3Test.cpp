/*
 * Searches small boards of removable jewels for blocks of three by three cells; a search marks
 * what it returns as busy, which changes the answer of the next one on the same board.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/model/MaskArea3.h"

namespace engine {
namespace {

using testing::ElementsAre;

Board fullBoard(int side) {
    Board board(side, side);
    for (Box& box : board) box.element.layers = {{.flags = canRemove, .typeElement = TypeElement::JEWEL}};
    return board;
}

// An index is row times 9 plus column, so the first block spans rows and columns 4 to 6. The
// second has its corner on 40, which is busy and left out: eight cells.
TEST(MaskArea3, CoversMostOfTheGivenCells) {
    Board board = fullBoard(9);
    std::vector<int> points{board.indexOf({4, 4}), board.indexOf({4, 5}), board.indexOf({5, 4})};
    EXPECT_THAT(MaskArea3::findMaskWithPoints(board, points), ElementsAre(40, 41, 42, 49, 50, 51, 58, 59, 60));
    EXPECT_TRUE(board[40].element.has(markBusy));
    EXPECT_THAT(MaskArea3::findMaskWithPoints(board, points), ElementsAre(39, 38, 31, 30, 29, 22, 21, 20))
        << "what is claimed counts no more, so the block turns away from it";
}

// Cell 0 has neither element nor floor and cell 4 is already active, so both are missing; cell 1
// is taken for its floor alone.
TEST(MaskArea3, StaysOnTheBoardAndTakesBareFloors) {
    Board board = fullBoard(3);
    board[0].clearElement();
    board[1].clearElement();
    board[1].floor = {.numberLayer = 1, .present = true};
    board[4].element.mark(markActive);
    EXPECT_THAT(MaskArea3::findMaskWithPoints(board, std::vector{8}), ElementsAre(8, 7, 6, 5, 3, 2, 1));
    EXPECT_TRUE(board[1].floor.busy);
}

TEST(MaskArea3, TriesTheOnlyCellThereIs) {
    Board board = fullBoard(5);
    platform::Rng rng(1);
    EXPECT_EQ(MaskArea3::findRandomMaskWithPoints(board, std::vector{12}, 0, rng).size(), 9u);
    EXPECT_TRUE(MaskArea3::findRandomMaskWithPoints(board, {}, 0, rng).empty());
}

}  // namespace
}  // namespace engine
