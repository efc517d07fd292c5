#pragma once

#include "level/tasks/TimelineTask.h"

namespace level {

// Shows a swap: there, or, when it made nothing, there and back. The element that is chosen first passes in front of
// the other, and behind it on the way back.
class SwapInputTask : public TimelineTask {
public:
    SwapInputTask(GameContext& context, CoreInput input, bool isCorrect)
        : TimelineTask(context), _input(std::move(input)), _isCorrect(isCorrect) {}

protected:
    void run() override;
    void complete() override;
    void release() override;

private:
    AnimationPtr move(DisplayActor& view, engine::PVector2 to, SwapMovePriority priority) const;

    CoreInput _input;  // two cells
    bool _isCorrect;
};

}  // namespace level
