#include "level/tasks/FillTask.h"

#include <algorithm>

#include "level/core/AnimationConfigs.h"

namespace level {

void FillTask::run() {
    _movements.reserve(_fillInstructions->size());
    for (const engine::TrafficInstruction& instruction : *_fillInstructions) {
        // It may still be bouncing from the fill before.
        if (const DisplayActor* view = _context.presentation.element(instruction.element.id))
            _context.animationManager.stopByLabelAndTargetId(EntityLabels::FallingBounceAnimation, view->id());
        if (!isActive()) return;
        _movements.emplace_back(_context, instruction);
    }
    *_falling = int(_movements.size());
    for (TrajectoryMovement& movement : _movements) movement.start();
}

void FillTask::tickEnter(float deltaTime) {
    // By index: whoever hears of a bounce may end the level, and this task with it.
    for (std::size_t i = 0; i < _movements.size(); ++i) {
        TrajectoryMovement& movement = _movements[i];
        if (movement.isCompleted()) continue;
        movement.update();
        if (movement.isCompleted()) landed(movement);
    }
    GameTask::tickEnter(deltaTime);
}

// A straight fall ends with a bounce, the higher the longer it was. What slid to its place stands still at once.
void FillTask::landed(TrajectoryMovement& movement) {
    using namespace AnimationConfigs;
    const int length = movement.directLength();
    DisplayActor* view = movement.elementView();
    if (length < 1 || !view) {
        --*_falling;
        return;
    }
    const float height =
        std::min(fallingBounceMinHeight + float(length) * fallingBounceHeightFactor, fallingBounceMaxHeight);
    const TimelinePtr bounce = _context.presentation.fallingBounceAnimation(*view, height);
    bounce->insertCallback(fallingBounceExitTime, [falling = _falling] { --*falling; });
    _context.animationManager.start(bounce);
}

void FillTask::release() {
    for (TrajectoryMovement& movement : _movements) movement.release();
    _movements.clear();
    _fillInstructions = nullptr;
    GameTask::release();
}

}  // namespace level
