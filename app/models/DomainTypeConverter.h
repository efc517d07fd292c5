#pragma once

#include <vector>

#include "app/models/AppTypes.h"
#include "app/protocol/ConstantsData.h"
#include "app/protocol/StaticData.h"
#include "engine/model/Target.h"
#include "level/core/GameTypes.h"

// Server, engine, level and application each number things in their own way. What has no counterpart becomes the
// other side's 0. Where the server's constants are compared, the first equal one wins.
namespace app::DomainTypeConverter {

using protocol::ConstantsData;

VirtualResourceType convertServerToClientResource(protocol::ResourceType type);
BoosterType resourceTypeToBoosterType(protocol::ResourceType type);

int getPowerUpIdByType(const ConstantsData& constants, PowerUpType type);
int getPowerUpIdByResourceType(const ConstantsData& constants, VirtualResourceType type);
PowerUpType getPowerUpTypeById(const ConstantsData& constants, int id);
VirtualResourceType getResourcePowerUpTypeById(const ConstantsData& constants, int id);

// To and from the engine's powers.
PowerUpType getPowerupType(engine::TypePower power);
engine::TypePower getPowerupType(PowerUpType type);
std::vector<engine::TypePower> getPowerupType(BoosterType type);  // the powers that it may be placed as

// From what else tells of a power-up: a level's input, a reward.
PowerUpType getPowerUpType(level::CoreInputType input);
PowerUpType getPowerUpType(VirtualResourceType resource);
VirtualResourceType getPowerupPurchaseType(PowerUpType type);

GoalPanelType getGoalPanelType(engine::TypeTarget type);
GoalElementType getGoalElementType(const engine::TrComponent& component);  // by the colour that is shown

int getRateUsChoiceCode(const ConstantsData& constants, RateUsChoice choice);
RateUsChoice getRateUsChoiceType(const ConstantsData& constants, int code);

}  // namespace app::DomainTypeConverter
