#include "level/tasks/TrajectoryMovement.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "level/core/AnimationConfigs.h"
#include "level/core/SortingLayers.h"

namespace level {

using engine::Traffic;
using platform::Vec2;

TrajectoryMovement::TrajectoryMovement(GameContext& context, const engine::TrafficInstruction& instruction)
    : _context(context), _instruction(instruction), _speed(AnimationConfigs::fillStartSpeed) {
    const engine::GElement& element = instruction.element;
    Presentation& presentation = context.presentation;
    DisplayActor* view =
        element.isCreate ? presentation.createElement(element, true) : presentation.element(element.id);
    _own.view = view;
    if (view) {
        view->object().setPosition(context.models.field.grid.position(*element.position));
        setDepth(view, SortingLayers::fillAnimation);
        view->object().setActive(!element.isCreate);
    }
    if (std::ranges::any_of(instruction.instruction, &Traffic::isPortalTraffic)) {
        _clone.view = presentation.createElement(element, false);
        setDepth(_clone.view.get(), SortingLayers::fillAnimation);
        if (_clone.view) _clone.view.get()->object().setActive(false);
    }
}

void TrajectoryMovement::tryMoveNext() {
    if (++_step == _instruction.instruction.size()) return removeClone();
    const int offset = _instruction.instruction[_step].offset;
    _isWaiting = offset > 0;
    _waitEnd = _context.time() + offset * AnimationConfigs::fillWaypointWaitTime;
    if (!_isWaiting) moveStart();
}

void TrajectoryMovement::moveStart() {
    const RectGrid& grid = _context.models.field.grid;
    const Traffic& step = _instruction.instruction[_step];
    const DisplayActor* view = _own.view.get();
    Vec2 from = view ? view->object().position().flat() : Vec2();
    if (step.isPortalTraffic) {
        // One cell into the entry, and from one cell before the exit.
        auto beyond = [&](int tile, const std::optional<engine::GTileLink>& link) {
            const engine::PVector2 cell{tile / grid.colsCount(), tile % grid.colsCount()};
            return grid.position(cell, 1, gridDirection(link ? link->direction : engine::Direction::DIR_NON));
        };
        moveStart(_clone, from, beyond(step.fromTile, step.portalInputLink), true);
        from = beyond(step.toTile, step.portalOutputLink);
    }
    moveStart(_own, from, grid.position(step.position), step.isInputTraffic || step.isPortalTraffic);
}

void TrajectoryMovement::moveStart(Mover& mover, Vec2 from, Vec2 to, bool isMasked) {
    mover.target = to;
    mover.isMoving = true;
    DisplayActor* view = mover.view.get();
    if (!view) return;
    view->object().setPosition(from);
    view->object().setActive(true);
    view->setMask(isMasked);
}

void TrajectoryMovement::update() {
    if (_isWaiting && _context.time() > _waitEnd) {
        _isWaiting = false;
        moveStart();
    }
    if (!_isWaiting)
        _speed = std::min(_speed + _context.deltaTime() * 60 * AnimationConfigs::fillSpeedAcceleration,
                          AnimationConfigs::fillMaxSpeed);
    if (moveFinished(_clone))
        if (DisplayActor* view = _clone.view.get()) view->object().setActive(false);
    if (moveFinished(_own)) tryMoveNext();
}

// One frame's way towards the target. What is left of the frame on arrival is lost.
bool TrajectoryMovement::moveFinished(Mover& mover) const {
    if (!mover.isMoving) return false;
    if (DisplayActor* view = mover.view.get()) {
        const Vec2 position = view->object().position().flat();
        const Vec2 way = mover.target - position;
        const float length = way.length(), step = _speed * _context.deltaTime();
        if (length > step + 0.01f) {
            view->object().setPosition(position + way * (step / length));
            return false;
        }
        view->object().setPosition(mover.target);
        view->setMask(false);
    }
    mover.isMoving = false;
    return true;
}

int TrajectoryMovement::directLength() const {
    const std::vector<Traffic>& steps = _instruction.instruction;
    const auto last = std::find_if(steps.rbegin(), steps.rend(), [](const Traffic& step) {
        return gridDirection(step.direction) != GridDirection::Down;
    });
    return int(last - steps.rbegin());
}

void TrajectoryMovement::removeClone() {
    if (DisplayActor* clone = _clone.view.get()) _context.presentation.remove(*clone);
}

void TrajectoryMovement::release() {
    removeClone();
    if (DisplayActor* view = _own.view.get()) {
        view->setMask(false);
        setDepth(view, SortingLayers::defaultLayer);
    }
}

}  // namespace level
