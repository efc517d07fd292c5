#pragma once

#include <memory>
#include <vector>

#include "level/core/AnimationBase.h"

namespace level {

// Starts other animations and calls callbacks at set times. It ends when its time is up and all that it started has
// ended. If it is stopped earlier, its animations are stopped too, and what it has not called yet is never called.
//
// What stands at time 0 happens inside `start`, everything else up to a frame late, in the order of its time and among
// equals in the order in which it was added.
class AnimationTimeline : public AnimationBase {
public:
    using AnimationBase::AnimationBase;

    // Each gives the time at which it placed the entry. An absent animation or callback adds nothing and gives 0. The
    // length of an animation is read here, so a timeline is filled before it is put into another.
    float insert(float atTime, AnimationPtr animation);
    float insertCallback(float atTime, Callback callback);
    float append(AnimationPtr animation);
    float appendCallback(Callback callback);
    float prepend(AnimationPtr animation);
    float prependCallback(Callback callback) { return insertCallback(0, std::move(callback)); }

    float totalDuration() const override;  // with all that its animations hold
    void setTickOnStart(bool tickOnStart) override;

    void start() override;
    void stop(bool complete) override;
    void tick() override;

protected:
    bool checkCompletion() const override;
    void release() override;

private:
    struct Entry {
        float atTime;
        AnimationPtr animation;  // or a callback
        Callback callback;
    };

    std::vector<Entry> _entries;
    std::size_t _next = 0;  // of those that have not come up yet
};

using TimelinePtr = std::shared_ptr<AnimationTimeline>;

}  // namespace level
