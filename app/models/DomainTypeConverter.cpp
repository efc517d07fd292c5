#include "app/models/DomainTypeConverter.h"

#include "app/models/Lookup.h"

namespace app::DomainTypeConverter {

using engine::TypePower;
using level::CoreInputType;
using protocol::ResourceType;
using Resource = VirtualResourceType;

namespace {

// A power-up under all its names.
struct PowerUpRow {
    PowerUpType type;
    Resource resource;
    TypePower power;
    CoreInputType input;
    std::int32_t ConstantsData::* id;
};

constexpr PowerUpRow powerUps[] = {
    {PowerUpType::RemoveOne, Resource::PowerupRemoveOne, TypePower::POWER_UP_REMOVE_ONE,
     CoreInputType::PowerupRemoveOne, &ConstantsData::powerUpRemoveOne},
    {PowerUpType::RemoveLine, Resource::PowerupRemoveLine, TypePower::POWER_UP_LINE, CoreInputType::PowerupRemoveLine,
     &ConstantsData::powerUpRemoveLine},
    {PowerUpType::SwapTwo, Resource::PowerupSwapTwo, TypePower::POWER_UP_SWAP, CoreInputType::PowerupSwapTwo,
     &ConstantsData::powerUpSwapTwo},
    {PowerUpType::Remove3Area3x3, Resource::PowerupRemove3Area3x3, TypePower::POWER_UP_AREA_3,
     CoreInputType::PowerupRemove3Group3x3, &ConstantsData::powerUpRemove3Area3x3},
    {PowerUpType::Shuffle, Resource::PowerupShuffle, TypePower::POWER_UP_SHUFFLE, CoreInputType::PowerupShuffle,
     &ConstantsData::powerUpShuffle},
};

template <class Field, class Value>
PowerUpRow powerUp(Field field, Value value) {
    const PowerUpRow* row = findBy(powerUps, field, value);
    return row ? *row : PowerUpRow{};
}

PowerUpRow powerUpById(const ConstantsData& constants, int id) {
    return powerUp([&](const PowerUpRow& row) { return constants.*row.id; }, id);
}

int idOf(const ConstantsData& constants, const PowerUpRow& row) { return row.id ? constants.*row.id : 0; }

GoalElementType jewelOf(int color) {
    using enum GoalElementType;
    constexpr GoalElementType jewels[] = {BlueElement, GreenElement, OrangeElement,
                                          PinkElement, RedElement,   YellowElement};
    return color >= 1 && color <= std::ssize(jewels) ? jewels[color - 1] : None;
}

}  // namespace

Resource convertServerToClientResource(ResourceType type) {
    switch (type) {
        case ResourceType::Currency: return Resource::Cash;
        case ResourceType::Coins: return Resource::Coins;
        case ResourceType::Moves: return Resource::Moves;
        case ResourceType::Lives: return Resource::Lifes;
        case ResourceType::LivesRefill: return Resource::LifesRefill;
        case ResourceType::PowerupType1: return Resource::PowerupRemoveOne;
        case ResourceType::PowerupType2: return Resource::PowerupRemoveLine;
        case ResourceType::PowerupType3: return Resource::PowerupSwapTwo;
        case ResourceType::PowerupType4: return Resource::PowerupRemove3Area3x3;
        case ResourceType::PowerupType5: return Resource::PowerupShuffle;
        case ResourceType::BoosterLine: return Resource::BoosterLine;
        case ResourceType::BoosterBomb: return Resource::BoosterBomb;
        case ResourceType::BoosterSuper: return Resource::BoosterSuper;
    }
    return Resource::None;
}

BoosterType resourceTypeToBoosterType(ResourceType type) {
    switch (type) {
        case ResourceType::BoosterLine: return BoosterType::Line;
        case ResourceType::BoosterBomb: return BoosterType::Bomb;
        case ResourceType::BoosterSuper: return BoosterType::Super;
        default: return BoosterType::None;
    }
}

int getPowerUpIdByType(const ConstantsData& constants, PowerUpType type) {
    return idOf(constants, powerUp(&PowerUpRow::type, type));
}

int getPowerUpIdByResourceType(const ConstantsData& constants, Resource type) {
    return idOf(constants, powerUp(&PowerUpRow::resource, type));
}

PowerUpType getPowerUpTypeById(const ConstantsData& constants, int id) { return powerUpById(constants, id).type; }

Resource getResourcePowerUpTypeById(const ConstantsData& constants, int id) {
    return powerUpById(constants, id).resource;
}

PowerUpType getPowerupType(TypePower power) { return powerUp(&PowerUpRow::power, power).type; }
TypePower getPowerupType(PowerUpType type) { return powerUp(&PowerUpRow::type, type).power; }
PowerUpType getPowerUpType(CoreInputType input) { return powerUp(&PowerUpRow::input, input).type; }
PowerUpType getPowerUpType(Resource resource) { return powerUp(&PowerUpRow::resource, resource).type; }
Resource getPowerupPurchaseType(PowerUpType type) { return powerUp(&PowerUpRow::type, type).resource; }

std::vector<TypePower> getPowerupType(BoosterType type) {
    switch (type) {
        case BoosterType::Line: return {TypePower::BOOSTER_LINE_HOR, TypePower::BOOSTER_LINE_VER};
        case BoosterType::Bomb: return {TypePower::BOOSTER_BOMB_3x3};
        case BoosterType::Super: return {TypePower::BOOSTER_SUPER};
        default: return {};
    }
}

GoalPanelType getGoalPanelType(engine::TypeTarget type) {
    switch (type) {
        case engine::TypeTarget::HIGHT_SCORE: return GoalPanelType::ScoreGoal;
        case engine::TypeTarget::RECIPE:
        case engine::TypeTarget::RECIPE_SPECIAL:
        case engine::TypeTarget::CLEAR_FLOOR: return GoalPanelType::ElementsGoal;
        default: return GoalPanelType::None;
    }
}

GoalElementType getGoalElementType(const engine::TrComponent& component) {
    if (engine::isCollectable(component.typeElement)) return GoalElementType::BottomRowElement;
    switch (component.typeElement) {
        case engine::TypeElement::JEWEL: return jewelOf(component.color);
        case engine::TypeElement::STONE: return GoalElementType::Stone;
        case engine::TypeElement::STOPPER: return GoalElementType::Stopper;
        default: return GoalElementType::None;
    }
}

int getRateUsChoiceCode(const ConstantsData& constants, RateUsChoice choice) {
    switch (choice) {
        case RateUsChoice::Accept: return constants.rateUsAccepted;
        case RateUsChoice::Reject: return constants.rateUsRejected;
        case RateUsChoice::Later: return constants.rateUsLater;
        default: return constants.rateUsNoDecision;
    }
}

RateUsChoice getRateUsChoiceType(const ConstantsData& constants, int code) {
    for (RateUsChoice choice : {RateUsChoice::Accept, RateUsChoice::Reject, RateUsChoice::Later})
        if (getRateUsChoiceCode(constants, choice) == code) return choice;
    return RateUsChoice::None;
}

}  // namespace app::DomainTypeConverter
