/*
 * Leads the player through the tutorial of a level by turning the game's signals into what the
 * window and the tutorial popup show. setup() connects the signals for one level and clear() drops
 * them. The first turn starts the tutorial; each step then sets mask, dialog, arrow and
 * highlighted power-up, and its end removes part of them. A click on the next button, or the use
 * of the taught power-up, asks the game for the next step. Both a finished and a broken-off
 * tutorial end in putAway(), which gives the controls back.
 */
#include "ui/level/TutorialGameController.h"

#include <string>

#include "app/core/AppContextInject.h"
#include "app/models/DomainTypeConverter.h"
#include "app/services/AnalyticsService.h"
#include "framework/text/Format.h"
#include "level/setup/GameController.h"
#include "ui/base/UIController.h"
#include "ui/level/InGameWindow.h"
#include "ui/level/TutorialPopup.h"

namespace ui {

using app::DomainTypeConverter::getPowerupType;
using engine::SGTutorial;
using engine::TypePower;
using engine::TypeTutorial;

// Every connection hangs on this lifetime. A new emplace() ends the previous one, so a second
// setup() doesn't handle signals twice.
void TutorialGameController::setup() {
    const platform::Lifetime& level = _level.emplace();
    _levelNumber = app.inGameModel.levelNumber;

    auto& events = gameController.gameEventScope();
    events.playerTurnStartedSignal.connect(level, [this](int turnNumber, bool) { onPlayerTurnStarted(turnNumber); });
    events.tutorialStartedSignal.connect(level, [this](int) { onTutorialStarted(); });
    events.tutorialStepStartedSignal.connect(level, [this](int, const SGTutorial& step, bool) { onStepStarted(step); });
    events.tutorialStepEndedSignal.connect(level, [this](int, const SGTutorial& step, bool) { onStepEnded(step); });
    events.tutorialEndedSignal.connect(level, [this](int) { onTutorialEnded(); });
    events.powerUpActivationSuccessSignal.connect(level, [this](TypePower typePower, bool isActivated, bool) {
        if (isActivated) onPowerUpActivated(typePower);
    });
    events.powerUpDeactivationSuccessSignal.connect(level, [this](TypePower) { changeTutorialStep(); });
    popup().nextButtonClicked.connect(level, [this] { changeTutorialStep(); });
    app.characterPowerUpAnimationStartedSignal.connect(level, [this] {
        setCharacterVisible(true);
        uncoverField();
    });
}

// The connections go first, so nothing that putAway() sets off comes back through them. The
// tutorial is not marked as completed here, unlike in onTutorialEnded().
void TutorialGameController::clear() {
    _level.reset();
    _levelNumber = 0;
    if (app.tutorialModel.isGameTutorialStarted) putAway();  // the level has broken off
}

// The flag checked after startTutorial() is set in onTutorialStarted(), so the signal has to
// arrive within that call.
void TutorialGameController::onPlayerTurnStarted(int turnNumber) {
    if (turnNumber != 1 || !app.tutorialModel.isTutorialLevelAndNotCompleted(_levelNumber)) return;
    gameController.gameProxy().startTutorial(0);
    // Without any steps it is over at once, or the power-ups and the way out would stay locked.
    if (!app.tutorialModel.isGameTutorialStarted) onTutorialEnded();
}

void TutorialGameController::onTutorialStarted() {
    if (_levelNumber == 1) analyticsService.sendTutorialBegin();
    app.tutorialModel.isGameTutorialStarted = true;
    window().settingsPanel->setCloseButtonInteractale(false);
    uiController.showTutorialPopup();
    _keeping = window().start(keepPopupOpen());
}

// Steps count from 0 in the game and from 1 in the analytics. A step that teaches buying is passed
// over if the player already has the power-up: some are lent instead, and neither mask nor dialog
// appears.
void TutorialGameController::onStepStarted(const SGTutorial& step) {
    analyticsService.sendLevelTutorialStepStarted(_levelNumber, step.numberStep + 1);
    const PowerUpType powerUp = getPowerupType(step.activePowerUp);
    if (step.type == TypeTutorial::POWER_UP_BUY && app.powerUpModel.hasPowerUp(powerUp)) {
        lendPowerUps(powerUp);
        return changeTutorialStep();
    }
    window().showMasker(true);
    app.tutorialModel.typeTutorial = step.type;
    showDialog(step);
    handleTutorialStepStart(step, powerUp);
}

// Only after a swap or the action of a power-up is the field uncovered. After other steps the mask
// stays, ready for the next one.
void TutorialGameController::onStepEnded(const SGTutorial& step) {
    analyticsService.sendLevelTutorialStepCompleted(_levelNumber, step.numberStep + 1);
    setCharacterVisible(true);
    if (step.type == TypeTutorial::MATCH_SET || step.type == TypeTutorial::POWER_UP_ACTION) uncoverField();
    window().highlightGoal(false);
    popup().setArrowActive(false);
}

void TutorialGameController::onTutorialEnded() {
    putAway();
    app.playerController.setTutorialCompleted(_levelNumber);
}

// Using a power-up other than the one this level teaches doesn't move the tutorial on.
void TutorialGameController::onPowerUpActivated(TypePower typePower) {
    const PowerUpType taught = app.tutorialModel.getTutorialLevelPowerUp(_levelNumber);
    if (taught != PowerUpType::None && typePower == getPowerupType(taught)) changeTutorialStep();
}

void TutorialGameController::lendPowerUps(PowerUpType type) {
    app.playerController.receiveTemporaryReward(app.rewardModel.getRewardByTypeAndActionType(
        app::DomainTypeConverter::getPowerupPurchaseType(type), app::RewardForActionType::PowerUpInSoftTutorial));
}

// The key is made from the level and the step counted from 1, so the first step of level 3 uses 3
// and 1. If there is no text for it, the bubble stays away and the character stands in the window
// instead.
void TutorialGameController::showDialog(const SGTutorial& step) {
    const std::string key = framework::format(app::AppTexts::Tutorial_KeyTemplate, {_levelNumber, step.numberStep + 1});
    const std::string message = app.localizationService.get(key);
    const bool hasText = message != app::LocalizationService::noText;
    const bool isHint = step.type == TypeTutorial::HINT;
    popup().setDialogActive(false);  // so that each step's bubble comes in anew
    popup().setDialogActive(hasText);
    popup().setMessage(hasText ? message : "");
    popup().setNextButtonActive(hasText && isHint);
    popup().enableTopMarginContainer(isHint);
    setCharacterVisible(!hasText);  // the dialog has a Tilmo of its own
}

void TutorialGameController::handleTutorialStepStart(const SGTutorial& step, PowerUpType activePowerupType) {
    const auto pointAt = [this](ArrowPositioningType side, ArrowControl::Beside place) {
        popup().arrowControl->delayedPositioningArrow({}, side, place);
    };
    // Only swaps and power-ups light single cells. Any other step that speaks of cells lights the board.
    MaskerType lit = step.backlightElements.empty() ? MaskerType::Default : MaskerType::GameField;
    // The cases that break go on to the mask type below; BACKLIGHT shows nothing of its own and
    // asks for the next step right away.
    switch (step.type) {
        case TypeTutorial::BACKLIGHT: return changeTutorialStep();
        case TypeTutorial::MATCH_SET: lit = MaskerType::Highlight; break;
        case TypeTutorial::HINT:
            pointAt(ArrowPositioningType::OnTheBottom, {&popup().nextButtonRectTransform()});
            window().highlightGoal(true);  // which is what hints are about
            break;
        case TypeTutorial::POWER_UP_BUY:
        case TypeTutorial::POWER_UP_ENABLE:
            // On a wide screen the bar stands upright, with no room above its first item.
            pointAt(ArrowPositioningType::OnTheTop,
                    {.target = window().powerupPanel->getPowerupItemRect(activePowerupType),
                     .wideSide = ArrowPositioningType::OnTheLeft});
            window().highligthPowerupItem(activePowerupType);
            break;
        case TypeTutorial::POWER_UP_SET: {
            // Highlighting also turns the item's touches on, so they have to be turned off after
            // it. The power-up is then in view, but can't be tapped while a cell is to be chosen.
            window().highligthPowerupItem(activePowerupType);
            window().setPowerupItemEnableRaycast(activePowerupType, false);
            const bool takesAnyCell =
                activePowerupType == PowerUpType::Remove3Area3x3 || activePowerupType == PowerUpType::Shuffle;
            // These two light the whole board, as any cell will do; others light only the cells of
            // the step.
            lit = takesAnyCell ? MaskerType::GameField : MaskerType::Highlight;
            break;
        }
        default: break;
    }
    window().setMaskerType(lit);
}

// A blocker refuses the popup, and a notice closes it for good. Without its button a hint would never end.
platform::Routine TutorialGameController::keepPopupOpen() {
    // Has no end of its own: it looks once per frame until putAway() stops it.
    for (;;) {
        co_await platform::frame();
        if (!app.uiManager.hasPopupsOnScreen() && !app.tutorialModel.isUITutorialEnabled)
            uiController.showTutorialPopup();
    }
}

void TutorialGameController::changeTutorialStep() { gameController.gameProxy().changeTutorialStep(); }

void TutorialGameController::setCharacterVisible(bool isVisible) {
    window().characterController->object().setActive(isVisible);
}

// Leaves the popup itself open, with its arrow as it was; only the mask and the bubble go.
void TutorialGameController::uncoverField() {
    window().showMasker(false);
    popup().setDialogActive(false);
}

// Also runs when no step was ever shown, so each part has to bear being reset from any state.
void TutorialGameController::putAway() {
    // Has to come before the popup is hidden, or the routine would open it again in a later frame.
    if (_keeping) _keeping->stop();
    app.tutorialModel.isGameTutorialStarted = false;
    app.tutorialModel.typeTutorial = TypeTutorial::NO_TYPE;
    if (popup().isVisible()) uiController.hide(popup());
    popup().setArrowActive(false);
    setCharacterVisible(true);
    window().showMasker(false);
    window().highlightGoal(false);
    // Lowering an item takes its touches away as well, so they are given back only after this.
    window().highligthPowerupItem(PowerUpType::None);
    window().setEnableRaycastForPowerups(true);
    window().settingsPanel->setCloseButtonInteractale(true);
}

InGameWindow& TutorialGameController::window() const { return as<InGameWindow>(uiController.views.inGameWindow); }
TutorialPopup& TutorialGameController::popup() const { return as<TutorialPopup>(uiController.views.tutorialPopup); }

}  // namespace ui
