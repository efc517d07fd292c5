/*
 * Checks the path and the waiting time of each falling element. fall runs ServiceSloughingField
 * once, which changes the board of the Play and returns one instruction for each element that
 * moves. ways turns these into lines of text, so that a test compares the paths, the waits and the
 * order of the instructions at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Field.h"
#include "engine/refill/ServiceSloughingField.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<TrafficInstruction> fall(Play& play) {
    return ServiceSloughingField(*play.layout, play.level->pointSoughing).sloughingField(play);
}

// "id: where it starts -> cell+waited ..."
std::vector<std::string> ways(const std::vector<TrafficInstruction>& instructions) {
    auto text = [](PVector2 cell) { return std::to_string(cell.i) + "," + std::to_string(cell.j); };
    std::vector<std::string> lines;
    for (const TrafficInstruction& instruction : instructions) {
        // The start is the position stored in the element, which for a newcomer lies outside the
        // board, in row -1 above an input in row 0.
        std::string line = std::to_string(instruction.element.id) + ": " + text(*instruction.element.position) + " ->";
        for (const Traffic& step : instruction.instruction)
            line += " " + text(step.position) + (step.offset ? "+" + std::to_string(step.offset) : "");
        lines.push_back(line);
    }
    return lines;
}

TEST(Gravity, FillsAColumnFromItsInput) {
    Play play = playOf({"*", "*", "*"}, {{0, 0}});
    auto instructions = fall(play);
    // The first newcomer goes right to the bottom. The others wait 1 and 2 because they enter
    // through the same cell.
    EXPECT_THAT(ways(instructions), ElementsAre("2: -1,0 -> 0,0 1,0 2,0", "4: -1,0 -> 0,0+1 1,0", "6: -1,0 -> 0,0+2"));
    const Traffic& first = instructions[0].instruction[0];
    EXPECT_TRUE(first.isInputTraffic);
    EXPECT_EQ(first.direction, Direction::DIR_3);
    EXPECT_EQ(first.invertDirection, Direction::DIR_1);
    EXPECT_TRUE(instructions[0].element.isCreate);
    EXPECT_TRUE(fall(play).empty()) << "a full board stands still";
}

TEST(Gravity, MovesElementsInTheOrderOfTheRules) {
    struct Case {
        const char* what;
        std::vector<std::string_view> rows;
        std::vector<PVector2> inputs;
        std::vector<std::string> ways;
    };
    // In the first case, element 1 drops to 1,0 and slides to 2,1 only because element 2 has
    // already taken 2,0. In the case with two inputs, element 6 enters on the right before element
    // 8 does on the left, so 8 waits 2 where a single column would give 1.
    for (const Case& test : std::vector<Case>{
             {"an element slides only once its column rests",
              {"1*", "1S", "**"},
              {},
              {"2: 1,0 -> 2,0", "1: 0,0 -> 1,0 2,1"}},
             {"a cell that an input fills gets no slide",
              {"1*", "1*", "1*"},
              {{0, 1}},
              {"5: -1,1 -> 0,1 1,1 2,1", "7: -1,1 -> 0,1+1 1,1", "9: -1,1 -> 0,1+2"}},
             {"waiting counts", {"1", "*", "S", "*"}, {}, {"1: 0,0 -> 1,0"}},
             {"an element that enters elsewhere first delays the next one",
              {"*1", "*1", "**"},
              {{0, 0}, {0, 1}},
              {"4: -1,0 -> 0,0 1,0 2,0", "2: 1,1 -> 2,1", "1: 0,1 -> 1,1", "6: -1,1 -> 0,1+1", "8: -1,0 -> 0,0+2 1,0",
               "10: -1,0 -> 0,0+3"}},
             {"a stone stays and shuts its column", {"1", "S", "*"}, {}, {}},
             {"nothing at all", {"**", "**"}, {}, {}},
         }) {
        Play play = playOf(test.rows, test.inputs);
        EXPECT_EQ(ways(fall(play)), test.ways) << test.what;
    }
}

TEST(Gravity, GoesThroughPortals) {
    std::vector<std::string_view> rows{"1*", "**", "SS"};
    LevelConfig level = levelOf(rows);
    // Cell 2 is {1, 0} on this board two columns wide, and its portal leads to {0, 1}, which is
    // cell 1. These are the fromTile and toTile expected below.
    level.maskMoveField[2].linksConfig = {{.type = TypeLink::PORTAL_IN,
                                           .enable = true,
                                           .visible = true,
                                           .posPortalOut = PVector2{0, 1},
                                           .direction = Direction::DIR_3}};
    level.pointSoughing = {{1, 1}};
    Play play = playOf(level, rows);
    auto instructions = fall(play);
    ASSERT_THAT(ways(instructions), ElementsAre("1: 0,0 -> 1,0 0,1 1,1"));
    const Traffic& portal = instructions[0].instruction[1];
    EXPECT_TRUE(portal.isPortalTraffic);
    EXPECT_EQ(portal.fromTile, 2);
    EXPECT_EQ(portal.toTile, 1);
    EXPECT_EQ(portal.portalInputLink->type, TypeLink::PORTAL_IN);
    EXPECT_FALSE(instructions[0].instruction[2].isPortalTraffic);
}

TEST(Gravity, EndsWhereLinksRunInACircle) {
    std::vector<std::string_view> rows{"1*", "**"};
    LevelConfig level = levelOf(rows, {{1, 1}});
    // Cell 0 leads down, cell 2 right, cell 3 up and cell 1 left, back to cell 0. With no end to
    // the chain, the fall must still return.
    const Direction round[] = {Direction::DIR_3, Direction::DIR_0, Direction::DIR_2, Direction::DIR_1};
    for (std::size_t k = 0; k < 4; ++k)
        level.maskMoveField[k].linksConfig = {{.type = TypeLink::MAIN, .enable = true, .direction = round[k]}};
    Play play = playOf(level, rows);
    fall(play);
    level.maskMoveField[3].linksConfig.clear();  // an input that leads nowhere
    // The level has changed, so the Play is built again before the second fall.
    play = playOf(level, rows);
    fall(play);
    // The one jewel drawn has id 1, so a counter still at 2 shows that no element was created.
    EXPECT_EQ(play.state.nextId, 2) << "nothing has entered";
}

}  // namespace
}  // namespace engine
