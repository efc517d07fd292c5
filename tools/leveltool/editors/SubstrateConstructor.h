#pragma once

#include <optional>

#include "engine/config/LevelConfig.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Edits the layers of floor, one cell at a time.
class SubstrateConstructor {
public:
    static constexpr int mostLayers = 3;

    explicit SubstrateConstructor(engine::LevelConfig& level) : _level(&level) {}

    // When the designer turns to the floor: what lies in holes is dropped.
    Outcome recreateField();

    Outcome setSubstrate(engine::PVector2 cell);  // picks it; the level has an entry for it from then on
    Outcome updateValue(std::string_view text);

    std::optional<engine::PVector2> position() const { return _position; }  // the picked cell
    int numberLayer(engine::PVector2 cell) const;

private:
    engine::LevelConfig* _level;
    std::optional<engine::PVector2> _position;
};

}  // namespace tools
