#pragma once

#include <cstdint>
#include <memory>
#include <variant>
#include <vector>

#include "engine/core/CoreLogic.h"
#include "level/core/GameTypes.h"
#include "level/core/Packages.h"

// What each phase of the engine gives back. A list that holds nothing is absent.
namespace level {

using FillInstructions = std::shared_ptr<const std::vector<engine::TrafficInstruction>>;
using ShuffleElements = std::shared_ptr<const std::vector<engine::GElement>>;
using BoostersToPlace = platform::OrderedMap<engine::TypePower, std::int32_t>;

// The cells that the player has chosen, in the order in which he did.
struct CoreInput {
    std::vector<int> ids;  // of the elements there; 0 where there is none
    std::vector<engine::PVector2> coords;
    CoreInputType type = CoreInputType::None;
};

struct CoreFillPacket {
    FillInstructions fillInstructions;
};
struct CoreInputPacket {
    CoreInput input;
    engine::TypeInputResult inputResult;
};
struct CorePossibleStepsPacket {
    std::vector<engine::StepMatch> possibleSteps;
};
struct CoreShufflePacket {
    ShuffleElements shuffleElements;
    bool isPossibleShuffle;  // there is a move afterwards
};
struct CorePackagesPacket {
    enum Type { ActionMatches, ActionBoosters, ActionFireworks } type;
    PackageList packages;
};
struct CorePlaceBoostersPacket {
    PackagePtr package;
    std::vector<engine::StepMatch> possibleSteps;  // with the new boosters
};

using CoreProcessPacket = std::variant<CoreFillPacket, CoreInputPacket, CorePossibleStepsPacket, CoreShufflePacket,
                                       CorePackagesPacket, CorePlaceBoostersPacket>;

}  // namespace level
