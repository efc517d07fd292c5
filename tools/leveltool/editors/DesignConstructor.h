#pragma once

#include <cstdint>
#include <optional>

#include "engine/config/LevelConfig.h"
#include "engine/config/RuleSet.h"
#include "tools/leveltool/editors/ElementSlot.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Puts elements on the level's cells. They stand in `levelDesign`, but for preset jewels without a colour, which stand
// in the seed's start field.
class DesignConstructor {
public:
    DesignConstructor(engine::LevelConfig& level, const engine::RuleSet& rules) : _level(&level), _rules(&rules) {}

    // When the designer turns to the elements: those in holes are dropped.
    Outcome recreateField();

    Outcome setElementSlot(engine::PVector2 cell, const ElementSlot& slot);  // an empty one clears the cell
    Outcome deleteElementSlot(engine::PVector2 cell);

    // What is to be seen on a cell. The start field lies over the level's own design.
    std::optional<ElementSlot> elementAt(engine::PVector2 cell) const;

    static bool isCanSetFirstLayer(engine::TypeElement type) {
        return type == engine::TypeElement::STONE || type == engine::TypeElement::STOPPER;
    }

private:
    engine::ElementConfig createDesign(engine::PVector2 cell, const ElementSlot& slot);

    engine::LevelConfig* _level;
    const engine::RuleSet* _rules;
    std::int32_t _nextId = 0;
};

}  // namespace tools
