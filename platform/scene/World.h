#pragma once

#include <boost/core/demangle.hpp>
#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "platform/data/Rng.h"
#include "platform/scene/Event.h"
#include "platform/scene/Object.h"

namespace platform {

// The scene graph and the frame loop that moves it. A program has one world and steps it sixty
// times a second; a test steps it as it likes.
//
// Every scene is a child of the root. What serves them all (pictures, sound, touches) is a component of
// the root itself: `world.get<Audio>()`.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    Object& root() const { return *_root; }
    template <class C>
    C& get() const {
        if (C* found = _root->get<C>()) return *found;
        throw std::logic_error("the root has no " + boost::core::demangle(typeid(C).name()));
    }

    // The clock. It stands still within a frame.
    double time() const { return _time; }   // seconds since the start
    float delta() const { return _delta; }  // since the frame before
    std::int64_t frame() const { return _frame; }

    // The calendar time: the machine's, unless one was set. A time that was set advances with the frames.
    std::chrono::system_clock::time_point now() const;
    void setNow(std::chrono::system_clock::time_point now);

    // The program's random source, set by --seed. Take a number from it to seed a generator of your own.
    Rng random = Rng::unseeded();

    // A deterministic run: nothing may depend on the machine's speed, so a frame waits for background work.
    bool isRepeatable = false;

    // One frame: input; started and update of every component; lateUpdate; the routines that are due;
    // layout; draw; frameEnd. What was destroyed goes last.
    void step(float seconds);

    std::size_t routineCount() const { return _routines.size(); }  // of all components

    Event<> input;   // touches and keys are handed out
    Event<> layout;  // the interface finds its places
    Event<> draw;
    Event<> frameEnd;

    // The screen in pixels, as the program last saw it.
    Vec2 screen{720, 1280};

    // Out of sight (true) and back (false).
    Event<bool> paused;

    // Asks the program to end after this frame, with that exit status. The first failure stays.
    void quit(int status = 0);
    bool isQuitting() const { return _isQuitting; }
    int exitStatus() const { return _exitStatus; }

private:
    friend class Component;
    friend class Object;

    void resumeRoutines(bool atFrameEnd);
    void forgetDestroyed();

    std::unique_ptr<Object> _root;
    std::vector<Component*> _running;  // in the order in which they began; null where one has ceased
    std::vector<std::unique_ptr<Running>> _routines;
    std::vector<Object*> _walk;  // whose callbacks are being called: a stack of lists
    std::vector<std::unique_ptr<Object>> _destroyed;

    double _time = 0;
    float _delta = 0;
    std::int64_t _frame = 0;
    std::optional<std::chrono::system_clock::time_point> _startedAt;
    std::uint32_t _lastId = 0;
    int _exitStatus = 0;
    bool _isQuitting = false;
};

}  // namespace platform
