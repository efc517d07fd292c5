#pragma once

#include <functional>
#include <utility>

#include "platform/scene/Component.h"

namespace ui {

// Runs a check at once and then every second, as a routine of its owner: it ends with the owner's other routines.
class CheckTimer {
public:
    // Does nothing while it runs.
    void start(platform::Component& owner, std::function<void()> check) {
        if (!isStarted()) _running = owner.start(repeat(std::move(check)));
    }
    void stop() {
        if (isStarted()) _running->stop();
    }
    bool isStarted() const { return bool(_running); }

private:
    static platform::Routine repeat(std::function<void()> check) {
        for (;;) {
            check();
            co_await platform::seconds(1);
        }
    }

    platform::Handle<platform::Running> _running;
};

}  // namespace ui
