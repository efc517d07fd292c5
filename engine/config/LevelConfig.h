#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/config/CellConfig.h"
#include "engine/config/SeedConfig.h"
#include "engine/model/Target.h"
#include "platform/data/OrderedMap.h"

namespace engine {

// What a level holds, counted so that the presentation can size its pools.
struct LevelDescription {
    bool isStandoff = false;
    bool isHaveFireworks = false;
    std::int32_t numberTiles = 0;
    std::int32_t numberPortals = 0;
    std::int32_t numberLocked = 0;
    std::int32_t numberStone = 0;
    std::int32_t numberStopper = 0;
    std::int32_t numberGrabs = 0;
    std::array<std::int32_t, 3> numberSand{};
    std::array<std::int32_t, 2> numberPlague{};
    std::array<std::int32_t, 3> numberSubstrate{};
    platform::OrderedMap<TypePower, std::int32_t> numberPowers;
    bool operator==(const LevelDescription&) const = default;
};

// A level as a document: the board with its links, what stands on it, the goal, the palette and a seed.
// Whoever holds one may trust it: reading checks it once (LevelCheck.h).
struct LevelConfig {
    bool colorChange = false;  // whether the colours may look different from play to play
    std::int32_t id = 0;
    std::int32_t numberLevel = 0;
    PVector2 sizeField;
    TypeField typeField = TypeField::RECT;
    Target levelTarget;
    SeedConfig seedConfig;
    PaletteConfig paletteConfig;
    std::vector<PVector2> pointSoughing;  // where the chains of gravity start
    std::vector<ElementConfig> levelDesign;
    std::vector<SubstrateConfig> substrateDesign;
    std::vector<TileConfig> maskMoveField;
    LevelDescription description;

    // A level to be filled: a tile for every cell and a target that counts the score.
    static LevelConfig create(int numberLevel, PVector2 sizeField);

    // Reads and checks a document; throws platform::DataError naming the field.
    static LevelConfig deserializeLevelConfig(std::string_view text, std::string source = {});
    std::string serializeLevelConfig() const;
    // Puts another seed into the level; throws platform::DataError for one that does not fit its board.
    void setSeed(SeedConfig seed, const std::string& source = {});

    // Before a fresh start field is generated, which would keep every colour of the old one. What is preset only there
    // belongs to the level, and moves into its design.
    void emptyStartField();

    BoardLayout createLayout() const;
    // Each puts its part of the document on a board, drawing ids from `nextId`, and gives the cells in order; of the
    // preset elements only those that were created, not those that repaint another.
    std::vector<int> applySubstrate(Board& board, std::int32_t& nextId) const;
    std::vector<int> applyPresetElemenets(Board& board, std::int32_t& nextId) const;
    std::vector<int> applyUnPresetElements(Board& board, std::int32_t& nextId) const;
    std::vector<int> applySID(Board& board, std::int32_t& nextId) const;

    std::vector<const ElementConfig*> getPresetElements() const;
    std::vector<const ElementConfig*> getUnPresetElements() const;
    LevelDescription getLevelDescription() const;                           // counted afresh
    void updateLevelDescription() { description = getLevelDescription(); }  // before the document is written
    bool operator==(const LevelConfig&) const = default;
};

// The target as a document of its own, checked as above.
Target deserializeTarget(std::string_view text, std::string source = {});

const platform::Type& typeOf(const LevelDescription*);
const platform::Type& typeOf(const LevelConfig*);

}  // namespace engine
