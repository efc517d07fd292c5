#include "level/flow/InputManagerService.h"

#include <cmath>

namespace level {

using engine::PVector2;
using platform::Vec2;

void InputManagerService::touchStart(Vec2 position) {
    if (!isSubscribed()) return;
    // A finger that a second one joins never lifts. What it aimed a power-up at is let go now.
    if (_models.inputSelection.isValidated) lift(false);
    const auto cell = hitTest(position);
    InputModel& input = _models.input;
    input.startPosition = input.currentPosition = position;
    input.startCell = input.currentCell = cell;
    choose(GestureInputType::PressDown, cell);
}

void InputManagerService::touchUp(Vec2 position) {
    if (!isSubscribed()) return;
    _models.input.currentPosition = {};
    _models.input.currentCell.reset();
    lift(hitTest(position).has_value());
}

void InputManagerService::swipeStart() {
    if (!isSubscribed()) return;
    _models.input.isSwipe = true;
    _models.input.swipeDirection = {};
}

void InputManagerService::swipe(Vec2 position) {
    InputModel& input = _models.input;
    if (!isSubscribed() || !input.isSwipe || !input.startCell) return;
    input.swipeDirection = position - input.startPosition;
    input.currentPosition = position;
    if (input.swipeDirection.length() < swipeDistance) return;
    // Fingers stray. One that came down near a cell's side would else soon be over the cell beside its way.
    const auto [x, y] = input.swipeDirection;
    const Vec2 alongSwipe = std::abs(x) < std::abs(y) ? Vec2(0, y) : Vec2(x, 0);
    input.currentCell = hitTest(input.startPosition + alongSwipe);
    choose(GestureInputType::Swipe, input.currentCell);
}

void InputManagerService::swipeEnd() { _models.input.isSwipe = false; }

// While the application decides about a power-up, touches reach nobody.
bool InputManagerService::isSubscribed() const {
    const GameStateModel& state = _models.gameState;
    return state.state != GameStateType::None && state.control != GameControlType::Approving;
}

std::optional<PVector2> InputManagerService::hitTest(Vec2 position) const {
    const auto cell = _models.field.grid.coordsByPosition(position);
    return cell && _models.field.tile(*cell) ? cell : std::nullopt;
}

void InputManagerService::choose(GestureInputType gesture, std::optional<PVector2> cell) {
    if (!cell || !_models.gameState.isPlayersMove()) return;
    const bool isSwipe = gesture == GestureInputType::Swipe;
    switch (_models.powerUp.inputType()) {
        case CoreInputType::Swap:
            if (!isSwipe) tryInput(*cell);
            if (isSwipe && !_models.inputSelection.selection.empty()) tryInputByDirection(*cell);
            break;
        case CoreInputType::PowerupRemoveOne:
        case CoreInputType::PowerupSwapTwo:
            if (!isSwipe) tryInput(*cell);
            break;
        case CoreInputType::PowerupRemoveLine:
            // Any two cells make a line, so a cell that is left over from an earlier press would bend it.
            if (!isSwipe) _models.inputSelection = {};
            tryInput(*cell);
            break;
        default: break;
    }
}

void InputManagerService::tryInput(PVector2 cell) {
    if (!_models.inputSelection.isSelected(cell) && _context.core.loop().isInputable(cell))
        _actions.trySelectInput(cell);
}

// The neighbour in the direction of the swipe, as long as the finger is over one of the two.
void InputManagerService::tryInputByDirection(PVector2 cell) {
    const PVector2 last = _models.inputSelection.selection.back();
    const GridDirection direction = directionOf(_models.input.swipeDirection, true);
    const auto neighbour = _context.core.core().getGElementByDirection(last, engineDirection(direction));
    if (!neighbour || !neighbour->position || (cell != last && cell != *neighbour->position)) return;
    if (_context.core.loop().isInputable(*neighbour->position)) _actions.trySelectInput(*neighbour->position);
}

// With a power-up in hand this asks for its use, or beside the field takes the choice back. A lesson leaves no other
// choice, so there it counts wherever the finger lifts: a long swipe often ends beside the field.
void InputManagerService::lift(bool isOverField) {
    const GameStateModel& state = _models.gameState;
    if (state.control == GameControlType::Approving || state.turnLoop != TurnLoopType::AwaitingPlayer ||
        !_models.powerUp.hasActivePowerUp())
        return;
    const auto isOn = _context.thisPlay();
    const bool isValidated = _models.inputSelection.isValidated;
    if (isOverField || (_models.isTutorialMode() && isValidated)) {
        if (_models.powerUp.needValidateInput && !isValidated) return;
        _actions.changeGameControl(GameControlType::Approving);
        if (isOn()) _context.events.inputApprovingAwaitingSignal.dispatch(_models.powerUp.inputType());
    } else if (!_models.isTutorialMode()) {
        _actions.changeGameControl(GameControlType::Player);
        if (isOn()) _actions.resetInputSelection();
    }
}

}  // namespace level
