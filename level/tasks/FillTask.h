#pragma once

#include <memory>
#include <vector>

#include "level/tasks/TrajectoryMovement.h"

namespace level {

// Lets the elements fall and new ones enter, all at once. It is done when the last has landed, while it still bounces.
class FillTask : public GameTask {
public:
    FillTask(GameContext& context, FillInstructions fillInstructions)
        : GameTask(context), _fillInstructions(std::move(fillInstructions)) {}

protected:
    void run() override;
    void tickEnter(float deltaTime) override;
    bool checkCompletion() const override { return *_falling == 0; }
    void complete() override { _context.events.fillHandlingSuccessSignal.dispatch(); }
    void release() override;

private:
    void landed(TrajectoryMovement& movement);

    FillInstructions _fillInstructions;
    std::vector<TrajectoryMovement> _movements;
    std::shared_ptr<int> _falling = std::make_shared<int>(0);  // those who have not landed; bounces count them down
};

}  // namespace level
