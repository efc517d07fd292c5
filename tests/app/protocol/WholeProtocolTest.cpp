#include <cctype>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <optional>
#include <set>
#include <tuple>

#include "app/network/NetworkService.h"
#include "platform/data/Base64.h"
#include "platform/scene/World.h"
#include "server/host/GameServer.h"
#include "server/rules/Operations.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

using namespace app::protocol;
using namespace std::chrono_literals;
using N = app::NetworkService;
using testing::ElementsAre;

// By the name that it has among the `operationNames`; empty for a document.
std::string operationOf(const platform::HttpRequest& request) {
    constexpr std::string_view command = "cmd_id=", root = "/api/";
    if (request.body.starts_with(command))
        return request.body.substr(command.size(), request.body.find('&') - command.size());
    const std::size_t begin = request.url.find(root);
    if (begin == request.url.npos) return {};
    std::string path = request.url.substr(begin + root.size());
    return std::isdigit(path.back()) ? path.substr(0, path.rfind('/')) : path;
}

// The game's client and the game's server, with HTTP between them and a clock of their own.
struct WholeProtocol : testing::Test {
    WholeProtocol() {
        world.isRepeatable = true;
        app::ClientConfiguration versions;
        versions.platformConfigurations = {{app::RuntimePlatform::Android, "1.0", 1}};
        client.initialize({server.securityKey(), server.requestUrl(), server.newApiRequestUrl(), "1.0"}, versions);
        world.get<platform::Network>().http.mishapOf = [this](const platform::HttpRequest& request) {
            asked.insert(operationOf(request));
            return platform::HttpMishap();
        };
    }

    // Returns the reply of an operation, whatever its type. A failure ends the test.
    template <class... Reply>
    auto await(std::type_identity<app::ReplyHandler<Reply...>>, auto send) {
        std::optional<std::tuple<Reply...>> reply;
        int code = -1;
        send({[&](const Reply&... got) { reply.emplace(got...); }, [&](int failure) { code = failure; }});
        world.step(1 / 60.f);
        ++requests;
        if (!reply)
            throw std::runtime_error("request " + std::to_string(requests) + " failed with " + std::to_string(code));
        if constexpr (sizeof...(Reply) > 0) return std::get<0>(*reply);
    }
    template <class... Parameters, class... Arguments>
    auto call(void (N::*operation)(Parameters...), const Arguments&... arguments) {
        using Handler = std::tuple_element_t<sizeof...(Arguments), std::tuple<Parameters...>>;
        return await(std::type_identity<Handler>(),
                     [&](Handler handler) { (client.*operation)(arguments..., handler); });
    }
    // For the operations that begin with the player's id.
    auto ask(auto operation, const auto&... arguments) { return call(operation, user, arguments...); }

    InAppArgs order(const std::string& id, const std::string& product) const {
        const std::string head = R"({"orderId":")" + id + R"(","productId":")" + product + R"(","purchaseState":)";
        return {user, platform::base64Encode(head + "0}"), platform::base64Encode(head + R"("0"})"), false, 1};
    }
    LevelRecordResponse play(int level, int state, const std::vector<int>& boosters = {}) {
        ask(&N::startLevel, level, boosters);
        return call(&N::levelRecord, LevelArgs{user, level, 2, 900, 3, state});
    }
    void wait(std::chrono::seconds time) { clock.set(clock() + time); }

    void arrive();
    void learn();
    void shop();
    void collect();
    void befriend();
    void cheatAndLeave();

    TemporaryFolder folder;
    SharedClock clock{Time(1'780'000'000s)};
    GameServer server{{.dataFolder = folder, .environment = "Development", .clock = std::ref(clock)}};
    platform::World world;
    ConstantsData constants;
    framework::Signal<bool> maintenance;
    N client{world.root().add<platform::Network>(), constants, maintenance};
    int user = 0;
    int requests = 0;
    std::set<std::string> asked;
    std::optional<UserOfferData> welcome;
};

void WholeProtocol::arrive() {
    EXPECT_EQ(call(&N::ping, -1), 1'780'000'000);
    const HiResponse hi = call(&N::hi, 0);
    const StaticData data = call(&N::downloadStatic, hi.static_url + "?version=1");
    constants.applyConstants(data.constants, data.powerups);
    EXPECT_EQ(hi.gdpr, constants.gdprCheckNeed);
    EXPECT_THAT(call(&N::downloadLocalization, hi.locale_url), testing::HasSubstr("offer_welcome"));
    EXPECT_EQ(call(&N::requestLog, "phone", "a & b").log->hwid, "phone");

    user = call(&N::registerPlayer, "phone", 30, constants.gdprAccept, 1, "1.0.1").user_id;
    EXPECT_EQ(ask(&N::getCountryCode).country_code, "");
    EXPECT_EQ(ask(&N::acceptGdpr, 31, constants.gdprAccept, 1).user_model->age, 31);
    EXPECT_EQ(ask(&N::login, 1, "1.0.1").gamestate->user_model->gold, 150);
    ask(&N::setUserName, "Тильмо & 100% +");
    EXPECT_EQ(ask(&N::setRateUs, app::RateUsChoice::Later).user_model->name, "Тильмо & 100% +");
}

void WholeProtocol::learn() {
    const int won = constants.levelCompletionStatGoalReached, done = constants.tutorialCompletionStateCompleted;
    EXPECT_EQ(play(1, constants.levelCompletionStateNoMoreMoves).user_model->lives, 4);
    wait(1200s);
    TutorialResponse last;
    for (int level = 1; level <= 5; ++level) {
        last = call(&N::tutorialRecord, TutorialArgs{user, level, done});
        play(level, won);
    }
    const UserProfileData paid = *ask(&N::tutorialReward, last.user_tutorial_rewards->at(0).id).user_model;
    EXPECT_EQ(std::pair(paid.gold, paid.lives), std::pair(350, 5));

    EXPECT_EQ(play(6, won).unlocked_booster->size(), 1);
    EXPECT_EQ(play(7, won, {1, 2}).user_booster->at(0).count, 2);
    EXPECT_EQ(ask(&N::checkLevel, 8).status, 1);
    welcome = play(8, won).offers;
    call(&N::tutorialRecord, TutorialArgs{user, 8, done, constants.powerUpRemoveOne, 1});
    EXPECT_EQ(ask(&N::levelConsumePowerUp, constants.powerUpRemoveOne, 8).user_powerups->at(0).count, 1);
}

void WholeProtocol::shop() {
    EXPECT_EQ(ask(&N::purchasePowerUp, 1, "a").user_powerups->at(0).count, 4);
    EXPECT_EQ(ask(&N::buyBooster, 1, "b").user_booster->at(0).count, 5);
    play(9, constants.levelCompletionStateLevelLeaved);
    EXPECT_EQ(ask(&N::internalPurchase, app::VirtualResourceType::LifesRefill, "c").user_model->lives, 5);
    EXPECT_EQ(ask(&N::internalPurchase, app::VirtualResourceType::Moves, "d").user_model->gold, 20);
    const UserOfferData purse = ask(&N::internalPurchase, app::VirtualResourceType::Moves, "e").offers.value();
    EXPECT_EQ(ask(&N::showOffers, std::vector{welcome.value().id, purse.id}).offers->size(), 2);
    EXPECT_EQ(ask(&N::closeOffer, purse.id).offers->size(), 1);
    EXPECT_THAT(call(&N::downloadLocalization, purse.offer.preview_url), testing::StartsWith("\x89PNG"));

    EXPECT_EQ(call(&N::buyShopItem, order("A", "gemwend.coins.2")).user_model->gold, 570);
    EXPECT_EQ(call(&N::buyShopItemIOS, order("B", "gemwend.coins.1")).user_model->gold, 670);
    EXPECT_EQ(call(&N::consumePendingPurchaseAndroid, order("A", "gemwend.coins.2")).user_model->gold, 670);
    EXPECT_EQ(call(&N::consumePendingPurchaseIOS, order("C", "gemwend.coins.1")).user_model->gold, 770);
    EXPECT_EQ(call(&N::buyOfferWithRealCurrencyAndroid, order("D", "gemwend.offer.welcome")).user_model->gold, 1270);
    EXPECT_EQ(call(&N::buyOfferWithRealCurrencyIOS, order("E", "gemwend.offer.purse")).user_model->gold, 1520);

    for (int i = 0; i < 4; ++i) play(9, constants.levelCompletionStateNoMoreMoves);
    const int help = ask(&N::loadOffers).offers->at(0).id;
    EXPECT_EQ(ask(&N::buyOfferWithPremiumCurrency, help).user_model->gold, 1400);
}

void WholeProtocol::collect() {
    const int bonus = ask(&N::getDailyBonuses, 0).available_daily_bonus.value().id;
    ask(&N::showDailyBonus, bonus);
    EXPECT_EQ(ask(&N::claimDailyBonus, bonus).user_model->gold, 1420);
    wait(48h);
    EXPECT_EQ(ask(&N::getDailyBonuses, 0).current_schedule_bonus_number, 2);

    EXPECT_EQ(ask(&N::vadsExtraliveCheck).vads_extralive_data->status, constants.vadsStatusAvailable);
    EXPECT_EQ(ask(&N::vadsExtraliveAccept).reward->status, constants.rewardCollected);
    EXPECT_EQ(ask(&N::vadsExtraMovesAccept).reward->status, constants.rewardCollected);
    EXPECT_EQ(ask(&N::vadsExtraMovesCheck).vads_moves_data->status, constants.vadsStatusUnavailableByTime);
    EXPECT_EQ(ask(&N::vadsExtraPowerUpActivate).vads_power_up_data->power_up_id, constants.powerUpRemoveOne);
    EXPECT_EQ(ask(&N::vadsExtraPowerUpAccept).reward->status, constants.rewardCollected);
}

void WholeProtocol::befriend() {
    EXPECT_EQ(ask(&N::loginFacebook, "me", "Me", 1, "1.0.1").gamestate->user_model->id, user);
    const auto friends =
        *ask(&N::registerSocialFriends, std::vector<std::string>{"storybook.hedgehog", "storybook.fox"}).user_friends;
    EXPECT_EQ(ask(&N::socialRatingProgress).friends_progress->at(0).level_id, 4);
    EXPECT_EQ(ask(&N::socialRatingLevel, 5).level_progress->size(), 1);
    EXPECT_EQ(ask(&N::socialGiftSend, friends.at(0).id).user_friend_model->gift_count, 1);
    const int reward = ask(&N::socialInvite, std::to_string(friends.at(1).id)).social_rewards->at(0).id;
    EXPECT_EQ(ask(&N::socialRewardClaim, reward).user_model->gold, 1470);
    ask(&N::socialGiftAccept, ask(&N::getSocialGiftList).social_gifts->at(0).id);
    EXPECT_EQ(ask(&N::getSocialData).social_gifts->size(), 2);
}

void WholeProtocol::cheatAndLeave() {
    EXPECT_EQ(ask(&N::cheatSetCoins, 7).user_model->gold, 7);
    EXPECT_EQ(ask(&N::cheatSetLifes, 2).user_model->lives, 2);
    EXPECT_EQ(ask(&N::cheatSetSocialStats, 40, 3, 2).user_model->social_sublevel, 2);
    const std::vector<UserPowerUpData> stock{{.powerup_id = 1, .count = 3}, {.powerup_id = 4, .count = 9}};
    EXPECT_EQ(ask(&N::cheatSetPowerups, stock).user_powerups->at(3).count, 9);
    const std::vector<UserLevelData> results{{.level_id = 1, .stars = 3, .score = 77, .completion_state = 1}};
    EXPECT_THAT(*ask(&N::cheatSetLevelsProgress, results).user_levels,
                ElementsAre(testing::Field(&UserLevelData::score, 77)));
    EXPECT_EQ(ask(&N::cheatResetProgress).gamestate->user_model->gold, 150);
    EXPECT_EQ(ask(&N::logoutFacebook).user_model->facebook_id, "");
    EXPECT_EQ(ask(&N::withdrawGdpr).user_model->gdpr_status, constants.gdprWithdraw);
}

TEST_F(WholeProtocol, OneAccountGoesThroughEveryOperation) {
    arrive();
    learn();
    shop();
    collect();
    befriend();
    cheatAndLeave();
    for (const std::string_view operation : operationNames())
        EXPECT_TRUE(asked.contains(std::string(operation))) << operation << " is left out above";
}

}  // namespace
}  // namespace server
