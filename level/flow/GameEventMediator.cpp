/*
 * Connects the signals of the level to the actions that follow them, so that a turn runs as a
 * chain of small handlers. A process signal brings the engine's result, an action plays it, and
 * the matching handling signal starts the next phase. Where there is nothing to play, a handler
 * raises the handling signal itself or goes on to another action. What the handlers share is the
 * turn loop and the models of the context.
 */
#include "level/flow/GameEventMediator.h"

namespace level {

using engine::LevelState;
using engine::TypePower;

// The mediator keeps references only, so context and actions have to outlive it. GameProxy
// declares both before it, and they are destroyed after it.
GameEventMediator::GameEventMediator(GameContext& context, GameActions& actions)
    : _context(context), _events(context.events), _actions(actions) {
    listenToInput();
    listenToPhases();
    listenToGoal();
    listenToHandling();
}

void GameEventMediator::listenToInput() {
    _events.gameControlChangedSignal.connect(*this, [this](GameControlType control) {
        if (control == GameControlType::Player) _actions.updatePlayerActivity();
    });
    _events.powerUpActivationSuccessSignal.connect(*this, [this](TypePower, bool isActivated, bool) {
        if (isActivated) _actions.updatePlayerActivity();
    });
    _events.powerUpDeactivationSuccessSignal.connect(*this, [this](TypePower) { _actions.updatePlayerActivity(); });

    _events.inputSelectionValidationSuccessSignal.connect(*this, [this](CoreInputType inputType, bool isValidated) {
        // For a choice that is not validated only the effect is shown, and just for the line
        // power-up: highlightPowerUpAffect returns at once for the others.
        if (!isValidated) return _actions.highlightPowerUpAffect();
        switch (inputType) {
            // A validated swap needs no question to the player, so it is approved while the signal
            // of its last cell is still being raised.
            case CoreInputType::Swap: return _actions.approveInputSelection(true);
            case CoreInputType::PowerupRemoveOne:
            case CoreInputType::PowerupRemoveLine:
            case CoreInputType::PowerupSwapTwo:
                _actions.changeGameControl(GameControlType::Game);
                return _actions.highlightPowerUpAffect();
            default: return;
        }
    });
    _events.inputSelectionApprovingSuccessSignal.connect(*this, [this](const CoreInput& input, bool isApproved) {
        const auto isOn = _context.thisPlay();
        // The reset raises an event, and a listener may end the play. That is why isOn is taken
        // before it and asked after it.
        _actions.resetInputSelection();
        if (!isOn()) return;
        if (isApproved) return _actions.processInput(input);
        if (input.type != CoreInputType::Swap) _actions.deactivatePowerUp();
        if (isOn()) _actions.changeGameControl(GameControlType::Player);
    });
    _events.tutorialStepChangedSignal.connect(*this, [this](int, bool needContinueTutorial, const engine::SGTutorial&) {
        if (needContinueTutorial) _actions.startTutorialStep();
    });
}

void GameEventMediator::listenToPhases() {
    _events.fillProcessSuccessSignal.connect(*this, [this](const CoreFillPacket& packet) {
        // Without instructions there is nothing to play, yet the chain has to go on: raising the
        // handling signal leads to processMatches, as a played fill does.
        if (packet.fillInstructions)
            _actions.handleFill(packet.fillInstructions);
        else
            _events.fillHandlingSuccessSignal.dispatch();
    });
    _events.inputProcessSuccessSignal.connect(
        *this, [this](const CoreInputPacket& packet) { _actions.handleInput(packet.input, packet.inputResult); });
    _events.possibleStepsProcessSuccessSignal.connect(*this, [this](const CorePossibleStepsPacket& packet) {
        if (packet.possibleSteps.empty())
            _actions.processShuffle();
        else
            _actions.startPlayerTurn(packet.possibleSteps);
    });
    _events.shuffleProcessSuccessSignal.connect(*this, [this](const CoreShufflePacket& packet) {
        if (!packet.isPossibleShuffle) return _actions.checkGameTargetState();
        if (packet.shuffleElements)
            _actions.handleShuffle(packet.shuffleElements);
        else
            _events.shuffleHandlingSuccessSignal.dispatch();
    });
    _events.matchesProcessSuccessSignal.connect(*this,
                                                [this](const CorePackagesPacket&) { _actions.checkGameTargetState(); });
    _events.boostersProcessSuccessSignal.connect(*this, [this](const CorePackagesPacket& packet) {
        // Boosters that brought packages send the loop round again through the goal check. Only an
        // empty list lets the level move on to fireworks or its end.
        if (!packet.packages.empty()) return _actions.checkGameTargetState();
        if (_context.models.gameState.needFireworks)
            _actions.processFireworks();
        else
            _actions.finishGame();
    });
    _events.fireworksProcessSuccessSignal.connect(*this, [this](const CorePackagesPacket& packet) {
        if (packet.packages.empty())
            finishFireworks();
        else
            _actions.checkGameTargetState();
    });
    _events.placeBoostersProcessSuccessSignal.connect(*this, [this](const CorePlaceBoostersPacket& packet) {
        _actions.setPossibleSteps(packet.possibleSteps);
        if (packet.package)
            _actions.handlePlaceBoosters(packet.package);
        else
            giveControlToPlayer();
    });
}

// Moves may be left when no jewel can become a booster any more. They count as spent, so that the level ends as won.
void GameEventMediator::finishFireworks() {
    engine::CoreLoop& loop = _context.core.loop();
    if (loop.isLevelComplete() != LevelState::FIREWORK) return _actions.finishGame();
    // With 3 in currentValue this adds -3. The goal is then checked once more, and the answer
    // comes through the goal signals.
    loop.addExtraValue(-loop.target().limitation.currentValue);
    _actions.checkGameTargetState();
}

void GameEventMediator::listenToGoal() {
    _events.gameStillPlayingSignal.connect(*this, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processPossibleSteps();
        else
            _actions.handlePackages(packages);
    });
    _events.gameSuccessCompletionSignal.connect(*this, [this](const PackageList& packages) {
        if (packages.empty())
            _actions.processBoosters();
        else
            _actions.handlePackages(packages);
    });
    _events.gameFailureCompletionSignal.connect(*this, [this](const PackageList& packages, bool finish) {
        // The finish flag outweighs the packages: with two of them left and finish true, the game
        // ends without playing them.
        if (packages.empty() || finish)
            _actions.finishGame();
        else
            _actions.handlePackages(packages);
    });
}

void GameEventMediator::listenToHandling() {
    // A fill and a shuffle both change the board and may form matches, so they lead to the same
    // step.
    _events.fillHandlingSuccessSignal.connect(*this, [this] { _actions.processMatches(); });
    _events.shuffleHandlingSuccessSignal.connect(*this, [this] { _actions.processMatches(); });
    _events.packagesHandlingSuccessSignal.connect(*this, [this] { _actions.processFill(); });
    _events.placeBoostersHandlingSuccessSignal.connect(*this, [this] {
        // A booster may take the place of a jewel that the only move had needed.
        if (_context.models.handling.handlingPossibleMatches.empty())
            _actions.processShuffle();
        else
            giveControlToPlayer();  // the turn that had begun goes on
    });

    _events.inputHandlingStartedSignal.connect(*this, [this](CoreInputType inputType, bool isCorrect) {
        const auto isOn = _context.thisPlay();
        _actions.changeGameControl(GameControlType::Game);
        if (!isOn()) return;
        // A power-up is disarmed as soon as its use starts, and the player's turn is not ended for
        // it. A swap ends the turn only if it is correct.
        if (inputType != CoreInputType::Swap) return _actions.deactivatePowerUp();
        if (isCorrect) _actions.endPlayerTurn();
    });
    _events.inputHandlingSuccessSignal.connect(*this, [this](CoreInputType inputType, bool isCorrect) {
        // A wrong swap goes straight back to the player with no search for matches. For a power-up
        // isCorrect makes no difference.
        if (inputType == CoreInputType::Swap && !isCorrect)
            giveControlToPlayer();
        else
            _actions.processMatches();
    });
}

void GameEventMediator::giveControlToPlayer() {
    // The turn loop is set first: a listener told of the new control may act at once, and
    // approveInputSelection turns down an answer unless the loop awaits the player.
    _context.models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;
    _actions.changeGameControl(GameControlType::Player);
}

}  // namespace level
