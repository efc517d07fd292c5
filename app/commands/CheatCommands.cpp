#include <algorithm>
#include <utility>

#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"

namespace app {

using namespace protocol;

namespace {

using Action = CommandInvoker::Action;
using OnFail = CommandInvoker::OnFail;
using Progress = std::vector<UserLevelData>;

// Most cheats work out a target from the models and hand it to one of the four that speak to the server.
// Without a target there is nothing to change.
template <class Target, class Aim>
Command::Step aimAt(void (CommandInvoker::*set)(Target, Action, OnFail), Aim aim) {
    return [=](Command& command) {
        const std::optional<Target> target = aim(std::as_const(command.app));
        if (!target) return command.fail(AppErrorStatus::UnknownServerError);
        (command.invoker.*set)(*target, command.completion(), command.failure());
    };
}

Command::Step aimAtProgress(auto aim) { return aimAt(&CommandInvoker::cheatSetLevelsProgress, aim); }

std::optional<int> lowered(int owned, int amount) {
    if (owned == 0) return std::nullopt;
    return std::max(saturated(std::int64_t(owned) - amount), 0);
}

Progress firstLevelsWon(const AppContextInject& app, int count) {
    return app.levelModel.createLevelsProgress(std::clamp(count, 0, app.levelModel.getLevelsCount()), false);
}

Progress nothingWon(const AppContextInject& app) { return app.levelModel.createLevelsProgress(1, true); }

// Gives each power-up that is unlocked a new amount. With none unlocked it reports nothing.
Command::Step setAllowedPowerUps(std::function<int(int owned)> newAmount, bool signalsLentUnits) {
    return [=](Command& command) {
        const PowerUpModel& model = command.app.powerUpModel;
        std::vector<PowerUp> powerUps;
        for (PowerUpType type : powerUpTypes)
            if (model.isAllowedPowerUp(type))
                powerUps.push_back({.Type = type, .Amount = newAmount(model.getPowerUpAmount(type))});
        if (powerUps.empty()) return;

        const auto onSet = [=, &command, &model] {
            for (const PowerUp& powerUp : powerUps)
                command.app.playerPowerupChangedSignal.dispatch(
                    powerUp.Type, signalsLentUnits ? model.getPowerUpFullAmount(powerUp.Type) : powerUp.Amount);
            command.complete();
        };
        command.invoker.cheatSetPowerups(powerUps, command.then(onSet), command.failure());
    };
}

auto applyingProfile(Command& command) {
    return command.completeAfter([&command](const CheatResourceResponse& reply) { applyProfile(command.app, reply); });
}

}  // namespace

// Coins -------------------------------------------------------------------------------------------------------------

void CommandInvoker::cheatSetCoins(int coinsAmount, Action onCompleted, OnFail onFail) {
    const auto online = [coinsAmount](Command& command) {
        command.network.cheatSetCoins(command.userId(), coinsAmount, applyingProfile(command));
    };
    _runner->execute({"CheatSetCoinsCommand", online}, onCompleted, onFail);
}

void CommandInvoker::cheatAddCoins(int coinsAmount, Action onCompleted, OnFail onFail) {
    const auto coins = [=](const AppContextInject& app) { return saturatedSum(app.player().coins, coinsAmount); };
    _runner->execute({"CheatAddCoinsCommand", aimAt(&CommandInvoker::cheatSetCoins, coins)}, onCompleted, onFail);
}

void CommandInvoker::cheatRemoveCoins(int coinsAmount, Action onCompleted, OnFail onFail) {
    const auto coins = [=](const AppContextInject& app) { return lowered(app.player().coins, coinsAmount); };
    _runner->execute({"CheatRemoveCoinsCommand", aimAt(&CommandInvoker::cheatSetCoins, coins)}, onCompleted, onFail);
}

void CommandInvoker::cheatResetAllCoins(Action onCompleted, OnFail onFail) {
    const auto coins = [](const AppContextInject& app) { return lowered(app.player().coins, app.player().coins); };
    _runner->execute({"CheatResetAllCoinsCommand", aimAt(&CommandInvoker::cheatSetCoins, coins)}, onCompleted, onFail);
}

// Lives -------------------------------------------------------------------------------------------------------------

void CommandInvoker::cheatSetLifes(int lifesAmount, Action onCompleted, OnFail onFail) {
    const auto online = [lifesAmount](Command& command) {
        command.network.cheatSetLifes(command.userId(), lifesAmount, applyingProfile(command));
    };
    _runner->execute({"CheatSetLifesCommand", online}, onCompleted, onFail);
}

void CommandInvoker::cheatAddLifes(int lifesAmount, Action onCompleted, OnFail onFail) {
    const auto lifes = [=](const AppContextInject& app) -> std::optional<int> {
        if (app.playerModel.hasFullLifes()) return std::nullopt;
        return std::min(saturatedSum(app.player().lifes, lifesAmount), Player::defaultLifesCount);
    };
    _runner->execute({"CheatAddLifesCommand", aimAt(&CommandInvoker::cheatSetLifes, lifes)}, onCompleted, onFail);
}

void CommandInvoker::cheatRemoveLifes(int lifesAmount, Action onCompleted, OnFail onFail) {
    const auto lifes = [=](const AppContextInject& app) { return lowered(app.player().lifes, lifesAmount); };
    _runner->execute({"CheatRemoveLifesCommand", aimAt(&CommandInvoker::cheatSetLifes, lifes)}, onCompleted, onFail);
}

void CommandInvoker::cheatResetAllLifes(Action onCompleted, OnFail onFail) {
    const auto lifes = [](const AppContextInject& app) { return lowered(app.player().lifes, app.player().lifes); };
    _runner->execute({"CheatResetAllLifesCommand", aimAt(&CommandInvoker::cheatSetLifes, lifes)}, onCompleted, onFail);
}

// Levels ------------------------------------------------------------------------------------------------------------

// The reply's profile is not applied.
void CommandInvoker::cheatSetLevelsProgress(Progress levels, Action onCompleted, OnFail onFail) {
    const auto online = [levels](Command& command) {
        const auto apply = [&](const LevelsProgressResponse& reply) {
            AppContextInject& app = command.app;
            app.player().lastUnlockedLevel = 1;
            app.playerController.setLevelProgress(reply.user_levels);
            app.tutorialModel.setTutorialProgress(reply.user_tutorial);
            app.powerUpModel.setUserPowerUps(reply.user_powerups);
            app.storageService.savePlayer();
            app.playerLevelsProgressUpdatedSignal.dispatch();
        };
        command.network.cheatSetLevelsProgress(command.userId(), levels, command.completeAfter(apply));
    };
    _runner->execute({"CheatSetLevelsProgressCommand", online}, onCompleted, onFail);
}

void CommandInvoker::cheatUnlockNextLevel(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) { return firstLevelsWon(app, app.player().lastUnlockedLevel); };
    _runner->execute({"CheatUnlockNextLevelCommand", aimAtProgress(won)}, onCompleted, onFail);
}

void CommandInvoker::cheatUnlockNext5Levels(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) {
        return firstLevelsWon(app, app.player().lastCompletedLevel() + 5);
    };
    _runner->execute({"CheatUnlockNext5LevelsCommand", aimAtProgress(won)}, onCompleted, onFail);
}

void CommandInvoker::cheatUnlockNextLocation(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) -> std::optional<Progress> {
        const Location* location = app.levelModel.getLocation(app.player().lastUnlockedLevel);
        if (!location) return std::nullopt;
        return firstLevelsWon(app, location->getLastLevelNumber());
    };
    _runner->execute({"CheatUnlockNextLocationCommand", aimAtProgress(won)}, onCompleted, onFail);
}

// The player's marker needs a node behind the last level that is won.
void CommandInvoker::cheatUnlockAllLevels(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) {
        return firstLevelsWon(app, app.mapAdapter.getLevelsCount() - 1);
    };
    _runner->execute({"CheatUnlockAllLevelsCommand", aimAtProgress(won)}, onCompleted, onFail);
}

void CommandInvoker::cheatResetCurrentLevel(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) -> std::optional<Progress> {
        const int unlocked = app.player().lastUnlockedLevel;
        if (unlocked < 2) return std::nullopt;
        return unlocked == 2 ? nothingWon(app) : firstLevelsWon(app, unlocked - 2);
    };
    _runner->execute({"CheatResetCurrentLevelCommand", aimAtProgress(won)}, onCompleted, onFail);
}

void CommandInvoker::cheatResetAllLevels(Action onCompleted, OnFail onFail) {
    _runner->execute({"CheatResetAllLevelsCommand", aimAtProgress(nothingWon)}, onCompleted, onFail);
}

void CommandInvoker::cheatPassHardTutorial(Action onCompleted, OnFail onFail) {
    const auto won = [](const AppContextInject& app) {
        return firstLevelsWon(app, TutorialModel::tutorialLevelsCount);
    };
    _runner->execute({"CheatPassHardTutorialCommand", aimAtProgress(won)}, onCompleted, onFail);
}

// Power-ups ---------------------------------------------------------------------------------------------------------

void CommandInvoker::cheatSetPowerups(std::vector<PowerUp> powerUps, Action onCompleted, OnFail onFail) {
    const auto online = [powerUps](Command& command) {
        std::vector<UserPowerUpData> stock;
        for (const PowerUp& powerUp : powerUps)
            stock.push_back(
                {.powerup_id = DomainTypeConverter::getPowerUpIdByType(command.app.constantsData, powerUp.Type),
                 .count = powerUp.Amount});
        const auto apply = [&](const PowerUpDataResponse& reply) {
            command.app.powerUpModel.setPowerUpsLiteWithSignal(reply.user_powerups);
            command.app.storageService.savePlayer();
        };
        command.network.cheatSetPowerups(command.userId(), stock, command.completeAfter(apply));
    };
    _runner->execute({"CheatSetPowerupsCommand", online}, onCompleted, onFail);
}

void CommandInvoker::cheatAddPowerups(int amount, Action onCompleted, OnFail onFail) {
    const auto more = [amount](int owned) { return saturatedSum(owned, amount); };
    _runner->execute({"CheatAddPowerupsCommand", setAllowedPowerUps(more, true)}, onCompleted, onFail);
}

void CommandInvoker::cheatResetAllPowerups(Action onCompleted, OnFail onFail) {
    const auto none = [](int) { return 0; };
    _runner->execute({"CheatResetAllPowerupsCommand", setAllowedPowerUps(none, false)}, onCompleted, onFail);
}

}  // namespace app
