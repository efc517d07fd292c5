#include "app/commands/Replies.h"

#include <memory>

#include "app/models/DomainTypeConverter.h"
#include "app/services/OfferImagesLoader.h"

namespace app {

using namespace protocol;

void unlinkPlayer(AppContextInject& app, const UserProfileData& profile) {
    Player& player = app.player();
    player.socialId = profile.facebook_id;
    player.name = profile.name;
    player.photo = player.avatar = app.spriteProvider.getDefaultAvatar(false);
}

void applyLevelRecord(AppContextInject& app, const LevelRecordResponse& reply) {
    applyProfile(app, reply);
    app.boosterModel.setUserBoosters(reply.user_booster, reply.unlocked_booster);
}

void takeOffer(const CommandContext& context, const std::optional<UserOfferData>& offer) {
    if (!offer) return;
    context.offerImages.loadOfferImages(context.app.offerModel.addNewOfferToShow(*offer));
    context.app.offersCountUpdatedSignal.dispatch();
}

TutorialArgs tutorialArgs(const AppContextInject& app, const TutorialLevel& tutorial, int spentPowerUps) {
    TutorialArgs args{app.player().userId, tutorial.id, app.constantsData.tutorialCompletionStateCompleted};
    if (tutorial.type == TutorialLevelType::Powerup) {
        args.powerUpId = DomainTypeConverter::getPowerUpIdByType(app.constantsData, tutorial.powerUpType);
        args.powerUpCount = spentPowerUps;
    }
    return args;
}

std::optional<int> applyTutorialRecord(AppContextInject& app, const TutorialResponse& reply) {
    app.powerUpModel.resetFreePowerUps();

    const std::vector<UserTutorialReward>& earned = itemsOf(reply.user_tutorial_rewards);
    bool isAnyListed = false;
    for (const UserTutorialReward& item : earned) {
        const std::shared_ptr<Reward> reward = app.tutorialModel.nameReward(item);
        if (!reward) continue;
        isAnyListed = true;
        if (!app.rewardModel.getPlayerRewardById(item.id))
            app.rewardModel.playerRewardsList.push_back(std::make_shared<Reward>(*reward));
    }
    return isAnyListed || earned.empty() ? std::nullopt : std::optional(earned.front().id);
}

std::shared_ptr<Reward> findTutorialReward(const AppContextInject& app, int rewardId) {
    if (rewardId >= 0) return app.rewardModel.getPlayerRewardById(rewardId);
    const TutorialLevel* tutorial = app.tutorialModel.getTutorialById(-rewardId);
    return tutorial ? tutorial->reward : nullptr;
}

int serverIdOf(const AppContextInject& app, int rewardId) {
    const std::shared_ptr<Reward> reward = findTutorialReward(app, rewardId);
    return reward ? reward->id : rewardId;
}

// A later start without a login knows the reward by its tutorial only.
void noteCollected(AppContextInject& app, int rewardId) {
    app.sqlGameService.setReward(rewardId);
    if (const TutorialLevel* tutorial = app.tutorialModel.findTutorialLevelByReward({.id = rewardId}))
        app.sqlGameService.setReward(-tutorial->id);
}

void applyTutorialReward(AppContextInject& app, int serverId, const TutorialResponse& reply) {
    if (const auto paid = app.rewardModel.getPlayerRewardById(serverId)) app.rewardModel.removePlayerReward(paid);
    noteCollected(app, serverId);
    applyProfile(app, reply);
    app.powerUpModel.setUserPowerUps(reply.user_powerup);
}

void applyFriendship(const AppContextInject& app, std::int64_t timeFromServer, Friend& known,
                     const UserFriendshipData& friendship) {
    known.giftCount = friendship.gift_count;
    known.giftTimestamp = TimeLifeController::unixTimeStampConvert(friendship.gift_timestamp);
    known.inviteCount = friendship.invite_count;
    known.inviteTimestamp = TimeLifeController::unixTimeStampConvert(friendship.invite_timestamp);

    // What is left of a cooldown by the server's clock runs on by the device's.
    const auto endOf = [&](std::int64_t cooldown, std::int64_t begin) {
        const std::int64_t left = cooldown - (TimeLifeController::unixTimeStampConvert(timeFromServer) - begin);
        return left > 0 ? app.timeLifeController.getCurrentTime() + left : 0;
    };
    known.giftTimestampClient = endOf(app.constantsData.socialGiftTimeStamp, known.giftTimestamp);
    known.intiteTimestampClient = endOf(app.constantsData.socialInviteTimeStamp, known.inviteTimestamp);
}

void signalPowerUpVideo(AppContextInject& app, const UserVadsExtraPowerUpData& video) {
    app.vadsExtraPowerUpActivationSignal.dispatch(
        video.status == app.constantsData.vadsStatusAvailable,
        DomainTypeConverter::getPowerUpTypeById(app.constantsData, video.power_up_id));
}

}  // namespace app
