/*
 * Tests the search for ready matches and the search for moves that would make one. Random boards
 * hold the bit searches against their ByCells counterparts, while boards drawn as text pin down
 * single rules. Searches leave marks on the board, and the search objects remember how their
 * patterns were turned, so copies and separate objects keep one search from swaying another.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/config/DefaultRules.h"
#include "engine/search/ServiceSearchMatch.h"
#include "engine/search/ServiceSearchStepMatch.h"
#include "platform/data/Rng.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

const std::shared_ptr<const RuleSet> rules = RuleSet::of(generateRules());

// A super booster gets colour 0 whatever is passed in. The id counter starts again with each call,
// so elements made here can't be told apart by id.
Element jewel(int color, TypePower power = TypePower::NO_POWER, TypeElement kind = TypeElement::JEWEL) {
    std::int32_t id = 1;
    Element element = *createElement(*rules, kind, id);
    element.color = std::int8_t(power == TypePower::BOOSTER_SUPER ? 0 : color);
    element.power = power;
    return element;
}

// Digits are jewels of that colour, * is a super booster, - and | are lines and o a bomb of colour 1, S is a stopper,
// L a locked and F a frozen jewel of colour 1, a blank is an empty cell.
Board boardOf(std::vector<std::string_view> rows) {
    // The width comes from the first row, so there must be one and the others must be at least as
    // long, or the lookup below reads past their end.
    Board board(int(rows.size()), int(rows[0].size()));
    for (int cell = 0; cell < board.size(); ++cell) {
        const PVector2 at = board.cellOf(cell);
        const char drawn = rows[std::size_t(at.i)][std::size_t(at.j)];
        if (drawn == ' ') continue;
        board[cell].element = drawn == '*'   ? jewel(0, TypePower::BOOSTER_SUPER)
                              : drawn == '-' ? jewel(1, TypePower::BOOSTER_LINE_HOR)
                              : drawn == '|' ? jewel(1, TypePower::BOOSTER_LINE_VER)
                              : drawn == 'o' ? jewel(1, TypePower::BOOSTER_BOMB_3x3)
                              : drawn == 'S' ? jewel(0, TypePower::NO_POWER, TypeElement::STOPPER)
                              : drawn == 'L' ? jewel(1, TypePower::NO_POWER, TypeElement::LOCKED)
                              : drawn == 'F' ? jewel(1, TypePower::NO_POWER, TypeElement::FREEZE)
                                             : jewel(drawn - '0');
    }
    return board;
}

Board randomBoard(platform::Rng& rng) {
    Board board(1 + rng.below(maxSide), 1 + rng.below(maxSide));
    const int colors = 2 + rng.below(6);
    // One element in so many becomes an oddity, from about half of them at 2 to about one in 31 at
    // the top of the range.
    const int oddities = 2 + rng.below(30);
    for (Box& box : board) {
        box.element = jewel(1 + rng.below(colors));
        if (rng.below(oddities)) continue;
        switch (rng.below(9)) {
            case 0: box.clearElement(); break;
            case 1: box.element = jewel(0, TypePower::NO_POWER, TypeElement::STONE); break;
            case 2: box.element = jewel(box.element.color, TypePower::NO_POWER, TypeElement::LOCKED); break;
            case 3: box.element = jewel(7, TypePower::NO_POWER, TypeElement::MOSSBEARDS); break;
            case 4: box.element.color = 0; break;
            // Sets a single one of five mark bits, so that the searches also meet elements that
            // are already marked.
            case 5: box.element.marks = std::uint8_t(1 << rng.below(5)); break;
            case 6: box.element = jewel(box.element.color, TypePower::NO_POWER, TypeElement::FREEZE); break;
            // Takes both 7 and 8, which makes a power twice as likely as any other oddity.
            default: box.element = jewel(box.element.color, TypePower(1 + rng.below(4)));
        }
    }
    return board;
}

// The whole game rests on this order: which match a cell belongs to, which move a hint shows.
TEST(Search, FindsByBitsWhatItFindsCellByCell) {
    platform::Rng rng(7);
    // Each way of searching has its own objects because the patterns stay as they were turned.
    // Both sides then go through the same history over the 1000 rounds, and a difference in what
    // they remember shows up too.
    ServiceSearchMatch matches(rules), matchesByCells(rules);
    ServiceSearchStepMatch steps(rules), stepsByCells(rules);
    for (int round = 0; round < 1000; ++round) {
        const Board board = randomBoard(rng);
        const auto priority = rng.below(2) ? TypePriority::ALL : TypePriority(rng.below(5));
        const bool busy = rng.below(2);
        Board a = board, b = board;
        ASSERT_EQ(matches.findAllMatches(a), matchesByCells.findAllMatchesByCells(b)) << "round " << round;
        ASSERT_TRUE(std::equal(a.begin(), a.end(), b.begin())) << "the marks of round " << round;
        // Both boards go back to how they were drawn, or the marks of the match search would hide
        // elements from the move search.
        a = b = board;
        ASSERT_EQ(steps.findAllStepMatch(a, busy, priority), stepsByCells.findAllStepMatchByCells(b, busy, priority))
            << "round " << round;
        ASSERT_TRUE(std::equal(a.begin(), a.end(), b.begin())) << "the marks of round " << round;
        ASSERT_EQ(steps.findAllStepMatchOnField(a, priority), stepsByCells.findAllStepMatchOnFieldByCells(b, priority))
            << "round " << round;
        const int cell = rng.below(board.size());
        ASSERT_EQ(steps.isFindShapeStep(a, cell, priority),
                  stepsByCells.findStepMatch(b, cell, false, priority).has_value())
            << "round " << round;
    }
}

TEST(Search, GivesEachElementToOneMatch) {
    struct Case {
        const char* what;
        std::vector<std::string_view> board;
        std::vector<std::pair<TypeMatchMask, std::size_t>> matches;
    };
    using enum TypeMatchMask;
    // In the plus, the centre belongs to the vertical line, which leaves two separate 1s in the
    // row and no second match. In the case with two colours, the 1s start at cell 0 and the 2s at
    // cell 4, hence their order.
    const std::vector<Case> cases{
        {"a line of five is one match", {"12111113", "23232323"}, {{MASK_MATCH5_HOR, 5}}},
        {"a plus gives its vertical line", {"212", "111", "313"}, {{MASK_MATCH3, 3}}},
        {"a corner is an L and not two lines", {"1112", "1323", "1232"}, {{MASK_L, 5}}},
        {"two colours are two matches, in the order of their first cells",
         {"1113", "2323", "2131", "2313"},
         {{MASK_MATCH3, 3}, {MASK_MATCH3, 3}}},
        {"a locked jewel takes part", {"1L12"}, {{MASK_MATCH3, 3}}},
        {"a frozen one doesn't", {"1F12"}, {}},
        {"blanks and super boosters match nobody", {"000", "***"}, {}},
    };
    for (const Case& c : cases) {
        Board board = boardOf(c.board);
        std::vector<std::pair<TypeMatchMask, std::size_t>> found;
        ServiceSearchMatch search(rules);
        for (const MShapeContainer& match : search.findAllMatches(board))
            found.emplace_back(match.mask->type, match.elements.size());
        EXPECT_EQ(found, c.matches) << c.what;
    }
}

TEST(Search, SaysWhichElementMovesWhereto) {
    Board board = boardOf({"213", "121", "434"});
    ServiceSearchStepMatch search(rules);
    const auto step = search.findStepMatch(board, 1, true, TypePriority::ALL);
    ASSERT_TRUE(step);
    EXPECT_EQ(step->typeMatch, TypeMatchShape::MASK_MATCH3);
    EXPECT_EQ(step->actionElements, (PVector2{0, 1}));
    EXPECT_EQ(step->actionDirection, Direction::DIR_3);
    // The element that moves comes first. Once the 1 at {0, 1} has gone down, row 1 reads 1 1 1.
    EXPECT_THAT(step->elements, ElementsAre(PVector2{0, 1}, PVector2{1, 2}, PVector2{1, 0}));
    // Cell 3 is {1, 0}, one of the three elements that the first call marked as used.
    EXPECT_FALSE(search.findStepMatch(board, 3, true, TypePriority::ALL)) << "its elements are taken";
}

TEST(Search, KnowsTheMovesOfBoosters) {
    // A new board and a new search for each count keep marks and turned patterns from carrying
    // over.
    auto count = [](std::vector<std::string_view> rows, TypePriority priority = TypePriority::ALL) {
        Board board = boardOf(rows);
        ServiceSearchStepMatch search(rules);
        return search.findAllStepMatch(board, true, priority).size();
    };
    EXPECT_EQ(count({"-|"}), 1u);
    EXPECT_EQ(count({"-|"}, TypePriority::LOW), 0u);
    EXPECT_EQ(count({"*3"}), 1u);
    EXPECT_EQ(count({"*S33"}), 0u) << "a super booster has no colour that would complete a line";
    EXPECT_EQ(count({"*S"}), 0u);
    // The bomb and the line don't touch, and swapping either with the 2 brings no three 1s
    // together.
    EXPECT_EQ(count({"o2-"}), 0u);
}

// A pattern stays as it was turned, and the next search starts from there.
TEST(Search, RemembersHowAPatternLay) {
    Board board = boardOf({"12", "31", "13"});  // only the 1 in the middle can move, to the left
    ServiceSearchStepMatch search(rules);
    // With false the elements aren't taken, so the same cell can be searched again. The second
    // search starts from the pattern as the first one left it and must still report the same step,
    // with its elements in the same order.
    const auto first = search.findStepMatch(board, 3, false, TypePriority::ALL);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->actionDirection, Direction::DIR_0);
    EXPECT_EQ(search.findStepMatch(board, 3, false, TypePriority::ALL), first);
}

}  // namespace
}  // namespace engine
