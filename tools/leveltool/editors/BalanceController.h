#pragma once

#include <optional>
#include <vector>

#include "engine/config/LevelConfig.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Edits the level's colours, and the balancing steps of its seed in place. The current step is one of these, or a fresh
// one that belongs to no level until a copy of it is added.
class BalanceController {
public:
    explicit BalanceController(engine::LevelConfig& level) : _level(level) {}

    void actionUpdateByLevelConfig();  // the level's first step becomes the current one, or else a fresh one

    Outcome actionCheckColor(int color, bool isActive);

    Outcome actionCreateConfig();
    Outcome actionViewConfig(std::size_t entry);
    Outcome actionAddedConfig();
    Outcome actionRemoveBalanceItem(std::size_t entry);  // and every other step for the same move
    Outcome actionSaveToFile() const;                    // "balancConfig.txt" in the working folder

    // Of the current step.
    Outcome actionChangeType();
    Outcome actionChangeColorBalance(int color, std::string_view text);
    Outcome actionChangeNumberStep(std::string_view text);
    Outcome actionChangeNumberMatches(std::string_view text);

    const std::vector<engine::TuningStep>& entries() const { return _level.seedConfig.balancing; }
    std::optional<std::size_t> currentEntry() const { return _entry; }  // absent for a fresh step
    const engine::TuningStep& currConfig() const { return _entry ? entries()[*_entry] : _fresh; }
    std::string leftElements() const;
    int countNumberActionTiles() const;

private:
    engine::TuningStep& current() { return _entry ? _level.seedConfig.balancing[*_entry] : _fresh; }

    engine::LevelConfig& _level;
    std::optional<std::size_t> _entry;
    engine::TuningStep _fresh;
    int _avarange = 0;  // elements of each colour, as it was when the last fresh step was made
};

}  // namespace tools
