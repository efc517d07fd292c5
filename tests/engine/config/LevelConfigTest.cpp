#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/config/LevelCheck.h"
#include "engine/config/LevelConfig.h"
#include "engine/model/Snapshots.h"
#include "platform/data/Json.h"
#include "tools/levels/text/LevelText.h"

namespace engine {
namespace {

using testing::ElementsAre;

constexpr PVector2 at(int i, int j) { return {i, j}; }

// A board as it is drawn: `.` a cell, `#` a hole, a blank where there is no record.
LevelConfig levelOf(std::vector<std::string_view> rows) {
    auto level = LevelConfig::create(1, at(int(rows.size()), int(rows[0].size())));
    level.maskMoveField.clear();
    for (int i = 0; i < level.sizeField.i; ++i)
        for (int j = 0; j < level.sizeField.j; ++j) {
            char drawn = rows[std::size_t(i)][std::size_t(j)];
            if (drawn == ' ') continue;
            TileConfig& tile = level.maskMoveField.emplace_back();
            tile.position = at(i, j);
            tile.typeTile = drawn == '#' ? TypeTile::HIDE : TypeTile::NORMAL;
            tile.linksConfig = {{.type = TypeLink::MAIN, .enable = true, .direction = Direction::DIR_3}};
        }
    return level;
}

ElementConfig jewel(PVector2 cell, int color, bool preset = true) {
    return {.preset = preset, .color = color, .position = cell, .properties = {{.typeElement = TypeElement::JEWEL}}};
}

TEST(LevelConfig, ReadsBackWhatItWrites) {
    LevelConfig level = levelOf({"...", ".#.", "..."});
    level.levelDesign = {jewel(at(0, 0), 3), jewel(at(2, 2), 4, false)};
    level.levelDesign[0].power = TypePower::BOOSTER_BOMB_3x3;
    level.substrateDesign = {{2, at(1, 0)}};
    level.pointSoughing = {at(2, 0), at(2, 1), at(2, 2)};
    level.seedConfig.balancing = {{.numberStep = 3, .progress = 0.1f, .numberMatches = 5}};
    level.levelTarget.configuration.push_back(
        {.type = TypeTrSetting::ELEMENT, .component = TrComponent{2, TypeElement::JEWEL}, .needToCollected = 9});
    level.description.numberPowers[TypePower::BOOSTER_SUPER] = 1;

    std::string text = level.serializeLevelConfig();
    LevelConfig read = LevelConfig::deserializeLevelConfig(text);
    EXPECT_EQ(read.levelDesign[0].properties[0].numberLayer, 2) << "a bomb takes two hits";
    text = read.serializeLevelConfig();
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(text), read);
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(text).serializeLevelConfig(), text);
}

TEST(LevelConfig, TellsEnclosedHolesFromTheOutside) {
    BoardLayout layout = levelOf({"......", ".#..#.", "....# ", "#....."}).createLayout();
    auto isHole = [&](int i, int j) { return layout[at(i, j)].isHidden() && layout[at(i, j)].isInside; };
    EXPECT_TRUE(isHole(1, 1));
    EXPECT_FALSE(isHole(2, 4)) << "it hangs together with a cell without a record";
    EXPECT_TRUE(layout[at(2, 5)].isHidden());
    EXPECT_TRUE(layout[at(3, 0)].isHidden());
    EXPECT_FALSE(isHole(3, 0)) << "it lies on the border";
    EXPECT_FALSE(isHole(1, 4)) << "it hangs together with the one below";
}

TEST(LevelConfig, LinksPortalsWithTheirExits) {
    LevelConfig level = levelOf({"...", "...", "..."});
    auto portal = [](PVector2 exit) {
        return TileLinkConfig{.type = TypeLink::PORTAL_IN,
                              .enable = true,
                              .visible = true,
                              .posPortalOut = exit,
                              .direction = Direction::DIR_3};
    };
    level.maskMoveField[6].linksConfig = {portal(at(0, 1))};  // from the bottom row to the top row
    level.maskMoveField[4].linksConfig = {portal(at(1, 2))};  // within the board
    BoardLayout layout = level.createLayout();

    const TileLink& beyond = layout[6].links[3];
    EXPECT_EQ(beyond.linkPortal, 1);
    EXPECT_EQ(beyond.tile, 1) << "there is no neighbour below";
    EXPECT_THAT(layout[6].enabledLinks, ElementsAre(Direction::DIR_3));
    EXPECT_EQ(layout[6].findPortalLink(), Direction::DIR_3);
    EXPECT_EQ(layout[1].links[1].type, TypeLink::PORTAL_OUT);
    EXPECT_TRUE(layout[1].links[1].visible);

    EXPECT_EQ(layout[4].links[3].tile, 7);
    EXPECT_EQ(layout[4].links[3].linkPortal, 5);
    EXPECT_EQ(layout[5].links[1].type, TypeLink::PORTAL_OUT);
    EXPECT_EQ(layout[5].links[1].tile, 2);

    auto numberAt = [shared = std::make_shared<const BoardLayout>(layout)](int tile, bool isIn) {
        return GTile(shared, tile).portalNumber(isIn).value_or(-1);
    };
    EXPECT_THAT(
        (std::array{numberAt(4, true), numberAt(5, false), numberAt(6, true), numberAt(1, false), numberAt(1, true)}),
        ElementsAre(0, 0, 1, 1, -1));
}

TEST(LevelConfig, SwitchesOffLinksIntoHoles) {
    BoardLayout layout = levelOf({"..", "#."}).createLayout();
    EXPECT_TRUE(layout[0].enabledLinks.empty());
    EXPECT_THAT(layout[1].enabledLinks, ElementsAre(Direction::DIR_3));
}

TEST(LevelConfig, PutsItsDesignOnTheBoard) {
    LevelConfig level = levelOf({"...", "..."});
    level.levelDesign = {jewel(at(0, 0), 3), jewel(at(0, 1), 4, false), jewel(at(1, 1), 5, false)};
    level.levelDesign[2].power = TypePower::BOOSTER_SUPER;
    level.seedConfig.primaryField = {jewel(at(0, 0), 6), jewel(at(0, 2), 1)};
    level.substrateDesign = {{2, at(1, 2)}, {0, at(0, 0)}, {1, at(7, 7)}};

    Board board(2, 3);
    std::int32_t nextId = 1;
    EXPECT_THAT(level.applySubstrate(board, nextId), ElementsAre(5));
    EXPECT_EQ(board[5].floor.numberLayer, 2);
    EXPECT_THAT(level.applyPresetElemenets(board, nextId), ElementsAre(0, 2));
    EXPECT_EQ(board[0].element.id, 2);
    EXPECT_EQ(board[0].element.color, 6) << "the seed repaints it";

    board[1].element = jewel(at(0, 1), 2).convertToElement(nextId);
    EXPECT_THAT(level.applyUnPresetElements(board, nextId), ElementsAre(1, 4));
    EXPECT_EQ(board[1].element.id, 6) << "what fell there keeps its id";
    EXPECT_EQ(board[1].element.color, 4);
    EXPECT_EQ(board[4].element.id, 8) << "an empty cell gets an element of its own";
    EXPECT_EQ(board[4].element.color, 0) << "a super booster has no colour";
}

TEST(LevelConfig, CountsWhatItsShowNeeds) {
    LevelConfig level = levelOf({"......", "......"});
    level.maskMoveField[0].linksConfig.push_back(
        {.type = TypeLink::PORTAL_IN, .posPortalOut = at(0, 3), .direction = Direction::DIR_0});
    auto put = [&](TypeElement kind, int layers) {
        level.levelDesign.push_back(
            {.position = at(0, 0), .properties = {{.typeElement = kind, .numberLayer = layers}}});
    };
    for (int layers = 0; layers < 5; ++layers) put(TypeElement::FREEZE, layers);
    put(TypeElement::PLAGUE, 1);
    put(TypeElement::GRAB_1, 1);
    put(TypeElement::GRAB, 1);
    for (int layers = 0; layers < 4; ++layers) level.substrateDesign.push_back({layers, at(1, layers)});
    for (auto [kind, need] : {std::pair{TypeElement::GRAB, 5}, {TypeElement::GRAB_2, 3}})
        level.levelTarget.configuration.push_back(
            {.type = TypeTrSetting::ELEMENT, .component = TrComponent{0, kind}, .needToCollected = need});

    const LevelDescription counted = level.getLevelDescription();
    EXPECT_EQ(counted.numberTiles, 12);
    EXPECT_EQ(counted.numberPortals, 2);
    EXPECT_THAT(counted.numberSand, ElementsAre(4, 2, 1));
    EXPECT_THAT(counted.numberPlague, ElementsAre(1, 12));
    EXPECT_THAT(counted.numberSubstrate, ElementsAre(3, 2, 1));
    EXPECT_EQ(counted.numberGrabs, 3) << "the last goal counts, not the largest";
}

TEST(LevelConfig, RefusesWhatABoardCannotHold) {
    struct Case {
        std::function<void(LevelConfig&)> spoil;
        const char* message;
    };
    for (const auto& [spoil, message] : {
             Case{[](LevelConfig& level) { level.sizeField = at(2, 17); },
                  "lv: sizeField: a board has 1 to 16 rows and columns"},
             Case{[](LevelConfig& level) { level.levelDesign = {jewel(at(0, 2), 1)}; },
                  "lv: levelDesign[0].position: (0, 2) lies outside the board"},
             Case{[](LevelConfig& level) { level.levelDesign = {jewel(at(0, 0), 8)}; },
                  "lv: levelDesign[0].color: a colour is 0 to 7"},
             Case{[](LevelConfig& level) { level.levelDesign = {{.position = at(0, 0)}}; },
                  "lv: levelDesign[0].properties: an element has 1 to 4 layers"},
             Case{[](LevelConfig& level) { level.seedConfig.primaryField = {jewel(at(9, 0), 1)}; },
                  "lv: seedConfig.primaryField[0].position: (9, 0) lies outside the board"},
             Case{[](LevelConfig& level) { level.maskMoveField[1].linksConfig[0].direction = Direction::DIR_8; },
                  "lv: maskMoveField[1].linksConfig[0].direction: a link has a direction from 0 to 7"},
             Case{[](LevelConfig& level) { level.maskMoveField[1].linksConfig[0].type = TypeLink::PORTAL_IN; },
                  "lv: maskMoveField[1].linksConfig[0].posPortalOut: the portal has no exit"},
             Case{[](LevelConfig& level) { level.maskMoveField.emplace_back(); },
                  "lv: maskMoveField[4].position: it says nothing about the cell"},
             Case{[](LevelConfig& level) { level.paletteConfig.activeColors = {}; },
                  "lv: paletteConfig.activeColors: no colour is active"},
             Case{[](LevelConfig& level) { level.paletteConfig.activeColors = {true}; },
                  "lv: paletteConfig.activeColors: with one colour a cascade never ends"},
             Case{[](LevelConfig& level) { level.levelTarget.configuration.clear(); },
                  "lv: levelTarget.configuration: there is no USER_SCORE setting, and nothing else counts the player's "
                  "score"},
         }) {
        LevelConfig level = levelOf({"..", ".."});
        spoil(level);
        try {
            LevelConfig::deserializeLevelConfig(level.serializeLevelConfig(), "lv");
            ADD_FAILURE() << message;
        } catch (const platform::DataError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(LevelConfig, WarnsOfWhatAPlayerWouldStumbleOver) {
    const LevelConfig sound = tools::readLevelText(R"(
moves 20
stars 100 200 300
colours blue green red violet
goal blue 9
goal stone
board
  .  .  .  .
  .  -  s  .
  .  . [B] ._)",
                                                   1, "drawn");
    EXPECT_THAT(checkLevel(sound), testing::IsEmpty());
    auto tileAt = [](LevelConfig& level, PVector2 cell) -> TileConfig& {
        return *std::ranges::find(level.maskMoveField, std::optional(cell), &TileConfig::position);
    };
    struct Case {
        std::function<void(LevelConfig&)> spoil;
        const char* field;
        const char* text;
    };
    for (const auto& [spoil, field, text] : {
             Case{[](LevelConfig& level) { level.levelTarget.limitation.baseValue = 0; },
                  "levelTarget.limitation.baseValue", "the level has no moves"},
             Case{[](LevelConfig& level) { level.levelTarget.stars[2].numberPoints = 150; },
                  "levelTarget.stars[2].numberPoints", "a star needs more points than the one before it"},
             Case{[](LevelConfig& level) { level.levelTarget.configuration[2].needToCollected = 2; },
                  "levelTarget.configuration[2].needToCollected", "the board has only 1 of them"},
             Case{[](LevelConfig& level) { level.paletteConfig.activeColors[0] = false; },
                  "levelTarget.configuration[1].component.colorCmp", "the palette leaves this colour out"},
             Case{[](LevelConfig& level) { level.levelDesign[0].position = at(1, 1); }, "levelDesign[0].position",
                  "the cell is a hole"},
             Case{[](LevelConfig& level) { level.levelDesign[1].color = 0; }, "levelDesign[1].color",
                  "a covered jewel needs a colour: the refill gives it none"},
             Case{[](LevelConfig& level) { std::erase(level.pointSoughing, at(2, 3)); }, "pointSoughing",
                  "nothing falls in the run that ends at (2, 3)"},
             Case{[&](LevelConfig& level) { tileAt(level, at(2, 0)).linksConfig[2].move = false; }, "maskMoveField",
                  "the way from (2, 0) to (2, 1) has no `move`: hints may show a swap there that is refused"},
             Case{[](LevelConfig& level) { level.paletteConfig.activeColors = {true, true}; },
                  "paletteConfig.activeColors", "with two colours a cascade hardly ends"},
             Case{[](LevelConfig& level) { level.levelTarget.configuration[1].needToCollected = 0; },
                  "levelTarget.configuration[1].needToCollected", "the goal is met before the first move"},
             Case{[](LevelConfig& level) {
                      level.levelTarget.configuration[1].component->typeElement = TypeElement::LOCKED;
                  },
                  "levelTarget.configuration[1].component.typeElement", "nothing counts locks and ice"},
             Case{[&](LevelConfig& level) {
                      level.levelTarget.configuration[2].component->typeElement = TypeElement::GRAB;
                      tileAt(level, at(2, 0)).typeTile = TypeTile::OUTPUT;
                  },
                  "levelTarget.configuration[2]", "collectables can't enter: the board has no INPUT_SPECIAL"},
             Case{[&](LevelConfig& level) {
                      TileLinkConfig& down = tileAt(level, at(2, 3)).linksConfig[3];
                      down.type = TypeLink::PORTAL_IN;
                      down.posPortalOut = at(1, 1);
                  },
                  "maskMoveField", "the portal at (2, 3) leads into a hole"},
             Case{[&](LevelConfig& level) {
                      TileLinkConfig& down = tileAt(level, at(2, 3)).linksConfig[3];
                      down.type = TypeLink::PORTAL_IN;
                      down.posPortalOut = at(1, 0);  // below an open cell
                      std::erase(level.pointSoughing, at(2, 3));
                  },
                  "maskMoveField", "two ways lead into (1, 0): jewels come in from one side only"},
             Case{[](LevelConfig& level) { level.sizeField.i = 12; }, "sizeField",
                  "a line booster clears 11 cells at most"},
             Case{[](LevelConfig& level) { level.pointSoughing.insert(level.pointSoughing.begin(), at(3, 0)); },
                  "pointSoughing[0]", "(3, 0) lies outside the board and is left out"},
         }) {
        LevelConfig level = sound;
        spoil(level);
        const std::vector<Fault> faults = checkLevel(level);
        ASSERT_THAT(faults, testing::SizeIs(1)) << text;
        EXPECT_EQ(faults[0].field, field);
        EXPECT_EQ(faults[0].text, text);
        EXPECT_TRUE(faults[0].isWarning) << text;
    }
}

TEST(LevelConfig, RefusesASeedThatDoesNotFillItsBoard) {
    auto faultOf = [](std::vector<ElementConfig> field, int id = 1) -> std::string {
        LevelConfig level = tools::readLevelText("board\n. -\n. .", 1, "");
        for (ElementConfig& design : field) design.properties[0].falling = true;
        try {
            level.setSeed({.balancing = {{}}, .primaryField = std::move(field), .id = id});
            return "";
        } catch (const platform::DataError& error) {
            return error.what();
        }
    };
    const ElementConfig top = jewel(at(0, 0), 1, false), left = jewel(at(1, 0), 2, false),
                        right = jewel(at(1, 1), 3, false);
    EXPECT_EQ(faultOf({top, left, right}), "");
    EXPECT_EQ(faultOf({top, right}), "seedConfig.primaryField: it leaves (1, 0) without a colour");
    EXPECT_EQ(faultOf({top, left, jewel(at(1, 1), 0, false)}),
              "seedConfig.primaryField: it leaves (1, 1) without a colour");
    EXPECT_EQ(faultOf({top, left, right, jewel(at(0, 1), 4)}), "seedConfig.primaryField[3].position: (0, 1) is a hole");
    EXPECT_EQ(faultOf({top, jewel(at(0, 0), 2), right}), "") << "the preset jewel falls into the cell without a record";
    EXPECT_EQ(faultOf({top, left}), "") << "nothing enters at an input in the last row";
    EXPECT_EQ(faultOf({top}, 0), "") << "the gaps of a seed without an id are filled when it is loaded";
}

TEST(LevelConfig, ChecksEachKindOfDocumentAsWhatItIs) {
    LevelConfig level = tools::readLevelText("moves 5\nstars 1 2 3\ngoal blue 5\nboard\n. .", 1, "");
    auto faults = [&] {
        std::vector<std::string> fields;
        for (const std::string& text :
             {level.serializeLevelConfig(), platform::toJson(level.levelTarget), level.seedConfig.serializeSIDConfig()})
            for (const Fault& fault : checkDocument(text, {})) fields.push_back(fault.field);
        return fields;
    };
    EXPECT_THAT(faults(), testing::IsEmpty());
    level.levelTarget.stars.clear();
    level.seedConfig.balancing = {{.numberStep = -1}};
    EXPECT_THAT(faults(), ElementsAre("levelTarget.stars", "seedConfig.balancing[0].numberStep", "stars",
                                      "balancing[0].numberStep"));
}

TEST(LevelConfig, KeepsItsSeedWhenAnotherDoesNotFit) {
    LevelConfig level = levelOf({"..", ".."});
    level.setSeed({.primaryField = {jewel(at(1, 1), 2)}, .id = 5});
    EXPECT_THROW(level.setSeed({.primaryField = {jewel(at(2, 1), 2)}, .id = 6}), platform::DataError);
    EXPECT_EQ(level.seedConfig.id, 5);
}

TEST(LevelConfig, FillsUpWhatOldDocumentsLeaveOut) {
    LevelConfig level = levelOf({"..", ".."});
    std::string text = level.serializeLevelConfig();
    auto replace = [&](std::string_view old, std::string_view fresh) {
        text.replace(text.find(old), old.size(), fresh);
    };
    replace(R"("activeColors":[true,true,true,true,true,true,true])",
            R"("activeColors":[true,true,true,true,true,true])");
    replace(R"("balancing":[])",
            R"("balancing":[{"colourBalance":[1,2,3,4,5,6]},{"colourBalance":[1,1,1,1,1,1,1,1]}])");
    level = LevelConfig::deserializeLevelConfig(text);
    EXPECT_THAT(level.paletteConfig.getArrayColors(), ElementsAre(1, 2, 3, 4, 5, 6));
    EXPECT_THAT(level.seedConfig.balancing[0].colourBalance, ElementsAre(1, 2, 3, 4, 5, 6, 0));
    EXPECT_EQ(level.seedConfig.balancing[1].colourBalance.size(), 8u);

    replace(R"("paletteConfig":{)", R"("paletteConfig":null,"was":{)");
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(text).paletteConfig.calcNumberActiveColors(), 7);
}

}  // namespace
}  // namespace engine
