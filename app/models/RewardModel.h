#pragma once

#include <memory>

#include "app/models/Records.h"
#include "app/protocol/UserData.h"

namespace app {

// The rewards that there are, and those that wait for the player. A look-up gives the first that fits, or nothing.
class RewardModel {
public:
    Rewards rewardsList;                    // for gifts, social steps and tutorials
    Rewards staticRewardsList;              // for videos
    Rewards playerRewardsList;              // earned and not collected
    std::shared_ptr<Reward> currentReward;  // that a popup shows
    bool isRewardRequired = false;          // the lobby is to show it

    std::shared_ptr<Reward> getRewardByID(int id) const;
    std::shared_ptr<Reward> getStaticRewardByID(int id) const;
    std::shared_ptr<Reward> getPlayerRewardById(int id) const;
    std::shared_ptr<Reward> getRewardByType(VirtualResourceType type) const;
    std::shared_ptr<Reward> getRewardByActionType(RewardForActionType type) const;
    std::shared_ptr<Reward> getRewardByTypeAndActionType(VirtualResourceType type,
                                                         RewardForActionType actionType) const;

    void loadRewards(const protocol::List<protocol::UserSocialRewardData>& socialRewards);  // adds to the player's
    void removePlayerReward(const std::shared_ptr<Reward>& reward);
};

}  // namespace app
