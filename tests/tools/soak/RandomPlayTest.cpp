#include "tools/soak/RandomPlay.h"

#include <gtest/gtest.h>

namespace tools {
namespace {

class PackagedLevels : public testing::Test {
protected:
    PackagedLevels() : configurator(resources, platform::Rng(11)) { configurator.loadPointerToConfig(); }

    platform::Resources resources{ASSETS_DIR};
    engine::CoreConfigurator configurator;
};

// Every level a few times; engine_soak plays them for longer.
TEST_F(PackagedLevels, StaySoundToTheirEnd) {
    int level = 1;
    for (; configurator.loadLevel(level); ++level) {
        RandomPlay player(configurator);
        for (int play = 0; play < 5; ++play) EXPECT_NO_THROW(player.play());
    }
    EXPECT_GT(level, 3);
}

// Nothing goes off by itself, and the player has something to do.
TEST_F(PackagedLevels, StartFair) {
    engine::CoreLoop& loop = configurator.loop();
    for (int level = 1; configurator.loadLevel(level); ++level)
        for (int start = 0; start < 10; ++start, configurator.loadLevel(level)) {
            loop.restartGameLevel(false);
            loop.fillGameField();
            for (const engine::PhasePackage& package : loop.activateMatches())
                EXPECT_NE(typePackage(package), engine::TypeActionPackage::MATCH) << "level " << level;
            EXPECT_FALSE(loop.findStepMatches().empty()) << "level " << level;
        }
}

}  // namespace
}  // namespace tools
