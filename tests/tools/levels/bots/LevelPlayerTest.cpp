#include <gtest/gtest.h>

#include "tools/levels/bots/LevelPlayer.h"

namespace tools {
namespace {

TEST(LevelPlayer, WhoeverWinsHasAStar) {
    platform::Resources resources(platform::assetsFolder());
    LevelPlayer player(resources);
    for (int level = 1; engine::LoaderLevelDataFromResource(resources).hasLevel(level); ++level)
        for (std::uint64_t seed = 1; seed <= 10; ++seed) {
            PlayedLevel played = player.play(level, seed, Bot::Random);
            EXPECT_TRUE(!played.isWon || played.stars >= 1) << "level " << level << ", " << played.score << " points";
        }
}

TEST(LevelPlayer, TheFirstLevelsForgiveAPlayerWithAnEyeForTheBoard) {
    platform::Resources resources(platform::assetsFolder());
    LevelPlayer player(resources);
    for (int level = 1; level <= 5; ++level)
        for (std::uint64_t seed = 1; seed <= 3; ++seed)
            EXPECT_TRUE(player.play(level, seed, Bot::Careful).isWon) << "level " << level << ", seed " << seed;
}

}  // namespace
}  // namespace tools
