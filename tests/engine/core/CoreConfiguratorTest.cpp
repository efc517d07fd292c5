#include <filesystem>
#include <gtest/gtest.h>

#include "engine/core/CoreConfigurator.h"
#include "platform/data/Json.h"
#include "tests/support/TemporaryFolder.h"

namespace engine {
namespace {

// A folder of its own with level 1 of the game and the seeds that a test puts there.
class LoaderTest : public testing::Test {
protected:
    LoaderTest() { put("config", *platform::Resources(platform::assetsFolder()).text("GameData/lv1/config")); }

    void put(const std::string& document, std::string_view text) {
        ASSERT_TRUE(platform::writeFile(folder / "GameData/lv1" / (document + ".json"), text));
    }
    void putSeeds(std::initializer_list<int> seeds) {
        std::filesystem::remove_all(folder / "GameData/lv1/seeds");
        for (int seed : seeds) put("seeds/" + std::to_string(seed), "{\"id\":" + std::to_string(100 + seed) + "}");
    }
    int seedOf(int asked) {
        const platform::Resources resources(folder);
        return LoaderLevelDataFromResource(resources).LoadLevel(1, asked)->seedConfig.id - 100;
    }

    TemporaryFolder folder;
};

TEST_F(LoaderTest, CountsSeedsRound) {
    putSeeds({1, 2, 3});
    EXPECT_EQ(seedOf(0), 1);
    EXPECT_EQ(seedOf(2), 2);
    EXPECT_EQ(seedOf(5), 2);
    EXPECT_EQ(seedOf(6), 1);
    putSeeds({1, 3});
    EXPECT_EQ(seedOf(3), 3);
    EXPECT_EQ(seedOf(2), 1);
    putSeeds({});
    EXPECT_EQ(seedOf(1), -100) << "the level's own";
}

TEST_F(LoaderTest, TellsAbsentFromSpoilt) {
    const platform::Resources resources(folder);
    const LoaderLevelDataFromResource loader(resources);
    EXPECT_FALSE(loader.LoadLevel(2, 0));
    EXPECT_FALSE(loader.LoadTarget(1));
    put("target", "{\"stars\":7}");
    EXPECT_THROW(loader.LoadTarget(1), platform::DataError);
    putSeeds({1});
    put("seeds/1", "{\"id\":");
    EXPECT_THROW(loader.LoadLevel(1, 0), platform::DataError);
}

TEST_F(LoaderTest, RulesThatCannotBeReadChangeNothing) {
    const platform::Resources packaged(platform::assetsFolder());
    CoreConfigurator configurator(packaged);
    configurator.loadPointerToConfig();
    ASSERT_TRUE(configurator.loadLevel(1));
    const auto rules = configurator.core().play().rules;
    EXPECT_THROW(configurator.loadPointerToConfig("GameData/lv1/config"), platform::DataError);
    EXPECT_EQ(configurator.core().play().rules, rules);
    EXPECT_FALSE(configurator.loadLevel(999));
}

}  // namespace
}  // namespace engine
