#pragma once

#include <string>

#include "tools/leveltool/editors/LevelCreator.h"

namespace tools {

// Brings levels, projects, seeds and tutorials from the disk and back. Each action reads its fields when it runs.
class LevelConstructor : public platform::Tracked {
public:
    explicit LevelConstructor(LevelCreator& levelCreator);

    // As the designer has typed them. A level that comes from no file has no path, so that none is saved over another.
    int width = LevelCreator::firstSize.i;   // the rows: those of the open level until others are typed for a new one
    int height = LevelCreator::firstSize.j;  // the columns
    std::string pathLevelConfig;
    std::string pathLevelProject;
    std::string pathSeedConfig;
    std::string pathForSID;
    std::string pathTutorial;
    std::string pathTutorialFotTest;

    Outcome createLevel();
    Outcome loadLevel();
    Outcome saveLevel();
    // A project is a folder with "config.txt" and "target.txt", as the game has one for each level.
    Outcome loadProject();
    Outcome saveProject();

    Outcome generateSID();
    Outcome testLevelSeed();
    TutorialConstructor::Steps tutorialForTest() const;  // none without such a file

    Outcome actionCreateConfigs();  // a new tutorial
    Outcome actionLoadTutorial();
    Outcome actionSaveTutorial();

    // Writes "target.txt" anew for the packaged levels.
    Outcome testCreateTarget();

private:
    Outcome open(const std::filesystem::path& file);
    bool testResaveLevel(int numberLevel);

    LevelCreator& _levelCreator;
};

}  // namespace tools
