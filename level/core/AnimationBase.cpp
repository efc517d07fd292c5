/*
 * Keeps the clock of an animation as a fraction of its duration, and sends its start and stop to
 * the animation signals instead of the general ones.
 */
#include "level/core/AnimationBase.h"

#include <algorithm>

#include "level/core/GameContext.h"

namespace level {

void AnimationBase::initialize() {
    TaskBase::initialize();
    _normalizedTime = 0;
}

void AnimationBase::tickEnter(float deltaTime) {
    TaskBase::tickEnter(deltaTime);
    // 0.1 s of a 0.5 s animation adds 0.2. A duration of 0 jumps to 1 and is never divided by.
    _normalizedTime = _duration > 0 ? std::min(_normalizedTime + deltaTime / _duration, 1.0f) : 1;
}

void AnimationBase::release() {
    _normalizedTime = _duration = 0;
    _basedOnTime = true;
    TaskBase::release();
}

void AnimationBase::announce(TaskState state) {
    switch (state) {
        case TaskState::Started: return _context.events.animationStartingSignal.dispatch(*this);
        case TaskState::Stopped: return _context.events.animationStoppingSignal.dispatch(*this);
        default: return TaskBase::announce(state);
    }
}

}  // namespace level
