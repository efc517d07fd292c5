#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/Bounded.h"

namespace app {

using namespace protocol;

namespace {

// How many of the units that a tutorial has lent are spent.
int getDiffAmountWithMax(const AppContextInject& app, PowerUpType type) {
    const PowerUpData* item = app.staticModel.findPowerUpItemByType(type);
    return item ? saturated(std::int64_t(item->reward_count) - app.powerUpModel.getPowerUpFreeAmount(type)) : 0;
}

}  // namespace

void CommandInvoker::tutorialCompletedRecord(const TutorialLevel& tutorial, Action onCompleted, OnFail onFail) {
    // Counted now: the command may have to wait, and the lent units go with the level.
    const int spent = getDiffAmountWithMax(_runner->context().app, tutorial.powerUpType);
    const auto online = [=](Command& command) {
        const auto onRecorded = [&](const TutorialResponse& reply) {
            const std::optional<int> toClaim = applyTutorialRecord(command.app, reply);
            if (!toClaim) return command.complete();
            command.invoker.tutorialReceiveReward(*toClaim, command.completion(), command.failure());
        };
        command.network.tutorialRecord(tutorialArgs(command.app, tutorial, spent), command.onReply(onRecorded));
    };
    const auto offline = [](Command& command) { command.complete(); };
    const OfflineCode code{OfflineCode::TutorialCompletedRecord, {tutorial.id}};
    _runner->execute({"TutorialCompletedRecordCommand", online, offline, code}, onCompleted, onFail);
}

void CommandInvoker::tutorialReceiveReward(int rewardId, Action onCompleted, OnFail onFail) {
    const auto online = [rewardId](Command& command) {
        const auto apply = [&](const TutorialResponse& reply) {
            RewardModel& rewards = command.app.rewardModel;
            if (const auto pending = rewards.getPlayerRewardById(rewardId)) rewards.removePlayerReward(pending);
            applyProfile(command.app, reply);
            command.app.powerUpModel.setUserPowerUps(reply.user_powerup);
        };
        command.network.tutorialReward(command.userId(), rewardId, command.completeAfter(apply));
    };
    // The reward stays pending until the server has paid it, and is given only once meanwhile.
    const auto offline = [rewardId](Command& command) {
        const std::shared_ptr<Reward> pending = command.app.rewardModel.getPlayerRewardById(rewardId);
        if (!pending) return command.fail(AppErrorStatus::GeneralNoInternetConnection);
        if (command.runner().session.rewardsGivenOffline.insert(rewardId).second)
            command.app.playerController.addVirtualResource(pending->resource);
        command.complete();
    };
    const OfflineCode code{OfflineCode::TutorialReceiveReward, {rewardId}};
    _runner->execute({"TutorialReceiveRewardCommand", online, offline, code}, onCompleted, onFail);
}

}  // namespace app
