#include "platform/scene/Component.h"

#include <boost/core/demangle.hpp>

#include "platform/scene/World.h"

namespace platform {

World& Component::world() const { return _object->world(); }

void Component::setEnabled(bool enabled) {
    if (enabled == _isEnabled) return;
    _isEnabled = enabled;
    if (!_object) return;
    if (enabled)
        run();
    else
        rest();
}

void Component::create() {
    if (_isCreated) return;
    _isCreated = true;
    call(&Component::created, "created");
}

void Component::run() {
    if (_isRunning || !_isEnabled || !_isCreated || !_object->isActiveInTree()) return;
    _isRunning = true;
    auto& running = world()._running;
    _place = running.size();
    running.push_back(this);
    call(&Component::enabled, "enabled");
}

void Component::rest() {
    stopRoutines();
    if (!_isRunning) return;
    _isRunning = false;
    world()._running[_place] = nullptr;
    call(&Component::disabled, "disabled");
}

// An error in a callback ends that callback, not the game.
void Component::call(void (Component::*callback)(), const char* name) {
    try {
        (this->*callback)();
    } catch (...) {
        logException(_object->path() + ": " + boost::core::demangle(typeid(*this).name()) + "::" + name);
    }
}

Handle<Running> Component::start(Routine routine) { return start(nullptr, std::move(routine)); }

Handle<Running> Component::start(std::function<Routine()> function) { return start(std::move(function), std::nullopt); }

Handle<Running> Component::start(std::function<Routine()> function, std::optional<Routine> routine) {
    if (!_isEnabled || !_object || !_object->isActiveInTree()) {
        log(LogLevel::Warning, (_object ? _object->path() : "") + " is not active: its routine doesn't start");
        return nullptr;
    }
    auto& routines = world()._routines;
    routines.push_back(std::unique_ptr<Running>(new Running(*this, std::move(function), std::move(routine))));
    Running& run = *routines.back();
    Handle<Running> handle = run;
    run.resume();
    return handle;
}

void Component::stopRoutines() {
    if (_routines == 0) return;
    auto& routines = world()._routines;
    for (std::size_t i = 0; i < routines.size(); ++i)
        if (&routines[i]->_owner == this) routines[i]->stop();
}

}  // namespace platform
