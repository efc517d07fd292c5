#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "tools/levels/plays/LevelPlays.h"
#include "tools/seedgen/job/JobConsole.h"
#include "tools/seedgen/search/SeedGen.h"

namespace tools {

// Gives the packaged levels their start positions: makes many for each, has the person play them for whom the level is
// meant, and keeps three alike, as seeds 1 to 3 in the game's own data. Says how each level stands, and complains about
// unfair ones.
class LevelJudge {
public:
    LevelJudge(const platform::Resources& resources, JobConsole& console, int threads, int startsPerLevel,
               std::uint64_t chance);

    void judge(int numberLevel);

private:
    struct Start {
        engine::SeedConfig seed;
        LevelFigures figures;
        bool isOverAtOnce = false;  // too often for a regular player, who sees the best moves
    };

    Start play(engine::LevelConfig level, const engine::SeedConfig& seed, engine::Bot bot, int times);
    bool write(int numberLevel, std::vector<Start>& starts);
    std::array<int, 3> starBorders(const engine::LevelConfig& level, const engine::SeedConfig& seed);

    const platform::Resources& _resources;
    JobConsole& _console;
    int _startsPerLevel;
    std::uint64_t _chance;
    SeedGen _seedGen;  // makes the starts
    LevelPlays _plays;
};

}  // namespace tools
