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
    _events.gameControlChangedSignal.connect(*this, [this](GameControlType control) {
        if (control == GameControlType::Player) _actions.updatePlayerActivitySignal.dispatch();
    });
    _events.powerUpActivationSuccessSignal.connect(*this, [this](TypePower, bool isActivated, bool) {
        if (isActivated) _actions.updatePlayerActivitySignal.dispatch();
    });
    _events.powerUpDeactivationSuccessSignal.connect(
        *this, [this](TypePower) { _actions.updatePlayerActivitySignal.dispatch(); });

    _events.inputSelectionValidationSuccessSignal.connect(*this, [this](CoreInputType inputType, bool isValidated) {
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
    _events.inputSelectionApprovingSuccessSignal.connect(*this, [this](const CoreInput& input, bool isApproved) {
        const auto isOn = _context.thisPlay();
        _actions.resetInputSelectionSignal.dispatch();
        if (!isOn()) return;
        if (isApproved) return _actions.processInputSignal.dispatch(input);
        if (input.type != CoreInputType::Swap) _actions.deactivatePowerUpSignal.dispatch();
        if (isOn()) _actions.changeGameControlSignal.dispatch(GameControlType::Player);
    });
    _events.tutorialStepChangedSignal.connect(*this, [this](int, bool needContinueTutorial, const engine::SGTutorial&) {
        if (needContinueTutorial) _actions.startTutorialStepSignal.dispatch();
    });
}

void GameEventMediator::listenToPhases() {
    _events.fillProcessSuccessSignal.connect(*this, [this](const CoreFillPacket& packet) {
        if (packet.fillInstructions)
            _actions.handleFillSignal.dispatch(packet.fillInstructions);
        else
            _events.fillHandlingSuccessSignal.dispatch();
    });
    _events.inputProcessSuccessSignal.connect(*this, [this](const CoreInputPacket& packet) {
        _actions.handleInputSignal.dispatch(packet.input, packet.inputResult);
    });
    _events.possibleStepsProcessSuccessSignal.connect(*this, [this](const CorePossibleStepsPacket& packet) {
        if (packet.possibleSteps.empty())
            _actions.processShuffleSignal.dispatch();
        else
            _actions.startPlayerTurnSignal.dispatch(packet.possibleSteps);
    });
    _events.shuffleProcessSuccessSignal.connect(*this, [this](const CoreShufflePacket& packet) {
        if (!packet.isPossibleShuffle) return _actions.checkGameTargetStateSignal.dispatch();
        if (packet.shuffleElements)
            _actions.handleShuffleSignal.dispatch(packet.shuffleElements);
        else
            _events.shuffleHandlingSuccessSignal.dispatch();
    });
    _events.matchesProcessSuccessSignal.connect(
        *this, [this](const CorePackagesPacket&) { _actions.checkGameTargetStateSignal.dispatch(); });
    _events.boostersProcessSuccessSignal.connect(*this, [this](const CorePackagesPacket& packet) {
        if (!packet.packages.empty()) return _actions.checkGameTargetStateSignal.dispatch();
        if (_context.models.gameState.needFireworks)
            _actions.processFireworksSignal.dispatch();
        else
            _actions.finishGameSignal.dispatch();
    });
    _events.fireworksProcessSuccessSignal.connect(*this, [this](const CorePackagesPacket& packet) {
        if (packet.packages.empty())
            finishFireworks();
        else
            _actions.checkGameTargetStateSignal.dispatch();
    });
    _events.placeBoostersProcessSuccessSignal.connect(*this, [this](const CorePlaceBoostersPacket& packet) {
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
    _events.gameStillPlayingSignal.connect(*this, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processPossibleStepsSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
    _events.gameSuccessCompletionSignal.connect(*this, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processBoostersSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
    _events.gameFailureCompletionSignal.connect(*this, [this](const PackageList& packages, bool finish) {
        if (packages.empty() || finish)
            _actions.finishGameSignal.dispatch();
        else
            _actions.handlePackagesSignal.dispatch(packages);
    });
}

void GameEventMediator::listenToHandling() {
    _events.fillHandlingSuccessSignal.connect(*this, [this] { _actions.processMatchesSignal.dispatch(); });
    _events.shuffleHandlingSuccessSignal.connect(*this, [this] { _actions.processMatchesSignal.dispatch(); });
    _events.packagesHandlingSuccessSignal.connect(*this, [this] { _actions.processFillSignal.dispatch(); });
    _events.placeBoostersHandlingSuccessSignal.connect(*this, [this] { giveControlToPlayer(); });

    _events.inputHandlingStartedSignal.connect(*this, [this](CoreInputType inputType, bool isCorrect) {
        const auto isOn = _context.thisPlay();
        _actions.changeGameControlSignal.dispatch(GameControlType::Game);
        if (!isOn()) return;
        if (inputType != CoreInputType::Swap) return _actions.deactivatePowerUpSignal.dispatch();
        if (isCorrect) _actions.endPlayerTurnSignal.dispatch();
    });
    _events.inputHandlingSuccessSignal.connect(*this, [this](CoreInputType inputType, bool isCorrect) {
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
