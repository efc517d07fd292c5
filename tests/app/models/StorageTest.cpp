#include <fstream>
#include <limits>
#include <string>
#include <vector>

#include "Models.h"
#include "platform/data/Json.h"
#include "platform/scene/Log.h"
#include "platform/sql/Database.h"

namespace app {
namespace {

using namespace testing;

struct StorageTest : Models {
    const std::filesystem::path file = folder / "data.sqlite";
    std::vector<std::string> errors;
    std::shared_ptr<const void> listening = platform::listenToLog([this](const platform::LogLine& line) {
        if (line.level == platform::LogLevel::Error) errors.emplace_back(line.text);
    });

    void loadRow(const SqlPlayer& row) {
        app.sqlGameService.updatePlayer(row);
        ASSERT_TRUE(app.storageService.loadPlayer());
    }
};

TEST_F(StorageTest, ANewPlayersRow) {
    app.storageService.savePlayer();
    const SqlPlayer row = app.sqlGameService.getPlayer().value();
    EXPECT_THAT(std::tuple(row.Id, row.Lives, row.LastUnlockedLevel), FieldsAre(0, 5, 1));
    EXPECT_THAT(row.LocalId, MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    EXPECT_THAT(
        row.PowerUps,
        StartsWith(R"({"RemoveOne":{"Status":1,"Type":1,"Amount":0,"FreeAmount":0,"IsAllowed":false},"RemoveLine":)"));

    app.storageService.savePlayer();
    EXPECT_EQ(app.sqlGameService.getPlayer()->LocalId, row.LocalId);
    EXPECT_NE(app.storageService.getLocalId(), row.LocalId);
}

TEST_F(StorageTest, EveryColumnComesBackAsItWas) {
    const SqlPlayer row{.UserId = 9,
                        .LocalId = "local",
                        .SocialId = "social",
                        .Name = "O'Hara",
                        .CountryCode = "ES",
                        .Coins = 120,
                        .Lives = 3,
                        .SocialLevel = 4,
                        .SocialPoints = 5,
                        .LastUnlockedLevel = 6,
                        .PowerUps = platform::toJson(app.powerUpModel.powerUps),
                        .TimeToFullLifes = 7,
                        .TimeToFullLifesServer = 8,
                        .HasHookLife = true,
                        .IsFreeCoinsShowed = true,
                        .RateUsChoice = 3,
                        .RateUsTimestamp = 10,
                        .InAppsCount = 11,
                        .Age = 12,
                        .GdprStatus = 13,
                        .LastLevel = 14,
                        .IsHardTutorialCompleted = true,
                        .DailyBonusOffsetTime = 15,
                        .AnnouncedWin = "iP1P5P3P870"};
    loadRow(row);
    EXPECT_EQ(app.player().rateUsChoice, RateUsChoice::Later);
    app.sqlGameService.resetAllDataBase();
    ASSERT_FALSE(app.sqlGameService.getPlayer());

    app.player().isTester = true;  // the server's to say
    app.storageService.savePlayer();
    const SqlPlayer stored = app.sqlGameService.getPlayer().value();
    const SqlPlayer nothing{.Id = 1, .IsTester = true};  // these two are always 0
    for (const platform::Field& column : platform::type<SqlPlayer>().fields) {
        const auto holds = [&](const SqlPlayer& one) {
            return platform::same(column.type(), column.in(&one), column.in(&row));
        };
        EXPECT_TRUE(holds(stored)) << column.name << " is lost";
        EXPECT_FALSE(holds(nothing)) << column.name << " is left out above";
    }
}

TEST_F(StorageTest, LentPowerUpsDontOutliveARestart) {
    loadRow({.PowerUps = R"({"Shuffle":{"Status":2,"Type":5,"Amount":4,"FreeAmount":3}})"});
    EXPECT_EQ(app.powerUpModel.getPowerUpFullAmount(PowerUpType::Shuffle), 4);
    EXPECT_TRUE(app.powerUpModel.isAllowedPowerUp(PowerUpType::Shuffle));
}

TEST_F(StorageTest, ARowOfNonsenseIsBroughtIntoRange) {
    using Limits = std::numeric_limits<std::int64_t>;
    loadRow(
        {.Lives = 99, .LastUnlockedLevel = -7, .PowerUps = R"({"Shuffle":{"Sta)", .TimeToFullLifes = Limits::min()});
    EXPECT_EQ(app.player().lifes, 5);
    EXPECT_EQ(app.player().lastUnlockedLevel, 1);
    EXPECT_GT(app.player().timeToFullLifes, Limits::min() / 1000);
    EXPECT_THAT(entries(app.powerUpModel.powerUps),
                AllOf(SizeIs(5), Each(Pair(_, Field(&PowerUp::Status, PowerUpStatus::Locked)))));
    EXPECT_THAT(errors, ElementsAre(HasSubstr("PowerUps")));
}

TEST_F(StorageTest, SettingsAreStoredBeforeTheyAreSignalled) {
    EXPECT_FALSE(app.settingsModel.isMusicEnabled());
    std::vector<bool> stored;
    auto listener = app.musicSettingsChangedSignal.connect(
        [&](bool) { stored.push_back(app.sqlGameService.getSettings()->IsMusicEnabled); });
    app.settingsModel.setCameraSize(7.5f);
    EXPECT_TRUE(app.settingsModel.toggleMusicEnabled());
    EXPECT_THAT(stored, ElementsAre(true));

    app.sqlGameService.release();
    app.sqlGameService.initializeConnection();
    EXPECT_THAT(app.settingsModel.loadSettings(), FieldsAre(0, false, true, 7.5f));
}

TEST_F(StorageTest, TutorialsRewardsAndTheReset) {
    SqlGameService& database = app.sqlGameService;
    database.setTutorialCompleted(5, 9);
    database.setTutorialCompleted(5, 12);
    database.setReward(7);
    database.setReward(7);
    database.setDescription({.StaticVersion = 42});
    EXPECT_THAT(database.getAllTutorials(), ElementsAre(FieldsAre(5, 9)));
    EXPECT_TRUE(database.hasTutorialLevel(9) && database.hasReward(7));
    EXPECT_FALSE(database.hasTutorialLevel(5) || database.hasReward(1));
    EXPECT_EQ(app.staticModel.getStaticVersion(), "42");

    database.resetAllDataBase();
    EXPECT_FALSE(database.hasTutorialId(5) || database.hasReward(7));
    EXPECT_EQ(database.getDescription().StaticVersion, 0);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StorageTest, TheFirstRunTakesThePackagedFileAndLaterOnesDont) {
    app.sqlGameService.setReward(1);
    app.sqlGameService.release();

    TemporaryFolder home;
    SqlGameService installed(home, folder);
    installed.initializeConnection();
    EXPECT_TRUE(installed.hasReward(1));
    installed.resetAllDataBase();
    installed.release();
    installed.initializeConnection();
    EXPECT_FALSE(installed.hasReward(1));
}

TEST_F(StorageTest, AFileThatIsNoDatabaseIsPutAside) {
    app.sqlGameService.release();
    platform::writeFile(file, std::string(5000, 'x'));
    platform::writeFile(folder / "data.sqlite.damaged", "an earlier one");

    app.sqlGameService.initializeConnection();
    app.storageService.savePlayer();
    EXPECT_TRUE(app.sqlGameService.getPlayer());
    EXPECT_EQ(platform::readFile(folder / "data.sqlite.damaged"), std::string(5000, 'x'));
    EXPECT_THAT(errors, ElementsAre(HasSubstr("data.sqlite.damaged")));
}

TEST_F(StorageTest, ThePlayerIsCarriedOutOfACorruptFile) {
    app.sqlGameService.updatePlayer({.UserId = 77});
    app.sqlGameService.release();
    {
        std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
        bytes.seekp(-4096, std::ios::end) << std::string(4096, 'x');  // the page of the last table
    }
    app.sqlGameService.initializeConnection();
    EXPECT_TRUE(std::filesystem::exists(folder / "data.sqlite.damaged"));
    EXPECT_EQ(app.sqlGameService.getPlayer().value().UserId, 77);
}

TEST_F(StorageTest, AFailedWriteTakesItsWholeChangeBackAndTheGameGoesOn) {
    app.storageService.savePlayer();
    platform::Database(file).dropTable<SqlReward>();

    app.player().coins = 50;
    app.sqlGameService.transaction([&] {
        app.storageService.savePlayer();
        app.sqlGameService.setReward(1);
    });
    EXPECT_THAT(errors, Not(IsEmpty()));
    EXPECT_EQ(app.sqlGameService.getPlayer()->Coins, 0);

    app.storageService.savePlayer();
    EXPECT_EQ(app.sqlGameService.getPlayer()->Coins, 50);
}

}  // namespace
}  // namespace app
