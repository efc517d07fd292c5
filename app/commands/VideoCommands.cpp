/*
 * Checks whether a video may be watched and claims what a watched one earned, for lives, moves and
 * power-ups. A check ends in a signal with a yes or no; an accept first stores the video's new
 * status and time in the ads model, then looks up the reward, grants it and signals it. The
 * handlers left with the network refer back to their command, and a refusal is signalled as false
 * so that a waiting screen gets an answer.
 */
#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/DomainTypeConverter.h"
#include "app/services/AdService.h"
#include "framework/text/Format.h"

namespace app {

using namespace protocol;
using framework::format;

namespace {

// The videos for a life and for moves are checked alike.
template <class Reply>
struct Check {
    // These member pointers are what sets one check apart from the other: clock, request, field of
    // the reply, update of the model, and signal. They have to belong to the same kind of video,
    // as the compiler can't notice a mix-up between two of equal type.
    std::int64_t (AdService::*timeForNext)() const;
    void (NetworkService::*ask)(int, ReplyHandler<Reply>);
    std::optional<UserVadsExtraData> Reply::* video;
    void (AdsModel::*update)(int, std::int64_t);
    Signal<bool> AppSignalScope::* checked;

    void operator()(Command& command) const {
        command.ads.useLocalAdsTimeCheck() ? checkLocally(command) : askServer(command);
    }

    void checkLocally(Command& command) const {
        // A remaining time of 0 or below means the wait is over; even then the answer is no until
        // the hard tutorial is done.
        const bool isAvailable = (command.ads.*timeForNext)() <= 0 && command.app.tutorialModel.isHardTutorialComplete;
        logCommand(format("CheckAdsAvailabilityLocally - {0}", {framework::flagText(isAvailable)}));
        (command.app.*checked).dispatch(isAvailable);
        // A no is a valid answer too, so the command completes rather than fails.
        command.complete();
    }

    void askServer(Command& command) const {
        // The handlers refer to this check and to the command, so both have to live until the
        // answer arrives.
        const auto apply = [&](const Reply& reply) {
            const UserVadsExtraData& data = *(reply.*video);
            // Only the status decides here; the timestamp is stored and isn't compared with the
            // clock.
            const bool isAvailable = data.status == command.app.constantsData.vadsStatusAvailable;
            (command.app.adsModel.*update)(data.status, data.available_timestamp);
            (command.app.*checked).dispatch(isAvailable);
            logServer(format("{0}.status - {1}", {command.name(), framework::flagText(isAvailable)}));
        };
        const auto refuse = [&] { (command.app.*checked).dispatch(false); };
        (command.network.*ask)(command.userId(), command.completeAfter(apply, refuse));
    }
};

// Finds the reward that a reply names, lets `give` grant and signal it, and ends the command.
void accept(Command& command, const UserRewardData& earned, const Command::Action& refuse,
            const std::function<void(const std::shared_ptr<Reward>&)>& give) {
    // The reply names the reward by id and its contents come from the static data, so an id
    // unknown there ends in refusal and failure, without a call of give.
    const std::shared_ptr<Reward> reward = command.app.rewardModel.getStaticRewardByID(earned.static_reward_id);
    if (!reward) {
        refuse();
        return command.fail(AppErrorStatus::ServerRewardNotFound);
    }
    // Marked before give runs, so that those who hear its signal see the source and status already
    // set.
    reward->rewardForAction = RewardForActionType::AdsReward;
    reward->collectedStatus = earned.status;
    give(reward);
    logServer(format("{0}.status - {1}", {command.name(), earned.static_reward_id}));
    command.complete();
}

void grant(AppContextInject& app, const std::shared_ptr<Reward>& reward) {
    app.rewardModel.currentReward = reward;
    app.playerController.addVirtualResource(reward->resource);
}

void notePowerUpVideo(AppContextInject& app, const UserVadsExtraPowerUpData& video) {
    // The reply carries an id, while the ads model is updated by type.
    const PowerUpType type = DomainTypeConverter::getPowerUpTypeById(app.constantsData, video.power_up_id);
    app.adsModel.updatePowerUpAdsData(video.status, type, video.available_timestamp);
}

}  // namespace

void CommandInvoker::vadsExtraLiveCheck(Action onCompleted, OnFail onFail) {
    using Reply = VadsExtraliveCheckResponse;
    const Check<Reply> check{&AdService::timeForNextLifeAds, &NetworkService::vadsExtraliveCheck,
                             &Reply::vads_extralive_data, &AdsModel::updateLivesAdsData,
                             &AppSignalScope::vadsExtraLiveCheckedSignal};
    _runner->execute({"VadsExtraLiveCheckCommand", check}, onCompleted, onFail);
}

void CommandInvoker::vadsExtraLiveAccept(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto refuse = [&] { command.app.vadsExtraLiveAcceptedSignal.dispatch(false, nullptr); };
        // The lambda refuse is copied in, as the local one is gone when the reply comes after this
        // branch has returned.
        const auto onAccepted = [&command, refuse](const VadsExtraliveAcceptResponse& reply) {
            AppContextInject& app = command.app;
            const UserVadsExtraData& video = *reply.vads_extralive_data;
            // Stored before the reward is looked up, so the video's new state is kept even when
            // the reward is unknown.
            app.adsModel.updateLivesAdsData(video.status, video.available_timestamp);
            accept(command, *reply.reward, refuse, [&](const std::shared_ptr<Reward>& reward) {
                // Unlike the other accepts, this one doesn't call grant: the profile already
                // counts the life, and adding the resource as well would count it twice.
                if (reward->resource.type == VirtualResourceType::Lifes) app.rewardModel.currentReward = reward;
                applyProfile(app, reply);  // it brings the life
                app.vadsExtraLiveAcceptedSignal.dispatch(true, reward);
            });
        };
        command.network.vadsExtraliveAccept(command.userId(), command.onReply(onAccepted, refuse));
    };
    _runner->execute({"VadsExtraLiveAcceptCommand", online}, onCompleted, onFail);
}

void CommandInvoker::vadsExtraMovesCheck(Action onCompleted, OnFail onFail) {
    using Reply = VadsExtraMovesCheckResponse;
    const Check<Reply> check{&AdService::timeForNextMovesAds, &NetworkService::vadsExtraMovesCheck,
                             &Reply::vads_moves_data, &AdsModel::updateMovesAdsData,
                             &AppSignalScope::vadsExtraMovesCheckedSignal};
    _runner->execute({"VadsExtraMovesCheckCommand", check}, onCompleted, onFail);
}

void CommandInvoker::vadsExtraMovesAccept(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto refuse = [&] { command.app.vadsExtraMovesAcceptedSignal.dispatch(false, nullptr); };
        const auto onAccepted = [&command, refuse](const VadsExtraMovesAcceptResponse& reply) {
            AppContextInject& app = command.app;
            app.adsModel.updateMovesAdsData(reply.vads_moves_data->status, reply.vads_moves_data->available_timestamp);
            accept(command, *reply.reward, refuse, [&](const std::shared_ptr<Reward>& reward) {
                // The moves are added on the device, as no profile is applied here. The type is
                // checked first: a reward of another type is signalled but not added.
                if (reward->resource.type == VirtualResourceType::Moves) grant(app, reward);
                app.vadsExtraMovesAcceptedSignal.dispatch(true, reward);
            });
        };
        command.network.vadsExtraMovesAccept(command.userId(), command.onReply(onAccepted, refuse));
    };
    _runner->execute({"VadsExtraMovesAcceptCommand", online}, onCompleted, onFail);
}

void CommandInvoker::vadsExtraPowerUpActivation(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto refuse = [&] { command.app.vadsExtraPowerUpActivationSignal.dispatch(false, PowerUpType::None); };
        const auto apply = [&](const VadsExtraPowerUpActivateResponse& reply) {
            const UserVadsExtraPowerUpData& video = *reply.vads_power_up_data;
            notePowerUpVideo(command.app, video);
            // Logged after the update above, because the type is read from the model and would
            // otherwise be the one from before the reply.
            logCommand(format(
                "=== VadsExtraPowerUpActivation ===\nstatus - {0}\npowerUpType - {1}\navailable_timestamp - {2}",
                {video.status, platform::nameOf(command.app.adsModel.availablePowerUp()), video.available_timestamp}));
            signalPowerUpVideo(command.app, video);
        };
        command.network.vadsExtraPowerUpActivate(command.userId(), command.completeAfter(apply, refuse));
    };
    _runner->execute({"VadsExtraPowerUpActivationCommand", online}, onCompleted, onFail);
}

void CommandInvoker::vadsExtraPowerUpAccept(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        const auto refuse = [&] {
            command.app.vadsExtraPowerUpAcceptSignal.dispatch(false, PowerUpType::None, nullptr);
        };
        const auto onAccepted = [&command, refuse](const VadsExtraPowerUpAcceptResponse& reply) {
            AppContextInject& app = command.app;
            notePowerUpVideo(app, *reply.vads_power_up_data);
            accept(command, *reply.reward, refuse, [&](const std::shared_ptr<Reward>& reward) {
                // Granted first, so that the server's counts have the last word. Take one unit and
                // a server count of 3: a device that holds 2 goes to 3 and stays there; one that a
                // login had already brought to 3 goes to 4 and is put back to 3.
                grant(app, reward);
                // As the server counts: after a lost answer a login may have shown this one already.
                app.powerUpModel.setPowerUpsLiteWithSignal(reply.user_powerups);
                const PowerUpType type = DomainTypeConverter::getPowerUpType(reward->resource.type);
                app.vadsExtraPowerUpAcceptSignal.dispatch(true, type, reward);
            });
        };
        command.network.vadsExtraPowerUpAccept(command.userId(), command.onReply(onAccepted, refuse));
    };
    _runner->execute({"VadsExtraPowerUpAcceptCommand", online}, onCompleted, onFail);
}

}  // namespace app
