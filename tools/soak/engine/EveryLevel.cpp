/*
 * Shares the levels out to a few threads, which draw numbers from one counter until a level
 * doesn't exist; `play` therefore runs on several threads at once, and lines appear in the order
 * of finishing.
 */
#include "tools/soak/engine/EveryLevel.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <thread>
#include <vector>

namespace tools {

bool playEveryLevel(const platform::Resources& resources, const std::function<std::string(int level)>& play) {
    const engine::LoaderLevelDataFromResource levels(resources);
    std::atomic next = 1;
    std::atomic isSound = true;
    auto work = [&] {
        // Numbers have to run from 1 without a gap: the first one absent ends the work.
        for (int level = next++; levels.hasLevel(level); level = next++) {
            std::string result;
            try {
                result = "level " + std::to_string(level) + ": " + play(level);
            } catch (const std::exception& error) {
                result = error.what();
                isSound = false;
            }
            std::puts(result.c_str());
            std::fflush(stdout);
        }
    };
    std::vector<std::thread> workers;
    // hardware_concurrency may return 0; one worker starts even then.
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); ++i) workers.emplace_back(work);
    for (std::thread& worker : workers) worker.join();
    return isSound;
}

}  // namespace tools
