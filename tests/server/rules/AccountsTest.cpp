#include "Rules.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

using testing::Each;

using Accounts = Rules;

// The table, for a test that damages it.
struct AccountsTable {
    std::int32_t id = 0;
};
BOOST_DESCRIBE_STRUCT(AccountsTable, (), (id))
const platform::Type& typeOf(const AccountsTable*) { return platform::record<AccountsTable>("Accounts"); }

TEST_F(Accounts, ANewPlayerHasLivesAndCoinsAndAllElseIsLocked) {
    const UserData state = player.login();
    EXPECT_EQ(state.user_model->lives, 5);
    EXPECT_EQ(state.user_model->gold, 150);
    EXPECT_EQ(state.user_model->auth_key, "");
    EXPECT_THAT(each(state.user_powerup, &UserPowerUpData::status), ElementsAre(1, 1, 1, 1, 1));
    EXPECT_THAT(each(state.user_powerup, &UserPowerUpData::id), Each(testing::Gt(1000)));
    EXPECT_THAT(each(state.user_booster, &UserBoosterData::id), ElementsAre(1, 2, 3));
    EXPECT_THAT(each(state.user_booster, &UserBoosterData::status), Each(BoosterStatus::Locked));
    EXPECT_THAT(state.user_level.value(), IsEmpty());

    EXPECT_EQ(Player(server, "phone").id, player.id);
    EXPECT_NE(Player(server, "tablet").id, player.id);
}

TEST_F(Accounts, WhoAsksIsChecked) {
    const Player other(server, "tablet");
    EXPECT_EQ(server.post("ping", ""), R"({"timestamp":1780000000})");
    EXPECT_EQ(player.error("hi", "&security_key=shut"), 103);
    EXPECT_EQ(player.error("login", "&security_key="), 103);
    EXPECT_EQ(player.error("login", "&user_id=777"), 201);
    EXPECT_EQ(player.error("/offers", "&auth_key=empty"), 3);
    EXPECT_EQ(player.error("/offers", "&auth_key=" + other.key), 3);
    EXPECT_EQ(player.error("/offers", field("user_id", player.id - 1) + "&auth_key="), 3) << "a friend's account";
    EXPECT_EQ(player.error("dance"), 0);
    EXPECT_EQ(errorOf(server.post("/offers", "")), 0);

    server.settings.environment.allowsCheats = false;
    server.restart();
    EXPECT_EQ(Player(server, "phone").error("cheat_gold", "&gold=9"), 3);

    server.settings.isOnMaintenance = true;
    server.restart();
    EXPECT_EQ(player.error("ping"), 105);
}

TEST_F(Accounts, WhoseServerHasLostItsFileGetsNobodyElsesAccount) {
    server.now += day;
    server.restart();
    const Player other(server, "tablet");
    EXPECT_EQ(player.error("login"), 201);
}

TEST_F(Accounts, AKeyStaysValidUntilANewerOneIsUsed) {
    const std::string used = "&auth_key=" + player.key;
    player.does("/offers");
    for (int lostReplies = 0; lostReplies < 20; ++lostReplies) player.login();
    player.does("/offers", used);
    player.does("/offers");
    EXPECT_EQ(player.error("/offers", used), 3);
}

TEST_F(Accounts, AllOutlivesARestartAndTheFileHoldsNoSecret) {
    const TemporaryFolder folder;
    server.file = folder / "server.sqlite";
    server.restart();
    player.enter("phone");
    player.does("/shop", storeFields("order-1", "gemwend.coins.1"));
    for (const auto& file : std::filesystem::directory_iterator(folder))
        for (const std::string& secret : {player.key, std::string("tok3n")})
            EXPECT_EQ(platform::readFile(file)->find(secret), std::string::npos) << file;

    server.restart();
    player.does("/shop", storeFields("order-1", "gemwend.coins.1"));
    EXPECT_EQ(player.coins(), 250);
}

TEST_F(Accounts, ADamagedOneIsNamedWithItsFileButNotToThePlayer) {
    const TemporaryFolder folder;
    server.file = folder / "server.sqlite";
    std::string logged;
    server.settings.log = [&](const std::string& line) { logged += line; };
    server.restart();
    player.enter("phone");
    platform::Database(server.file).execute<AccountsTable>("UPDATE {0} SET document = '{'");

    const auto isNamed = testing::HasSubstr("server.sqlite: account ");
    EXPECT_EQ(player.post("login"), R"({"id":105,"status":"error","description":"the state can't be used just now"})");
    EXPECT_THAT(logged, isNamed);
    EXPECT_THAT([&] { server.restart(); }, testing::ThrowsMessage<std::runtime_error>(isNamed));
}

TEST_F(Accounts, ADocumentsVersionGrowsWhenItsTextHasChanged) {
    const TemporaryFolder folder;
    server.file = folder / "server.sqlite";
    const auto versionsAfterRestart = [&] {
        server.restart();
        const auto hi = player.ask<HiResponse>("hi");
        const auto path = [&](const std::string& url) { return url.substr(server.settings.url.size()); };
        EXPECT_EQ(server.backend->get(path(hi.locale_url))->bytes, server.content.texts);
        EXPECT_EQ(platform::fromJson<StaticData>(server.backend->get(path(hi.static_url))->bytes).static_version,
                  hi.static_version);
        return std::pair(hi.static_version, hi.locale_version);
    };
    EXPECT_EQ(versionsAfterRestart(), std::pair(1, 1));
    EXPECT_EQ(versionsAfterRestart(), std::pair(1, 1));
    server.content.staticData.shop[0].gold = 101;
    EXPECT_EQ(versionsAfterRestart(), std::pair(2, 1));
    server.content.texts += "more,More\n";
    EXPECT_EQ(versionsAfterRestart(), std::pair(2, 2));
}

TEST_F(Accounts, ASocialLoginLinksAnAccountOrFindsIt) {
    const int first = player.id;
    EXPECT_EQ(player.link("me").user_model->facebook_id, "me");
    EXPECT_EQ(player.id, first);

    Player tablet(server, "tablet");
    const int second = tablet.id;
    tablet.link("me");
    EXPECT_EQ(tablet.id, first);

    const UserProfileData profile = *tablet.ask<LogoutResponse>("logout_facebook").user_model;
    EXPECT_EQ(profile.facebook_id + profile.name, "");
    tablet.start(1);
    tablet.enter("tablet");
    tablet.link("me");
    EXPECT_EQ(tablet.id, second);
}

TEST_F(Accounts, WhoHasLoggedOutFindsHisGameOnANewDeviceUnlessItIsAnothersByNow) {
    const auto isFoundAfter = [&](const auto& meanwhile) {
        server.restart();
        player.enter("phone");
        player.play(1, Won);
        player.link("me");
        player.does("logout_facebook");
        const int left = player.id;
        Player tablet(server, "tablet");
        meanwhile(tablet);
        tablet.link("me");
        return tablet.id == left;
    };
    EXPECT_TRUE(isFoundAfter([&](Player&) { player.does("logout_facebook"); }));
    EXPECT_FALSE(isFoundAfter([&](Player&) { player.start(2); }));
    EXPECT_FALSE(isFoundAfter([&](Player&) { player.link("you"); }));
    EXPECT_FALSE(isFoundAfter([&](Player&) { player.does("gdpr_delete"); }));
    EXPECT_TRUE(isFoundAfter([&](Player& tablet) { tablet.play(1, Won); }));
    EXPECT_FALSE(isFoundAfter([&](Player& tablet) { tablet.play(1, Won), tablet.play(2, Won); }));
}

TEST_F(Accounts, ConsentAndTheRateAnswerAreStored) {
    EXPECT_EQ(player.ask<HiResponse>("hi").gdpr, 1);
    EXPECT_EQ(player.ask<AcceptGdprResponse>("gdpr", "&age=41&gdpr_status=2").user_model->age, 41);
    const UserProfileData rated = *player.ask<SetRateUsResponse>("user_set_rate_accept", "&rate_accept=3").user_model;
    EXPECT_EQ(rated.rate_accept, 3);
    EXPECT_EQ(rated.rate_accept_timestamp, server.now);

    server.settings.asksConsent = false;
    server.restart();
    EXPECT_EQ(player.ask<HiResponse>("hi").gdpr, 0);
}

TEST_F(Accounts, ANameIsPlainTextOrRefused) {
    player.does("user_set_name", "&name=%22status%22:%22error%22');+DROP+TABLE+Accounts;--%D0%AF%F0%9F%90%88");
    EXPECT_EQ(player.profile().name, R"("status":"error"'); DROP TABLE Accounts;--Я🐈)");
    for (const char* name : {"%FF", "%D0", "%C0%80", "%ED%A0%80", "a%00b", "%", "%4", "%zz"})
        EXPECT_EQ(player.error("user_set_name", std::string("&name=") + name), 0) << name;
    EXPECT_EQ(player.error("user_set_name", "&name=" + std::string(1000, 'a')), 0);
}

TEST_F(Accounts, AResetKeepsWhoHeIs) {
    player.link("me");
    player.reach(20);
    player.does("cheat_gold", "&gold=0");
    const UserData state = *player.ask<ResetProgressResponse>("cheat_reset").gamestate;
    EXPECT_THAT(*state.user_level, IsEmpty());
    EXPECT_EQ(state.user_model->hard_tutor_complete, 0);
    EXPECT_EQ(state.user_model->facebook_id, "me");
    EXPECT_EQ(state.user_model->gdpr_status, 2);
    EXPECT_EQ(player.coins(), 150);
}

}  // namespace
}  // namespace server
