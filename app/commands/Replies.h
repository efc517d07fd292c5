#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "app/commands/CommandContext.h"
#include "app/core/AppContextInject.h"
#include "app/protocol/Args.h"
#include "app/protocol/Responses.h"

// What commands of several families, and the flush of the offline buffer, do with the server's replies.
namespace app {

// Coins, lives and the rest of the profile, by the server's clock.
template <class Reply>
void applyProfile(AppContextInject& app, const Reply& reply) {
    app.playerController.setGameResources(reply.timestamp, *reply.user_model);
}

// The player has left the social network: his name is the server's again, and his picture the default one.
void unlinkPlayer(AppContextInject& app, const protocol::UserProfileData& profile);

void applyLevelRecord(AppContextInject& app, const protocol::LevelRecordResponse& reply);

// An offer that a reply has triggered becomes the one to show.
void takeOffer(const CommandContext& context, const std::optional<protocol::UserOfferData>& offer);

protocol::TutorialArgs tutorialArgs(const AppContextInject& app, const TutorialLevel& tutorial, int spentPowerUps);
// Lists the rewards for the player to collect. Where the game can show none of them, it gives one to claim at once.
std::optional<int> applyTutorialRecord(AppContextInject& app, const protocol::TutorialResponse& reply);

// The reward that the player claims under this id. One that the server hasn't named yet is found by its tutorial.
std::shared_ptr<Reward> findTutorialReward(const AppContextInject& app, int rewardId);
int serverIdOf(const AppContextInject& app, int rewardId);
void noteCollected(AppContextInject& app, int rewardId);  // so that a game without a network doesn't offer it again
void applyTutorialReward(AppContextInject& app, int serverId, const protocol::TutorialResponse& reply);

// What was sent to a friend, and when a gift and an invitation are possible again.
void applyFriendship(const AppContextInject& app, std::int64_t timeFromServer, Friend& known,
                     const protocol::UserFriendshipData& friendship);

// Tells for which power-up a video is on offer.
void signalPowerUpVideo(AppContextInject& app, const protocol::UserVadsExtraPowerUpData& video);

// The items of a list that a reply may leave out.
template <class Item>
const std::vector<Item>& itemsOf(const protocol::List<Item>& list) {
    static const std::vector<Item> none;
    return list ? *list : none;
}

}  // namespace app
