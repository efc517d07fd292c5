#pragma once

#include <optional>
#include <vector>

#include "engine/core/SGTutorial.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Edits the steps of a tutorial, which is a document of its own beside the level.
class TutorialConstructor {
public:
    using Steps = std::vector<engine::SGTutorialConfig>;
    using Cells = std::vector<engine::PVector2>;
    using CellsOfStep = Cells engine::SGTutorialConfig::*;  // `inputPosition` or `backlightPosition`

    void loadConfig(Steps steps);
    const Steps& getConfig() const { return _configs; }
    bool isUnsaved() const { return _configs != _saved; }
    void markSaved() { _saved = _configs; }

    Outcome actionCreateConfig();
    Outcome actionRemoveConfig(std::size_t step);
    Outcome actionChangeTypeTutorial(std::size_t step);
    Outcome actionChangeTypePowerUp(std::size_t step);

    // The cell picker edits one list of one step until it is closed, or until that step goes.
    Outcome actionSelectItems(std::size_t step, CellsOfStep list);
    Outcome actionOnClickItem(engine::PVector2 cell);
    void closePicker() { _picker.reset(); }
    const Cells* currList() const;  // null while the picker is closed
    bool isPicking(std::size_t step, CellsOfStep list) const { return _picker == Picker{step, list}; }

    static bool hasPowerUp(engine::TypeTutorial type);
    static std::string_view converPowerUp(engine::TypePower power);
    static std::string_view converDirection(engine::Direction direction);

private:
    struct Picker {
        std::size_t step;
        CellsOfStep list;
        bool operator==(const Picker&) const = default;
    };

    Steps _configs;
    Steps _saved;
    std::optional<Picker> _picker;
};

}  // namespace tools
