/*
 * Looks rewards up in three lists and turns the server's social rewards into entries of the
 * player's list. The lists hold shared pointers, so an earned reward is the same object as in
 * rewardsList, and a change to it shows in both. rewardsList must therefore be filled before
 * loadRewards runs, or its items are logged and skipped.
 */
#include "app/models/RewardModel.h"

#include <utility>

#include "app/models/Lookup.h"

namespace app {

std::shared_ptr<Reward> RewardModel::getRewardByID(int id) const { return findShared(rewardsList, &Reward::id, id); }

std::shared_ptr<Reward> RewardModel::getStaticRewardByID(int id) const {
    return findShared(staticRewardsList, &Reward::id, id);
}

std::shared_ptr<Reward> RewardModel::getPlayerRewardById(int id) const {
    return findShared(playerRewardsList, &Reward::id, id);
}

std::shared_ptr<Reward> RewardModel::getRewardByType(VirtualResourceType type) const {
    auto resourceOf = [](const Reward& reward) { return reward.resource.type; };
    return findShared(rewardsList, resourceOf, type);
}

std::shared_ptr<Reward> RewardModel::getRewardByActionType(RewardForActionType type) const {
    return findShared(rewardsList, &Reward::rewardForAction, type);
}

std::shared_ptr<Reward> RewardModel::getRewardByTypeAndActionType(VirtualResourceType type,
                                                                  RewardForActionType actionType) const {
    // Both values are compared as one pair, so a single reward must fit both; the first of the
    // type and the first of the action may be different rewards.
    auto both = [](const Reward& reward) { return std::pair(reward.resource.type, reward.rewardForAction); };
    return findShared(rewardsList, both, std::pair(type, actionType));
}

void RewardModel::loadRewards(const protocol::List<protocol::UserSocialRewardData>& socialRewards) {
    // An absent list leaves the player's rewards as they are. Items are appended without a check
    // for repeats, so an id that comes twice gives two entries.
    if (!socialRewards) return;
    for (const protocol::UserSocialRewardData& item : *socialRewards) {
        if (auto reward = getRewardByID(item.social_reward_id))
            playerRewardsList.push_back(std::move(reward));
        else
            logSkipped("an unknown social reward", item.social_reward_id);
    }
}

void RewardModel::removePlayerReward(const std::shared_ptr<Reward>& reward) { eraseFirst(playerRewardsList, reward); }

}  // namespace app
