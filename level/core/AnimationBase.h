#pragma once

#include <memory>

#include "level/core/TaskBase.h"

namespace level {

// A visible change on the field that takes time. It ends by its own clock. Animations are made for one use; the
// AnimationManagerService, which starts them, ticks them until they end. What moves an actor overrides:
//
//     run()          the actor is about to move
//     tickEnter(dt)  every frame; on its base first, then normalizedTime() says how far it is
//     release()      the end, also of one that never ran: leave the actor where it belongs, then call the base
class AnimationBase : public TaskBase {
public:
    using TaskBase::TaskBase;

    float normalizedTime() const { return _normalizedTime; }  // from 0 to 1
    float duration() const { return _duration; }
    void setDuration(float seconds) { _duration = seconds; }
    virtual float totalDuration() const { return delay() + _duration; }

    // Otherwise it ends when its condition is met.
    bool isBasedOnTime() const { return _basedOnTime; }
    void setBasedOnTime(bool basedOnTime) { _basedOnTime = basedOnTime; }

protected:
    void initialize() override;
    void tickEnter(float deltaTime) override;
    void release() override;
    bool checkCompletion() const override { return _basedOnTime ? _normalizedTime >= 1 : _conditionComplete; }
    void announce(TaskState state) override;

private:
    float _normalizedTime = 0;
    float _duration = 0;
    bool _basedOnTime = true;
};

using AnimationPtr = std::shared_ptr<AnimationBase>;

}  // namespace level
