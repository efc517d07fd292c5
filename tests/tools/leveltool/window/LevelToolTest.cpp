#include <gmock/gmock.h>
#include <thread>

#include "../../seedgen/server/FakeAdminServer.h"
#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "platform/program/Sight.h"
#include "platform/ui/Interface.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/levels/text/LevelText.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/leveltool/editors/Cells.h"
#include "tools/leveltool/window/LevelTool.h"
#include "tools/seedgen/job/LevelJudge.h"

namespace tools {
namespace {

using namespace engine;
using namespace platform;
using testing::HasSubstr;
namespace fs = std::filesystem;

// The tool without a window. It works in a folder of its own, on assets that have the game's rules and no level.
class LevelToolTest : public testing::Test {
protected:
    LevelToolTest() {
        const fs::path original = fs::absolute(assetsFolder());
        fs::current_path(folder);
        fs::create_directories("assets/GameData");
        for (const char* shared : {"scenes", "pictures", "clips", "materials", "meshes", "names.json", "fonts.json",
                                   "GameData/configPath.txt", "GameData/core"})
            fs::create_symlink(original / shared, fs::path("assets") / shared);
        fs::create_symlink(original / "GameData", "packaged");
    }
    ~LevelToolTest() override {
        program.reset();
        fs::current_path(_before);
    }

    void start(const std::optional<AdminServer>& server = {}) {
        program = Program::headless({"--size", "1280x720", "--seed", "5", "--assets", "assets", "--data", "data"});
        framework::registerFrameworkComponents(program->scenes());
        level::registerLevelComponents(program->scenes());
        registerDeskComponents(program->scenes());
        tool = &LevelTool::open(program->scenes(), server);
    }
    static LevelConfig drawn(const std::string& rules) {
        return readLevelText(rules + "\nboard\n. . . . .\n. . . . .\n. . . . .\n. . . . .\n. . . . .", 1, "drawn");
    }
    void startWith(const std::string& rules) {
        writeFile("level.txt", drawn(rules).serializeLevelConfig());
        start();
        tool->openDocument("level.txt");
    }

    // A packaged level up to its first turn, with the seed and the tutorial that the game gives it.
    void startLesson(const std::string& number) {
        tool->openDocument("packaged/lv" + number + "/config.txt");
        play("tap Tabs/Files");
        fill("Seed file", "packaged/lv" + number + "/seeds/1.txt");
        fill("Tutorial for tests", "packaged/tutorial/" + number + ".txt");
        play("tap \"Test with these files\" \n tap Start");
        waitForTurn();
    }

    void play(const std::string& script) { ASSERT_EQ(program->play(script), ""); }
    void fill(const std::string& field, const std::string& text) {
        play("tap \"" + field + '"');
        typeOver(text);
        play("key Enter");
    }
    void typeOver(const std::string& text) {
        Input& input = program->world().get<Input>();
        for (int letter = 0; letter < 40; ++letter)
            for (Key key : {Key::Backspace, Key::Delete})
                for (bool isDown : {true, false}) input.take(key, isDown);
        input.type(text);
    }
    void step() { program->world().step(1 / 60.f); }
    void tap(Vec2 point) {
        for (Touch::Phase phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
            program->world().get<Input>().take(Touch{0, phase, point});
            step();
        }
    }
    void tapField(PVector2 cell) { tap(game().inputCamera->toScreen(Vec3(game().getCoordWorldPosition(cell)))); }
    void waitForTurn() {
        for (; !models().gameState.isPlayersMove() && !HasFailure(); std::this_thread::yield()) step();
    }
    void makeMove() {
        waitForTurn();
        for (PVector2 cell : models().handling.handlingPossibleMatches.at(0).cells()) tapField(cell);
    }

    const LevelConfig& level() const { return tool->levelCreator().levelConfig(); }
    level::GameController& game() const { return *tool->object().find<level::GameController>(); }
    const level::ModelScope& models() const { return game().gameProxy().context().models; }
    std::string status() const { return findActive(program->world(), "Status").at(0)->get<Label>()->text; }

private:
    fs::path _before = fs::current_path();

protected:
    TemporaryFolder folder;
    std::unique_ptr<Program> program;
    LevelTool* tool = nullptr;
};

TEST_F(LevelToolTest, ALevelGoesFromNewIntoTheGame) {
    start();
    fill("Rows/Value", "6");
    fill("Columns/Value", "5");
    play(R"(
        tap New
        press LeftControl
        tap "TileController [0, 0]"
        tap "TileController [0, 1]"
        tap "TileController [0, 2]"
        tap "TileController [0, 3]"
        tap "TileController [0, 4]"
        tap Input
        release LeftControl
        expect Inspector/Tile/Text "Tile [0, 4], 5 selected"
        tap "TileController [2, 2]"
        expect Inspector/Tile/Text "Tile [2, 2]"
        tap Hole
        tap "TileController [1, 2]"
        tap down
        tap Kinds/Portal
        expect Exit "[-, -]"
        tap Test
        expect no Playing
        tap "Pick exit"
        tap "TileController [3, 2]"
        expect Exit "[3, 2]"
        press Space
        tap "TileController [5, 0]"
        tap "TileController [5, 1]"
        tap "TileController [5, 2]"
        tap "TileController [5, 3]"
        tap "TileController [5, 4]"
        release Space
        expect "TileController [5, 3]/Badge" "3"

        tap Tabs/Elements
        tap Palette/Green
        tap Ice
        tap "Element [5, 0]"
        tap "Any jewel"
        tap "Element [5, 4]"
        tap Tabs/Floor
        tap "Substrate [4, 2]"
        tap Layers/More
        tap Tabs/Balance
        tap Palette/7
        tap Tabs/Goal
        tap Kinds/Score
    )");
    for (auto [field, text] : {std::pair{"Moves", "4"}, {"Points", "200"}, {"Star 2", "500"}, {"Star 3", "900"}})
        fill(field, text);
    for (const Fault& fault : tool->levelCreator().faults()) ADD_FAILURE() << fault.field << ": " << fault.text;

    play("tap Test \n tap Start");
    makeMove();
    play("wait for Steps \"1 : 3\" \n expect TrSetting \"[ 200 ]\" \n tap End \n expect Unsaved");
    fill("Level file", "assets/levels/21.txt");
    play("tap Save \n expect no Unsaved");

    const Resources assets("assets");
    writeLevel(readLevelText(readFile("assets/levels/21.txt").value(), 21, "21.txt"), "assets/GameData/lv21");
    JobConsole console;
    LevelJudge(assets, console, 1, 3, 7).judge(21);

    CoreConfigurator engine(assets);
    engine.loadPointerToConfig();
    ASSERT_TRUE(engine.loadLevel(21));
    EXPECT_EQ(engine.core().levelConfig().seedConfig.id / 100, 21);
    engine.loop().restartGameLevel(true);
    for (const TileConfig& tile : level().maskMoveField) {
        const std::optional<GElement> element = engine.core().getGElement(*tile.position);
        EXPECT_EQ(element && element->color > 0, tile.typeTile != TypeTile::HIDE) << cellText(*tile.position);
    }
}

TEST_F(LevelToolTest, AControlShowsWhatIsStored) {
    startWith("moves 20\nstars 1 2 3\ngoal score 900");
    fill("Rows/Value", "17");
    EXPECT_THAT(status(), HasSubstr("from 1 to 16"));
    play("expect Rows/Value/Window/Text \"5\" \n tap Tabs/Goal");
    fill("Moves", "-3");
    fill("Extra moves", "8");
    play(R"(
        expect Moves/Window/Text "20"
        expect "Extra moves/Window/Text" "5"
        tap Tabs/Balance
        tap Tabs/Server
        expect "No server"
        expect no Unsaved
    )");
}

TEST_F(LevelToolTest, LookingAtTheTabsOfANewLevelChangesNothing) {
    start();
    play("tap Tabs/Goal \n tap Tabs/Files \n expect no Unsaved");
    EXPECT_THAT(status(), HasSubstr("Projects"));
}

TEST_F(LevelToolTest, WhatIsHalfTypedAtTheEndIsKeptToo) {
    start();
    play("tap Tabs/Goal \n tap Moves \n key Left \n type 7");
    program.reset();
    EXPECT_EQ(fromJson<LevelConfig>(readFile("data/unsaved/level-1.txt").value()).levelTarget.limitation.baseValue, 70);
}

TEST_F(LevelToolTest, AFetchedLevelAppearsInTheOpenTab) {
    FakeAdminServer server;
    server.level = drawn("moves 12\ngoal blue 5");
    start(server.address());
    fill("Level file", "other.txt");
    play("tap Tabs/Server \n tap Fetch \n wait for Status \"status : Success!\" \n expect \"Cell [4, 4]\"");
    play("tap Save \n expect Status \"The path is empty\"");
    play("expect no \"Cell [5, 5]\" \n expect \"Record id/Window/Text\" \"70\" \n tap \"Test with this seed\"");
    play("wait for Playing");
}

TEST_F(LevelToolTest, APowerUpWaitsForItsApprovalAndALostPlayOffersAnother) {
    startWith("moves 1\ngoal blue 99");
    play("tap Test \n tap Shuffle \n expect no Approve \n tap Start");
    waitForTurn();
    play("tap Shuffle \n tap Cancel \n expect no Approve \n tap \"Remove One\" \n tap Approve \n expect Approve");
    tapField({2, 2});
    play("tap Approve \n expect no Approve \n expect no \"Try again\"");
    makeMove();
    play("wait for \"Try again\" \n tap \"Try again\" \n wait for Steps \"0 : 1\" \n expect no \"Try again\"");
}

TEST_F(LevelToolTest, AWonPlayComesToItsEnd) {
    startWith("moves 2\ngoal score 10");
    bool isFinished = false;
    const auto finished = game().gameEventScope().gameFinishedSignal.connect([&](auto&) { isFinished = true; });
    play("tap Test \n tap Start");
    for (int frame = 0; frame < 5000 && !isFinished; ++frame) models().gameState.isPlayersMove() ? makeMove() : step();
    EXPECT_TRUE(isFinished);
    play("expect Status \"The level is won\" \n expect no \"Try again\"");
}

TEST_F(LevelToolTest, AGivenTutorialRunsFromTheFirstTurn) {
    startWith("moves 2\ngoal score 10");
    writeFile("tutorial.txt", toJson(std::vector<SGTutorialConfig>(2, {.type = TypeTutorial::HINT})));
    play("tap Tabs/Files");
    fill("Tutorial for tests", "tutorial.txt");
    play("tap \"Test with these files\" \n tap Start \n wait for Status \"Tutorial: HINT. The key C goes on\"");
    play("key c \n wait 5 \n key c \n wait 5");
    EXPECT_TRUE(models().tutorial.isTutorialEnded);
}

TEST_F(LevelToolTest, EveryPackagedTutorialOpensUnchangedAndPlaysToItsEnd) {
    using Steps = TutorialConstructor::Steps;
    start();
    for (const fs::directory_entry& entry : fs::directory_iterator("packaged/tutorial")) {
        const fs::path& file = entry.path();
        SCOPED_TRACE(file);
        const auto steps = fromJson<Steps>(readFile(file).value());
        play("tap Tabs/Tutorial");
        fill("Tutorial file", file);
        play("tap \"Open tutorial\"");
        EXPECT_TRUE(tool->levelCreator().tutorial.getConfig() == steps);

        startLesson(file.stem());
        for (std::size_t left = steps.size(); left > 0; --left) {
            EXPECT_TRUE(models().isTutorialMode());
            play("key c \n wait 2");
        }
        EXPECT_TRUE(models().tutorial.isTutorialEnded);
        play("expect no Shade \n tap End");
    }
}

TEST_F(LevelToolTest, ASwapsStepDarkensTheFieldAndNoStepIsPassedOverInItsCascade) {
    start();
    startLesson("5");
    play("expect Shade \n tap End \n expect no Shade \n tap \"Test with these files\" \n tap Start");
    waitForTurn();
    const SGTutorial first = models().tutorial.tutorialStep;
    for (const std::optional<GElement>& element : first.inputElements) tapField(*element->position);
    play("wait for no Shade \n key c");
    waitForTurn();
    play("expect Shade");
    EXPECT_EQ(models().tutorial.tutorialStep.numberStep, 1);
}

TEST_F(LevelToolTest, BalancingStepsAndPackagedTargetsAreWrittenToTheirFiles) {
    writeLevel(drawn("moves 7\ngoal blue 5"), "assets/GameData/lv1");
    const std::optional<std::string> target = readFile("assets/GameData/lv1/target.txt");
    ASSERT_TRUE(fs::remove("assets/GameData/lv1/target.txt"));
    start();
    play("tap Tabs/Files \n tap \"Rewrite every target.txt\"");
    EXPECT_EQ(readFile("assets/GameData/lv1/target.txt"), target);

    play("tap Tabs/Balance \n tap \"To file\"");
    EXPECT_EQ(readFile("balancConfig.txt"), "[]");
    play("tap Add \n tap \"To file\"");
    EXPECT_EQ(readFile("balancConfig.txt"), R"([{"type":0,"numberStep":0,"progress":0.0,"numberMatches":0,)"
                                            R"("colourBalance":[12,12,12,12,12,12,12]}])");
}

// For the thread sanitizer.
TEST_F(LevelToolTest, APlayOnItsThreadIsRestartedAndEndedInMidCascade) {
    startWith("moves 50\ncolours blue green red\ngoal blue 999");
    game().gameProxy().context().taskConfigs = level::TaskConfigs::allUseThread(true);
    auto press = [&](const char* name) { findActive(program->world(), name).at(0)->get<Button>()->clicked.raise(); };
    for (int frames = 0; frames < 60; frames += 7) {
        play("tap Test \n tap Start");
        for (const char* button : {"Start", "End"}) {
            makeMove();
            for (int frame = 0; frame < frames; ++frame) step();
            press(button);
        }
    }
    play("expect Editing");
}

// An exception in any control fails the test by itself.
TEST_F(LevelToolTest, RandomUseEndsInALevelThatOpensAsItWasSaved) {
    constexpr const char* texts[] = {"",   "0", "1",     "2",    "3",     "5",    "7",         "16",          "17",
                                     "-1", "x", "1,2,,", "4, 9", "a\\b/", "save", "999999999", "99999999999", "ü"};
    constexpr Key keys[] = {Key::LeftControl, Key::Space, Key::Tab, Key::Escape, Key('c')};
    startWith("moves 9\ngoal score 900");
    Input& input = program->world().get<Input>();
    Rng rng(21);
    auto pick = [&](const auto& list) { return list[std::size_t(rng.below(int(std::size(list))))]; };
    for (int action = 0; action < 3000; ++action) {
        if (rng.below(10) == 0) input.take(pick(keys), rng.below(3) == 0);
        std::vector<Control*> controls = tool->object().findAll<Control>();
        if (rng.below(3) > 0) std::erase_if(controls, [](Control* one) { return one->object().get<CellView>(); });
        Control& control = *pick(controls);
        // Mostly the level stays, so that it gets somewhere.
        if (control.object().name() == "New" && rng.below(8) > 0) continue;
        tap(*screenPoint(control.object()));
        if (program->world().get<Interface>().focus()) typeOver(pick(texts));
    }
    input.cancel();
    if (!findActive(program->world(), "End").empty()) play("tap End");
    play("tap Tabs/Tiles");
    fill("Level file", "random.txt");
    play("tap Save");
    const LevelConfig saved = level();
    play("tap New");
    fill("Level file", "random.txt");
    play("tap Open");
    EXPECT_EQ(status(), "Opened " + (folder / "random.txt").string());
    EXPECT_EQ(level().serializeLevelConfig(), saved.serializeLevelConfig());
    EXPECT_TRUE(level() == saved);
}

}  // namespace
}  // namespace tools
