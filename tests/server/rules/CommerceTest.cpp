#include "Rules.h"

namespace server {
namespace {

using Coins = Rules;
using Store = Rules;

struct Offers : Rules {
    static std::vector<std::string> names(const List<UserOfferData>& offers) {
        std::vector<std::string> all;
        for (const UserOfferData& one : offers.value()) all.push_back(one.offer.name);
        return all;
    }
    List<UserOfferData> load() { return player.ask<LoadOffersResponse>("/offers").offers; }
    std::optional<UserOfferData> runShort() { return player.ask<InternalPurchaseResponse>("/purchase/moves").offers; }
};

TEST_F(Coins, BuyWhatIsAvailableAsLongAsTheyLast) {
    EXPECT_EQ(player.error("/purchase/powerup/1"), 223);
    EXPECT_EQ(player.error("/purchase/booster/1"), 223);
    EXPECT_EQ(player.error("/purchase/powerup/6"), 0);
    player.reach(9);
    player.does("cheat_gold", "&gold=240");

    EXPECT_EQ(player.ask<PowerUpDataResponse>("/purchase/powerup/1").user_powerups->at(0).count, 3);
    EXPECT_EQ(player.ask<BuyBoosterResponse>("/purchase/booster/1").user_booster->at(0).count, 3);
    const auto refused = player.ask<BuyBoosterResponse>("/purchase/booster/1");
    EXPECT_EQ(refused.status, PurchaseStatus::Fail);
    EXPECT_EQ(refused.user_booster->at(0).count, 3);
    EXPECT_THAT(*player.ask<LoadOffersResponse>("/offers").offers, IsEmpty()) << "that reply has no room for one";

    const auto moves = player.ask<InternalPurchaseResponse>("/purchase/moves");
    EXPECT_EQ(moves.status, PurchaseStatus::Success);
    EXPECT_EQ(moves.user_model->gold, 0);
}

TEST_F(Coins, ANumberIsChargedOnce) {
    player.reach(9);
    player.does("cheat_gold", "&gold=4000");
    // As many as are remembered: the numbers that follow take the places of the oldest.
    for (int old = 100; old < 150; ++old) player.does("/purchase/moves", "&purchase_number=" + std::to_string(old));
    player.does("cheat_lives", "&lives=0");
    const struct {
        const char* path;
        int price;
    } goods[] = {
        {"/purchase/powerup/1", 90}, {"/purchase/booster/1", 90}, {"/purchase/moves", 60}, {"/purchase/live", 90}};
    int coins = 1000;
    for (const auto& [path, price] : goods) {
        const std::string number = "&purchase_number=" + std::to_string(&path - &goods[0].path);
        player.does(path, number);
        const auto stock = player.powerUps();
        player.does("cheat_lives", "&lives=3");
        player.does(path, number);
        EXPECT_EQ(player.coins(), coins -= price) << path;
        EXPECT_EQ(player.lives(), 3);
        EXPECT_EQ(player.powerUps(), stock);
    }
    EXPECT_EQ(player.error("/purchase/moves", "&purchase_number="), 0);
    player.does("/purchase/moves");
    player.does("/purchase/moves");
    EXPECT_EQ(player.coins(), coins - 120) << "an older game sends no number";
}

TEST_F(Coins, ARefillIsChargedOnce) {
    player.does("cheat_lives", "&lives=1");
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto reply = player.ask<InternalPurchaseResponse>("/purchase/live");
        EXPECT_EQ(reply.status, PurchaseStatus::Success);
        EXPECT_EQ(std::pair(reply.user_model->lives, reply.user_model->gold), std::pair(5, 60));
    }
    player.does("cheat_lives", "&lives=1");
    EXPECT_EQ(player.ask<InternalPurchaseResponse>("/purchase/live").user_model->lives, 1);
}

TEST_F(Store, AnOrderIsCreditedOnceWhicheverPathBringsIt) {
    const std::string order = storeFields("A", "gemwend.coins.2");
    for (const char* path : {"/shop", "/consume", "/offers/charge"}) {
        const auto reply = player.ask<StorePurchaseResponse>(path, order);
        EXPECT_THAT(each(reply.products, &UserInAppData::product_id), ElementsAre("gemwend.coins.2"));
        EXPECT_EQ(std::pair(reply.user_model->gold, reply.user_model->inapps_count), std::pair(700, 1));
    }
    EXPECT_EQ(Player(server, "tablet").error("/consume", order), 0);
}

TEST_F(Store, OnlyAPaidOrderOfAKnownProductCounts) {
    const std::string sound = storeFields("A", "gemwend.coins.1");
    const std::string faulty[] = {
        storeFields("A", "gemwend.coins.9"),
        storeFields("", "gemwend.coins.1"),
        base64Field("signed_data", R"({"orderId":"B","productId":"gemwend.coins.1","purchaseState":0})"),
        base64Field("signed_data", R"({"orderId":"A","productId":"gemwend.coins.5","purchaseState":0})"),
        base64Field("signed_data", R"({"orderId":"A","productId":"gemwend.coins.1","purchaseState":1})"),
        base64Field("receipt", R"({"orderId":"A","productId":"gemwend.coins.1","purchaseState":"1"})"),
        base64Field("receipt", "[[["),
        "&receipt=@@@@",
    };
    for (const std::string& fields : faulty) EXPECT_EQ(player.error("/shop", fields + sound), 0) << fields;
    EXPECT_EQ(player.coins(), 150);

    player.does("/shop", "&is_test_inapp=1" + sound.substr(sound.find("&receipt")));  // without purchase data
    EXPECT_EQ(player.coins(), 250);
}

TEST_F(Offers, TheWelcomeComesWithOneWinAndIsCreditedEvenWhenItHasRunOut) {
    EXPECT_FALSE(player.play(1, Won).offers);
    player.reach(7);
    EXPECT_FALSE(player.play(7, Won).offers) << "what it holds is still locked";
    EXPECT_FALSE(player.play(8, Lost).offers);
    const UserOfferData welcome = player.play(8, Won).offers.value();
    EXPECT_EQ(welcome.offer.product->store_package_id, "gemwend.offer.welcome");
    EXPECT_EQ(welcome.offer.cost.text(), "1.99");
    EXPECT_TRUE(server.backend->get(welcome.offer.icon_url.substr(server.settings.url.size())));
    EXPECT_EQ(player.error("/offers/accept/" + std::to_string(welcome.id)), 0);

    server.now += 48 * hour - 1;
    EXPECT_THAT(names(load()), ElementsAre("welcome"));
    server.now += 1;
    EXPECT_THAT(names(load()), IsEmpty());
    EXPECT_FALSE(player.play(9, Won).offers);
    player.does("/offers/close/" + std::to_string(welcome.id));

    const auto paid = player.ask<StorePurchaseResponse>("/offers/charge", storeFields("A", "gemwend.offer.welcome"));
    EXPECT_EQ(std::pair(paid.user_model->gold, paid.user_powerups->at(0).count), std::pair(650, 2));
}

TEST_F(Offers, ThePurseComesOnceADayWhenCoinsAreShort) {
    player.does("cheat_gold", "&gold=0");
    EXPECT_FALSE(runShort());
    player.reach(6);
    const int id = runShort().value().id;
    EXPECT_EQ(runShort().value().id, id);
    EXPECT_THAT(*player.ask<CloseOfferResponse>("/offers/close/" + std::to_string(id)).offers, IsEmpty());
    server.now += day - 1;
    EXPECT_FALSE(runShort());
    server.now += 1;
    EXPECT_GT(runShort().value().id, id);
    EXPECT_THAT(*player.ask<StorePurchaseResponse>("/consume", storeFields("A", "gemwend.offer.purse")).offers,
                IsEmpty());
}

TEST_F(Offers, HelpComesOnceForALevelThatIsLostAgainAndAgain) {
    player.reach(6);
    for (int i = 0; i < 6; ++i) EXPECT_FALSE(player.play(5, Lost).offers) << "it is won";
    for (int i = 0; i < 4; ++i) EXPECT_FALSE(player.play(6, Lost).offers);
    EXPECT_FALSE(player.play(6, Left).offers);
    const std::string accept = "/offers/accept/" + std::to_string(player.play(6, Lost).offers.value().id);
    EXPECT_FALSE(player.play(6, Lost).offers);

    EXPECT_EQ(Player(server, "tablet").error(accept), 225);
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto reply = player.ask<BuyOfferWithPremiumCurrencyResponse>(accept);
        EXPECT_EQ(std::pair(reply.user_model->gold, reply.user_model->lives), std::pair(30, 5));
        EXPECT_EQ(reply.user_powerups->at(0).count, 2);
    }

    player.play(6, Won);
    for (int i = 0; i < 4; ++i) player.play(7, Lost);
    const std::string next = "/offers/accept/" + std::to_string(player.play(7, Lost).offers.value().id);
    EXPECT_EQ(player.error(next), 200);
    server.now += hour;
    EXPECT_EQ(player.error(next), 225);
}

TEST_F(Offers, OthersGoByTheUnlockedLevel) {
    player.reach(19);
    EXPECT_THAT(names(load()), IsEmpty());
    player.reach(41);
    EXPECT_THAT(names(load()), ElementsAre("toolbox"));
    player.reach(25);
    EXPECT_THAT(names(player.ask<ShowOffersResponse>("/offers/show").offers), ElementsAre("toolbox"));
    EXPECT_THAT(names(load()), ElementsAre("toolbox", "explorer"));
    server.now += day;

    const int toolbox = load()->at(0).id;
    const auto reply = player.ask<BuyOfferWithPremiumCurrencyResponse>("/offers/accept/" + std::to_string(toolbox));
    EXPECT_THAT(names(reply.offers), ElementsAre("toolbox"));
    EXPECT_NE(reply.offers->at(0).id, toolbox);
    EXPECT_THAT(player.powerUps(), ElementsAre(1, 1, 1, 1, 1));
}

}  // namespace
}  // namespace server
