#include "level/tasks/SwapInputTask.h"

#include "level/core/SortingLayers.h"

namespace level {

void SwapInputTask::run() {
    const TimelinePtr timeline = _context.animationManager.timeline();
    DisplayActor* primary = _context.presentation.element(_input.ids[0]);
    DisplayActor* secondary = _context.presentation.element(_input.ids[1]);
    if (primary && secondary) {
        // They may still be bouncing from a fall.
        for (const DisplayActor* view : {primary, secondary}) {
            _context.animationManager.stopByLabelAndTargetId(EntityLabels::FallingBounceAnimation, view->id());
            if (!isActive()) return;
        }
        const engine::PVector2 here = _input.coords[0], there = _input.coords[1];
        const AnimationPtr outward = move(*primary, there, SwapMovePriority::Primary);
        timeline->insert(0, outward);
        timeline->insert(0, move(*secondary, here, SwapMovePriority::Secondary));
        if (!_isCorrect) {
            const float back = outward->duration();
            timeline->insert(back, move(*primary, here, SwapMovePriority::Secondary));
            timeline->insert(back, move(*secondary, there, SwapMovePriority::Primary));
        }
    }
    play(timeline);
    if (isActive()) _context.events.inputHandlingStartedSignal.dispatch(CoreInputType::Swap, _isCorrect);
}

AnimationPtr SwapInputTask::move(DisplayActor& view, engine::PVector2 to, SwapMovePriority priority) const {
    const AnimationPtr animation =
        _context.presentation.correctSwapMoveAnimation(view, priority, _context.models.field.grid.position(to));
    const float depth = (_isCorrect ? SortingLayers::correctSwapAnimation : SortingLayers::idleSwapAnimation) +
                        (priority == SwapMovePriority::Primary ? -0.1f : 0.1f);
    animation->setOnStart([view = ActorHandle(view), depth] { setDepth(view.get(), depth); });
    return animation;
}

void SwapInputTask::complete() { _context.events.inputHandlingSuccessSignal.dispatch(CoreInputType::Swap, _isCorrect); }

void SwapInputTask::release() {
    for (int id : _input.ids) setDepth(_context.presentation.element(id), SortingLayers::defaultLayer);
    TimelineTask::release();
}

}  // namespace level
