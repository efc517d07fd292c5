#pragma once

#include "platform/scene/Object.h"

namespace level {

// Something on the field: a view, a part of one, an effect. Its object comes from a pool and goes back there, and then
// shows something else, so whoever remembers an actor for longer than a call does it by an ActorHandle.
class DisplayActor : public platform::Component {
public:
    int id() const { return _id; }        // whoever makes actors gives it, and it stays with the object in its pool
    int label() const { return _label; }  // of EntityLabels; most have none
    void setId(int id) { _id = id; }
    void setLabel(int label) { _label = label; }

    // How often the object has been put away.
    int use() const { return _use; }
    void endUse() { ++_use; }

    // Whether it is drawn only inside the board.
    virtual void setMask(bool /*isMasked*/) {}

    // For those that move by themselves.
    virtual void play() {}
    virtual void stop() {}

private:
    int _id = 0;
    int _label = 0;
    int _use = 0;
};

// Lifts an actor above the others, or puts it back among them. Does nothing for a null actor.
inline void setDepth(DisplayActor* actor, float depth) {
    if (actor) actor->object().setPosition(platform::Vec3(actor->object().position().flat(), depth));
}

// A generational handle: it reads as absent once its actor has returned to the pool or is destroyed.
template <class Actor = DisplayActor>
class ActorHandle {
public:
    ActorHandle() = default;
    ActorHandle(Actor* actor) : _actor(actor), _use(actor ? actor->use() : 0) {}
    ActorHandle(Actor& actor) : ActorHandle(&actor) {}

    Actor* get() const {
        Actor* actor = _actor.get();
        return actor && actor->use() == _use ? actor : nullptr;
    }
    explicit operator bool() const { return get() != nullptr; }

private:
    platform::Handle<Actor> _actor;
    int _use = 0;
};

}  // namespace level
