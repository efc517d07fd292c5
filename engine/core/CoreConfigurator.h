#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/CoreLoop.h"
#include "platform/data/Resources.h"

namespace engine {

// Levels, targets and seeds by the number of their level. What doesn't exist is absent; what can't be read throws a
// platform::DataError.
class LoaderLevelDataFromResource {
public:
    explicit LoaderLevelDataFromResource(const platform::Resources& resources) : _resources(resources) {}

    bool hasLevel(int numberLevel) const;
    std::optional<Target> LoadTarget(int numberLevel) const;
    // With the seed of that number; a number beyond the last wraps around, and without any the level keeps its own. The
    // game asks for 0.
    std::optional<LevelConfig> LoadLevel(int numberLevel, int numberSeed) const;

private:
    int chooseSeed(int numberLevel, int numberSeed) const;  // -1: the level has none

    const platform::Resources& _resources;
};

// Makes a core and brings rules and levels into it. Whoever holds the configurator holds the engine of a level.
class CoreConfigurator {
public:
    explicit CoreConfigurator(const platform::Resources& resources, platform::Rng rng = platform::Rng::unseeded());

    CoreLogic& core() { return _core; }
    const CoreLogic& core() const { return _core; }
    CoreLoop& loop() { return _loop; }

    // The rules, from the documents that the pointer document names. Throws platform::DataError and then changes
    // nothing.
    void loadPointerToConfig(const std::string& path = "GameData/configPath");
    // Rules that were read already; cores may share them.
    void setRules(std::shared_ptr<const RuleSet> rules) { _core.setRules(std::move(rules)); }

    // Installs a level, with a fresh start field where its seed has none.
    void loadLevelConfig(LevelConfig levelConfig, bool isLoadTutorial);
    // Reads a level with its first seed and installs it with its tutorial; false when it doesn't exist.
    bool loadLevel(int numberLevel);

    void setTutorialMode(bool state) { _core.setCanUseTutorialMode(state); }
    bool isHaveTutorialConfig(int numberLevel) const;

private:
    const platform::Resources& _resources;
    CoreLogic _core;
    CoreLoop _loop{_core};
};

}  // namespace engine
