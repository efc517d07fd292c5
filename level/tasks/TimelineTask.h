#pragma once

#include "level/core/GameContext.h"

namespace level {

// A step that lasts as long as its timeline: it is done when the timeline is, and stops with it.
class TimelineTask : public GameTask {
public:
    using GameTask::GameTask;

protected:
    void play(const TimelinePtr& timeline) {
        _timeline = timeline;
        _context.animationManager.start(timeline);
    }

    void tickEnter(float deltaTime) override {
        GameTask::tickEnter(deltaTime);
        if (_timeline && _timeline->state() == TaskState::Stopped) stop(false);
    }
    bool checkCompletion() const override { return !_timeline || _timeline->state() == TaskState::Completed; }
    void release() override {
        _timeline = nullptr;
        GameTask::release();
    }

private:
    TimelinePtr _timeline;
};

}  // namespace level
