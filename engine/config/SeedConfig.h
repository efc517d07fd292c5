#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/config/CellConfig.h"
#include "engine/model/ColorRotation.h"

namespace engine {

// Which colours a level uses.
struct PaletteConfig {
    std::array<bool, maxColors> activeColors{true, true, true, true, true, true, true};

    int calcNumberActiveColors() const;
    bool isActiveColor(int color) const {
        return color >= 1 && color <= maxColors && activeColors[std::size_t(color - 1)];
    }
    std::vector<int> getArrayColors() const;
    bool operator==(const PaletteConfig&) const = default;
};

// From a certain move on, how many elements of each colour the refill wants on the board.
struct TuningStep {
    TuningStepType type = TuningStepType::CHANGE_BALANCE;
    std::int32_t numberStep = 0;  // moves made
    float progress = 0;
    std::int32_t numberMatches = 0;
    std::vector<std::int32_t> colourBalance = std::vector<std::int32_t>(maxColors);  // entry c-1 belongs to colour c

    void afterRead();  // short lists are filled up with 0
    bool operator==(const TuningStep&) const = default;
};

// A start position of a level.
struct SeedConfig {
    static constexpr int MAX_POINT_DYNAMICS = 4;

    TypeSid typeSID = TypeSid::N;
    std::vector<TuningStep> balancing;
    std::vector<ElementConfig> primaryField;
    std::int32_t id = 0;  // 0: not made by the seed generator
    std::int32_t karma = 0;

    bool isGenerateSeed() const { return id != 0; }
    bool isPlayedAsItStands() const { return isGenerateSeed() && !balancing.empty(); }  // else loading fills its field
    std::string serializeSIDConfig() const;
    static SeedConfig deserializeSIDConfig(std::string_view text, std::string source = {});
    bool operator==(const SeedConfig&) const = default;
};

const platform::Type& typeOf(const PaletteConfig*);
const platform::Type& typeOf(const TuningStep*);
const platform::Type& typeOf(const SeedConfig*);

}  // namespace engine
