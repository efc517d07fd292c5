/*
 * Places an actor switched off, shows it when the effect runs, and hides it at the end. In between
 * it can follow a target from frame to frame. Both are held by handles, so an actor that has gone
 * back to its pool is passed over.
 */
#include "level/core/EffectAnimation.h"

#include "level/core/GameContext.h"

namespace level {

using platform::Vec3;

void EffectAnimation::setup(DisplayActor* effectActor, Vec3 position) {
    _effectActor = effectActor;
    if (!effectActor) return;
    effectActor->object().setPosition(position);
    effectActor->object().setActive(false);
}

void EffectAnimation::setFollowTarget(DisplayActor* target, FollowType followType) {
    _followTarget = target;
    _followType = followType;
}

bool EffectAnimation::containsTarget(int actorId) const {
    const DisplayActor* actor = effectActor();
    return actor && actor->id() == actorId;
}

void EffectAnimation::run() {
    DisplayActor* actor = effectActor();
    if (!actor) return;
    actor->object().setActive(true);
    if (_playOnRun) actor->play();
}

void EffectAnimation::tickEnter(float deltaTime) {
    DisplayActor* actor = effectActor();
    if (const DisplayActor* target = _followTarget.get(); target && actor && _followType != FollowType::None) {
        const Vec3 to = target->object().worldPosition();
        const Vec3 from = actor->object().worldPosition();
        // With the target at (3, 4, 5) and the effect at (0, 1, 2), X gives (3, 1, 2), XY (3, 4,
        // 2) and XYZ (3, 4, 5).
        actor->object().setWorldPosition(
            {to.x, _followType == FollowType::X ? from.y : to.y, _followType == FollowType::XYZ ? to.z : from.z});
    }
    AnimationBase::tickEnter(deltaTime);
}

void EffectAnimation::release() {
    // Without the handle's check, this could switch off an object that already shows something
    // else.
    if (DisplayActor* actor = effectActor()) {
        actor->stop();
        actor->object().setActive(false);
        if (_removeOnRelease) _context.presentation.remove(*actor);
    }
    _effectActor = _followTarget = {};
    _followType = FollowType::None;
    _removeOnRelease = _playOnRun = false;
    AnimationBase::release();
}

}  // namespace level
