#pragma once

#include <deque>
#include <vector>

#include "engine/bots/LevelPlayer.h"

namespace tools {

// Plays levels many times, on several threads. How many there are changes nothing about the plays.
class LevelPlays {
public:
    LevelPlays(const platform::Resources& resources, int threads);

    std::vector<engine::PlayedLevel> play(const engine::LevelConfig& level, int times, engine::Bot bot);

private:
    std::deque<engine::LevelPlayer> _players;  // one for each thread
};

// What many plays say about a level.
struct LevelFigures {
    explicit LevelFigures(const std::vector<engine::PlayedLevel>& plays);

    int points(double share) const;  // that so many of the wins don't pass; 0 without a win

    double won = 0;                    // their share
    double wonAtOnce = 0;              // the share that needed a sixth of the moves at most
    double shuffles = 0;               // in a play
    double movesLeft = 0;              // in a win
    int stuck = 0;                     // plays
    std::array<double, 4> stars = {};  // the share of the wins with so many
    std::vector<int> scores = {};      // of the wins, the lowest first
};

}  // namespace tools
