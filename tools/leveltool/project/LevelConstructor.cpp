#include "tools/leveltool/project/LevelConstructor.h"

#include "platform/data/Number.h"
#include "platform/data/Trim.h"

namespace tools {

using namespace engine;
namespace fs = std::filesystem;

namespace {

// "GameData/lv7" is built from "levels/7.txt".
struct BuiltLevel {
    fs::path folder;
    std::string number;
};

// Whose folder this is, or leads into. The next build would overwrite what is saved there.
std::optional<BuiltLevel> builtLevel(const fs::path& path) {
    std::error_code ignored;
    for (fs::path folder = fs::weakly_canonical(path, ignored); folder.has_relative_path();
         folder = folder.parent_path()) {
        const std::string name = folder.filename();
        if (folder.parent_path().filename() != "GameData" || !name.starts_with("lv")) continue;
        if (platform::parseNumber<int>(name.substr(2))) return BuiltLevel{folder, name.substr(2)};
    }
    return {};
}

void refuseBuiltLevel(const fs::path& path) {
    if (const auto level = builtLevel(path))
        throw Refusal(level->folder.string() + " is written by build_levels. Save the level as " +
                      (level->folder.parent_path().parent_path() / "levels" / (level->number + ".txt")).string());
}

// Next to the drawing "levels/7.txt" stands the project that is built from it.
void refuseDrawing(const fs::path& file, std::string_view text) {
    if (text.starts_with('{') || file.parent_path().filename() != "levels") return;
    const fs::path project = file.parent_path().parent_path() / "GameData" / ("lv" + file.stem().string());
    throw Refusal("A drawn level: open the project " + project.string());
}

std::optional<fs::path> existingFile(std::string_view typed) {
    std::error_code ignored;
    if (platform::trimmed(typed).empty() || !fs::exists(validPath(typed), ignored)) return {};
    return validPath(typed);
}

void saveTarget(const fs::path& folder, const Target& target) {
    saveFile(folder / "target.txt", platform::toJson(target) + '\n');
}

}  // namespace

LevelConstructor::LevelConstructor(LevelCreator& levelCreator) : _levelCreator(levelCreator) {
    _levelCreator.replaced.connect(*this, [this] {
        width = _levelCreator.levelConfig().sizeField.i;
        height = _levelCreator.levelConfig().sizeField.j;
        pathLevelConfig.clear();
        pathLevelProject.clear();
    });
}

Outcome LevelConstructor::createLevel() {
    return both(
        "A new level of " + countText(std::size_t(width), "row") + " and " + countText(std::size_t(height), "column"),
        _levelCreator.createLevelConfig(0, {width, height}));
}

Outcome LevelConstructor::loadLevel() {
    const std::string typed = pathLevelConfig;
    Outcome opened = open(validPath(typed));
    pathLevelConfig = typed;
    return opened;
}

Outcome LevelConstructor::saveLevel() {
    const fs::path file = validPath(pathLevelConfig);
    refuseBuiltLevel(file);
    return _levelCreator.saveLevelConfig(file);
}

Outcome LevelConstructor::loadProject() {
    const std::string typed = pathLevelProject;
    const fs::path file = validPath(typed) / "config.txt";
    Outcome opened = open(file);
    pathLevelProject = typed;
    pathLevelConfig = file;
    return opened;
}

// The target is written as it was before the rule for colour 7.
Outcome LevelConstructor::saveProject() {
    const fs::path folder = validPath(pathLevelProject);
    refuseBuiltLevel(folder);
    const Target target = _levelCreator.levelConfig().levelTarget;
    Outcome saved = _levelCreator.saveLevelConfig(folder / "config.txt");
    saveTarget(folder, target);
    return saved;
}

Outcome LevelConstructor::open(const fs::path& file) {
    std::string text = loadFile(file);
    refuseDrawing(file, text);
    return both("Opened " + file.string(), _levelCreator.desirializeLevelConfig(std::move(text), file));
}

Outcome LevelConstructor::generateSID() {
    const fs::path folder = validPath(pathForSID);
    if (const auto level = builtLevel(folder))
        throw Refusal(level->folder.string() + " has judged seeds, which seedgen --levels " + level->number +
                      " writes");
    return _levelCreator.generateSID(folder);
}

Outcome LevelConstructor::testLevelSeed() {
    const std::optional<fs::path> file = existingFile(pathSeedConfig);
    std::optional<SeedConfig> seed;
    if (file) seed = SeedConfig::deserializeSIDConfig(loadFile(*file), *file);
    TutorialConstructor::Steps tutorial = tutorialForTest();

    Outcome missing = file ? "" : "There is no seed file: the start field is a fresh one";
    if (tutorial.empty() && !platform::trimmed(pathTutorialFotTest).empty())
        missing = both(missing, "There is no tutorial in " + pathTutorialFotTest);
    return both(_levelCreator.testLevelConfig(std::move(seed), std::move(tutorial), file.value_or("")), missing);
}

TutorialConstructor::Steps LevelConstructor::tutorialForTest() const {
    const std::optional<fs::path> file = existingFile(pathTutorialFotTest);
    if (!file) return {};
    return platform::fromJson<TutorialConstructor::Steps>(loadFile(*file), {.source = *file});
}

Outcome LevelConstructor::actionCreateConfigs() {
    Outcome kept = _levelCreator.createTutorial();
    pathTutorial.clear();
    return both("A new tutorial", kept);
}

Outcome LevelConstructor::actionLoadTutorial() {
    const fs::path file = validPath(pathTutorial);
    return both("Opened " + file.string(), _levelCreator.openTutorial(file));
}

Outcome LevelConstructor::actionSaveTutorial() { return _levelCreator.saveTutorial(validPath(pathTutorial)); }

Outcome LevelConstructor::testCreateTarget() {
    std::size_t saved = 0;
    for (int number = 1; number <= 75; ++number) saved += testResaveLevel(number);
    for (int number : {101, 102, 103, 808, 909, 1000, 2000}) saved += testResaveLevel(number);
    return "Wrote the targets of " + countText(saved, "packaged level");
}

bool LevelConstructor::testResaveLevel(int numberLevel) {
    const platform::Resources& assets = _levelCreator.assets();
    const std::optional<LevelConfig> level = LoaderLevelDataFromResource(assets).LoadLevel(numberLevel, 0);
    if (level) saveTarget(assets.folder() / "GameData" / ("lv" + std::to_string(numberLevel)), level->levelTarget);
    return level.has_value();
}

}  // namespace tools
