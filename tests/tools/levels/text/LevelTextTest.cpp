#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>
#include <utility>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/levels/text/LevelText.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;

TEST(LevelText, EveryMarkReachesTheDocument) {
    LevelConfig level = readLevelText(R"(
moves 24            # a comment
stars 100 200 300
colours blue red moss
goal floor

board
   -    .>a  B-_   (.)  [R]
   s2   -    x     c    ((B))__
   .v   .<a  M     p    *
)",
                                      7, "7.txt");
    EXPECT_EQ(level.numberLevel, 7);
    EXPECT_EQ(level.sizeField, (PVector2{3, 5}));
    EXPECT_EQ(level.levelTarget.limitation.baseValue, 24);
    EXPECT_EQ(level.levelTarget.findSetting(TypeTrSetting::FLOOR)->needToCollected, 3) << "all there are";
    EXPECT_THAT(level.paletteConfig.getArrayColors(), ElementsAre(1, 5, 7));

    std::vector<TypeTile> types;
    for (const TileConfig& tile : level.maskMoveField) types.push_back(tile.typeTile);
    using enum TypeTile;
    EXPECT_THAT(types, ElementsAre(HIDE, INPUT, INPUT, INPUT, INPUT, INPUT, HIDE, NORMAL, NORMAL, NORMAL, INPUT, NORMAL,
                                   NORMAL, NORMAL, NORMAL));
    EXPECT_EQ(level.maskMoveField[1].linksConfig[3].posPortalOut, (PVector2{2, 1}));
    EXPECT_THAT(level.pointSoughing,
                ElementsAre(PVector2{2, 0}, PVector2{2, 1}, PVector2{2, 2}, PVector2{2, 3}, PVector2{2, 4}));

    auto designAt = [&](int i, int j) -> const ElementConfig& {
        for (const ElementConfig& design : level.levelDesign)
            if (design.position == PVector2{i, j}) return design;
        throw std::out_of_range("nothing is designed there");
    };
    EXPECT_EQ(designAt(0, 2).power, TypePower::BOOSTER_LINE_HOR);
    EXPECT_FALSE(designAt(0, 2).preset) << "a jewel takes the place of what fell there";
    EXPECT_TRUE(designAt(1, 0).preset) << "a stone stands there first";
    EXPECT_EQ(designAt(1, 0).properties[0].numberLayer, 2);
    EXPECT_NE(designAt(0, 3).color, 0) << "a covered jewel has a colour from the start";
    EXPECT_NE(designAt(0, 3).color, 7);
    EXPECT_EQ(designAt(1, 4).properties[1].typeElement, TypeElement::FREEZE);
    EXPECT_EQ(designAt(1, 4).properties[1].numberLayer, 2);
    EXPECT_EQ(designAt(0, 4).properties[1].typeElement, TypeElement::LOCKED);
    EXPECT_EQ(designAt(2, 2).properties[0].typeElement, TypeElement::MOSSBEARDS);
}

TEST(LevelText, CollectablesEnterAtTheTopAndLeaveAtTheBottom) {
    LevelConfig level = readLevelText("goal collect 3 after 5 9\nmoves 9\nboard\n. .\n- .\n. .u", 1, "");
    EXPECT_EQ(level.levelTarget.type, TypeTarget::RECIPE_SPECIAL);
    EXPECT_EQ(level.levelTarget.configuration[1].component->getStepsEnjection(), 5);
    EXPECT_EQ(level.maskMoveField[0].typeTile, TypeTile::INPUT_SPECIAL);
    EXPECT_EQ(level.maskMoveField[4].typeTile, TypeTile::NORMAL) << "one exit is drawn, so there are no others";
    EXPECT_EQ(level.maskMoveField[5].typeTile, TypeTile::OUTPUT);
    EXPECT_THAT(level.pointSoughing, ElementsAre(PVector2{2, 0}, PVector2{2, 1}, PVector2{0, 0}));
    EXPECT_THAT(level.paletteConfig.getArrayColors(), ElementsAre(1, 2, 3, 4, 5, 6)) << "all but moss unless said";
}

TEST(LevelText, ADrawnCollectableIsOfTheKindThatTheGoalAsksFor) {
    const LevelConfig level = readLevelText("goal toadstool 2 after 4\nboard\nc .\n. .", 1, "");
    EXPECT_TRUE(level.levelTarget.findSettingByArgs(0, TypeElement::GRAB_2));
    EXPECT_EQ(level.levelDesign[0].properties[0].typeElement, TypeElement::GRAB_2);
}

TEST(LevelText, FillsWhatNothingCanFallInto) {
    LevelConfig level = readLevelText("board\n. . .\ns s s\n. G .\n. . .", 1, "");
    std::vector<PVector2> standing;
    for (const ElementConfig* design : level.getPresetElements()) standing.push_back(*design->position);
    EXPECT_THAT(standing, testing::UnorderedElementsAre(PVector2{1, 0}, PVector2{1, 1}, PVector2{1, 2}, PVector2{2, 0},
                                                        PVector2{2, 1}, PVector2{2, 2}, PVector2{3, 0}, PVector2{3, 1},
                                                        PVector2{3, 2}));
    EXPECT_TRUE(level.getUnPresetElements().empty()) << "no player would see the green jewel take another's place";

    EXPECT_EQ(readLevelText("board\n. .\n. .\ns .\n. .", 1, "").levelDesign.size(), 2u) << "only below the stone";
}

TEST(LevelText, NamesTheLineOfAMistake) {
    for (auto [text, message] : {
             std::pair{"moves many", "x:1: `many` should be a number"},
             {"moves 5 6", "x:1: `6` means nothing here"},
             {"lives 3", "x:1: nothing is called `lives`"},
             {"colours blue pink", "x:1: there is no colour `pink`"},
             {"\ngoal gold 5", "x:2: `gold` is no goal"},
             {"goal blue", "x:1: how many?"},
             {"goal collect 2 after 1000", "x:1: this is too much"},
             {"goal score 5\ngoal blue 5", "x:2: this goal can't stand beside the one before it"},
             {"goal snail 2\ngoal owlet 2", "x:2: a level has one kind of collectable"},
             {"board\n. .\n. ? .", "x:3: `?`: nothing is drawn like this"},
             {"board\n. .\n.", "x:3: this row has 1 cells, the first has 2"},
             {"board\n((B)", "x:2: `((B)`: the cover is not closed"},
             {"board\n.>a", "x: portal `a` has no exit <a"},
             {"board\n.>a .\n- .<a", "x: the exit <a needs a hole above it: jewels come in from one side only"},
             {"moves 5", "x: the board is missing"},
         }) {
        try {
            readLevelText(text, 1, "x");
            ADD_FAILURE() << text;
        } catch (const platform::DataError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

// With those of another board the level could not even be opened.
TEST(LevelText, TakesADocumentOfTheLevelToolWithoutItsStartField) {
    LevelConfig wanted = readLevelText("moves 5\ngoal score 9\nboard\n. . .\n. . .\n. . s", 21, "drawing");
    const ElementConfig stone = wanted.levelDesign.at(0);
    ElementConfig jewel{.preset = true, .position = PVector2{0, 0}, .properties = {{TypeElement::JEWEL}}};
    jewel.afterRead();
    ElementConfig fallen = jewel;
    fallen.preset = false;
    fallen.position = PVector2{0, 1};

    LevelConfig document = wanted;
    document.numberLevel = 0;
    document.description = {};
    document.seedConfig.id = 7;
    document.seedConfig.primaryField = {fallen, jewel, stone};
    wanted.levelDesign = {stone, jewel};
    EXPECT_EQ(readLevelText(document.serializeLevelConfig(), 21, "21.txt").serializeLevelConfig(),
              wanted.serializeLevelConfig());

    document.maskMoveField[0].position.reset();
    EXPECT_THROW(readLevelText(document.serializeLevelConfig(), 21, "21.txt"), platform::DataError);
}

TEST(LevelText, StartPositionsLiveAsLongAsTheirBoard) {
    const TemporaryFolder folder;
    auto build = [&](const std::string& text) {
        return writeLevel(readLevelText(text + "\nboard\n. . . .\ns s s s\n. B@ . .\n. . . .", 1, ""), folder);
    };
    const std::filesystem::path seed = folder / "seeds" / "1.txt";

    EXPECT_TRUE(build("moves 9\ngoal blue 5")) << "there were none";
    platform::writeFile(seed, "{}");
    EXPECT_TRUE(build("moves 12\nstars 10 20 30\ngoal red 3"));
    EXPECT_TRUE(std::filesystem::exists(seed));
    EXPECT_FALSE(build("moves 12\nstars 10 20 30\ngoal red 3\ncolours red blue green"));
    EXPECT_FALSE(std::filesystem::exists(seed));
}

TEST(LevelText, TheGameHasTheLevelsThatAreDrawn) {
    platform::Resources assets(platform::assetsFolder());
    int levels = 0;
    for (int number = 1; assets.has("levels/" + std::to_string(number)); ++number, ++levels) {
        std::string name = "levels/" + std::to_string(number);
        LevelConfig level = readLevelText(*assets.text(name), number, name);
        std::string folder = "GameData/lv" + std::to_string(number);
        EXPECT_TRUE(assets.text(folder + "/config") == level.serializeLevelConfig() + '\n' &&
                    assets.text(folder + "/target") == platform::toJson(level.levelTarget) + '\n')
            << name << " has changed: run build_levels assets";
        for (const Fault& fault : checkLevel(level)) ADD_FAILURE() << name << ": " << fault.field << ": " << fault.text;
    }
    EXPECT_EQ(levels, 60) << "the map has six pages of ten";
}

TEST(LevelText, TheDrawnLevelsFitTheScreenAndNeighboursAskForDifferentThings) {
    platform::Resources assets(platform::assetsFolder());
    std::set<std::pair<TypeTarget, TypeElement>> before;
    for (int number = 1; assets.has("levels/" + std::to_string(number)); ++number) {
        const std::string name = "levels/" + std::to_string(number);
        const LevelConfig level = readLevelText(*assets.text(name), number, name);
        const Target& target = level.levelTarget;
        EXPECT_LE(std::max(level.sizeField.i, level.sizeField.j), 9) << name;
        EXPECT_LE(std::ranges::count(target.configuration, false, &TrSetting::optional), 3) << name;

        const auto neighbour = std::exchange(before, {});
        for (const TrSetting& goal : target.configuration) {
            if (goal.optional) continue;
            const bool isRecipe = target.type == TypeTarget::RECIPE;
            const std::pair kind{target.type, isRecipe ? goal.component->typeElement : TypeElement::NO_TYPE};
            EXPECT_FALSE(number > 20 && neighbour.contains(kind)) << name;
            before.insert(kind);
        }
    }
}

}  // namespace
}  // namespace tools
