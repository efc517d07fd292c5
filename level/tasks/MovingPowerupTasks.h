#pragma once

#include <vector>

#include "level/tasks/TimelineTask.h"

namespace level {

// The two power-ups that move elements instead of taking them. They are done when all have arrived.

// Every element goes round into the middle of the field and out again to its new cell.
class ShufflePowerupTask : public TimelineTask {
public:
    ShufflePowerupTask(GameContext& context, ShufflePackagePtr package)
        : TimelineTask(context), _package(std::move(package)) {}

    // Half a circle into the middle of the stage and another one out.
    static std::vector<platform::Vec2> path(platform::Vec2 from, platform::Vec2 to);

protected:
    void run() override;
    void complete() override { _context.events.packageHandlingSuccessSignal.dispatch(_package); }
    void release() override;

private:
    ShufflePackagePtr _package;
};

// Two effects take the elements up, change places and put them down.
class SwapTwoPowerupTask : public TimelineTask {
public:
    SwapTwoPowerupTask(GameContext& context, PackagePtr package)
        : TimelineTask(context), _package(std::move(package)) {}

protected:
    void run() override;
    void complete() override { _context.events.packageHandlingSuccessSignal.dispatch(_package); }

private:
    PackagePtr _package;
};

}  // namespace level
