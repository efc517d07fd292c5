/*
 * Closes a tutorial level in two steps: it records the level as done, then claims the reward that
 * the record may bring. Each step is a command with an online branch, an offline branch and an
 * OfflineCode, handed to the runner. Online, the reply to the record decides whether a claim
 * follows; offline, the record just completes, and a claim grants its reward on the device.
 */
#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/Bounded.h"

namespace app {

using namespace protocol;

namespace {

// How many of the units that a tutorial has lent are spent.
int getDiffAmountWithMax(const AppContextInject& app, PowerUpType type) {
    const PowerUpData* item = app.staticModel.findPowerUpItemByType(type);
    // With 3 units lent and 1 still free, 2 are spent. The subtraction runs in 64 bits, so it
    // can't overflow before the result becomes an int.
    return item ? saturated(std::int64_t(item->reward_count) - app.powerUpModel.getPowerUpFreeAmount(type)) : 0;
}

}  // namespace

void CommandInvoker::tutorialCompletedRecord(const TutorialLevel& tutorial, Action onCompleted, OnFail onFail) {
    // Counted now: the command may have to wait, and the lent units go with the level.
    const int spent = getDiffAmountWithMax(_runner->context().app, tutorial.powerUpType);
    // Copies the level and the count, since the caller's tutorial may be gone by the time the
    // command runs.
    const auto online = [=](Command& command) {
        const auto onRecorded = [&](const TutorialResponse& reply) {
            const std::optional<int> toClaim = applyTutorialRecord(command.app, reply);
            if (!toClaim) return command.complete();
            // The claim takes over this command's completion and failure, so the caller hears back
            // once the reward is settled.
            command.invoker.tutorialReceiveReward(*toClaim, command.completion(), command.failure());
        };
        command.network.tutorialRecord(tutorialArgs(command.app, tutorial, spent), command.onReply(onRecorded));
    };
    const auto offline = [](Command& command) { command.complete(); };
    OfflineCode code{OfflineCode::TutorialCompletedRecord, {tutorial.id}};
    // Level 4 with 2 units spent gives {4, 2}; with none spent, or in a level of another type,
    // just {4}.
    if (tutorial.type == TutorialLevelType::Powerup && spent > 0) code.parameters.push_back(spent);
    _runner->execute({"TutorialCompletedRecordCommand", online, offline, code}, onCompleted, onFail);
}

void CommandInvoker::tutorialReceiveReward(int rewardId, Action onCompleted, OnFail onFail) {
    const auto online = [rewardId](Command& command) {
        const int id = serverIdOf(command.app, rewardId);
        const auto apply = [&command, id](const auto& reply) { applyTutorialReward(command.app, id, reply); };
        command.network.tutorialReward(command.userId(), id, command.completeAfter(apply));
    };
    // It stays pending until the server has paid it, and is given only once meanwhile.
    const auto offline = [rewardId](Command& command) {
        const std::shared_ptr<Reward> reward = findTutorialReward(command.app, rewardId);
        if (!reward) return command.fail(AppErrorStatus::GeneralNoInternetConnection);
        // A repeated claim finds its id in the set: nothing is added, yet it completes.
        if (command.runner().session.rewardsGivenOffline.insert(rewardId).second) {
            command.app.playerController.addVirtualResource(reward->resource);
            noteCollected(command.app, rewardId);
        }
        command.complete();
    };
    const OfflineCode code{OfflineCode::TutorialReceiveReward, {rewardId}};
    _runner->execute({"TutorialReceiveRewardCommand", online, offline, code}, onCompleted, onFail);
}

}  // namespace app
