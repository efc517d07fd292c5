#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "app/services/AnalyticsService.h"
#include "framework/text/Format.h"
#include "platform/data/Json.h"

namespace app {

using namespace protocol;
using framework::format;

namespace {

// The boosters that the server has spent are the ones that the level places. Without any, the selection stays.
void checkSelectedBoosters(AppContextInject& app, const std::vector<int>& activatedIds) {
    logCommand("StartLevelCommand.CheckSelectedBoosters");
    if (activatedIds.empty()) return;
    auto& selected = app.inGameModel.selectedBoosters;
    selected.clear();
    for (int id : activatedIds)
        for (const auto& [type, booster] : app.boosterModel.getUserBoosters())
            if (booster.id == id) selected.push_back(DomainTypeConverter::getPowerupType(type));
    logCommand(format("StartLevelCommand.Selected boosters count - {0}", {selected.size()}));
}

void countUp(int& counter) { counter = saturatedSum(counter, 1); }

// More stars count only with a higher score.
void noteWin(Level& level, int score, int stars) {
    logServer(format("Old Level Score = {0}", {level.scores()}));
    logServer(format("New Level Score = {0}", {score}));
    if (level.scores() < score) {
        LevelResult& best = level.ensureResult();
        best.scores = score;
        best.amountStars = stars;
        best.isNewRecord = true;
    }
    if (!level.result) return;
    if (stars == 3) countUp(level.result->numberOfWinsWith3Stars);
    countUp(level.result->numberOfWins);
    countUp(level.result->playedTimes);
}

void noteLoss(AppContextInject& app, Level& level) {
    LevelResult& result = level.ensureResult();
    countUp(result.playedTimes);
    countUp(result.numberOfLose);
    app.inGameModel.levelResult = level.result;
}

// The online step of a command that is about one level.
Command::Step withLevel(int levelNumber, std::function<void(Command&, Level&)> step) {
    return [levelNumber, step = std::move(step)](Command& command) {
        Level* level = command.app.levelModel.getLevel(levelNumber);
        level ? step(command, *level) : command.fail(AppErrorStatus::ServerCantFindLevelWithId);
    };
}

void logOfferAfterLoss(const std::optional<UserOfferData>& offer) {
    logCommand("OnSendLevelRecordCompleted. OfferData - " + platform::toJson(offer));
    if (offer)
        logCommand(format("Offer. Name - {0} - trigger_type - {1}", {offer->offer.name, offer->offer.trigger_type}));
}

// Sends the record, and ends the command as that ends. A player who has left a level is shown no offer.
void finishWithRecord(Command& command, int state, const Level& level, int remainingMoves) {
    const auto onRecorded = [&command, state](int number, const List<UserLevelData>& results,
                                              const std::optional<UserOfferData>& offer) {
        const ConstantsData& constants = command.app.constantsData;
        if (state == constants.levelCompletionStateNoMoreMoves) logOfferAfterLoss(offer);
        if (state != constants.levelCompletionStateLevelLeaved) takeOffer(command, offer);
        command.app.levelModel.updateLevelsResults(number, results);
        command.complete();
    };
    command.invoker.sendLevelRecord(state, level, remainingMoves, command.then(onRecorded), command.failure());
}

// The hard tutorial's reward is left for its popup, and friends' rewards were claimed at the login. The list is a copy,
// since a claim may end inside the call.
void runTutorialIfNeed(Command& command) {
    using enum RewardForActionType;
    for (const std::shared_ptr<Reward>& reward : Rewards(command.app.rewardModel.playerRewardsList))
        if (reward->rewardForAction != CompletedHardTutorial && reward->rewardForAction != BonusForSocialAction)
            command.invoker.tutorialReceiveReward(reward->id);
}

}  // namespace

void CommandInvoker::startLevelCommand(int levelNumber, std::vector<int> userBoosterIds, Action onLevelStarted,
                                       OnFail onStartLevelFail) {
    const auto online = [=](Command& command) {
        logCommand(format("StartLevelCommand. LevelNumber - {0}", {levelNumber}));
        logCommand(format("StartLevelCommand. BoostersId - {0}", {userBoosterIds.size()}));
        const auto apply = [&](const StartLevelResponse& reply) {
            command.app.boosterModel.setUserBoosters(reply.user_booster);
            applyProfile(command.app, reply);
            command.app.boosterModel.setPlayedBoosters(itemsOf(reply.activated_boosters));
            checkSelectedBoosters(command.app, itemsOf(reply.activated_boosters));
        };
        command.network.startLevel(command.userId(), levelNumber, userBoosterIds, command.completeAfter(apply));
    };
    _runner->execute({"StartLevelCommand", online}, onLevelStarted, onStartLevelFail);
}

void CommandInvoker::checkLevel(int levelNumber, Action onCompleted, OnFail onFail) {
    const auto online = [levelNumber](Command& command) {
        command.network.checkLevel(command.userId(), levelNumber, command.completeOnReply());
    };
    _runner->execute({"CheckLevelCommand", online}, onCompleted, onFail);
}

void CommandInvoker::announceWin(int levelNumber, int score, int starsAmount) {
    AppContextInject& app = _runner->context().app;
    const int state = app.constantsData.levelCompletionStatGoalReached;
    app.player().announcedWin =
        OfflineCode{OfflineCode::SendLevelRecord, {state, levelNumber, starsAmount, score}}.text();
    app.storageService.savePlayer();
}

void CommandInvoker::completeLevel(int levelNumber, int highScore, int starsAmount, int remainingMoves,
                                   Action onCompleted, OnFail onFail) {
    const auto online = [=](Command& command, Level& level) {
        AppContextInject& app = command.app;
        noteWin(level, highScore, starsAmount);
        app.boosterModel.spendPlayedBoosters();
        if (levelNumber == app.player().lastUnlockedLevel)
            app.levelModel.setLevelCurrent(++app.player().lastUnlockedLevel, true);
        app.inGameModel.levelResult = level.result;
        command.analytics.sendLevelCompleted(levelNumber);
        app.storageService.savePlayer();
        finishWithRecord(command, app.constantsData.levelCompletionStatGoalReached, level, remainingMoves);
    };
    // A win that began online may wait for a flush that loses the connection. It goes into the buffer then.
    const Command::Step step = withLevel(levelNumber, online);
    const ConnectionModel& connection = _runner->context().app.connectionModel;
    const bool beginsOnline = connection.isConnected && connection.connectionMode == ConnectionModeType::Online;
    const auto onRefused = [this, onFail](AppErrorStatus status) {
        _runner->context().app.playerController.keepAnnouncedWin();  // it is sent once more
        if (onFail) onFail(status);
    };
    _runner->execute({"CompleteLevelRecordCommand", step, beginsOnline ? step : nullptr}, onCompleted, onRefused);
}

void CommandInvoker::loseLevel(int levelNumber, int remainingMoves, Action onCompleted, OnFail onFail) {
    const auto online = [=](Command& command, Level& level) {
        AppContextInject& app = command.app;
        noteLoss(app, level);
        command.analytics.sendLevelFailed(levelNumber);
        // The reply comes with this life taken. If it were still held then, the screens would spend it once more.
        if (app.clientController.takeLife(false)) app.clientController.removeLife();
        finishWithRecord(command, app.constantsData.levelCompletionStateNoMoreMoves, level, remainingMoves);
    };
    _runner->execute({"LoseLevelRecordCommand", withLevel(levelNumber, online)}, onCompleted, onFail);
}

void CommandInvoker::leaveLevel(int levelNumber, int remainingMoves, Action onCompleted, OnFail onFail) {
    const auto online = [=](Command& command, Level& level) {
        noteLoss(command.app, level);
        command.analytics.sendLevelAbandoned(levelNumber);
        finishWithRecord(command, command.app.constantsData.levelCompletionStateLevelLeaved, level, remainingMoves);
    };
    _runner->execute({"LeaveLevelRecordCommand", withLevel(levelNumber, online)}, onCompleted, onFail);
}

// It carries the level's best result, not this play's, also for a loss.
void CommandInvoker::sendLevelRecord(int state, const Level& level, int remainingMoves, OnLevelRecorded onCompleted,
                                     OnFail onFail) {
    const int number = level.number, stars = level.amountStars(), score = level.scores();
    const OfflineCode code{OfflineCode::SendLevelRecord, {state, number, stars, score}};
    const auto online = [=](Command& command) {
        runTutorialIfNeed(command);
        const auto onRecorded = [&, userId = command.userId()](const LevelRecordResponse& reply) {
            logCommand("SendLevelRecordCommand.Response");
            // Nobody waits for the answer to a loss, so the player may be in another account by now.
            if (userId != command.userId()) return;
            if (code.isWin(command.app.constantsData))
                command.app.player().announcedWin.clear();  // saved with the reply
            applyLevelRecord(command.app, reply);
            command.completeWith(onCompleted, number, reply.user_level, reply.offers);
        };
        command.network.levelRecord({command.userId(), number, stars, score, remainingMoves, state},
                                    command.onReply(onRecorded));
    };
    const auto offline = [=](Command& command) {
        runTutorialIfNeed(command);
        command.completeWith(onCompleted, number, std::nullopt, std::nullopt);
    };
    _runner->execute({"SendLevelRecordCommand", online, offline, code}, {}, onFail);
}

void CommandInvoker::winLevelRecord(const Level& level, int remainingMoves, OnLevelRecorded onCompleted,
                                    OnFail onFail) {
    sendLevelRecord(_runner->context().app.constantsData.levelCompletionStatGoalReached, level, remainingMoves,
                    std::move(onCompleted), std::move(onFail));
}

void CommandInvoker::levelConsumePowerUp(int levelNumber, PowerUpType type, Action onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        const auto apply = [&](const PowerUpDataResponse& reply) {
            applyProfile(command.app, reply);
            command.app.powerUpModel.setPowerUpsLite(reply.user_powerups);
        };
        const int powerUpId = DomainTypeConverter::getPowerUpIdByType(command.app.constantsData, type);
        command.network.levelConsumePowerUp(command.userId(), powerUpId, levelNumber, command.completeAfter(apply));
    };
    const auto offline = [type](Command& command) {
        if (command.app.powerUpModel.spendPowerUp(type, 1)) return command.complete();
        command.fail(AppErrorStatus::GeneralNoInternetConnection);
    };
    const OfflineCode code{OfflineCode::ConsumePowerUp, {levelNumber, int(type)}};
    _runner->execute({"ConsumePowerUpCommand", online, offline, code}, onComplete, onFail);
}

}  // namespace app
