// How many positions a second the seed generator judges on one core:
//
//     seedgen_bench [SEEDS]
//
// A position is a move with everything that follows from it, the search for the next moves and the bot's choice. The
// signature is a hash over how far the target was in each of them.
#include <bit>
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "tools/seedgen/search/SeedGen.h"

int main(int count, char** arguments) {
    using Clock = std::chrono::steady_clock;
    const int seeds = count > 1 ? std::atoi(arguments[1]) : 3;
    const platform::Resources resources(platform::assetsFolder());
    const engine::LoaderLevelDataFromResource loader(resources);
    tools::SeedGen seedGen(resources, engine::RuleSet::load(resources));
    seedGen.setConfig({.limitation = 2, .strategyOfBot = {"SB", "CrB", "Tr_Rb", "Tr", "Rb"}});

    std::uint64_t signature = 14695981039346656037ull;
    const Clock::time_point start = Clock::now();
    for (int number : {4, 8, 13, 18}) {
        engine::LevelConfig level = *loader.LoadLevel(number, 0);
        level.emptyStartField();
        for (int seed = 1; seed <= seeds; ++seed) {
            seedGen.loadLevelConfig(level, seed, std::uint64_t(seed));
            seedGen.startStreamGenerator();
            for (const tools::GStatistic& play : seedGen.statistics())
                for (float progress : play.dynamic)
                    signature = (signature ^ std::bit_cast<std::uint32_t>(progress)) * 1099511628211ull;
        }
    }
    const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
    const double nodes = double(seedGen.progress().nodes);
    std::printf("positions_per_second: %.0f\n%.1f us a position\nsignature: %016llx\n", nodes / seconds,
                seconds / nodes * 1e6, static_cast<unsigned long long>(signature));
}
