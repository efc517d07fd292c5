/*
 * Runs the player's turns, moves, scores and activity as commands on the shared models. Starting
 * and ending a turn reach the tutorial, the control and the selection through signals of _actions.
 * Moves and scores are held at zero or above, and a change of score goes on to the score goal.
 * After a signal that may have ended the play, isOn decides whether the next step is taken.
 */
#include "level/flow/TurnCommands.h"

#include <algorithm>

namespace level {

void StartPlayerTurnCommand::execute(const std::vector<engine::StepMatch>& possibleSteps) const {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    _models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;
    // Steps and hints are renewed before the control signal, so its listeners do not meet those of
    // the last turn.
    _models.handling.handlingPossibleMatches = possibleSteps;
    _models.handling.handlingHintMatch.reset();
    _models.hint.matchHintsCount = _models.hint.tutorialHintsCount = 0;
    _actions.changeGameControlSignal.dispatch(GameControlType::Player);
    if (!isOn()) return;
    const int turn = ++_models.playerActivity.turnNumber;
    // A listener may start the tutorial here. Its first step follows at once.
    _events.playerTurnStartedSignal.dispatch(turn, _models.isTutorialMode());
    if (isOn() && _models.isTutorialMode()) _actions.startTutorialStepSignal.dispatch();
}

void EndPlayerTurnCommand::execute() const {
    const auto isOn = _context.thisPlay();
    _actions.changePlayerMovesSignal.dispatch(-1, MovesChangeType::Turn);
    if (!isOn()) return;
    // The mode is kept from before the step ends, since endTutorialStepSignal may change it.
    const bool isTutorial = _models.isTutorialMode();
    if (isTutorial) _actions.endTutorialStepSignal.dispatch();
    if (isOn()) _actions.resetInputSelectionSignal.dispatch();
    if (isOn()) _events.playerTurnEndedSignal.dispatch(_models.playerActivity.turnNumber, isTutorial);
}

void ChangePlayerMovesCommand::execute(int deltaCount, MovesChangeType changeType) const {
    int& moves = _models.gameProgress.playerMovesCount;
    // With 2 moves left a change of -5 gives 0, while the signal still carries -5.
    moves = std::max(moves + deltaCount, 0);
    _events.playerMovesCountChangedSignal.dispatch(moves, deltaCount, changeType);
}

void AddPlayerExtraMovesCommand::execute(bool isDefaultCount, int movesCount) const {
    if (!_context.core.isLoaded()) return;
    engine::CoreLoop& loop = _context.core.loop();
    // With isDefaultCount the level's own extraValue is used, whatever movesCount says.
    const int added = isDefaultCount ? loop.target().limitation.extraValue : movesCount;
    loop.addExtraValue(added);
    _actions.changePlayerMovesSignal.dispatch(added, MovesChangeType::Extra);
}

void ChangePlayerScoresCommand::execute(int deltaCount) const {
    GameProgressModel& progress = _models.gameProgress;
    const int scores = progress.playerScoresCount = std::max(progress.playerScoresCount + deltaCount, 0);
    std::vector<int> reached;
    std::vector<int>& indexes = progress.playerScoresStarsIndexes;
    // With stars at 100, 200 and 300 points, a rise from 90 to 240 reaches indexes 0 and 1. A
    // later 340 adds just 2, as the count skips known ones, and success becomes true. Stars stay
    // reached if the score falls.
    if (!progress.playerScoresStarsSuccess) {
        for (int i = 0; i < int(progress.playerScoresStars.size()); ++i)
            if (progress.playerScoresStars[std::size_t(i)].numberPoints <= scores &&
                std::ranges::count(indexes, i) == 0)
                reached.push_back(i);
        indexes.insert(indexes.end(), reached.begin(), reached.end());
        // A level without stars compares 0 with 0, so it counts as success at the first change.
        progress.playerScoresStarsSuccess = indexes.size() == progress.playerScoresStars.size();
    }
    // Nothing was sent before this point, so it is early enough to take isOn here.
    const auto isOn = _context.thisPlay();
    _events.playerScoresCountChangedSignal.dispatch(scores, !reached.empty(), reached,
                                                    progress.playerScoresStarsSuccess);
    if (isOn()) _actions.updateTargetScoresProgressSignal.dispatch(deltaCount);
}

// Clearing the flag along with the new time lets a later inactivity be noticed afresh.
void UpdatePlayerActivityCommand::execute() const {
    _models.playerActivity.lastActivityTime = _context.time();
    _models.playerActivity.isInactivityOccurred = false;
}

}  // namespace level
