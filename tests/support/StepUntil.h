#pragma once

#include <chrono>
#include <stdexcept>
#include <thread>

#include "platform/scene/World.h"

// Steps the world until a thread or a server has done its part. It gives up long before the whole folder would, so that
// the test that waits in vain is named.
template <class Condition>
void stepUntil(platform::World& world, const Condition& isDone) {
    using namespace std::chrono;
    for (const auto end = steady_clock::now() + minutes(3); !isDone(); std::this_thread::sleep_for(milliseconds(1))) {
        if (steady_clock::now() > end) throw std::runtime_error("what the test waits for doesn't come");
        world.step(0);
    }
}
