#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/core/CoreConfigurator.h"

namespace engine {

// How a bot chooses among the moves that the search offers.
enum class Bot {
    Random,  // any of them: the least that a level must bear
    Careful  // looks two moves ahead for what brings the goal nearest, as a player with an eye for the board would
};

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

// Lets the board come to rest.
void settle(engine::CoreLoop& loop);
// The end of a level that was won: sets off what is left and spends the moves that were saved.
void playFireworks(engine::CoreLoop& loop);

// Plays levels without a picture, phase by phase, as the game does.
class LevelPlayer {
public:
    explicit LevelPlayer(const platform::Resources& resources);

    // Plays a packaged level to its end, from the start field with which the game opens it. The same seed gives the
    // same play.
    PlayedLevel play(int numberLevel, std::uint64_t seed, Bot bot);

    // A move for a board at rest in somebody else's core: the careful bot's, or else the one that helps the goal least.
    std::array<engine::PVector2, 2> advise(const engine::CoreLogic& played, bool isCareful);

private:
    struct Choice {
        std::array<engine::PVector2, 2> cells;
        double value = -1e9;
    };

    Choice best(const std::vector<engine::StepMatch>& moves, int ahead);

    const platform::Resources& _resources;
    engine::CoreConfigurator _configurator;
    engine::CoreLogic& _core;
    engine::CoreLoop& _loop;
};

}  // namespace engine
