// Plays the packaged levels to their end with random moves and says whether the board was always sound:
//
//     engine_soak [PLAYS] [SEED]       1000 plays of each level unless given
//
// It belongs under the sanitizers: ./build.sh asan engine_soak
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <thread>
#include <vector>

#include "tools/soak/RandomPlay.h"

int main(int count, char** arguments) {
    const int plays = count > 1 ? std::atoi(arguments[1]) : 1000;
    const auto seed = std::uint64_t(count > 2 ? std::atoll(arguments[2]) : 1);
    const platform::Resources resources(ASSETS_DIR);
    const std::shared_ptr<const engine::RuleSet> rules = engine::RuleSet::load(resources);
    std::atomic next = 1;
    std::atomic isSound = true;
    auto work = [&] {
        for (;;) {
            const int level = next++;
            try {
                engine::CoreConfigurator configurator(resources);
                configurator.setRules(rules);
                configurator.core().setSeed(seed);
                if (!configurator.loadLevel(level)) return;
                tools::RandomPlay player(configurator);
                for (int play = 0; play < plays; ++play) player.play();
                std::printf("level %d: %d plays, %d moves, %d won\n", level, plays, player.moves(), player.wins());
            } catch (const std::exception& error) {
                std::printf("%s\n", error.what());
                isSound = false;
            }
            std::fflush(stdout);
        }
    };
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::min(4u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
    workers.clear();
    return isSound ? 0 : 1;
}
