/*
 * Opens and closes the player's turns, hands over control and asks the engine how the level
 * stands. A turn start makes the possible steps known, gives the player control and raises the
 * turn number; the end takes a move and clears the selection. The goal check sends one of several
 * signals, by the state and by whether it has changed. All of it works on the shared models, and
 * asks isOn after signals that may have ended the play.
 */
#include "level/flow/GameActions.h"

namespace level {

using engine::LevelState;

void GameActions::changeGameControl(GameControlType control) {
    _models.gameState.control = control;
    _events.gameControlChangedSignal.dispatch(control);
}

// Works just while the level is Started. The answer replaces the cached one at once, so a check
// made from a listener below compares with the new state.
void GameActions::checkGameTargetState() {
    if (_models.gameState.state != GameStateType::Started) return;
    const engine::Target target = _context.core.loop().target();
    const LevelState state = _context.core.loop().isLevelComplete();
    const LevelState previous = std::exchange(_models.gameCache.targetState, state);
    const bool isChanged = state != previous;
    const PackageList packages = _models.coreProcess.packages;
    const auto isOn = _context.thisPlay();

    _events.gameTargetStateCheckedSignal.dispatch(target);
    if (!isOn()) return;
    switch (state) {
        case LevelState::FIREWORK:
        case LevelState::COMPLETE: {
            if (state == LevelState::FIREWORK) _models.gameState.needFireworks = true;
            // A win first seen as COMPLETE is announced and waits for another check. If FIREWORK
            // came before it, the win is known already, and the success completion follows in the
            // same look.
            const bool isAnnounced = isChanged && previous != LevelState::FIREWORK;
            if (isAnnounced) _models.gameState.turnLoop = TurnLoopType::AwaitingTargetCheck;
            if (isChanged) _events.gameTargetCompletedSignal.dispatch(target, state);
            if (!isAnnounced && isOn()) _events.gameSuccessCompletionSignal.dispatch(packages);
            return;
        }
        case LevelState::STILL_PLAYING: return _events.gameStillPlayingSignal.dispatch(packages);
        case LevelState::FAIL:
        case LevelState::NO_MORE_MOVES:
            if (isChanged) _events.gameTargetFailedSignal.dispatch(target, state);
            if (isOn()) _events.gameFailureCompletionSignal.dispatch(packages, !isChanged);
            return;
        case LevelState::NO_STATE: return;
    }
}

// Time and flag change together: a new time beside an old flag would still tell of an inactivity.
void GameActions::updatePlayerActivity() {
    _models.playerActivity.lastActivityTime = _context.time();
    _models.playerActivity.isInactivityOccurred = false;
}

// The loop state and the steps are set before the control changes, so a listener of that signal
// already finds the turn ready.
void GameActions::startPlayerTurn(const std::vector<engine::StepMatch>& possibleSteps) {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    _models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;
    setPossibleSteps(possibleSteps);
    changeGameControl(GameControlType::Player);
    if (!isOn()) return;
    // Counted after the check, so a turn that a listener cut short gets no number.
    const int turn = ++_models.playerActivity.turnNumber;
    // A listener may start the tutorial here. Its first step follows at once.
    _events.playerTurnStartedSignal.dispatch(turn, _models.isTutorialMode());
    if (isOn() && _models.isTutorialMode()) startTutorialStep();
}

void GameActions::setPossibleSteps(const std::vector<engine::StepMatch>& possibleSteps) {
    _models.handling.handlingPossibleMatches = possibleSteps;
    _models.handling.handlingHintMatch.reset();
    // Hints are counted per turn, and both counters start again at zero.
    _models.hint.matchHintsCount = _models.hint.tutorialHintsCount = 0;
}

void GameActions::endPlayerTurn() {
    const auto isOn = _context.thisPlay();
    _context.progress.changePlayerMoves(-1, MovesChangeType::Turn);
    if (!isOn()) return;
    // Read before the step ends, as that may end the tutorial too. The last signal then still
    // tells how the turn was played.
    const bool isTutorial = _models.isTutorialMode();
    if (isTutorial) endTutorialStep();
    if (isOn()) resetInputSelection();
    if (isOn()) _events.playerTurnEndedSignal.dispatch(_models.playerActivity.turnNumber, isTutorial);
}

// The default count comes from the level's limitation, and movesCount is then ignored. The engine
// gets the moves before the progress does, so listeners of the change find both in step.
void GameActions::addPlayerExtraMoves(bool isDefaultCount, int movesCount) {
    if (!_context.core.isLoaded()) return;
    engine::CoreLoop& loop = _context.core.loop();
    const int added = isDefaultCount ? loop.target().limitation.extraValue : movesCount;
    loop.addExtraValue(added);
    _context.progress.changePlayerMoves(added, MovesChangeType::Extra);
}

}  // namespace level
