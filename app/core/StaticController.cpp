/*
 * Rebuilds the models from the static document each time `applyData` runs. Constants come first,
 * because the codes in the other records are read through them; then the timeline of lives, the
 * rewards, the levels with their tutorials, and the shop. Rewards are shared objects: a tutorial
 * may point to one that also stands in the catalogue. Lists are replaced or cleared rather than
 * added to, so a second document leaves no entries of the first in them.
 */
#include "app/core/StaticController.h"

#include <memory>
#include <utility>

#include "app/core/TimeLifeController.h"
#include "app/models/AppModelScope.h"
#include "app/models/DomainTypeConverter.h"
#include "platform/scene/Log.h"

namespace app {

using protocol::ConstantsData;
using Resource = VirtualResourceType;

namespace {

// The codes are data from the constants, not compile-time values, so a `switch` can't be used. The
// first match wins if two constants are equal, and an unknown code gives `None`.
Resource resourceOfRewardType(const ConstantsData& constants, int code) {
    const std::pair<int, Resource> types[] = {
        {constants.rewardTypeGold, Resource::Coins},
        {constants.rewardTypeLive, Resource::Lifes},
        {constants.rewardTypeMoves, Resource::Moves},
        {constants.rewardTypePowerUp1, Resource::PowerupRemoveOne},
        {constants.rewardTypePowerUp2, Resource::PowerupRemoveLine},
        {constants.rewardTypePowerUp3, Resource::PowerupSwapTwo},
        {constants.rewardTypePowerUp4, Resource::PowerupRemove3Area3x3},
        {constants.rewardTypePowerUp5, Resource::PowerupShuffle},
    };
    for (const auto& [known, resource] : types)
        if (known == code) return resource;
    return Resource::None;
}

VirtualResource powerUpsOf(const ConstantsData& constants, int id, int count) {
    return {float(count), DomainTypeConverter::getResourcePowerUpTypeById(constants, id)};
}

// A reward is of one kind: the first that the record has.
VirtualResource resourceOf(const ConstantsData& constants, const protocol::SocialRewardData& data) {
    // The order decides: a record with 50 gold and 1 life gives 50 coins, and the life is ignored.
    // Of several power-ups only the front one counts, and a record with nothing gives an empty
    // resource.
    if (data.reward_gold > 0) return {float(data.reward_gold), Resource::Coins};
    if (data.reward_life > 0) return {float(data.reward_life), Resource::Lifes};
    if (data.powerup.empty()) return {};
    return powerUpsOf(constants, data.powerup.front().powerup_id, data.powerup.front().powerup_count);
}

// Its reward goes into the catalogue, and is the tutorial's own only if it is coins that the player collects.
TutorialLevel tutorialOf(const ConstantsData& constants, int levelNumber, const protocol::TutorialData& data,
                         Rewards& catalogue) {
    // Whatever isn't the soft type counts as hard, unknown types included.
    const bool isSoft = data.type == constants.tutorialTypeSoft;
    TutorialLevel tutorial{data.id, levelNumber, isSoft ? TutorialCategoryType::Soft : TutorialCategoryType::Hard};
    // The reference points into the catalogue itself, so nothing may be added to that list before
    // this function is done with `reward`.
    const auto& reward = catalogue.emplace_back(std::make_shared<Reward>(
        Reward{.title = data.reward_title, .description = data.reward_description, .tag = data.reward_tag}));

    // A power-up takes precedence over gold: if the record has both, the gold isn't used. The
    // reward's `id` and the tutorial's `reward` stay unset on this branch.
    if (data.reward_perma_powerup_id != 0) {
        tutorial.type = TutorialLevelType::Powerup;
        tutorial.powerUpType = DomainTypeConverter::getPowerUpTypeById(constants, data.reward_perma_powerup_id);
        tutorial.freeAmount = data.reward_perma_powerup_count;
        reward->rewardForAction = RewardForActionType::PowerUpInSoftTutorial;
        reward->resource = powerUpsOf(constants, data.reward_perma_powerup_id, data.reward_perma_powerup_count);
    } else {
        tutorial.type = TutorialLevelType::General;
        reward->rewardForAction = RewardForActionType::CompletedHardTutorial;
        reward->resource = {float(data.reward_gold), Resource::Coins};
        // The sign keeps it apart from the positive ids of other rewards: tutorial 7 gets -7.
        reward->id = -data.id;  // until the server gives it one of its own
        // With no gold the entry still stands in the catalogue, but the tutorial doesn't refer to
        // it.
        if (data.reward_gold > 0) tutorial.reward = reward;
    }
    return tutorial;
}

}  // namespace

// The order matters. `updateTimeline` and the reward steps read the constants, and `applyLevels`
// appends tutorial rewards to the list that `applySocialRewards` has just replaced; the other way
// round they would be lost.
void StaticController::applyData() {
    applyConstants();
    _lives.updateTimeline();
    applySocialRewards();
    applyRewards();
    applyLevels();

    const protocol::StaticData& data = _app.staticModel.data();
    _app.purchaseModel.applyStaticProducts(data.products);
    _app.shopModel.applyShopItemsData(data.shop);
    _app.boosterModel.setBoostersConfiguration(data.boosters);
    _app.purchaseModel.applyStaticInternalPurchases(data.powerups);
}

int StaticController::currentPlatform() const { return _app.constantsData.inAppPlatformAndroid; }

void StaticController::applyConstants() {
    const protocol::StaticData& data = _app.staticModel.data();
    _app.constantsData.applyConstants(data.constants, data.powerups, [](const std::string& line) {
        platform::log(platform::LogLevel::Warning, line);
    });
}

// Begins the catalogue of rewards anew.
void StaticController::applySocialRewards() {
    const ConstantsData& constants = _app.constantsData;
    Rewards& catalogue = _app.rewardModel.rewardsList;
    // The assignment drops the old catalogue, including tutorial rewards from an earlier document.
    // The friend's gift isn't in the document's list, so it is made here, with its number of lives
    // from the constants, and stands first.
    catalogue = {std::make_shared<Reward>(Reward{.rewardForAction = RewardForActionType::GiftFromFriend,
                                                 .resource = {float(constants.socialGiftLife), Resource::Lifes},
                                                 .title = "gpr_subtitle",
                                                 .description = "gpr_desc",
                                                 .tag = "purchase_lives"})};
    for (const protocol::SocialRewardData& data : _app.staticModel.data().social_rewards)
        catalogue.push_back(
            std::make_shared<Reward>(Reward{data.id, RewardForActionType::BonusForSocialAction,
                                            resourceOf(constants, data), data.title, data.description, data.tag}));
}

// These go into a list of their own, apart from the catalogue, so clearing it doesn't touch social
// or tutorial rewards.
void StaticController::applyRewards() {
    Rewards& rewards = _app.rewardModel.staticRewardsList;
    rewards.clear();
    for (const protocol::RewardData& data : _app.staticModel.data().rewards) {
        const VirtualResource resource{float(data.value), resourceOfRewardType(_app.constantsData, data.type)};
        rewards.push_back(std::make_shared<Reward>(
            Reward{data.id, RewardForActionType::Nope, resource, data.title, data.description, data.tag}));
    }
}

// Both lists are built aside and moved in at the end, so the models don't hold half a map while
// the loop runs.
void StaticController::applyLevels() {
    std::vector<Location> locations;
    std::vector<TutorialLevel> tutorials;
    for (const protocol::LocationData& data : _app.staticModel.data().locations) {
        // Numbered by place in the document, from 1: the list is still empty for the first
        // location, so it gets 0 + 1. The `id` is kept as the document gives it.
        Location location{.id = data.id, .number = int(locations.size()) + 1};
        for (const protocol::LevelData& level : data.levels) {
            // The document's id serves as the level's number, and the tutorial below is tied to
            // its level by the same value.
            location.levels.push_back({.number = level.id});
            if (level.tutorial)
                tutorials.push_back(
                    tutorialOf(_app.constantsData, level.id, *level.tutorial, _app.rewardModel.rewardsList));
        }
        locations.push_back(std::move(location));
    }
    _app.levelModel.locations = std::move(locations);
    _app.tutorialModel.tutorialLevels = std::move(tutorials);
}

}  // namespace app
