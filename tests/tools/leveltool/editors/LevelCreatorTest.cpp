#include <future>
#include <set>
#include <sys/resource.h>

#include "Editing.h"
#include "tests/support/FullDisk.h"
#include "tools/leveltool/editors/Cells.h"

namespace tools {
namespace {

using namespace engine;
using testing::HasSubstr;
using LevelCreatorTest = Editing;

TEST_F(LevelCreatorTest, ANewLevelSaysWhatItLacks) {
    ASSERT_EQ(level.maskMoveField.size(), 35u);
    EXPECT_EQ(level.maskMoveField[9].position, (PVector2{1, 2}));
    EXPECT_EQ(level.maskMoveField[9].typeTile, TypeTile::NORMAL);
    EXPECT_EQ(
        platform::toJson(level.maskMoveField[9].linksConfig[3]),
        R"({"type":1,"move":true,"affect":true,"enable":true,"visible":false,"posPortalOut":null,"direction":3})");
    EXPECT_EQ(creator.faults().size(), 11u);
    EXPECT_TRUE(creator.faults()[0].isWarning);
    makePlayable();
    EXPECT_EQ(creator.faults().size(), 0u);
}

TEST_F(LevelCreatorTest, ALevelWithErrorsIsSavedAndOpenedButNotPlayed) {
    makeFaulty();
    EXPECT_FALSE(creator.faults()[0].isWarning);
    EXPECT_REFUSED(creator.testLevelConfig(), "the portal has no exit");
    EXPECT_REFUSED(creator.generateSID(folder), "the portal has no exit");
    creator.saveLevelConfig(folder / "half.txt");
    const LevelConfig saved = level;
    creator.createLevelConfig(0, {1, 1});
    creator.desirializeLevelConfig(read("half.txt"), "half.txt");
    EXPECT_EQ(level, saved);
}

TEST_F(LevelCreatorTest, WhatIsNoBoardIsRefusedAndChangesNothing) {
    auto spoilt = [&](auto spoil) {
        LevelConfig copy = level;
        spoil(copy);
        return copy.serializeLevelConfig();
    };
    const std::pair<std::string, const char*> cases[] = {
        {"moves 20", "lv.txt:1"},
        {"{}", "lv.txt: sizeField"},
        {spoilt([](LevelConfig& copy) { copy.sizeField.j = 17; }), "lv.txt: sizeField"},
        {spoilt([](LevelConfig& copy) { copy.maskMoveField.pop_back(); }), "lv.txt: maskMoveField"},
        {spoilt([](LevelConfig& copy) { copy.maskMoveField[3].position.reset(); }), "maskMoveField[3].position"},
    };
    makePlayable();
    const LevelConfig before = level;
    for (const auto& spoiltText : cases)
        EXPECT_REFUSED(creator.desirializeLevelConfig(spoiltText.first, "lv.txt"), spoiltText.second);
    EXPECT_EQ(level, before);
    EXPECT_EQ(read("unsaved/level-1.txt"), "");
}

TEST_F(LevelCreatorTest, ToolsThatEndInTheSameMomentKeepTheirWorkApart) {
    std::vector<std::future<void>> tools;
    for (const char tool : {'a', 'b', 'c', 'd'})
        tools.push_back(std::async(std::launch::async, [&, tool] {
            for (int level = 0; level < 10; ++level)
                DocumentFile(folder / "unsaved", "level").keep(tool + std::to_string(level));
        }));
    for (std::future<void>& tool : tools) tool.get();
    std::set<std::string> kept;
    for (int number = 1; number <= 40; ++number) kept.insert(read("unsaved/level-" + std::to_string(number) + ".txt"));
    EXPECT_EQ(kept.size(), 40u);
}

TEST_F(LevelCreatorTest, AToolWithTooManyOpenFilesLeavesTheWorkOfOthersAlone) {
    DocumentFile(folder / "unsaved", "level").keep("of another tool");
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    const rlimit none{0, files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    EXPECT_REFUSED(DocumentFile(folder / "unsaved", "level").keep("its own"), "can't be written");
    setrlimit(RLIMIT_NOFILE, &files);
    EXPECT_EQ(read("unsaved/level-1.txt"), "of another tool");
}

TEST_F(LevelCreatorTest, UnsavedWorkIsKeptOrStays) {
    for (const std::string file : {"unsaved/level-1.txt", "unsaved/level-2.txt"}) {
        tiles.actionSelectPointSloughing({0, 0});
        const std::string text = level.serializeLevelConfig();
        EXPECT_THAT(creator.createLevelConfig(0, {2, 2}), HasSubstr(file));
        EXPECT_EQ(read(file), text + '\n');
    }
    EXPECT_EQ(creator.createLevelConfig(0, {2, 2}), "");
    creator.tutorial.actionCreateConfig();
    EXPECT_THAT(creator.createTutorial(), HasSubstr("unsaved/tutorial-1.txt"));

    tiles.actionSelectPointSloughing({0, 0});
    {
        const FullDisk disk;
        EXPECT_REFUSED(creator.createLevelConfig(0, level.sizeField), "can't be written");
    }
    EXPECT_FALSE(std::filesystem::exists(folder / "unsaved/level-3.txt")) << "an empty file would look like a level";
    std::filesystem::remove_all(folder / "unsaved");
    platform::writeFile(folder / "unsaved", "is in the way");
    EXPECT_REFUSED(creator.createLevelConfig(0, level.sizeField), "can't be written");
    EXPECT_TRUE(creator.isUnsaved());
}

TEST_F(LevelCreatorTest, EveryTestKeepsTheUnsavedLevelUntilItIsSaved) {
    makePlayable();
    for (const char* moves : {"20", "30"}) {
        goal.changeNumberSteps(moves);
        creator.testLevelConfig();
        EXPECT_EQ(read("unsaved/level-1.txt"), level.serializeLevelConfig() + '\n');
    }
    EXPECT_EQ(read("unsaved/level-2.txt"), "");
    creator.saveLevelConfig(folder / "level.txt");
    EXPECT_EQ(read("unsaved/level-1.txt"), "");

    goal.changeNumberSteps("40");
    creator.testLevelConfig();
    creator.saveLevelConfig(folder / "unsaved/level-1.txt");
    EXPECT_NE(read("unsaved/level-1.txt"), "") << "there it is saved now";
}

TEST_F(LevelCreatorTest, NothingPointsIntoTheLevelBefore) {
    makeFaulty();
    tiles.setTileConfig({4, 6}, true);
    tiles.selectPortal();
    creator.substrateConstructor.setSubstrate({4, 6});
    creator.balancController.actionAddedConfig();
    creator.balancController.actionViewConfig(0);
    creator.tutorial.actionCreateConfig();
    creator.tutorial.actionSelectItems(0, &SGTutorialConfig::inputPosition);

    creator.createLevelConfig(0, {2, 2});
    EXPECT_FALSE(tiles.tileConfig() || tiles.isSelectingPortal() || !tiles.selection().empty());
    EXPECT_FALSE(creator.substrateConstructor.position());
    EXPECT_FALSE(creator.balancController.currentEntry());
    EXPECT_FALSE(creator.tutorial.currList());
}

TEST_F(LevelCreatorTest, StartFieldsAreFreshAndKeepTheJewelsThatWerePlaced) {
    makePlayable();
    creator.testLevelConfig();
    LevelConfig seeded = level;
    seeded.seedConfig = creator.runtimeConfig()->seedConfig;
    creator.setLevelConfig(seeded, "");
    creator.designConstructor.setElementSlot({2, 2}, entry("Any jewel").slot);
    const LevelConfig before = level;

    creator.generateSID(folder);
    SeedConfig seed = SeedConfig::deserializeSIDConfig(read("1.txt"));
    std::set<std::string> seeds;
    for (int number = 1; number <= 5; ++number) seeds.insert(read(std::to_string(number) + ".txt"));
    EXPECT_EQ(seeds.size(), 5u);
    EXPECT_EQ(seed.primaryField.size(), 35u);
    EXPECT_EQ(std::ranges::count(seed.primaryField, true, &ElementConfig::preset), 1);
    EXPECT_EQ(level, before);

    creator.testLevelConfig(seed);
    for (const ElementConfig& stored : seed.primaryField)
        EXPECT_EQ(entryAt(creator.runtimeConfig()->seedConfig.primaryField, *stored.position)->color, stored.color);
    seed.primaryField[0].position = PVector2{9, 9};
    EXPECT_REFUSED(creator.testLevelConfig(seed), "outside the board");
}

TEST_F(LevelCreatorTest, FreshSeedsOfALevelReplaceItsOwnAndKeepAllOthers) {
    makePlayable();
    platform::writeFile(folder / "3.txt", "judged");
    EXPECT_THAT(creator.generateSID(folder), HasSubstr("What stood there is kept"));
    EXPECT_EQ(read("unsaved/replaced-1.txt"), "judged");
    EXPECT_EQ(creator.generateSID(folder), "Wrote 5 seeds into " + folder.string());
    EXPECT_EQ(read("unsaved/replaced-2.txt"), "");

    creator.createLevelConfig(0, level.sizeField);
    makePlayable();
    EXPECT_THAT(creator.generateSID(folder), HasSubstr("What stood there is kept")) << "of the level before";
}

}  // namespace
}  // namespace tools
