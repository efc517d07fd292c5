#include "tools/desks/level/GameTestMediator.h"

#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"

namespace level {

BOOST_DESCRIBE_ENUM(CoreInputType, None, Swap, PowerupRemoveOne, PowerupRemoveLine, PowerupRemove3Group3x3,
                    PowerupSwapTwo, PowerupShuffle)
static const platform::Type& typeOf(const CoreInputType*) {
    return platform::enumeration<CoreInputType>("CoreInputType");
}

}  // namespace level

namespace tools {

using engine::LevelState;
using engine::Target;

BOOST_DESCRIBE_STRUCT(GameTestMediator, (),
                      (controller, view, initializeGameClick, startGameClick, restartGameClick, continueGameClick,
                       releaseGameClick, activatePowerUpClick, approveInputClick, cancelInputClick, test1Click,
                       test2Click, test3Click))
const platform::Type& typeOf(const GameTestMediator*) { return platform::record<GameTestMediator>("GameTestMediator"); }

void GameTestMediator::started() {
    framework::DebugUtils::log("GameTestMediator Start", framework::DebugGroup::Other);
    level::EventSignalScope& events = controller->gameController->gameEventScope();
    GameTestView& view = *this->view;
    auto log = [this](const std::string& text) { controller->log(text); };

    events.gameInitializedSignal.connect(*this, [=] { log("GameInitialized"); });
    events.gameStartedSignal.connect(*this, [=, &view](const Target& target, bool) {
        log("GameStarted");
        view.setTargetText(target);
        view.setTargetProgressText(target);
        view.clearGameResultText();
        view.clearTargetResultText();
    });
    events.gameFinishedSignal.connect(*this, [=, &view](const Target&) {
        log("GameFinished");
        view.setGameResultText(true);
    });
    events.gameReleasedSignal.connect(*this, [=] { log("GameReleased"); });
    events.gameTargetStateCheckedSignal.connect(*this, [=, &view](const Target& target) {
        log("GameTargetStateChecked");
        view.setTargetProgressText(target);
    });
    events.gameTargetCompletedSignal.connect(*this, [=, &view](const Target&, LevelState) {
        log("GameTargetCompleted");
        view.setTargetResultText(true);
    });
    events.gameTargetFailedSignal.connect(*this, [=, &view](const Target&, LevelState) {
        log("GameTargetFailed");
        view.setTargetResultText(false);
        view.continueGameButton->setActive(true);
    });
    events.powerUpActivationSuccessSignal.connect(*this, [=](engine::TypePower typePower, bool isActivated, bool) {
        log("PowerUpActivationSuccess, typePower = " + std::string(platform::nameOf(typePower)) +
            ", isActivated = " + framework::flagText(isActivated));
    });
    events.inputApprovingAwaitingSignal.connect(*this, [=, &view](level::CoreInputType inputType) {
        log("InputApprovingAwaiting, inputType = " + std::string(platform::nameOf(inputType)));
        view.approveInputButton->setActive(true);
        view.cancelInputButton->setActive(true);
    });
    events.inputSelectionResetSuccessSignal.connect(*this, [=, &view] {
        log("InputSelectionResetSuccess");
        view.approveInputButton->setActive(false);
        view.cancelInputButton->setActive(false);
    });
    events.playerInactivityOccurredSignal.connect(*this, [=](float delay) {
        std::string text = "PlayerInactivityOccurred, delay = ";
        platform::writeJsonReal(text, delay, true);
        log(text);
    });
    events.tutorialStartedSignal.connect(*this, [this](int) { _isTutorialMode = true; });
    events.tutorialEndedSignal.connect(*this, [this](int) { _isTutorialMode = false; });
    events.playerTurnStartedSignal.connect(*this, [this](int turnNumber, bool) {
        if (turnNumber == 1) controller->gameController->gameProxy().startTutorial(0);
    });
}

void GameTestMediator::update() {
    if (_isTutorialMode && world().get<platform::Input>().isPressed(platform::Key('c')))
        controller->gameController->gameProxy().changeTutorialStep();
}

void GameTestMediator::initializeGameClick() {
    controller->releaseGame();
    controller->initializeGame();
}

void GameTestMediator::continueGameClick() {
    controller->continueGame(0);
    view->continueGameButton->setActive(false);
}

}  // namespace tools
