#pragma once

#include <memory>

#include "level/core/AnimationTimeline.h"
#include "level/core/TaskList.h"
#include "platform/scene/Event.h"

namespace level {

// Starts and ticks the animations of a level, after the tasks. Whoever starts one needn't hold it.
class AnimationManagerService {
public:
    explicit AnimationManagerService(GameContext& context);

    TimelinePtr timeline() const { return std::make_shared<AnimationTimeline>(_context); }
    void start(const AnimationPtr& animation) {
        if (animation) animation->start();
    }

    // None of these completes what it stops.
    void stopAll() {
        _animations.stopIf([](const TaskBase&) { return true; });
    }
    void stopByLabel(int label) {
        _animations.stopIf([&](const TaskBase& animation) { return animation.label() == label; });
    }
    void stopByTargetId(int actorId) {
        _animations.stopIf([&](const TaskBase& animation) { return animation.containsTarget(actorId); });
    }
    void stopByLabelAndTargetId(int label, int actorId) {
        _animations.stopIf(
            [&](const TaskBase& animation) { return animation.label() == label && animation.containsTarget(actorId); });
    }

    void tick() { _animations.tick(); }
    std::size_t count() const { return _animations.size(); }

private:
    GameContext& _context;
    TaskList<TaskBase> _animations;
    platform::Connection _animationStarting;
};

}  // namespace level
