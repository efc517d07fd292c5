#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/bots/Person.h"
#include "engine/core/CoreConfigurator.h"

namespace engine {

// How a play went.
struct PlayedLevel {
    bool isWon = false;
    int movesLeft = 0;  // when the goal was reached
    int moves = 0;
    int score = 0;  // with the fireworks
    int stars = 0;
    int shuffles = 0;
    bool isStuck = false;  // it ended because no shuffle could make a move
};

// Plays levels without a picture, phase by phase, as the game does.
class LevelPlayer {
public:
    explicit LevelPlayer(const platform::Resources& resources);

    // Plays a packaged level to its end, from the start field with which the game opens it, and at first as its
    // tutorial asks. The same seed gives the same play.
    PlayedLevel play(int numberLevel, std::uint64_t seed, Bot bot);
    // The same with a level of one's own.
    PlayedLevel play(LevelConfig level, std::uint64_t seed, Bot bot);

    // A move for a board at rest in somebody else's core: the careful bot's, or else the one that helps the goal least.
    std::array<PVector2, 2> advise(const CoreLogic& played, bool isCareful);

private:
    struct Choice {
        std::array<PVector2, 2> cells;
        double value = -1e9;
    };

    Choice best(const std::vector<StepMatch>& moves, int ahead);

    const platform::Resources& _resources;
    CoreConfigurator _configurator;
    CoreLogic& _core;
    CoreLoop& _loop;
};

}  // namespace engine
