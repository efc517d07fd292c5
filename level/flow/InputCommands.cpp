/*
 * Takes a gesture from the field to an input of the engine, one command for each step.
 * FilterInputCommand decides whether a gesture chooses a cell or ends the choice, and the later
 * commands validate, approve, reset and play it. They call each other through the signals of the
 * actions and report through the events. The selection, the armed power-up and the turn loop in
 * the models are their common state, and listeners may change it during a dispatch.
 */
#include "level/flow/InputCommands.h"

#include <algorithm>
#include <vector>

#include "level/tasks/SwapInputTask.h"
#include "platform/scene/Log.h"

namespace level {

using engine::PVector2;
using engine::TypeInputResult;
using engine::TypePower;

// The area and shuffle power-ups have an input type of their own, but filterInput chooses no cells
// for them. A power that is not listed gives None.
CoreInputType coreInputType(const PowerUpModel& powerUp) {
    switch (powerUp.activePowerUp) {
        case TypePower::NO_POWER: return CoreInputType::Swap;
        case TypePower::POWER_UP_REMOVE_ONE: return CoreInputType::PowerupRemoveOne;
        case TypePower::POWER_UP_LINE: return CoreInputType::PowerupRemoveLine;
        case TypePower::POWER_UP_AREA_3: return CoreInputType::PowerupRemove3Group3x3;
        case TypePower::POWER_UP_SHUFFLE: return CoreInputType::PowerupShuffle;
        case TypePower::POWER_UP_SWAP: return CoreInputType::PowerupSwapTwo;
        default: return CoreInputType::None;
    }
}

void FilterInputCommand::execute(GestureInputType gesture, std::optional<PVector2> cell) const {
    // Lifting the finger is handled even beside the field and outside the player's move, because
    // filterInputEnd has conditions of its own.
    if (gesture == GestureInputType::PressUp) return filterInputEnd(cell.has_value());
    if (cell && _models.gameState.isPlayersMove()) filterInput(gesture, *cell);
}

void FilterInputCommand::filterInput(GestureInputType gesture, PVector2 cell) const {
    const bool isSelected = !_models.inputSelection.selection.empty();
    const bool isSwipe = gesture == GestureInputType::Swipe;
    switch (coreInputType(_models.powerUp)) {
        case CoreInputType::Swap:
            if (!isSwipe) tryInput(cell);
            // A swipe only completes a swap: without a first cell there is nothing to swap with,
            // and the gesture is ignored.
            if (isSwipe && isSelected) tryInputByDirection(cell);
            break;
        case CoreInputType::PowerupRemoveOne:
        case CoreInputType::PowerupSwapTwo:
            if (!isSwipe) tryInput(cell);
            break;
        case CoreInputType::PowerupRemoveLine:
            // The first cell of a line may come from a press or a swipe, the following ones only
            // from a swipe. A second press therefore adds nothing.
            if (isSwipe || !isSelected) tryInput(cell);
            break;
        default: break;
    }
}

void FilterInputCommand::tryInput(PVector2 cell) const {
    // A finger resting on a chosen cell reports it again; this check keeps it from entering the
    // selection twice.
    if (!_models.inputSelection.isSelected(cell) && _context.core.loop().isInputable(cell))
        _actions.trySelectInputSignal.dispatch(cell);
}

// The neighbour in the direction of the swipe, as long as the finger is over one of the two.
void FilterInputCommand::tryInputByDirection(PVector2 cell) const {
    // back() needs a selection that is not empty, which filterInput makes sure of through
    // isSelected.
    const PVector2 last = _models.inputSelection.selection.back();
    const GridDirection direction = directionOf(_models.input.swipeDirection, true);
    const auto neighbour = _context.core.core().getGElementByDirection(last, engineDirection(direction));
    // With (2,3) chosen and (3,3) next to it in the swipe direction, a finger over either cell
    // picks (3,3). Over (4,3) nothing is picked.
    if (!neighbour || !neighbour->position || (cell != last && cell != *neighbour->position)) return;
    if (_context.core.loop().isInputable(*neighbour->position))
        _actions.trySelectInputSignal.dispatch(*neighbour->position);
}

// The finger is lifted: with a power-up in hand this asks for its use, or beside the field takes the choice back.
void FilterInputCommand::filterInputEnd(bool isOverField) const {
    const GameStateModel& state = _models.gameState;
    // Under Approving the question is already open, so lifting the finger again does not ask
    // twice.
    if (state.control == GameControlType::Approving || state.turnLoop != TurnLoopType::AwaitingPlayer ||
        !_models.powerUp.hasActivePowerUp())
        return;
    const auto isOn = _context.thisPlay();
    if (isOverField) {
        // A power-up that needs no validation may be put to the question with no cell chosen.
        if (_models.powerUp.needValidateInput && !_models.inputSelection.isValidated) return;
        // The control changes before the question is raised, because a listener may answer at once
        // and an approval counts only under Approving.
        _actions.changeGameControlSignal.dispatch(GameControlType::Approving);
        if (isOn()) _events.inputApprovingAwaitingSignal.dispatch(coreInputType(_models.powerUp));
    } else if (!_models.isTutorialMode()) {
        // Only the cells are given up here; the power-up stays armed for another try. In a
        // tutorial the choice is kept.
        _actions.changeGameControlSignal.dispatch(GameControlType::Player);
        if (isOn()) _actions.resetInputSelectionSignal.dispatch();
    }
}

void TrySelectInputCommand::execute(PVector2 inputCoord) const {
    InputSelectionModel& selection = _models.inputSelection;
    std::vector<PVector2> candidate = selection.selection;
    candidate.push_back(inputCoord);
    const bool isHighlighted = _models.highlight.highlightSelection;
    const TypeInputResult result = _context.core.loop().isValidInput(candidate);
    const bool isRefused = result == TypeInputResult::ERROR || result == TypeInputResult::INCORRECT;
    // A whole input that is refused is dropped, and the new cell begins another one. An incomplete one stays.
    if (isRefused && _context.core.loop().isValidInput(int(candidate.size()))) {
        // If a pair is a whole input and the second cell is refused, the selection goes from one
        // cell to the new one, never to two.
        selection.selection.clear();
        if (isHighlighted)
            for (PVector2 cell : candidate) _context.presentation.setHighlight(cell, HighlightType::None);
    }
    selection.selection.push_back(inputCoord);
    // The result belongs to the full candidate. After a refusal it is false, so a restarted choice
    // cannot be approved as a swap.
    selection.isValidated = result == TypeInputResult::CORRECT;
    if (isHighlighted) _context.addHighlight(inputCoord);
    const auto isOn = _context.thisPlay();
    _events.inputSelectionValidationSuccessSignal.dispatch(coreInputType(_models.powerUp), selection.isValidated);
    if (isOn()) _events.inputSelectionChangedSignal.dispatch();
}

void ApproveInputSelectionCommand::execute(bool isApproved) const {
    // An answer may come late: to what is being done already, or to a question of an earlier play.
    const GameStateModel& state = _models.gameState;
    const bool isAsked = _models.powerUp.hasActivePowerUp() ? state.control == GameControlType::Approving
                                                            : _models.inputSelection.isValidated;
    // A refusal passes without an open question, but an approval does not. Neither passes once the
    // loop has left AwaitingPlayer.
    if (state.turnLoop != TurnLoopType::AwaitingPlayer || (isApproved && !isAsked)) return;
    CoreInput input{{}, _models.inputSelection.selection, coreInputType(_models.powerUp)};
    for (PVector2 cell : input.coords) {
        const auto element = _context.core.core().getGElement(cell);
        // An id of 0 marks a cell without an element and keeps ids and coords in step.
        input.ids.push_back(element ? element->id : 0);
    }
    if (isApproved) _models.gameState.turnLoop = TurnLoopType::Working;  // what a listener wants now comes too late
    _events.inputSelectionApprovingSuccessSignal.dispatch(input, isApproved);
}

void ResetInputSelectionCommand::execute() const {
    // The gesture data goes together with the cells, so an old swipe direction cannot act on the
    // next choice.
    _models.input = {};
    _models.inputSelection = {};
    _context.removeHighlight();
    _events.inputSelectionResetSuccessSignal.dispatch();
}

void HandleInputCommand::execute(const CoreInput& input, TypeInputResult inputResult) const {
    if (input.type != CoreInputType::Swap) {
        if (inputResult != TypeInputResult::CORRECT)
            platform::log(platform::LogLevel::Warning, "the engine has refused the use of a power-up");
        const auto isOn = _context.thisPlay();
        _events.inputHandlingStartedSignal.dispatch(input.type, true);
        if (isOn()) _events.inputHandlingSuccessSignal.dispatch(input.type, true);
        return;
    }
    // IDLING is let through because it has a swap task of its own; other results but CORRECT play
    // nothing and reopen the turn.
    if (inputResult != TypeInputResult::CORRECT && inputResult != TypeInputResult::IDLING) {
        _models.gameState.turnLoop = TurnLoopType::AwaitingPlayer;  // the turn goes on
        return;
    }
    const auto isOn = _context.thisPlay();
    const std::optional<engine::StepMatch>& hint = _models.handling.handlingHintMatch;
    if (hint &&
        std::ranges::any_of(input.coords, [&](PVector2 cell) { return std::ranges::count(hint->elements, cell) > 0; }))
        _context.animationManager.stopByLabel(EntityLabels::HintAnimation);
    // Stopping the hint may set off other code, so the play is checked before a task is started in
    // it.
    if (!isOn()) return;
    const bool isCorrect = inputResult == TypeInputResult::CORRECT;
    const int label = isCorrect ? EntityLabels::CorrectSwapInputTask : EntityLabels::IdleSwapInputTask;
    _context.taskManager.start(_context.taskManager.make<SwapInputTask>(label, input, isCorrect));
}

void ActivatePowerUpCommand::execute(TypePower typePower) const {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    bool isActivated = false;
    if (_models.gameState.isPlayersMove()) {
        // The armed power-up is put away before the engine is asked for the new one.
        if (_models.powerUp.hasActivePowerUp()) _actions.deactivatePowerUpSignal.dispatch();
        if (!isOn()) return;
        isActivated = _context.core.loop().activatePowerUp(typePower) == engine::TypeActivePowerUp::ACTIVATE;
    }
    if (!isActivated) return _events.powerUpActivationSuccessSignal.dispatch(typePower, false, true);

    const bool isLine = typePower == TypePower::POWER_UP_LINE;
    const bool needValidate =
        isLine || typePower == TypePower::POWER_UP_REMOVE_ONE || typePower == TypePower::POWER_UP_SWAP;
    _models.powerUp = {typePower, needValidate};
    _actions.resetInputSelectionSignal.dispatch();
    // The reset has let listeners run, and the armed type may differ by now. In that case nothing
    // is announced for this one.
    if (!isOn() || _models.powerUp.activePowerUp != typePower) return;
    if (needValidate) _actions.changeHighlightSignal.dispatch(HighlightType::Basic, !isLine);
    _events.powerUpActivationSuccessSignal.dispatch(typePower, true, needValidate);
}

void DeactivatePowerUpCommand::execute() const {
    if (!_context.core.isLoaded()) return;
    // exchange empties the model and returns the old type in one step, so listeners find nothing
    // armed but still learn what was.
    const TypePower armed = std::exchange(_models.powerUp, {}).activePowerUp;
    _context.core.loop().deactivePowerUp();
    const auto isOn = _context.thisPlay();
    _events.powerUpDeactivationSuccessSignal.dispatch(armed);
    if (!isOn()) return;
    _actions.resetInputSelectionSignal.dispatch();
    if (isOn()) _actions.changeHighlightSignal.dispatch(HighlightType::Basic, true);
}

}  // namespace level
