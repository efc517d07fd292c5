#pragma once

#include <vector>

#include "level/core/GameContext.h"

namespace level {

// All that is done in a level, one operation for each action. The proxy owns it. Main thread only.
//
// An action does its work before it returns, or starts a task for what takes time, and raises the events for it. It
// does nothing in a state in which it makes no sense. Points, moves and goals are counted by `GameContext::progress`.
class GameActions {
public:
    explicit GameActions(GameContext& context) : _context(context), _models(context.models), _events(context.events) {}

    // A level from its loading to its release (SetupActions.cpp). It may be started again and again in between.
    void initializeGame(const InitializeGameVO& payload);
    void startGame(float delay);
    void startGamePlay(bool isContinue, float delay);  // sets the turn loop going
    void continueGame(float delay);                    // a play that was lost, after the player got more moves
    void releaseGame();
    void finishGame();
    void resetGame();
    void changeGameState(GameStateType state);

    // Whose turn it is, and whether there is another one (TurnActions.cpp).
    void changeGameControl(GameControlType control);
    // Looks whether the level is won, lost or still played, and says so.
    //
    // A victory is only announced at first, and the turn loop waits: the application shows it and then asks again, and
    // what is left of the level is played out. A failure waits for nobody, and ends the level at the second look.
    void checkGameTargetState();
    void updatePlayerActivity();
    void startPlayerTurn(const std::vector<engine::StepMatch>& possibleSteps);
    void setPossibleSteps(const std::vector<engine::StepMatch>& possibleSteps);  // from which the hints are taken
    void endPlayerTurn();
    void addPlayerExtraMoves(bool isDefaultCount, int movesCount);

    // From chosen cells to an input of the engine (InputActions.cpp). A swap goes there at once. For a power-up the
    // application is asked first, and answers with an approval.
    void activatePowerUp(engine::TypePower typePower);
    void deactivatePowerUp();
    void trySelectInput(engine::PVector2 inputCoord);
    void approveInputSelection(bool isApproved);
    void resetInputSelection();
    void handleInput(const CoreInput& input, engine::TypeInputResult inputResult);  // what the engine said to it
    void placeBoosters(const BoostersToPlace& boostersToPlace);
    void highlightPowerUpAffect();  // what the line power-up would clear, or the cell where its line begins
    void changeHighlight(HighlightType highlight, bool highlightSelection);

    // Each has the engine do one phase (PhaseActions.cpp). Its event comes in this frame or a later one.
    void processFill();
    void processMatches();
    void processBoosters();
    void processFireworks();
    void processPlaceBoosters(const BoostersToPlace& boostersToPlace);
    void processInput(const CoreInput& input);
    void processPossibleSteps();
    void processShuffle();

    // Each shows what a phase did, and raises its event when that has been seen.
    void handleFill(const FillInstructions& fillInstructions);
    void handleShuffle(const ShuffleElements& elements);
    void handlePlaceBoosters(const PackagePtr& package);
    void handlePackages(const PackageList& packages);

    // The steps of a level's tutorial (TutorialActions.cpp).
    void startTutorial(int step);  // from this one on, at most once in a play
    void startTutorialStep();
    void endTutorialStep();
    void changeTutorialStep();  // goes on to the next one without a turn
    void highlightTutorialHints();

private:
    void process(int label, CoreProviderService::Phase phase, bool useThread);

    GameContext& _context;
    ModelScope& _models;
    EventSignalScope& _events;
};

}  // namespace level
