#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <mutex>
#include <optional>

#include "app/network/NetworkService.h"
#include "framework/core/DebugUtils.h"
#include "platform/scene/World.h"
#include "tests/support/LoopbackServer.h"

namespace app {
namespace {

using namespace protocol;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

// A client, and a server that says what the test tells it to.
class Client : public testing::Test {
protected:
    Client() {
        world.isRepeatable = true;
        constants.rateUsRejected = 22;
        service.emplace(world.root().add<platform::Network>(), constants, maintenance);
        ClientConfiguration client;
        client.platformConfigurations = {{RuntimePlatform::Android, "1.4", 27}};
        service->initialize({"SECURE", server.url("/api"), server.url("/new/"), "1.0"}, client);
    }

    // Notes how a request ends.
    struct Noting {
        std::string& heard;

        template <class... Reply>
        operator ReplyHandler<Reply...>() const {
            return {[&heard = heard](const Reply&...) { heard += "completed"; },
                    [&heard = heard](int code) { heard += "failed " + std::to_string(code); }};
        }
    };

    std::string exchange(const std::function<void()>& ask, std::string text, int status = 200) {
        {
            std::lock_guard held(lock);
            answer = {status, std::move(text)};
        }
        heard.clear();
        ask();
        EXPECT_EQ(heard, "") << "answered inside the call";
        world.step(1 / 60.f);
        return heard;
    }
    std::string asked() {
        std::lock_guard held(lock);
        return std::exchange(request, "");
    }
    void logIn() {
        exchange([&] { service->login(42, 1, "1.4.27", noted); },
                 R"({"auth_key":"KEY","gamestate":{"user_model":{"id":42}}})");
    }

    std::mutex lock;
    std::pair<int, std::string> answer;
    std::string request;
    LoopbackServer server{[this](LoopbackServer::Guest& guest) {
        std::lock_guard held(lock);
        request += guest.path() + " " + guest.body();
        guest.answer(answer.first, answer.second);
    }};

    platform::World world;
    ConstantsData constants;
    framework::Signal<bool> maintenance;
    std::string heard;
    platform::Connection listening = maintenance.connect([this](bool) { heard += "maintenance"; });
    Noting noted{heard};
    std::optional<NetworkService> service;
};

TEST_F(Client, SendsEveryFormAsTheServerExpectsIt) {
    logIn();
    asked();
    NetworkService& s = *service;
    const InAppArgs paid{42, "U0lH", "UkVD", true, 1};
    const std::string me = "user_id=42&auth_key=KEY";
    const std::string android = " platform=1&shop_id=0&" + me + "&signed_data=U0lH&receipt=UkVD&is_test_inapp=1";
    const std::string ios = " platform=1&shop_id=0&" + me + "&receipt=UkVD&is_test_inapp=1";
    const auto named = [&](const std::string& name) { return "/api cmd_id=" + name + "&" + me; };
    const std::vector<UserPowerUpData> powerUps{{.id = 9, .powerup_id = 1, .count = 3}, {.powerup_id = 4}};
    const std::vector<UserLevelData> levels{
        {.level_id = 1, .stars = 3, .score = 870, .moves = 4, .completion_state = 1}};

    // clang-format off
    const std::pair<std::function<void()>, std::string> forms[] = {
        {[&] { s.hi(7, {}); }, "/api cmd_id=hi&cmd_index=1&api_version=1.0&static_version=7&locale_version=1&"
                               "security_key=SECURE&client_version_android=1.4.27"},
        {[&] { s.registerPlayer("dev", 30, 2, 1, "1.4", {}); },
         "/api cmd_id=register&security_key=SECURE&hwid=dev&age=30&gdpr_status=2&platform=1&client_version=1.4"},
        {[&] { s.login(42, 1, "1.4", {}); },
         "/api cmd_id=login&security_key=SECURE&user_id=42&platform=1&client_version=1.4"},
        {[&] { s.loginFacebook(42, "owl", "A & B", 1, "1.4", {}); }, "/api cmd_id=login_facebook&security_key=SECURE&"
                               "facebook_id=owl&user_id=42&name=A+%26+B&platform=1&client_version=1.4"},
        {[&] { s.logoutFacebook(42, {}); }, "/api cmd_id=logout_facebook&auth_key=KEY&user_id=42"},
        {[&] { s.ping(42, {}); }, named("ping")},
        {[&] { s.acceptGdpr(42, 30, 2, 1, {}); },
         "/api cmd_id=gdpr&user_id=42&security_key=SECURE&age=30&gdpr_status=2&platform=1"},
        {[&] { s.withdrawGdpr(42, {}); }, named("gdpr_delete")},
        {[&] { s.requestLog("dev", "oh", {}); }, "/api cmd_id=request_log&hwid=dev&log_text=oh&security_key=SECURE"},
        {[&] { s.getCountryCode(42, {}); }, "/api cmd_id=geo&user_id=42&security_key=SECURE"},
        {[&] { s.setUserName(42, "Ann", {}); }, named("user_set_name") + "&name=Ann"},

        {[&] { s.startLevel(42, 7, std::vector{3, 5}, {}); },
         "/new/level/start/7 " + me + "&user_booster%5B%5D=3&user_booster%5B%5D=5"},
        {[&] { s.startLevel(42, 7, {}, {}); }, "/new/level/start/7 " + me},
        {[&] { s.checkLevel(42, 7, {}); }, named("level_check") + "&level_id=7"},
        {[&] { s.levelRecord({42, 7, 3, 870, 4, 1}, {}); },
         "/new/level/record " + me + "&level_id=7&stars=3&score=870&moves=4&completion_state=1"},
        {[&] { s.levelConsumePowerUp(42, 2, 7, {}); }, named("level_consume_powerup") + "&level_id=7&powerup_id=2"},
        {[&] { s.tutorialRecord({42, 8, 1, 4, 2}, {}); },
         "/new/tutorial/record " + me + "&tutorial_id=8&completion_state=1&powerup_id=4&powerup_count=2"},
        {[&] { s.tutorialReward(42, 1001, {}); }, named("tutorial_reward") + "&tutorial_reward_id=1001"},

        {[&] { s.purchasePowerUp(42, 3, "7-8", {}); }, "/new/purchase/powerup/3 " + me + "&purchase_number=7-8"},
        {[&] { s.buyBooster(42, 2, "7", {}); }, "/new/purchase/booster/2 " + me + "&purchase_number=7"},
        {[&] { s.internalPurchase(42, VirtualResourceType::LifesRefill, "7", {}); },
         "/new/purchase/live " + me + "&purchase_number=7"},
        {[&] { s.internalPurchase(42, VirtualResourceType::Moves, "7", {}); },
         "/new/purchase/moves " + me + "&purchase_number=7"},
        {[&] { s.buyShopItem(paid, {}); }, "/new/shop" + android},
        {[&] { s.buyShopItemIOS(paid, {}); }, "/new/shop" + ios},
        {[&] { s.consumePendingPurchaseAndroid(paid, {}); }, "/new/consume" + android},
        {[&] { s.consumePendingPurchaseIOS(paid, {}); }, "/new/consume" + ios},
        {[&] { s.buyOfferWithRealCurrencyAndroid(paid, {}); }, "/new/offers/charge" + android},
        {[&] { s.buyOfferWithRealCurrencyIOS(paid, {}); }, "/new/offers/charge" + ios},
        {[&] { s.loadOffers(42, {}); }, "/new/offers " + me},
        {[&] { s.showOffers(42, std::vector{8, 9}, {}); }, "/new/offers/show " + me + "&offers%5B%5D=8&offers%5B%5D=9"},
        {[&] { s.closeOffer(42, 15, {}); }, "/new/offers/close/15 " + me},
        {[&] { s.buyOfferWithPremiumCurrency(42, 15, {}); }, "/new/offers/accept/15 " + me},

        {[&] { s.getDailyBonuses(42, 2, {}); }, "/new/daily-bonuses " + me + "&offset_time=2"},
        {[&] { s.showDailyBonus(42, 31, {}); }, "/new/daily-bonuses/show " + me + "&user_daily_bonus%5B%5D=31"},
        {[&] { s.claimDailyBonus(42, 31, {}); }, "/new/daily-bonuses/claim/31 " + me},
        {[&] { s.setRateUs(42, RateUsChoice::Reject, {}); }, named("user_set_rate_accept") + "&rate_accept=22"},
        {[&] { s.vadsExtraliveCheck(42, {}); }, named("vads_extralive_check")},
        {[&] { s.vadsExtraliveAccept(42, {}); }, named("vads_extralive_accept")},
        {[&] { s.vadsExtraMovesCheck(42, {}); }, named("vads_moves_check")},
        {[&] { s.vadsExtraMovesAccept(42, {}); }, named("vads_moves_accept")},
        {[&] { s.vadsExtraPowerUpActivate(42, {}); }, named("vads_powerup_activate")},
        {[&] { s.vadsExtraPowerUpAccept(42, {}); }, named("vads_powerup_accept")},

        {[&] { s.registerSocialFriends(42, std::vector<std::string>{"owl", "fox"}, {}); },
         named("social_friends_register") + "&friends=owl%7Cfox"},
        {[&] { s.socialRatingProgress(42, {}); }, named("social_rating_progress")},
        {[&] { s.socialRatingLevel(42, 7, {}); }, named("social_rating_level") + "&level_id=7"},
        {[&] { s.socialGiftSend(42, 6, {}); }, named("social_gift_send") + "&user_friend_id=6"},
        {[&] { s.socialGiftAccept(42, 6, {}); }, named("social_gift_accept") + "&social_gift_id=6"},
        {[&] { s.socialRewardClaim(42, 6, {}); }, named("social_reward_claim") + "&social_reward_id=6"},
        {[&] { s.getSocialGiftList(42, {}); }, named("social_gift_list")},
        {[&] { s.getSocialData(42, {}); }, named("social_data")},
        {[&] { s.socialInvite(42, "6", {}); }, named("social_invite") + "&user_friend_id=6"},

        {[&] { s.cheatSetCoins(42, 500, {}); }, named("cheat_gold") + "&gold=500"},
        {[&] { s.cheatSetLifes(42, 2, {}); }, named("cheat_lives") + "&lives=2"},
        {[&] { s.cheatSetPowerups(42, powerUps, {}); }, named("cheat_powerup") + "&powerups=MTozLDQ6MA%3D%3D"},
        {[&] { s.cheatSetLevelsProgress(42, levels, {}); }, named("cheat_level") + "&levels=MTozOjg3MDo0OjE%3D"},
        {[&] { s.cheatSetLevelsProgress(42, {}, {}); }, named("cheat_level") + "&levels="},
        {[&] { s.cheatSetSocialStats(42, 1, 2, 3, {}); },
         named("cheat_social") + "&social_exp=1&social_level=2&social_sublevel=3"},
        {[&] { s.cheatResetProgress(42, {}); }, named("cheat_reset")},
    };
    // clang-format on
    for (const auto& [send, form] : forms) {
        exchange(send, "{}");
        EXPECT_EQ(asked(), form);
    }
}

TEST_F(Client, TellsRepliesFromErrors) {
    const struct {
        const char* text;
        const char* end;
        int status = 200;
    } cases[] = {
        {R"({"timestamp":5,"unknown":[1]})", "completed"},
        {R"({"id":200,"status":"error"})", "failed 200"},
        {R"({"id":200,"status": "error"})", "completed"},
        {R"({"id":7,"deep":{"status":"error"}})", "failed 7"},
        {R"({"id":105,"status":"error","description":"back soon"})", "maintenance"},
        {R"({"status":"error","id":)", "failed 1"},
        {R"({"timestamp":"noon"})", "failed 1"},
        {"<html>Welcome to the hotel</html>", "failed 1"},
        {"", "failed 1"},
        {"{}", "failed 1", 503},
    };
    for (const auto& c : cases)
        EXPECT_EQ(exchange([&] { service->ping(-1, noted); }, c.text, c.status), c.end) << c.text;
    EXPECT_EQ(exchange([&] { service->showDailyBonus(42, 1, noted); }, "anything"), "completed");
}

TEST_F(Client, AReplyWithoutWhatItsCommandAppliesIsALostConnection) {
    NetworkService& s = *service;
    const std::string profile = R"("user_model":{})", reward = R"("reward":{})";
    const struct {
        std::function<void()> ask;
        std::vector<std::string> needs;
    } cases[] = {
        {[&] { s.registerPlayer("dev", 0, 0, 1, "1", noted); }, {R"("user_id":9)"}},
        {[&] { s.login(42, 1, "1", noted); }, {R"("gamestate":{"user_model":{"id":42}})"}},
        {[&] { s.levelRecord({}, noted); }, {profile}},
        {[&] { s.levelConsumePowerUp(42, 1, 1, noted); }, {profile}},
        {[&] { s.tutorialReward(42, 1, noted); }, {profile}},
        {[&] { s.buyShopItem({}, noted); }, {profile}},
        {[&] { s.claimDailyBonus(42, 1, noted); }, {profile}},
        {[&] { s.socialGiftAccept(42, 1, noted); }, {profile}},
        {[&] { s.vadsExtraliveAccept(42, noted); }, {profile, reward, R"("vads_extralive_data":{})"}},
        {[&] { s.vadsExtraMovesAccept(42, noted); }, {reward, R"("vads_moves_data":{})"}},
        {[&] { s.vadsExtraPowerUpAccept(42, noted); }, {reward, R"("vads_power_up_data":{})"}},
    };
    for (const auto& c : cases) {
        for (std::size_t missing = 0; missing <= c.needs.size(); ++missing) {
            std::string text = R"({"timestamp":5)";
            for (std::size_t i = 0; i < c.needs.size(); ++i) text += i == missing ? "" : "," + c.needs[i];
            EXPECT_EQ(exchange(c.ask, text + "}"), missing < c.needs.size() ? "failed 1" : "completed") << text;
        }
    }

    const auto buy = [&] { s.buyBooster(42, 1, "7", noted); };
    EXPECT_EQ(exchange(buy, R"({"status":0})"), "completed");
    EXPECT_EQ(exchange(buy, R"({"status":1})"), "failed 1");
}

TEST_F(Client, KeepsTheKeyOfTheLastLoginThatCouldBeRead) {
    exchange([&] { service->ping(-1, {}); }, "{}");
    EXPECT_EQ(asked(), "/api cmd_id=ping&user_id=-1&auth_key=empty");
    EXPECT_FALSE(service->hasAuth());
    logIn();
    EXPECT_TRUE(service->hasAuth());

    const auto again = [&] { service->login(42, 1, "1", noted); };
    EXPECT_EQ(exchange(again, R"({"gamestate":{}})"), "failed 1");
    EXPECT_EQ(exchange(again, R"({"gamestate":{"user_model":{"id":-1}}})"), "failed 1");
    EXPECT_TRUE(service->hasAuth());
    EXPECT_EQ(exchange(again, R"({"gamestate":{"user_model":{"id":42}}})"), "completed");
    EXPECT_FALSE(service->hasAuth());
}

TEST_F(Client, WhatCanNotBeAskedFailsInsideTheCall) {
    service->login(0, 1, "1", noted);
    service->loginFacebook(0, "owl", "Owl", 1, "1", noted);
    service->internalPurchase(42, VirtualResourceType::Coins, "7", noted);
    EXPECT_EQ(heard, "failed 201failed 201failed -1");
    world.step(1 / 60.f);
    EXPECT_EQ(asked(), "");
}

TEST_F(Client, DownloadsAreNeverErrorReplies) {
    const std::string marked = R"({"id":105,"status":"error"})";
    EXPECT_EQ(exchange([&] { service->downloadLocalization(server.url("/texts?version=3"), noted); }, marked),
              "completed");
    EXPECT_EQ(asked(), "/texts?version=3 ");
    EXPECT_EQ(exchange([&] { service->downloadStatic(server.url(), noted); }, marked), "completed");
    EXPECT_EQ(exchange([&] { service->downloadStatic(server.url(), noted); }, "<html>"), "failed 1");
    for (const std::string& url : {std::string("?version=1"), server.url().substr(7), std::string("file:///etc/hosts")})
        EXPECT_EQ(exchange([&] { service->downloadLocalization(url, noted); }, "Key,English"), "failed 1") << url;
}

TEST_F(Client, ARequestEndsWithItsService) {
    const auto ask = [&] {
        service->ping(42, {[&](std::int64_t) { service.reset(); }});
        service->ping(42, noted);
    };
    EXPECT_EQ(exchange(ask, "{}"), "");
    EXPECT_FALSE(service);
}

TEST_F(Client, TellsItsStoryInTheLog) {
    std::string log;
    const auto life = platform::listenToLog([&](const platform::LogLine& line) { log += line.text; });
    framework::DebugUtils::logEnabled = true;
    const std::string refusal = R"({"id":3,"status":"error"})";
    exchange([&] { service->levelRecord({42, 7, 3, 870, 4, 1}, noted); }, refusal);
    EXPECT_EQ(exchange([&] { service->checkLevel(42, 7, noted); }, refusal), "failed 3");
    exchange([&] { service->internalPurchase(42, VirtualResourceType::Moves, "7", noted); }, R"({"status":0})");
    exchange([&] { service->cheatSetLevelsProgress(42, {}, noted); }, "{}");
    framework::DebugUtils::logEnabled = false;

    for (const char* line : {"Send : LevelRecord \n user_id: 42\nlevel_id: 7\n", "LevelRecord result: fail",
                             "InternalPurchase - Moves (response):\n{", "SET LEVEL PROGRESS RESPONSE:\n{"})
        EXPECT_THAT(log, HasSubstr(line));
    EXPECT_THAT(log, Not(HasSubstr("CheckLevel result")));
}

TEST_F(Client, LogsNoSecret) {
    std::string log;
    const auto life = platform::listenToLog([&](const platform::LogLine& line) { log += line.text; });
    framework::DebugUtils::logEnabled = true;
    logIn();
    const auto buy = [&] { service->buyShopItem({42, "SIGNED", "RECEIPT"}, noted); };
    exchange(buy, R"({"user_model":{"gold":77,"auth_key":"KEY"},"more":{"auth_key":"KEY"}})");
    exchange(buy, R"({"id":3,"status":"error","auth_key":"KEY"})");
    exchange(buy, R"({"auth_key":"KEY","user_mod)");
    exchange(buy, R"({"auth_key":"KEY"})", 500);
    framework::DebugUtils::logEnabled = false;

    EXPECT_THAT(log, AllOf(HasSubstr(R"("gold":77)"), HasSubstr("InappAndroid result: fail\nerrorCode: 3")));
    for (const char* secret : {"KEY", "SECURE", "SIGNED", "RECEIPT"}) EXPECT_THAT(log, Not(HasSubstr(secret)));
}

}  // namespace
}  // namespace app
