#pragma once

#include "level/core/GameContext.h"

namespace level {

// One element's way through a fill, cell by cell. It falls faster and faster, also across the cells, and waits where
// the engine made it wait. While it passes a portal it is seen twice: a double leaves at the entry as it comes out.
class TrajectoryMovement {
public:
    // Shows the element where its way starts.
    TrajectoryMovement(GameContext& context, const engine::TrafficInstruction& instruction);

    void start() { tryMoveNext(); }
    void update();  // every frame
    bool isCompleted() const { return _step == _instruction.instruction.size(); }

    DisplayActor* elementView() const { return _own.view.get(); }
    int directLength() const;  // of the straight fall at its end, in cells

    void release();  // leaves the element among the others

private:
    struct Mover {
        ActorHandle<> view;
        platform::Vec2 target;
        bool isMoving = false;
    };

    void tryMoveNext();
    void moveStart();
    static void moveStart(Mover& mover, platform::Vec2 from, platform::Vec2 to, bool isMasked);
    bool moveFinished(Mover& mover) const;
    void removeClone();

    GameContext& _context;
    const engine::TrafficInstruction& _instruction;
    std::size_t _step = std::size_t(-1);
    double _waitEnd = 0;
    bool _isWaiting = false;
    float _speed;
    Mover _own;
    Mover _clone;
};

}  // namespace level
