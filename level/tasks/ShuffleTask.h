#pragma once

#include <vector>

#include "level/tasks/TimelineTask.h"

namespace level {

// Shows how the field is shuffled when no move is left: all elements spiral around the middle to their new cells, the
// inner ones first.
class ShuffleTask : public TimelineTask {
public:
    ShuffleTask(GameContext& context, ShuffleElements elements)
        : TimelineTask(context), _elements(std::move(elements)) {}

    static std::vector<platform::Vec2> spiral(platform::Vec2 from, platform::Vec2 to);

protected:
    void run() override;
    void complete() override { _context.events.shuffleHandlingSuccessSignal.dispatch(); }
    void release() override;

private:
    ShuffleElements _elements;
};

}  // namespace level
