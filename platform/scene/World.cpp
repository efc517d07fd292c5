#include "platform/scene/World.h"

namespace platform {

World::World() : _root(new Object(*this, "")) { _root->enterOrLeaveTree(); }

World::~World() {
    _isQuitting = true;
    // The scenes go before the services that they use.
    _root->destroyChildren();
    forgetDestroyed();
    _root->destroy();
    forgetDestroyed();
    setLogFrame(0);
}

static std::chrono::system_clock::duration since(double seconds) {
    return std::chrono::duration_cast<std::chrono::system_clock::duration>(std::chrono::duration<double>(seconds));
}

std::chrono::system_clock::time_point World::now() const {
    return _startedAt ? *_startedAt + since(_time) : std::chrono::system_clock::now();
}

void World::setNow(std::chrono::system_clock::time_point now) { _startedAt = now - since(_time); }

void World::step(float seconds) {
    ++_frame;
    _delta = seconds;
    _time += seconds;
    setLogFrame(_frame);

    input.raise();

    std::erase(_running, nullptr);
    for (std::size_t i = 0; i < _running.size(); ++i) _running[i]->_place = i;
    std::size_t count = _running.size();  // who begins to run from here on has to wait for the next frame
    auto each = [&](void (Component::*callback)(), const char* name) {
        for (std::size_t i = 0; i < count; ++i)
            if (_running[i]) _running[i]->call(callback, name);
    };
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = _running[i]; component && !std::exchange(component->_isStarted, true))
            component->call(&Component::started, "started");
    each(&Component::update, "update");
    each(&Component::lateUpdate, "lateUpdate");

    resumeRoutines(false);
    layout.raise();
    draw.raise();
    resumeRoutines(true);
    frameEnd.raise();

    std::erase_if(_routines, [](const auto& run) { return !run->_routine; });
    forgetDestroyed();
}

void World::quit(int status) {
    _isQuitting = true;
    if (_exitStatus == 0) _exitStatus = status;
}

// What goes may take others along.
void World::forgetDestroyed() {
    while (!_destroyed.empty()) std::exchange(_destroyed, {});
}

void World::resumeRoutines(bool atFrameEnd) {
    for (std::size_t i = 0, count = _routines.size(); i < count; ++i) {
        Running& run = *_routines[i];
        if (!run._wait || run._wait->isAtFrameEnd() != atFrameEnd) continue;
        if (!atFrameEnd && run._since == _frame) continue;
        run.ask();
    }
}

}  // namespace platform
