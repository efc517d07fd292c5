#include "level/flow/GameActionMediator.h"

#include "level/flow/InputCommands.h"
#include "level/flow/SetupCommands.h"
#include "level/flow/StateCommands.h"
#include "level/flow/TurnCommands.h"
#include "level/flow/TutorialCommands.h"
#include "level/tasks/ActionPackageTask.h"
#include "level/tasks/FieldTasks.h"
#include "level/tasks/FillTask.h"
#include "level/tasks/HandlePackagesTask.h"
#include "level/tasks/HintTasks.h"
#include "level/tasks/ProcessPacketTask.h"
#include "level/tasks/ShuffleTask.h"

namespace level {

template <class Command, class... Args>
void GameActionMediator::execute(Signal<Args...>& signal) {
    _connections.push_back(signal.connect([this](Args... args) { Command(_context).execute(args...); }));
}

template <class Task, class... Args>
void GameActionMediator::start(Signal<Args...>& signal, int label) {
    _connections.push_back(signal.connect(
        [this, label](Args... args) { _context.taskManager.start(_context.taskManager.make<Task>(label, args...)); }));
}

template <class... Args, class Phase>
void GameActionMediator::process(Signal<Args...>& signal, int label, Phase phase, bool TaskConfigs::* useThread) {
    _connections.push_back(signal.connect([this, label, phase, useThread](Args... args) {
        _context.taskManager.start(
            _context.taskManager.make<ProcessPacketTask>(label, phase(args...), _context.taskConfigs.*useThread));
    }));
}

GameActionMediator::GameActionMediator(GameContext& context) : _context(context) {
    executeCommands();
    startTasks();
}

void GameActionMediator::executeCommands() {
    ActionSignalScope& actions = _context.actions;
    execute<InitializeGameCommand>(actions.initializeGameSignal);
    execute<StartGameCommand>(actions.startGameSignal);
    execute<ContinueGameCommand>(actions.continueGameSignal);
    execute<FinishGameCommand>(actions.finishGameSignal);
    execute<ResetGameCommand>(actions.resetGameSignal);
    execute<ReleaseGameCommand>(actions.releaseGameSignal);

    execute<ChangeGameStateCommand>(actions.changeGameStateSignal);
    execute<ChangeGameControlCommand>(actions.changeGameControlSignal);
    execute<CheckGameTargetStateCommand>(actions.checkGameTargetStateSignal);
    execute<UpdateTargetScoresProgressCommand>(actions.updateTargetScoresProgressSignal);
    execute<UpdateTargetFloorsProgressCommand>(actions.updateTargetFloorsProgressSignal);
    execute<UpdateTargetElementsProgressCommand>(actions.updateTargetElementsProgressSignal);

    execute<StartPlayerTurnCommand>(actions.startPlayerTurnSignal);
    execute<EndPlayerTurnCommand>(actions.endPlayerTurnSignal);
    execute<ChangePlayerMovesCommand>(actions.changePlayerMovesSignal);
    execute<AddPlayerExtraMovesCommand>(actions.addPlayerExtraMovesSignal);
    execute<ChangePlayerScoresCommand>(actions.changePlayerScoresSignal);
    execute<UpdatePlayerActivityCommand>(actions.updatePlayerActivitySignal);

    execute<StartTutorialCommand>(actions.startTutorialSignal);
    execute<StartTutorialStepCommand>(actions.startTutorialStepSignal);
    execute<EndTutorialStepCommand>(actions.endTutorialStepSignal);
    execute<ChangeTutorialStepCommand>(actions.changeTutorialStepSignal);
    execute<HighlightTutorialHintsCommand>(actions.highlightTutorialHintsSignal);
    execute<HighlightPowerUpAffectCommand>(actions.highlightPowerUpAffectSignal);
    execute<ChangeHighlightCommand>(actions.changeHighlightSignal);
    execute<PlaceBoostersCommand>(actions.placeBoostersSignal);

    execute<ActivatePowerUpCommand>(actions.activatePowerUpSignal);
    execute<DeactivatePowerUpCommand>(actions.deactivatePowerUpSignal);
    execute<TrySelectInputCommand>(actions.trySelectInputSignal);
    execute<ApproveInputSelectionCommand>(actions.approveInputSelectionSignal);
    execute<ResetInputSelectionCommand>(actions.resetInputSelectionSignal);
    execute<HandleInputCommand>(actions.handleInputSignal);
}

void GameActionMediator::startTasks() {
    ActionSignalScope& actions = _context.actions;
    start<StartGamePlayTask>(actions.startGamePlaySignal, EntityLabels::StartGamePlayTask);
    start<FillTask>(actions.handleFillSignal, EntityLabels::FillTask);
    start<ShuffleTask>(actions.handleShuffleSignal, EntityLabels::ShuffleTask);
    start<HandlePackagesTask>(actions.handlePackagesSignal, EntityLabels::HandlePackagesTask);
    start<MatchHintTask>(actions.handleMatchHintSignal, EntityLabels::MatchHintTask);
    start<TutorialHintTask>(actions.handleTutorialHintSignal, EntityLabels::TutorialHintTask);
    start<PlaceBoostersTask>(actions.handlePlaceBoostersSignal, EntityLabels::PlaceBoostersTask);

    process(actions.processFillSignal, EntityLabels::ProcessFillPacketTask, phases::fill,
            &TaskConfigs::processFillTaskUseThread);
    process(actions.processMatchesSignal, EntityLabels::ProcessMatchesPacketTask, phases::matches,
            &TaskConfigs::processMatchesTaskUseThread);
    process(actions.processBoostersSignal, EntityLabels::ProcessBoostersPacketTask, phases::boosters,
            &TaskConfigs::processBoostersTaskUseThread);
    process(actions.processFireworksSignal, EntityLabels::ProcessFireworksPacketTask, phases::fireworks,
            &TaskConfigs::processFireworksTaskUseThread);
    process(actions.processPlaceBoostersSignal, EntityLabels::ProcessPlaceBoostersPacketTask, phases::placeBoosters,
            &TaskConfigs::processPlaceBoostersTaskUseThread);
    process(actions.processInputSignal, EntityLabels::ProcessInputPacketTask, phases::input,
            &TaskConfigs::processInputTaskUseThread);
    process(actions.processPossibleStepsSignal, EntityLabels::ProcessPossibleStepsPacketTask, phases::possibleSteps,
            &TaskConfigs::processPossibleStepsTaskUseThread);
    process(actions.processShuffleSignal, EntityLabels::ProcessShufflePacketTask, phases::shuffle,
            &TaskConfigs::processShuffleTaskUseThread);
}

}  // namespace level
