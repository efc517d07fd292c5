/*
 * Turns chosen cells and power-ups into an input for the engine and plays the engine's answer. A
 * cell goes through trySelectInput, a validated choice through approveInputSelection, and the
 * result comes back to handleInput. The mediator links these steps through signals, so much can
 * happen inside one dispatch. Therefore isOn is taken before signals are raised and asked again
 * before work goes on.
 */
#include <algorithm>
#include <vector>

#include "level/flow/GameActions.h"
#include "level/tasks/SwapInputTask.h"
#include "platform/scene/Log.h"

namespace level {

using engine::PVector2;
using engine::TypeInputResult;
using engine::TypePower;

void GameActions::activatePowerUp(TypePower typePower) {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    bool isActivated = false;
    if (_models.gameState.isPlayersMove()) {
        // Only one power-up is armed at a time. Putting the old one away raises events, so the
        // play may be over afterwards.
        if (_models.powerUp.hasActivePowerUp()) deactivatePowerUp();
        if (!isOn()) return;
        isActivated = _context.core.loop().activatePowerUp(typePower) == engine::TypeActivePowerUp::ACTIVATE;
    }
    if (!isActivated) return _events.powerUpActivationSuccessSignal.dispatch(typePower, false, true);

    const bool isLine = typePower == TypePower::POWER_UP_LINE;
    const bool needValidate =
        isLine || typePower == TypePower::POWER_UP_REMOVE_ONE || typePower == TypePower::POWER_UP_SWAP;
    _models.powerUp = {typePower, needValidate};
    resetInputSelection();
    // A listener to the reset may have disarmed this power-up or armed another. Announcing it as
    // active would then contradict the model.
    if (!isOn() || _models.powerUp.activePowerUp != typePower) return;
    // The line power-up turns the framing of single cells off, because highlightPowerUpAffect
    // frames the whole affected line instead.
    if (needValidate) changeHighlight(HighlightType::Basic, !isLine);
    _events.powerUpActivationSuccessSignal.dispatch(typePower, true, needValidate);
}

void GameActions::deactivatePowerUp() {
    if (!_context.core.isLoaded()) return;
    // The model is emptied before the engine and the listeners are told, so they find no power-up
    // armed. The old type is kept for the signal.
    const TypePower armed = std::exchange(_models.powerUp, {}).activePowerUp;
    _context.core.loop().deactivePowerUp();
    const auto isOn = _context.thisPlay();
    _events.powerUpDeactivationSuccessSignal.dispatch(armed);
    if (!isOn()) return;
    resetInputSelection();
    if (isOn()) changeHighlight(HighlightType::Basic, true);
}

void GameActions::trySelectInput(PVector2 inputCoord) {
    InputSelectionModel& selection = _models.inputSelection;
    std::vector<PVector2> candidate = selection.selection;
    candidate.push_back(inputCoord);
    const bool isHighlighted = _models.highlight.highlightSelection;
    const TypeInputResult result = _context.core.loop().isValidInput(candidate);
    const bool isRefused = result == TypeInputResult::ERROR || result == TypeInputResult::INCORRECT;
    // A whole input that is refused is dropped, and the new cell begins another one. An incomplete one stays.
    if (isRefused && _context.core.loop().isValidInput(int(candidate.size()))) {
        // With A chosen and C refused as its partner, the candidate is A, C. If two cells make a
        // whole input, A is dropped and C alone stays, not validated.
        selection.selection.clear();
        if (isHighlighted)
            for (PVector2 cell : candidate) _context.presentation.setHighlight(cell, HighlightType::None);
    }
    // A lesson frames all that a power-up may be used on. From the first choice on a frame says what is chosen.
    if (isHighlighted && _models.powerUp.hasActivePowerUp() && selection.selection.empty()) _context.removeHighlight();
    selection.selection.push_back(inputCoord);
    selection.isValidated = result == TypeInputResult::CORRECT;
    if (isHighlighted) _context.addHighlight(inputCoord);
    const auto isOn = _context.thisPlay();
    // For a validated swap the mediator approves inside this dispatch. The selection may thus be
    // reset already when inputSelectionChangedSignal is raised.
    _events.inputSelectionValidationSuccessSignal.dispatch(_models.powerUp.inputType(), selection.isValidated);
    if (isOn()) _events.inputSelectionChangedSignal.dispatch();
}

void GameActions::approveInputSelection(bool isApproved) {
    // An answer may come late: to what is being done already, or to a question of an earlier play.
    const GameStateModel& state = _models.gameState;
    // A power-up has to be under the approval question, whereas a swap only has to be validated. A
    // refusal needs neither, just a turn loop that awaits the player.
    const bool isAsked = _models.powerUp.hasActivePowerUp() ? state.control == GameControlType::Approving
                                                            : _models.inputSelection.isValidated;
    if (state.turnLoop != TurnLoopType::AwaitingPlayer || (isApproved && !isAsked)) return;
    CoreInput input{{}, _models.inputSelection.selection, _models.powerUp.inputType()};
    for (PVector2 cell : input.coords) {
        const auto element = _context.core.core().getGElement(cell);
        // The ids keep the order of the coords. An empty cell gives 0 rather than being skipped,
        // so both lists stay equally long.
        input.ids.push_back(element ? element->id : 0);
    }
    if (isApproved) _models.gameState.turnLoop = TurnLoopType::Working;  // what a listener wants now comes too late
    _events.inputSelectionApprovingSuccessSignal.dispatch(input, isApproved);
}

void GameActions::resetInputSelection() {
    _models.input = {};
    _models.inputSelection = {};
    _context.removeHighlight();
    _events.inputSelectionResetSuccessSignal.dispatch();
}

void GameActions::handleInput(const CoreInput& input, TypeInputResult inputResult) {
    if (input.type != CoreInputType::Swap) {
        if (inputResult != TypeInputResult::CORRECT)
            platform::log(platform::LogLevel::Warning, "the engine has refused the use of a power-up");
        const auto isOn = _context.thisPlay();
        _events.inputHandlingStartedSignal.dispatch(input.type, true);
        // A power-up starts no swap task, so both signals follow each other directly. They carry
        // true even when the engine's refusal was logged.
        if (isOn()) _events.inputHandlingSuccessSignal.dispatch(input.type, true);
        return;
    }
    if (inputResult != TypeInputResult::CORRECT && inputResult != TypeInputResult::IDLING) {
        // Approval had set the loop to Working; without this step no further input would be
        // accepted.
        _models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;  // the turn goes on
        return;
    }
    const auto isOn = _context.thisPlay();
    const std::optional<engine::StepMatch>& hint = _models.handling.handlingHintMatch;
    if (hint &&
        std::ranges::any_of(input.coords, [&](PVector2 cell) { return std::ranges::count(hint->elements, cell) > 0; }))
        _context.animationManager.stopByLabel(EntityLabels::HintAnimation);
    if (!isOn()) return;
    const bool isCorrect = inputResult == TypeInputResult::CORRECT;
    const int label = isCorrect ? EntityLabels::CorrectSwapInputTask : EntityLabels::IdleSwapInputTask;
    _context.taskManager.start<SwapInputTask>(label, input, isCorrect);
}

void GameActions::placeBoosters(const BoostersToPlace& boostersToPlace) {
    int count = 0;
    for (const auto& [power, number] : boostersToPlace) count += number;
    if (!_models.gameState.isPlayersMove() || count == 0) return;
    const auto isOn = _context.thisPlay();
    // The loop leaves AwaitingPlayer before the control changes, so a listener cannot slip in an
    // input ahead of the boosters.
    _models.gameState.turnLoop = TurnLoopType::Working;
    changeGameControl(GameControlType::Game);
    if (isOn()) processPlaceBoosters(boostersToPlace);
}

void GameActions::highlightPowerUpAffect() {
    if (_models.powerUp.activePowerUp != TypePower::POWER_UP_LINE) return;
    const std::vector<PVector2>& selection = _models.inputSelection.selection;
    const auto affect = _context.core.loop().powerUpSelected(selection);
    if (!_models.isTutorialMode()) _context.removeHighlight();  // a lesson's cells keep theirs
    // When the engine names no affected cells, the chosen ones are framed instead.
    for (PVector2 cell : affect ? affect->positions : selection) _context.addHighlight(cell);
}

void GameActions::changeHighlight(HighlightType highlight, bool highlightSelection) {
    _models.highlight = {highlight, highlightSelection};
}

}  // namespace level
