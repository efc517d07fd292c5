#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <vector>

#include "engine/config/LevelCheck.h"
#include "engine/core/CoreConfigurator.h"
#include "platform/scene/Event.h"
#include "tools/leveltool/editors/BalanceController.h"
#include "tools/leveltool/editors/DesignConstructor.h"
#include "tools/leveltool/editors/DocumentFile.h"
#include "tools/leveltool/editors/ElementConstructor.h"
#include "tools/leveltool/editors/SubstrateConstructor.h"
#include "tools/leveltool/editors/TargetConstructor.h"
#include "tools/leveltool/editors/TileConstructor.h"
#include "tools/leveltool/editors/TutorialConstructor.h"

namespace tools {

// The level that is being edited, and its editors. There always is one, and it may be half made: its size and its mask
// can be relied on, all else only when it has no errors. It needs no window.
class LevelCreator {
    const platform::Resources& _assets;
    const std::shared_ptr<const engine::RuleSet> _rules;
    engine::LevelConfig _levelConfig;

public:
    static constexpr engine::PVector2 firstSize{9, 9};

    // What is replaced or left with unsaved changes goes into the folder `unsaved`.
    LevelCreator(const platform::Resources& assets, const std::filesystem::path& unsaved, platform::Rng rng);

    TileConstructor tileConstructor{_levelConfig};
    ElementConstructor elementConstructor;
    DesignConstructor designConstructor{_levelConfig, *_rules};
    SubstrateConstructor substrateConstructor{_levelConfig};
    TargetConstructor targetConstructor{_levelConfig};
    BalanceController balancController{_levelConfig};
    TutorialConstructor tutorial;

    const platform::Resources& assets() const { return _assets; }
    const engine::LevelConfig& levelConfig() const { return _levelConfig; }
    std::vector<engine::Fault> faults() const;  // errors first
    bool isUnsaved() const { return _levelConfig != _saved; }

    // Each of these three tells where the unsaved changes of the level before went, if it had any.
    Outcome createLevelConfig(int numberLevel, engine::PVector2 size);
    Outcome desirializeLevelConfig(std::string text, const std::string& source);
    Outcome setLevelConfig(engine::LevelConfig level, const std::string& source);
    platform::Event<> replaced;

    Outcome saveLevelConfig(const std::filesystem::path& file);  // whatever its faults
    // When the designer turns to the goal. What it lacks is filled in, which is no change of his.
    void completeTarget();

    Outcome createTutorial();
    Outcome openTutorial(const std::filesystem::path& file);
    Outcome saveTutorial(const std::filesystem::path& file);
    Outcome keepUnsaved();  // the level and the tutorial

    // These refuse a level with errors.
    engine::LevelConfig soundCopy() const;
    Outcome generateSID(const std::filesystem::path& folder);
    // Makes an engine for one play, with a fresh start field unless a seed is given. What is unsaved is kept first.
    Outcome testLevelConfig(std::optional<engine::SeedConfig> seedConfig = {},
                            TutorialConstructor::Steps tutorialConfig = {}, const std::string& seedSource = {});
    platform::Event<std::shared_ptr<engine::CoreConfigurator>> testLoaded;
    const std::optional<engine::LevelConfig>& runtimeConfig() const { return _runtimeConfig; }  // of the last test

private:
    Outcome keepUnsavedLevel();
    Outcome keepUnsavedTutorial();
    std::shared_ptr<engine::CoreConfigurator> createEngine();
    engine::LevelConfig withFreshStartField();

    std::filesystem::path _unsaved;
    DocumentFile _levelFile{_unsaved, "level"};
    DocumentFile _tutorialFile{_unsaved, "tutorial"};
    DocumentFile _seedFiles{_unsaved, "seed"};
    platform::Rng _rng;
    engine::LevelConfig _saved;
    std::optional<engine::LevelConfig> _runtimeConfig;
};

}  // namespace tools
