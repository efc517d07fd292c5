#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tools/seedgen/job/JobConsole.h"
#include "tools/seedgen/job/SeedRunner.h"

namespace tools {

// Gives the packaged levels their start positions: makes many seeds for each, judges them and keeps the best, as seeds
// 1 to 3 in the game's own data. Says how each level stands, complains about unfair ones, and ends the program.
class LevelJudge : public platform::Component {
public:
    LevelJudge(const platform::Resources& resources, StackThread& stackThread, JobConsole& console,
               std::vector<int> levels, int seedsPerLevel);

    int levelId() const { return _levels[std::min(_at, _levels.size() - 1)]; }
    double shareDone() const { return (double(_at) + _stackThread.progress().share) / double(_levels.size()); }

protected:
    void started() override;

private:
    struct Candidate {
        engine::SeedConfig seed;
        int plays = 0;
        double won = 0;                    // their share; a play that took extra moves is half won
        std::vector<std::int32_t> scores;  // of those that were won
    };

    void judge();
    void take(JudgedSeed judged);
    void choose();
    void writeSeeds();
    std::array<int, 3> starBorders() const;
    void fail(const std::string& reason);

    const platform::Resources& _resources;
    StackThread& _stackThread;
    JobConsole& _console;
    std::vector<int> _levels;
    int _seedsPerLevel;
    std::size_t _at = 0;
    std::vector<Candidate> _candidates;
};

}  // namespace tools
