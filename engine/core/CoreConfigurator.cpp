#include "engine/core/CoreConfigurator.h"

#include "engine/refill/ServiceGeneratePrimaryField.h"
#include "platform/data/Json.h"

namespace engine {
namespace {

std::string levelPath(int numberLevel, std::string_view document) {
    return "GameData/lv" + std::to_string(numberLevel) + "/" + std::string(document);
}

std::string seedPath(int numberLevel, int numberSeed) {
    return levelPath(numberLevel, "seeds/" + std::to_string(numberSeed));
}

std::string tutorialPath(int numberLevel) { return "GameData/tutorial/" + std::to_string(numberLevel); }

}  // namespace

bool LoaderLevelDataFromResource::hasLevel(int numberLevel) const {
    return _resources.has(levelPath(numberLevel, "config"));
}

std::optional<Target> LoaderLevelDataFromResource::LoadTarget(int numberLevel) const {
    const std::string path = levelPath(numberLevel, "target");
    const std::optional<std::string> text = _resources.text(path);
    if (!text) return {};
    return deserializeTarget(*text, path);
}

std::optional<LevelConfig> LoaderLevelDataFromResource::LoadLevel(int numberLevel, int numberSeed) const {
    const std::string path = levelPath(numberLevel, "config");
    const std::optional<std::string> text = _resources.text(path);
    if (!text) return {};
    LevelConfig level = LevelConfig::deserializeLevelConfig(*text, path);
    level.numberLevel = numberLevel;
    if (const int seed = chooseSeed(numberLevel, numberSeed); seed >= 0) {
        const std::string chosen = seedPath(numberLevel, seed);
        level.setSeed(SeedConfig::deserializeSIDConfig(_resources.text(chosen).value_or("{}"), chosen), chosen);
    }
    return level;
}

// The seeds that count are those from 1 on without a gap.
int LoaderLevelDataFromResource::chooseSeed(int numberLevel, int numberSeed) const {
    if (_resources.has(seedPath(numberLevel, numberSeed))) return numberSeed;
    int count = 0;
    while (_resources.has(seedPath(numberLevel, count + 1))) ++count;
    if (count == 0) return -1;
    return numberSeed > 0 && numberSeed % count > 0 ? numberSeed % count : 1;
}

CoreConfigurator::CoreConfigurator(const platform::Resources& resources, platform::Rng rng)
    : _resources(resources), _core(rng) {}

void CoreConfigurator::loadPointerToConfig(const std::string& path) { setRules(RuleSet::load(_resources, path)); }

void CoreConfigurator::loadLevelConfig(LevelConfig levelConfig, bool isLoadTutorial) {
    if (!levelConfig.seedConfig.isPlayedAsItStands()) _core.createFieldGenerator().generateSIDPrimaryField(levelConfig);

    std::vector<SGTutorialConfig> tutorial;
    const std::string path = tutorialPath(levelConfig.numberLevel);
    if (std::optional<std::string> text; isLoadTutorial && (text = _resources.text(path)))
        tutorial = platform::fromJson<std::vector<SGTutorialConfig>>(*text, {.source = path});
    _core.loadLevelConfig(std::make_shared<const LevelConfig>(std::move(levelConfig)));
    _core.loadTutorialConfig(std::move(tutorial));
}

bool CoreConfigurator::loadLevel(int numberLevel) {
    std::optional<LevelConfig> level = LoaderLevelDataFromResource(_resources).LoadLevel(numberLevel, 1);
    if (!level) return false;
    loadLevelConfig(std::move(*level), true);
    return true;
}

bool CoreConfigurator::isHaveTutorialConfig(int numberLevel) const { return _resources.has(tutorialPath(numberLevel)); }

}  // namespace engine
