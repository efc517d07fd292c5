#pragma once

#include <cstdint>

#include "engine/config/Play.h"

// One hit on one cell: the element loses a layer or goes, the floor below is hit or kept safe, obstacles beside feel
// it, and the target counts.
namespace engine::ServiceDeleteItems {

// What causes a hit.
struct ActivationFeature {
    bool recordScore = false;  // whether the points of what is removed count at once, or with the package
    std::int32_t numberIteration = 0;
    TypeActionPackage packageType = TypeActionPackage::NO_ACTION;  // MATCH, also for a lone super booster; else BOOSTER
    TypePower powerType = TypePower::NO_POWER;
    TypeMatchShape matchType = TypeMatchShape::NONE;
};

ActionUnit activationElement(Play& play, int cell, const ActivationFeature& feature);

// The hits that the removal of a cell spreads to its neighbours, added to its unit.
void activationImpactElements(Play& play, int cell, ActionUnit& unit, const ActivationFeature& feature);

}  // namespace engine::ServiceDeleteItems
