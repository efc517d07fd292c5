#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "server/content/Content.h"
#include "server/content/Document.h"
#include "server/content/Environment.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

namespace fs = std::filesystem;
using testing::AllOf;
using testing::HasSubstr;
using testing::ThrowsMessage;

const fs::path assets = platform::assetsFolder();

TEST(Content, HandsOutTheLevelsThatArePackaged) {
    const Content few = Content::load(assets, 12);
    ASSERT_EQ(few.staticData.locations.size(), 2);
    const auto& levels = few.staticData.locations[1].levels;
    ASSERT_EQ(levels.size(), 2);
    EXPECT_EQ(levels[0].id, 11);
    EXPECT_EQ(levels[0].tutorial->reward_perma_powerup_id, 4);
    EXPECT_FALSE(levels[1].tutorial);
    EXPECT_EQ(few.tutorials.back().id, 11);

    const std::int32_t packaged = Content::packagedLevels(assets);
    EXPECT_GE(packaged, 20);
    EXPECT_EQ(Content::load(assets, packaged).lastLevel, packaged) << "a packaged level lies in no location";
}

TEST(Content, HasEveryConstantAndPngPictures) {
    const Content content = Content::load(assets, 60);
    EXPECT_EQ(content.staticData.constants.size(), 67);
    EXPECT_EQ(content.dailyBonuses.size(), 28);
    for (const auto& [name, bytes] : content.pictures) EXPECT_TRUE(bytes.starts_with("\x89PNG")) << name;
}

TEST(Content, AFaultIsRefusedWithFileAndField) {
    const struct {
        std::string file, sound, faulty, field;
    } faults[] = {
        {"constants.json", "\"MOVES_RESTORE_COST\"", "\"MOVES_COST\"", "MOVES_RESTORE_COST"},
        {"constants.json", "\"1200\"", "\"soon\"", "LIVE_1_REGENERATION_TIMER"},
        {"constants.json", "\"GDPR_CHECK_NONE\": \"0\"", "\"GDPR_CHECK_NONE\": \"5\"", "GDPR_CHECK_NONE"},
        {"catalogue.json", "\"product_id\": 2", "\"product_id\": 20", "shop[1].product_id"},
        {"catalogue.json", "\"RemoveLine\"", "\"Shuffle\"", "powerups[1].type"},
        {"catalogue.json", "\"type\": 8", "\"type\": 1", "rewards has none of type 8"},
        {"catalogue.json", "reward_moves_title", "reward_untold", "rewards[1].title"},
        {"catalogue.json", "\"social_exp_id\": 2", "\"social_exp_id\": 2, \"reward_life\": 1", "social_rewards[1]"},
        {"levels.json", "_count\": 3", "_count\": 2", "tutorials[5].reward_perma_powerup_count"},
        {"offers.json", "offer.purse", "offer.wallet", "offers[1].product"},
        {"offers.json", "\"seconds\"", "\"secnds\"", "secnds"},
        {"offers.json", "\"LivesRefill\"", "\"Moves\"", "Moves"},
        {"daily_bonuses.json", "{\"Coins\": 20}", "{\"Coins\": 20, \"Shuffle\": 1}", "days[0]"},
        {"friends.json", "storybook.rabbit", "storybook.hedgehog", "friends[1].id"},
    };
    const TemporaryFolder copy;
    fs::copy(assets / "server", copy / "server", fs::copy_options::recursive);
    fs::copy(assets / "texts.csv", copy);
    for (const auto& [name, sound, faulty, field] : faults) {
        const fs::path file = copy / "server" / name;
        const std::string text = readWhole(file);
        platform::writeFile(file, std::string(text).replace(text.find(sound), sound.size(), faulty));
        EXPECT_THAT([&] { Content::load(copy, 60); },
                    ThrowsMessage<platform::DataError>(AllOf(HasSubstr(name), HasSubstr(field))));
        platform::writeFile(file, text);
    }
    fs::remove(copy / "server/pictures/purse_icon.png");
    EXPECT_THAT([&] { Content::load(copy, 60); }, ThrowsMessage<platform::DataError>(HasSubstr("purse_icon.png")));
}

TEST(Environment, OnlyDevelopmentAllowsCheats) {
    EXPECT_TRUE(Environment::load(assets, "Development").allowsCheats);
    EXPECT_FALSE(Environment::load(assets, "Production").allowsCheats);
    EXPECT_THAT([] { Environment::load(assets, "Moon"); }, ThrowsMessage<platform::DataError>(HasSubstr("Moon.json")));
}

}  // namespace
}  // namespace server
