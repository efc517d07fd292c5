#include <chrono>

#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/services/AnalyticsService.h"

namespace app {

using namespace protocol;

namespace {

constexpr std::chrono::seconds updateSecondsLimit{60};

bool isWorthAsking(const AppContextInject& app) {
    const auto age = framework::DateTimeUtils::getCurrentDateTime(app.world) - app.dailyBonusModel.lastModelUpdate;
    // Once the clock was set back, the last reply lies in the future.
    return app.player().isHardTutorialCompleted && std::chrono::abs(age) >= updateSecondsLimit;
}

}  // namespace

void CommandInvoker::getDailyBonuses(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        logCommand("GetDailyBonusesCommand");
        const auto finish = [&] { command.complete([&] { command.app.dailyBonusesLoadedSignal.dispatch(); }); };
        if (!isWorthAsking(command.app)) return finish();

        const auto onLoaded = [&command, finish](const DailyBonusesResponse& reply) {
            command.app.dailyBonusModel.apply(reply);
            finish();
        };
        command.network.getDailyBonuses(command.userId(), command.app.player().dailyBonusOffsetTime,
                                        command.onReply(onLoaded));
    };
    _runner->execute({"GetDailyBonusesCommand", online}, onCompleted, onFail);
}

void CommandInvoker::showDailyBonus(int dailyBonusId) {
    const auto online = [dailyBonusId](Command& command) {
        logCommand("ShowDailyBonusCommand");
        command.network.showDailyBonus(command.userId(), dailyBonusId, command.completeOnReply());
    };
    _runner->execute({"ShowDailyBonusCommand", online});
}

void CommandInvoker::claimDailyBonus(int dailyBonusId, Action onCompleted, OnFail onFail) {
    const auto online = [dailyBonusId](Command& command) {
        logCommand("ClaimDailyBonusCommand");
        const auto onClaimed = [&](const ClaimDailyBonusResponse& reply) {
            AppContextInject& app = command.app;
            applyProfile(app, reply);
            app.powerUpModel.setUserPowerUps(reply.user_powerups);
            app.boosterModel.setUserBoosters(reply.user_booster);
            app.dailyBonusModel.apply(reply);
            command.complete([&] { app.dailyBonusClaimedSignal.dispatch(); });
        };
        command.network.claimDailyBonus(command.userId(), dailyBonusId, command.onReply(onClaimed));
    };
    _runner->execute({"ClaimDailyBonusCommand", online}, onCompleted, onFail);
}

void CommandInvoker::setRateUs(RateUsChoice rateUsChoice, Action onCompleted, OnFail onFail) {
    const auto online = [rateUsChoice](Command& command) {
        const auto apply = [&](const SetRateUsResponse& reply) {
            command.analytics.sendRateUsChoice(rateUsChoice);
            applyProfile(command.app, reply);
        };
        command.network.setRateUs(command.userId(), rateUsChoice, command.completeAfter(apply));
    };
    _runner->execute({"SetRateUsCommand", online}, onCompleted, onFail);
}

}  // namespace app
