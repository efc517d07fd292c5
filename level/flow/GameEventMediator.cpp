#include "level/flow/GameEventMediator.h"

namespace level {

using engine::LevelState;
using engine::TypePower;

GameEventMediator::GameEventMediator(GameContext& context)
    : _context(context), _events(context.events), _actions(context.actions) {
    listenToInput();
    listenToPhases();
    listenToGoal();
    listenToHandling();
}

void GameEventMediator::listenToInput() {
    on(_events.gameControlChangedSignal, [this](GameControlType control) {
        if (control == GameControlType::Player) _actions.updatePlayerActivitySignal.dispatch();
    });
    on(_events.powerUpActivationSuccessSignal, [this](TypePower, bool isActivated, bool) {
        if (isActivated) _actions.updatePlayerActivitySignal.dispatch();
    });
    on(_events.powerUpDeactivationSuccessSignal, [this](TypePower) { _actions.updatePlayerActivitySignal.dispatch(); });

    on(_events.inputSelectionValidationSuccessSignal, [this](CoreInputType inputType, bool isValidated) {
        if (!isValidated) return;
        switch (inputType) {
            case CoreInputType::Swap: return _actions.approveInputSelectionSignal.dispatch(true);
            case CoreInputType::PowerupRemoveOne:
            case CoreInputType::PowerupRemoveLine:
            case CoreInputType::PowerupSwapTwo:
                _actions.changeGameControlSignal.dispatch(GameControlType::Game);
                return _actions.highlightPowerUpAffectSignal.dispatch();
            default: return;
        }
    });
    on(_events.inputSelectionApprovingSuccessSignal, [this](const CoreInput& input, bool isApproved) {
        const auto isOn = _context.thisPlay();
        _actions.resetInputSelectionSignal.dispatch();
        if (!isOn()) return;
        if (isApproved) return _actions.processInputSignal.dispatch(input);
        if (input.type != CoreInputType::Swap) _actions.deactivatePowerUpSignal.dispatch();
        if (isOn()) _actions.changeGameControlSignal.dispatch(GameControlType::Player);
    });
    on(_events.tutorialStepChangedSignal, [this](int, bool needContinueTutorial, const engine::SGTutorial&) {
        if (needContinueTutorial) _actions.startTutorialStepSignal.dispatch();
    });
}

void GameEventMediator::listenToPhases() {
    on(_events.fillProcessSuccessSignal, [this](const CoreFillPacket& packet) {
        if (packet.fillInstructions)
            _actions.handleFillSignal.dispatch(packet.fillInstructions);
        else
            _events.fillHandlingSuccessSignal.dispatch();
    });
    on(_events.inputProcessSuccessSignal, [this](const CoreInputPacket& packet) {
        _actions.handleInputSignal.dispatch(packet.input, packet.inputResult);
    });
    on(_events.possibleStepsProcessSuccessSignal, [this](const CorePossibleStepsPacket& packet) {
        if (packet.possibleSteps.empty())
            _actions.processShuffleSignal.dispatch();
        else
            _actions.startPlayerTurnSignal.dispatch(packet.possibleSteps);
    });
    on(_events.shuffleProcessSuccessSignal, [this](const CoreShufflePacket& packet) {
        if (!packet.isPossibleShuffle) return _actions.checkGameTargetStateSignal.dispatch();
        if (packet.shuffleElements)
            _actions.handleShuffleSignal.dispatch(packet.shuffleElements);
        else
            _events.shuffleHandlingSuccessSignal.dispatch();
    });
    on(_events.matchesProcessSuccessSignal,
       [this](const CorePackagesPacket&) { _actions.checkGameTargetStateSignal.dispatch(); });
    on(_events.boostersProcessSuccessSignal, [this](const CorePackagesPacket& packet) {
        if (!packet.packages.empty()) return _actions.checkGameTargetStateSignal.dispatch();
        if (_context.models.gameState.needFireworks)
            _actions.processFireworksSignal.dispatch();
        else
            _actions.finishGameSignal.dispatch();
    });
    on(_events.fireworksProcessSuccessSignal, [this](const CorePackagesPacket& packet) {
        if (packet.packages.empty())
            finishFireworks();
        else
            _actions.checkGameTargetStateSignal.dispatch();
    });
    on(_events.placeBoostersProcessSuccessSignal, [this](const CorePlaceBoostersPacket& packet) {
        if (packet.package)
            _actions.handlePlaceBoostersSignal.dispatch(packet.package);
        else
            giveControlToPlayer();
    });
}

// Moves may be left when no jewel can become a booster any more. They count as spent, so that the level ends as won.
void GameEventMediator::finishFireworks() {
    engine::CoreLoop& loop = _context.core.loop();
    if (loop.isLevelComplete() != LevelState::FIREWORK) return _actions.finishGameSignal.dispatch();
    loop.addExtraValue(-loop.target().limitation.currentValue);
    _actions.checkGameTargetStateSignal.dispatch();
}

void GameEventMediator::listenToGoal() {
    on(_events.gameStillPlayingSignal, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processPossibleStepsSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
    on(_events.gameSuccessCompletionSignal, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processBoostersSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
    on(_events.gameFailureCompletionSignal, [this](const PackageList& packages, bool finish) {
        if (packages.empty() || finish)
            _actions.finishGameSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
}

void GameEventMediator::listenToHandling() {
    on(_events.fillHandlingSuccessSignal, [this] { _actions.processMatchesSignal.dispatch(); });
    on(_events.shuffleHandlingSuccessSignal, [this] { _actions.processMatchesSignal.dispatch(); });
    on(_events.packagesHandlingSuccessSignal, [this] { _actions.processFillSignal.dispatch(); });
    on(_events.placeBoostersHandlingSuccessSignal, [this] { giveControlToPlayer(); });

    on(_events.inputHandlingStartedSignal, [this](CoreInputType inputType, bool isCorrect) {
        const auto isOn = _context.thisPlay();
        _actions.changeGameControlSignal.dispatch(GameControlType::Game);
        if (!isOn()) return;
        if (inputType != CoreInputType::Swap) return _actions.deactivatePowerUpSignal.dispatch();
        if (isCorrect) _actions.endPlayerTurnSignal.dispatch();
    });
    on(_events.inputHandlingSuccessSignal, [this](CoreInputType inputType, bool isCorrect) {
        if (inputType == CoreInputType::Swap && !isCorrect)
            giveControlToPlayer();
        else
            _actions.processMatchesSignal.dispatch();
    });
}

void GameEventMediator::giveControlToPlayer() {
    _context.models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;
    _actions.changeGameControlSignal.dispatch(GameControlType::Player);
}

}  // namespace level
