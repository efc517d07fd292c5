#include "../editors/Editing.h"
#include "tools/leveltool/project/LevelConstructor.h"

namespace tools {
namespace {

using namespace engine;
using testing::HasSubstr;
namespace fs = std::filesystem;

class Files : public Editing {
protected:
    LevelConstructor files{creator};
};

TEST_F(Files, EveryPackagedLevelComesOutAsItWentIn) {
    for (int number = 1; assets.has("GameData/lv" + std::to_string(number) + "/config"); ++number) {
        const fs::path project = fs::absolute(assets.folder()) / "GameData" / ("lv" + std::to_string(number));
        files.pathLevelProject = project;
        files.loadProject();
        EXPECT_EQ(files.pathLevelConfig, project / "config.txt");
        creator.designConstructor.recreateField();
        creator.substrateConstructor.recreateField();
        goal.updateViewInfo();
        EXPECT_FALSE(creator.isUnsaved()) << number;

        files.pathLevelProject = folder.string() + "\\copy\\";
        files.saveProject();
        for (const char* file : {"config.txt", "target.txt"})
            EXPECT_TRUE(read(fs::path("copy") / file) == platform::readFile(project / file)) << project / file;
    }
}

TEST(Paths, AreWholeAndKnowTheHomeFolder) {
    setenv("HOME", "/home/lena", 1);
    EXPECT_EQ(validPath(" ~/lv.txt "), "/home/lena/lv.txt");
    EXPECT_EQ(validPath("a~\\b\\..\\lv.txt"), fs::current_path() / "a~/lv.txt");
}

TEST_F(Files, WhatCantBeSavedSaysWhy) {
    platform::writeFile(folder / "file", "");
    const std::pair<std::string, std::string> cases[] = {
        {"  ", "The path is empty"},
        {folder / "GameData/x/../lv21/config.txt", "levels/21.txt"},
        {folder / "file/level.txt", "can't be written"},
        {folder, "can't be written"},
    };
    makePlayable();
    for (const auto& path : cases) {
        files.pathLevelConfig = path.first;
        EXPECT_REFUSED(files.saveLevel(), path.second);
    }
    files.pathLevelProject = folder / "GameData/lv21";
    EXPECT_REFUSED(files.saveProject(), "levels/21.txt");
    for (const char* seeds : {"GameData/lv21/seeds", "GameData/lv21/"}) {
        files.pathForSID = folder / seeds;
        EXPECT_REFUSED(files.generateSID(), "seedgen --levels 21");
    }
    EXPECT_FALSE(fs::exists(folder / "GameData"));
    EXPECT_TRUE(creator.isUnsaved());
}

TEST_F(Files, ADrawingNamesItsProject) {
    files.pathLevelConfig = folder / "levels/12.txt";
    platform::writeFile(files.pathLevelConfig, "moves 20");
    EXPECT_REFUSED(files.loadLevel(), "A drawn level: open the project " + (folder / "GameData/lv12").string());
}

TEST_F(Files, ALevelIsNeverSavedOverAnotherWithoutACopy) {
    makePlayable();
    files.pathLevelConfig = folder / "one.txt";
    files.saveLevel();
    const std::string one = read("one.txt"), drawn = "moves 20\nboard\n. . .\n";
    platform::writeFile(folder / "12.txt", drawn);

    files.createLevel();
    EXPECT_REFUSED(files.saveLevel(), "The path is empty");
    for (auto [file, kept, text] :
         {std::tuple{"one.txt", "unsaved/replaced-1.txt", one}, {"12.txt", "unsaved/replaced-2.txt", drawn}}) {
        files.pathLevelConfig = folder / file;
        EXPECT_THAT(files.saveLevel(), HasSubstr(kept));
        EXPECT_EQ(read(kept), text);
    }
    for (const char* file : {"one.txt", "12.txt", "one.txt"}) {
        tiles.actionSelectPointSloughing({0, 0});
        files.pathLevelConfig = folder / file;
        EXPECT_EQ(files.saveLevel(), "Saved " + files.pathLevelConfig);
    }
    files.loadLevel();
    platform::writeFile(folder / "one.txt", drawn);
    EXPECT_THAT(files.saveLevel(), HasSubstr("unsaved/replaced-3.txt")) << "somebody else has changed it meanwhile";
}

TEST_F(Files, ATutorialIsNeverSavedOverAnotherWithoutACopy) {
    files.actionCreateConfigs();
    files.pathTutorial = folder / "one.txt";
    files.actionSaveTutorial();
    const std::string one = read("one.txt");
    files.actionCreateConfigs();
    EXPECT_REFUSED(files.actionSaveTutorial(), "The path is empty");

    creator.tutorial.actionCreateConfig();
    files.pathTutorial = folder / "one.txt";
    EXPECT_THAT(files.actionSaveTutorial(), HasSubstr("unsaved/replaced-1.txt"));
    EXPECT_EQ(read("unsaved/replaced-1.txt"), one);
    files.actionLoadTutorial();
    creator.tutorial.actionCreateConfig();
    EXPECT_EQ(files.actionSaveTutorial(), "Saved " + files.pathTutorial);
}

TEST_F(Files, TheFirstGoalOfColourSevenChangesWhenItIsSaved) {
    makePlayable();
    goal.changeTypeTarget(TypeTarget::RECIPE);
    for (std::size_t row : {1u, 2u}) {
        goal.addRecipeComponent(7, TypeElement::JEWEL);
        goal.changeNeedToCollect(row, "9");
    }
    const Target typed = level.levelTarget;
    EXPECT_THAT(creator.testLevelConfig(), HasSubstr("colour 7"));
    EXPECT_EQ(level.levelTarget, typed);

    files.pathLevelProject = folder;
    EXPECT_THAT(files.saveProject(), HasSubstr("colour 7"));
    EXPECT_EQ(deserializeTarget(read("target.txt")), typed);
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(read("config.txt")), level);
    EXPECT_EQ(level.levelTarget, creator.runtimeConfig()->levelTarget);
    EXPECT_TRUE(goal.row(1).optional && goal.row(1).isValidElement(7, TypeElement::MOSSBEARDS));
    EXPECT_EQ(goal.row(2), typed.configuration[3]);
}

TEST_F(Files, ATestPlayTakesTheSeedAndTheTutorialThatAreThere) {
    std::shared_ptr<CoreConfigurator> played;
    const auto loaded = creator.testLoaded.connect([&](auto configurator) { played = configurator; });
    makePlayable();
    files.pathSeedConfig = folder / "seed.txt";
    files.pathTutorialFotTest = folder / "tutorial.txt";
    EXPECT_THAT(files.testLevelSeed(), HasSubstr("There is no seed file"));
    EXPECT_FALSE(played->core().isHaveTutorialConfig());

    files.actionCreateConfigs();
    files.pathTutorial = files.pathTutorialFotTest;
    files.actionSaveTutorial();
    files.testLevelSeed();
    EXPECT_TRUE(played->core().isHaveTutorialConfig() && played->core().isCanUseTutorialMode());

    played.reset();
    platform::writeFile(folder / "seed.txt", "{\"id\":");
    EXPECT_REFUSED(files.testLevelSeed(), "seed.txt");
    EXPECT_FALSE(played);
}

TEST_F(Files, ATutorialIsUnsavedFromItsNextChangeOn) {
    files.actionCreateConfigs();
    files.pathTutorial = folder / "tutorial.txt";
    for (int change = 1; change <= 2; ++change) {
        creator.tutorial.actionCreateConfig();
        EXPECT_TRUE(creator.tutorial.isUnsaved());
        files.actionSaveTutorial();
        EXPECT_FALSE(creator.tutorial.isUnsaved());
    }
}

}  // namespace
}  // namespace tools
