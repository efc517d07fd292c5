#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/CoreLogic.h"
#include "tools/seedgen/bot/SGStepMatch.h"

// The state packs of the seed generator: all that a board went through on one branch, for the replay viewer.
namespace tools {

struct LTProperty {
    engine::TypeElement type = engine::TypeElement::NO_TYPE;
    std::int32_t id = 0;
    std::uint8_t numberLayer = 0;
};

struct LTElement {
    std::int32_t id = 0;
    std::int32_t color = 0;
    bool isCreate = false;
    engine::TypePower power = engine::TypePower::NO_POWER;
    std::optional<engine::PVector2> position;
    std::optional<LTProperty> currentProperty;                       // the top layer
    std::vector<LTProperty> properties;                              // from the bottom up
    std::optional<std::vector<engine::PVector2>> elementTrajectory;  // stored, always absent
    engine::TypeElement type = engine::TypeElement::NO_TYPE;         // of the top layer
};

struct LTSubstrate {
    std::int32_t id = 0;
    std::uint8_t numberLayer = 0;
    std::optional<engine::PVector2> position;
};

// Cells to be highlighted. SELECT_1: all moves of a position. SELECT_2: the one that was made.
struct LTSelect {
    engine::TypeSelect type = engine::TypeSelect::NO_SELECT;
    std::vector<engine::PVector2> select;

    static LTSelect of(std::span<const SGStepMatch> steps, engine::TypeSelect type);
};

struct LTMemento {
    engine::TypeLTMemento type = engine::TypeLTMemento::DEFAULT;
    std::int32_t numberStep = 0;                  // moves made; 0 between two moves
    std::optional<engine::PVector2> sizeField;    // only in the first of a pack
    std::optional<std::vector<LTSelect>> select;  // only between two moves
    std::vector<engine::TrSetting> targetConfig;
    std::vector<std::optional<LTElement>> elements;  // row by row
    std::vector<std::optional<LTSubstrate>> substrate;
    std::optional<std::vector<engine::TileConfig>> tileConfig;  // only in the first of a pack

    // The board in the middle of a move.
    static LTMemento ofChain(engine::TypeLTMemento type, engine::CoreLogic& core);
    // A position between two moves. Its elements and floors have neither ids nor places.
    static LTMemento ofNode(const engine::PlayState& state, const engine::ColorRotation& rotation,
                            std::span<const SGStepMatch> steps);
};

struct LTMementoPack {
    std::vector<LTMemento> list;

    // Throws platform::DataError for a text that is no pack, or whose snapshots are not all of one board. What comes
    // back can be drawn without a further look. It is empty where a play was over before its first move.
    static LTMementoPack deserialize(std::string_view text, const std::string& source);
};

const platform::Type& typeOf(const LTProperty*);
const platform::Type& typeOf(const LTElement*);
const platform::Type& typeOf(const LTSubstrate*);
const platform::Type& typeOf(const LTSelect*);
const platform::Type& typeOf(const LTMemento*);
const platform::Type& typeOf(const LTMementoPack*);

}  // namespace tools
