#pragma once

#include <array>

#include "engine/core/CoreConfigurator.h"
#include "tools/soak/signatures/Signature.h"

namespace tools {

// Always the same endless game of random moves on a plain board of 9 by 9. engine_bench times it, and a test holds its
// signature.
class EngineRun {
public:
    enum Phase { Moves, Input, Matches, Fill, Shuffle, phases };

    // What a run that is watched has seen so far.
    struct Watch {
        std::array<double, phases> seconds{};
        std::array<int, phases> calls{};
        Signature signature;
    };

    EngineRun();

    // The search for all moves, a random one of them, and all that follows until the board is still.
    void turn(Watch* watch = nullptr);
    engine::CoreLogic& core() { return _configurator.core(); }

private:
    void restart();

    platform::Resources _resources{platform::assetsFolder()};
    engine::CoreConfigurator _configurator;
};

}  // namespace tools
