#include "level/flow/InputManagerService.h"

#include "level/flow/InputCommands.h"

namespace level {

using platform::Vec2;

// While the application decides about a power-up, touches reach nobody.
bool InputManagerService::isSubscribed() const {
    const GameStateModel& state = _context.models.gameState;
    return state.state != GameStateType::None && state.control != GameControlType::Approving;
}

std::optional<engine::PVector2> InputManagerService::hitTest(Vec2 position) const {
    const auto cell = _context.models.field.grid.coordsByPosition(position);
    return cell && _context.models.field.tile(*cell) ? cell : std::nullopt;
}

void InputManagerService::touchStart(Vec2 position) {
    if (!isSubscribed()) return;
    const FilterInputCommand filter(_context);
    // A finger that a second one joins never lifts. What it aimed a power-up at is let go now.
    if (_context.models.inputSelection.isValidated) filter.execute(GestureInputType::PressUp, {});
    const auto cell = hitTest(position);
    InputModel& input = _context.models.input;
    input.startPosition = input.currentPosition = position;
    input.startCell = input.currentCell = cell;
    filter.execute(GestureInputType::PressDown, cell);
}

void InputManagerService::touchUp(Vec2 position) {
    if (!isSubscribed()) return;
    _context.models.input.currentPosition = {};
    _context.models.input.currentCell.reset();
    FilterInputCommand(_context).execute(GestureInputType::PressUp, hitTest(position));
}

void InputManagerService::swipeStart() {
    if (!isSubscribed()) return;
    _context.models.input.isSwipe = true;
    _context.models.input.swipeDirection = {};
}

void InputManagerService::swipe(Vec2 position) {
    InputModel& input = _context.models.input;
    if (!isSubscribed() || !input.isSwipe || !input.startCell) return;
    input.swipeDirection = position - input.startPosition;
    input.currentPosition = position;
    if (input.swipeDirection.length() < swipeDistance) return;
    input.currentCell = hitTest(position);
    FilterInputCommand(_context).execute(GestureInputType::Swipe, input.currentCell);
}

void InputManagerService::swipeEnd() { _context.models.input.isSwipe = false; }

}  // namespace level
