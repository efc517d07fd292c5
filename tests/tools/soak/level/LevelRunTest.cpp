#include <gtest/gtest.h>

#include "tools/soak/level/LevelRun.h"

namespace tools {
namespace {

// Every packaged level, from the first touch to the last rocket. tools/level_soak.cpp does it a hundred times.
TEST(LevelRun, PlaysEveryLevelToItsEndAndTheNextAsIfNothingHadHappened) {
    const platform::Resources resources(platform::assetsFolder());
    HeadlessTable table;
    LevelRun run(resources, 1, table.table());
    for (int level = 1; engine::LoaderLevelDataFromResource(resources).hasLevel(level); ++level) {
        run.play(level);
        if (level % 4 == 0) run.disturb(level, 1000);
    }
    run.play(1);
}

}  // namespace
}  // namespace tools
