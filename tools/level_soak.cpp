// Plays the packaged levels to their end through touches, without a picture, and says whether all went as it must:
//
//     level_soak [PLAYS] [SEED]        100 plays of each level unless given
//
// Between the plays anything may be asked for at any moment. It belongs under the sanitizers: ./build.sh tsan
// level_soak
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "tools/levelrun/LevelRun.h"

int main(int count, char** arguments) {
    const int plays = count > 1 ? std::atoi(arguments[1]) : 100;
    const auto seed = std::uint64_t(count > 2 ? std::atoll(arguments[2]) : 1);
    const platform::Resources resources(ASSETS_DIR);
    std::atomic next = 1;
    std::atomic isSound = true;
    auto work = [&] {
        for (;;) {
            const int level = next++;
            if (!engine::LoaderLevelDataFromResource(resources).LoadTarget(level)) return;
            try {
                tools::LevelRun run(resources, seed);
                for (int play = 0; play < plays; ++play) {
                    run.play(level);
                    run.disturb(level, 1000);
                }
                std::printf("level %d: %d plays, %d moves, %lld frames, %d won\n", level, plays, run.moves,
                            static_cast<long long>(run.frames), run.wins);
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
