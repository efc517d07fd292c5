#include "tools/leveltool/editors/LevelCreator.h"

#include <algorithm>

#include "engine/refill/ServiceGeneratePrimaryField.h"
#include "tools/levels/text/LevelText.h"
#include "tools/leveltool/editors/Cells.h"

namespace tools {

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr int numberSeedFiles = 5;

// The least that the editors need of a level.
void requireBoard(const LevelConfig& level, const std::string& source) {
    const PVector2 size = level.sizeField;
    if (std::min(size.i, size.j) < 1 || std::max(size.i, size.j) > maxSide)
        throw Refusal(source + ": sizeField: a board has 1 to " + std::to_string(maxSide) + " rows and columns");
    const Grid grid = gridOf(level);
    if (std::ssize(level.maskMoveField) != grid.size())
        throw Refusal(source + ": maskMoveField: there is one tile for each cell");
    for (int index = 0; index < grid.size(); ++index)
        if (level.maskMoveField[std::size_t(index)].position != grid.cellOf(index))
            throw Refusal(source + ": maskMoveField[" + std::to_string(index) + "].position: tiles stand row by row");
}

bool hasErrors(const LevelConfig& level) { return !std::ranges::all_of(checkLevel(level), &Fault::isWarning); }

}  // namespace

LevelCreator::LevelCreator(const platform::Resources& assets, const fs::path& unsaved, platform::Rng rng)
    : _assets(assets), _rules(RuleSet::load(assets)), _unsaved(fs::absolute(unsaved)), _rng(rng) {
    createLevelConfig(0, firstSize);
}

std::vector<Fault> LevelCreator::faults() const {
    std::vector<Fault> faults = checkLevel(_levelConfig);
    std::ranges::stable_sort(faults, {}, &Fault::isWarning);
    return faults;
}

Outcome LevelCreator::createLevelConfig(int numberLevel, PVector2 size) {
    LevelConfig level = LevelConfig::create(numberLevel, size);
    for (TileConfig& tile : level.maskMoveField) tile = createTileConfigTemplate(*tile.position);
    return setLevelConfig(std::move(level), "the new level");
}

Outcome LevelCreator::desirializeLevelConfig(std::string text, const std::string& source) {
    Outcome kept = setLevelConfig(platform::fromJson<LevelConfig>(text, {.source = source}), source);
    _levelFile.opened(source, std::move(text));
    return kept;
}

Outcome LevelCreator::setLevelConfig(LevelConfig level, const std::string& source) {
    requireBoard(level, source);
    Outcome kept = keepUnsavedLevel();
    _saved = _levelConfig = std::move(level);
    _levelFile.created();
    _seedFiles.created();
    tileConstructor = TileConstructor(_levelConfig);
    substrateConstructor = SubstrateConstructor(_levelConfig);
    balancController.actionUpdateByLevelConfig();
    tutorial.closePicker();
    replaced.raise();
    return kept;
}

Outcome LevelCreator::saveLevelConfig(const fs::path& file) {
    LevelConfig level = _levelConfig;
    const Outcome changed = validMussbeards(level);
    if (!hasErrors(level)) level.updateLevelDescription();
    Outcome saved = _levelFile.save(file, level.serializeLevelConfig() + '\n');
    _saved = _levelConfig = std::move(level);
    return both(std::move(saved), changed);
}

void LevelCreator::completeTarget() {
    const bool wasUnsaved = isUnsaved();
    targetConstructor.updateViewInfo();
    if (!wasUnsaved) _saved = _levelConfig;
}

Outcome LevelCreator::createTutorial() {
    Outcome kept = keepUnsavedTutorial();
    tutorial.loadConfig({{.type = TypeTutorial::MATCH_SET}});
    _tutorialFile.created();
    return kept;
}

Outcome LevelCreator::openTutorial(const fs::path& file) {
    std::string text = loadFile(file);
    auto steps = platform::fromJson<TutorialConstructor::Steps>(text, {.source = file});
    Outcome kept = keepUnsavedTutorial();
    tutorial.loadConfig(std::move(steps));
    _tutorialFile.opened(file, std::move(text));
    return kept;
}

Outcome LevelCreator::saveTutorial(const fs::path& file) {
    Outcome saved = _tutorialFile.save(file, platform::toJson(tutorial.getConfig()) + '\n');
    tutorial.markSaved();
    return saved;
}

// ---------------------------------------------------------------------------------------------------
// Nothing is lost.

Outcome LevelCreator::keepUnsaved() {
    Outcome level = keepUnsavedLevel();
    return both(std::move(level), keepUnsavedTutorial());
}

Outcome LevelCreator::keepUnsavedLevel() {
    return isUnsaved() ? _levelFile.keep(_levelConfig.serializeLevelConfig() + '\n') : "";
}

Outcome LevelCreator::keepUnsavedTutorial() {
    return tutorial.isUnsaved() ? _tutorialFile.keep(platform::toJson(tutorial.getConfig()) + '\n') : "";
}

// ---------------------------------------------------------------------------------------------------
// What needs the engine.

LevelConfig LevelCreator::soundCopy() const {
    refuseFaults(checkLevel(_levelConfig), "The level has an error");
    LevelConfig level = _levelConfig;
    level.updateLevelDescription();
    return level;
}

Outcome LevelCreator::generateSID(const fs::path& folder) {
    bool hasReplaced = false;
    for (int number = 1; number <= numberSeedFiles; ++number) {
        const fs::path file = folder / (std::to_string(number) + ".txt");
        const Outcome kept = _seedFiles.replace(file, withFreshStartField().seedConfig.serializeSIDConfig());
        hasReplaced |= !kept.empty();
    }
    return both("Wrote " + countText(numberSeedFiles, "seed") + " into " + folder.string(),
                hasReplaced ? "What stood there is kept in " + _unsaved.string() : "");
}

Outcome LevelCreator::testLevelConfig(std::optional<SeedConfig> seedConfig, TutorialConstructor::Steps tutorialConfig,
                                      const std::string& seedSource) {
    keepUnsaved();  // a play may end in a crash
    LevelConfig level = seedConfig ? soundCopy() : withFreshStartField();
    if (seedConfig) level.setSeed(std::move(*seedConfig), seedSource);
    const Outcome changed = validMussbeards(level);

    const std::shared_ptr<CoreConfigurator> configurator = createEngine();
    configurator->loadLevelConfig(std::move(level), false);
    configurator->setTutorialMode(!tutorialConfig.empty());
    configurator->core().loadTutorialConfig(std::move(tutorialConfig));
    _runtimeConfig = configurator->core().levelConfig();
    testLoaded.raise(configurator);
    return both("The test play is ready: Start begins it", changed);
}

// Each use gets one of its own: that of a play may be busy on its thread.
std::shared_ptr<CoreConfigurator> LevelCreator::createEngine() {
    auto configurator = std::make_shared<CoreConfigurator>(_assets, platform::Rng(_rng.next()));
    configurator->setRules(_rules);
    return configurator;
}

LevelConfig LevelCreator::withFreshStartField() {
    LevelConfig level = soundCopy();
    level.emptyStartField();
    createEngine()->core().createFieldGenerator().generateSIDPrimaryField(level);
    return level;
}

}  // namespace tools
