#include "tools/soak/RandomPlay.h"

#include <gtest/gtest.h>

namespace tools {
namespace {

// Every packaged level a few times; engine_soak plays them for longer.
TEST(RandomPlay, EveryLevelStaysSoundToItsEnd) {
    const platform::Resources resources(ASSETS_DIR);
    engine::CoreConfigurator configurator(resources, platform::Rng(11));
    configurator.loadPointerToConfig();
    int level = 1;
    for (; configurator.loadLevel(level); ++level) {
        RandomPlay player(configurator);
        for (int play = 0; play < 5; ++play) EXPECT_NO_THROW(player.play());
    }
    EXPECT_GT(level, 3);
}

}  // namespace
}  // namespace tools
