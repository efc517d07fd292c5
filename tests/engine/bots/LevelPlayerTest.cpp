#include <gtest/gtest.h>
#include <set>

#include "engine/bots/LevelPlayer.h"

namespace engine {
namespace {

TEST(LevelPlayer, NobodyGetsStuckAndWhoeverWinsHasAStar) {
    platform::Resources resources(platform::assetsFolder());
    LevelPlayer player(resources);
    for (int level = 1; engine::LoaderLevelDataFromResource(resources).hasLevel(level); ++level)
        for (std::uint64_t seed = 1; seed <= 4; ++seed) {
            PlayedLevel played = player.play(level, seed, Bot::Random);
            EXPECT_FALSE(played.isStuck) << "level " << level;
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

TEST(LevelPlayer, TheCarefulBotPlaysMoreThanOneGameFromASeed) {
    platform::Resources resources(platform::assetsFolder());
    LevelPlayer player(resources);
    std::set<int> moves;
    for (std::uint64_t seed = 1; seed <= 5; ++seed) moves.insert(player.play(10, seed, Bot::Careful).moves);
    EXPECT_GT(moves.size(), 1u);
}

}  // namespace
}  // namespace engine
