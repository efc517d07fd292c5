#include <thread>

#include "../editors/Editing.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "platform/program/Sight.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/leveltool/replay/ReplayViewer.h"
#include "tools/seedgen/job/TestGenerator.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;

// Three states of a board of two cells: a locked stone, and a booster under more ice than has a picture.
std::string smallPack() {
    const LTProperty stone{TypeElement::STONE}, lock{TypeElement::LOCKED}, jewel{TypeElement::JEWEL};
    const LTProperty ice{.type = TypeElement::FREEZE, .numberLayer = 9};
    LTMemento first{.sizeField = PVector2{1, 2}, .tileConfig = std::vector<TileConfig>(2, {TypeTile::NORMAL})};
    first.select = {{TypeSelect::SELECT_2, {{0, 1}}}, {TypeSelect::SELECT_1, {{0, 0}, {0, 1}}}};
    first.elements = {
        LTElement{.currentProperty = lock, .properties = {stone, lock}},
        LTElement{
            .color = 3, .power = TypePower::BOOSTER_LINE_VER, .currentProperty = ice, .properties = {jewel, ice}}};
    const LTMemento second{.type = TypeLTMemento::FILLING, .numberStep = 7, .elements = first.elements};
    return platform::toJson(LTMementoPack{{first, second, {.elements = first.elements}}});
}

TEST(LTMementoController, StepsWithinItsPackAndKeepsItWhenAnotherIsRefused) {
    LTMementoController viewer;
    auto marks = [&] { return std::vector{viewer.markAt({0, 0}), viewer.markAt({0, 1})}; };
    EXPECT_REFUSED(viewer.actionNextMemento(), "No pack");
    viewer.actionLoadConfig(smallPack(), "pack");
    EXPECT_THAT(marks(), ElementsAre(TypeSelect::SELECT_1, TypeSelect::SELECT_2));
    viewer.select = TypeSelect::SELECT_2;
    EXPECT_THAT(marks(), ElementsAre(TypeSelect::NO_SELECT, TypeSelect::SELECT_2));

    viewer.actionPrevMemento();
    for (int press = 0; press < 3; ++press) viewer.actionNextMemento();
    EXPECT_REFUSED(viewer.actionLoadConfig(R"({"list":[]})", "pack"), "the play had no move");
    EXPECT_REFUSED(viewer.actionLoadConfig(R"({"list":[{}]})", "pack"), "pack: list[0]");
    EXPECT_REFUSED(viewer.actionLoadLevelStates("nowhere/1.txt"), "can't be read");
    EXPECT_EQ(viewer.idxMemento(), 2u);
    EXPECT_EQ(viewer.numberStep(), 7);
    for (int press = 0; press < 2; ++press) viewer.actionPrevMemento();
    EXPECT_EQ(viewer.numberStep(), 0) << "it was told later";
}

TEST(CellPictures, GatesLieWhereElementsEnterAndLeave) {
    using enum Direction;
    TileConfig tile{
        .linksConfig = {{.type = TypeLink::MAIN, .direction = DIR_1}, {.type = TypeLink::MAIN, .direction = DIR_3}}};
    for (const auto& [type, sides] : {std::pair{TypeTile::INPUT, std::vector{DIR_3, DIR_1}},
                                      {TypeTile::INPUT_SPECIAL, {DIR_3}},
                                      {TypeTile::OUTPUT, {DIR_1}},
                                      {TypeTile::NORMAL, {}}}) {
        tile.typeTile = type;
        EXPECT_EQ(gatesOf(tile), sides);
    }
}

class ReplayViewerTest : public testing::Test {
protected:
    ReplayViewerTest() {
        level::registerLevelComponents(program->scenes());
        registerDeskComponents(program->scenes());
        viewer = &ReplayViewer::open(program->scenes());
    }
    std::vector<std::string> picturesOf(const char* cell) {
        std::vector<std::string> names;
        for (const auto& layer : platform::findActive(program->world(), cell).at(0)->get<CellView>()->look().layers)
            names.push_back(layer.picture->name());
        return names;
    }

    TemporaryFolder folder;
    std::unique_ptr<platform::Program> program = platform::Program::headless({"--size", "1280x720"});
    ReplayViewer* viewer;
};

TEST_F(ReplayViewerTest, ShowsEachLayerOrTheSignForNoPicture) {
    platform::writeFile(folder / "states/3/12.txt", smallPack());
    viewer->openPack(folder / "states/3/12.txt");
    ASSERT_EQ(program->play(R"(
        expect Seed/Window/Text "3"
        expect Branch/Window/Text "12"
        tap Load
        tap "No marks"
    )"),
              "");
    EXPECT_THAT(picturesOf("Cell [0]"),
                ElementsAre("leveltool/cell", "level/hindrance_stone_1", "level/hindrance_lock"));
    EXPECT_THAT(picturesOf("Cell [1]"),
                ElementsAre("leveltool/cell", "level/gem_vbooster_orange", "leveltool/unknown"));
}

TEST_F(ReplayViewerTest, StepsThroughAPlayOfTheGenerator) {
    platform::writeFile(folder / "config.txt", R"({"levelId":1,"numberSeeds":1,"limitation":0})");
    const platform::Resources assets(platform::assetsFolder());
    JobFolder output(folder);
    JobConsole console;
    platform::World world;
    auto& runner = world.root().add<StackThread>(RunnerSettings{.resources = &assets, .folder = &output}, 1);
    world.root().add<TestGenerator>(assets, output, runner, console, nullptr);
    for (; !world.isQuitting(); std::this_thread::yield()) world.step(0);

    EXPECT_EQ(program->play("key Right \n tap \"States folder\" \n type \"" + (folder / "states").string() + R"("
        tap Load
        expect Index "0"
        expect USER_SCORE
        tap Next
        expect Kind "ACTIVE_MATCH"
        expect Move "1"
        key Right
        key Right
        key Left
        wait 1
        expect Index "2"
    )"),
              "");
}

}  // namespace
}  // namespace tools
