#include "ui/level/InGamePowerupsMediator.h"

#include <string>
#include <utility>

#include "app/models/DomainTypeConverter.h"
#include "app/services/AnalyticsService.h"
#include "framework/text/Format.h"
#include "level/setup/GameController.h"
#include "ui/level/Waits.h"

namespace ui {

using namespace app::DomainTypeConverter;
using engine::TypePower;

namespace {

TilmoGameCharacterState swingOf(PowerUpType type) {
    switch (type) {
        case PowerUpType::RemoveOne: return TilmoGameCharacterState::WithHammer;
        case PowerUpType::RemoveLine: return TilmoGameCharacterState::WithTeeth;
        case PowerUpType::Remove3Area3x3: return TilmoGameCharacterState::Popper;
        case PowerUpType::SwapTwo: return TilmoGameCharacterState::WithPaw;
        default: return TilmoGameCharacterState::Whisk;
    }
}

}  // namespace

InGamePowerupsMediator::InGamePowerupsMediator(const UIContext& context, InGameWindow& view,
                                               TutorialUIController& uiTutorial)
    : ViewMediator(context, view), _bar(*view.powerupPanel), _uiTutorial(uiTutorial) {
    _bar.powerupClicked.connect(*this, [this](PowerUpType type) { onTap(type); });
    _bar.addPowerupClicked.connect(*this, [this](PowerUpType type) { offerPurchase(type); });
}

void InGamePowerupsMediator::subscribe() {
    level::EventSignalScope& events = gameController.gameEventScope();
    whileShown(events.powerUpActivationSuccessSignal, [this](TypePower power, bool isActivated, bool) {
        if (isActivated) onSwitchedOn(getPowerupType(power));
    });
    whileShown(events.inputApprovingAwaitingSignal,
               [this](level::CoreInputType input) { _approval = start(approve(getPowerUpType(input))); });
    whileShown(events.powerUpDeactivationSuccessSignal,
               [this](TypePower power) { onSwitchedOff(getPowerupType(power)); });

    whileShown(app.playerPowerupChangedSignal,
               [this](PowerUpType type, int count) { _bar.setPowerupItemCount(type, count); });
    whileShown(app.playerFreePowerupChangedSignal,
               [this](PowerUpType type, int count, int lent) { _bar.addFreePowerupItemCount(type, count, lent); });
    whileShown(app.playerPowerupAllowedSignal,
               [this](PowerUpType type, bool isAllowed) { _bar.setPowerupItemAvailable(type, isAllowed); });
    whileShown(app.vadsExtraPowerUpActivationSignal,
               [this](bool activated, PowerUpType type) { onAdOffer(activated, type); });
    whileShown(app.vadsExtraPowerUpAcceptSignal, [this](bool accepted, PowerUpType type, const auto&) {
        if (accepted) _bar.showAvailableAdsIcon(type, false);
    });
}

void InGamePowerupsMediator::onShowing() {
    const PowerUpType taught = app.tutorialModel.getTutorialLevelPowerUp(levelNumber());
    for (PowerUpType type : app::powerUpTypes) {
        _bar.setPowerupItemAvailable(type, app.powerUpModel.isAllowedPowerUp(type) || type == taught);
        _bar.setSelectionOfPowerupItemActive(type, false);
        _bar.setPowerupItemCount(type, app.powerUpModel.getPowerUpFullAmount(type));
    }
    // The tutorial opens the bar when it comes to it.
    _bar.highligthPowerupItem(PowerUpType::None);
    _bar.setEnableRaycast(taught == PowerUpType::None || app.tutorialModel.hasTutorialCompleted(levelNumber()));
    _bar.removeAllAdsOffers();
}

// A video is offered only to who has played the level before.
void InGamePowerupsMediator::onAdOffer(bool activated, PowerUpType type) {
    log(framework::format("App_PowerUpActivation - {0} | {1}",
                          {framework::flagText(activated), platform::nameOf(type)}));
    if (!activated)
        return type == PowerUpType::None ? _bar.removeAllAdsOffers() : _bar.showAvailableAdsIcon(type, false);
    const bool isFirstTime = app.levelModel.isPlayingLevelFirstTime(levelNumber());
    log(std::string("Level playing first time - ") + framework::flagText(isFirstTime));
    _bar.removeAllAdsOffers();  // the server may have named another one before
    if (!isFirstTime) _bar.showAvailableAdsIcon(type, true);
}

void InGamePowerupsMediator::onTap(PowerUpType type) {
    // After their tutorial, lent units are among the owned ones as well.
    const app::PowerUpModel& stock = app.powerUpModel;
    if ((isTaught(type) ? stock.getPowerUpFullAmount(type) : stock.getPowerUpAmount(type)) == 0)
        return offerPurchase(type);
    gameController.gameProxy().togglePowerUp(getPowerupType(type));
}

// What a tutorial has the player buy is a gift.
void InGamePowerupsMediator::offerPurchase(PowerUpType type) {
    app.soundController.playClickSfx();
    const app::VirtualResourceType resource = getPowerupPurchaseType(type);
    if (isTaught(type) && app.tutorialModel.typeTutorial == engine::TypeTutorial::POWER_UP_BUY) {
        app.rewardModel.currentReward =
            app.rewardModel.getRewardByTypeAndActionType(resource, app::RewardForActionType::PowerUpInSoftTutorial);
        _uiTutorial.start();
    } else {
        app.purchaseModel.setCurrentPurchase(app.purchaseModel.getPurchaseByType(resource));
    }
    uiController.showPowerupPurchasePopup();
}

void InGamePowerupsMediator::onSwitchedOn(PowerUpType type) {
    _bar.setSelectionOfPowerupItemActive(type, true);
    app.soundController.playSfx(app::AppSounds::PowerupEnabled);
}

platform::Routine InGamePowerupsMediator::approve(PowerUpType type) {
    if (type == PowerUpType::None) co_return gameController.gameProxy().approveInput();
    const bool isLent = isTaught(type);
    if (!isLent && !app.connectionService.isReachable()) co_return swing(type, Payer::LocalStock);

    CommandEnd end = CommandEnd::Completed;
    const CommandSender charge = [&](auto onComplete, auto onFail) {
        // The answer may come when the level is being played anew.
        const auto onCharged = tied([this, type, onComplete] {
            _bar.setPowerupItemCount(type, app.powerUpModel.getPowerUpAmount(type));
            onComplete();
        });
        commandInvoker.levelConsumePowerUp(levelNumber(), type, onCharged, onFail);
    };
    if (isLent)
        app.powerUpModel.minusFreePowerUp(type, 1);
    else
        co_await commandEnded(*this, charge, &end);

    if (end == CommandEnd::Failed) app.powerUpModel.setPowerUpAmount(type, 0);
    if (end != CommandEnd::Completed) co_return gameController.gameProxy().deactivatePowerUp();
    analyticsService.sendPowerupUsed(type, levelNumber(), app.player().coins);
    swing(type, isLent ? Payer::LentUnit : Payer::Server);
}

void InGamePowerupsMediator::swing(PowerUpType type, Payer payer) {
    TilmoGameCharacterController& tilmo = *view.characterController;
    tilmo.lockInput(true);
    tilmo.setActionOnceCallback(tied([this, payer] {
        view.characterController->lockInput(false);
        _payer = payer;
        gameController.gameProxy().approveInput();
    }));
    tilmo.changeState(swingOf(type), true);
    app.characterPowerUpAnimationStartedSignal.dispatch();
}

// After its use, or because it was put away.
void InGamePowerupsMediator::onSwitchedOff(PowerUpType type) {
    const Payer payer = dropUse();
    if (type == PowerUpType::None) return;
    if (payer == Payer::LocalStock)
        app.powerUpModel.spendPowerUp(type, 1);
    else if (payer != Payer::Nobody)
        app.playerPowerupChangedSignal.dispatch(type, app.powerUpModel.getPowerUpAmount(type));
    _bar.setPowerupItemCount(type, app.powerUpModel.getPowerUpAmount(type));
    _bar.setSelectionOfPowerupItemActive(type, false);
    app.soundController.playSfx(app::AppSounds::PowerupCanceled);
}

InGamePowerupsMediator::Payer InGamePowerupsMediator::dropUse() {
    if (_approval) _approval->stop();
    view.characterController->setActionOnceCallback(nullptr);
    return std::exchange(_payer, Payer::Nobody);
}

bool InGamePowerupsMediator::isTaught(PowerUpType type) const {
    return app.tutorialModel.isGameTutorialStarted && app.tutorialModel.hasTutorialLevelPowerUp(levelNumber(), type);
}

}  // namespace ui
