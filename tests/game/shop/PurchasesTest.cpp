#include "tests/game/shop/Shopping.h"

namespace {

using Purchases = Shopping;

TEST_F(Purchases, ARefillGivesAllLives) {
    askForLives();
    play(R"(
        expect GetLivesPopup/Panel/Refill/Price "90"
        skip 1070
        wait for GetLivesPopup/Panel/Timer "2:04"
        tap Refill
        wait for PurchaseSuccessPopup
        expect Lifes/Icon "5"
        wait for ResourcesPanel/Coins "60"
        tap Continue
    )");
    expectNoPopup();
    expectTheServerAgrees();
}

TEST_F(Purchases, TheRefillIsOffOnceALifeIsBackAndTheVideoWhenAllAre) {
    askForLives();
    play("wait for WatchVideo \n skip 1200 \n wait for Lifes/Icon \"1\" \n tap at Refill \n expect WatchVideo");
    play("skip 4800 \n wait for Lifes/Icon \"5\" \n expect no WatchVideo \n key Escape");
    expectNoPopup();
    play("expect no AddLifes");
    EXPECT_EQ(coins(), 150);
}

TEST_F(Purchases, MovesLetThePlayGoOn) {
    runOutOfMoves();
    play(R"(
        expect PlayOn/Price "60"
        tap OutOfMovesPopup/Panel/PlayOn
        wait for PurchaseSuccessPopup/Panel/Hero "+5"
        expect no GoalReinforcementStrip
        tap Continue
    )");
    expectNoPopup();
    EXPECT_EQ(movesLeft(), 5);
    EXPECT_EQ(countRequests("purchase/moves"), 1);
    EXPECT_EQ(coins(), 90);
    play("play badly 1");
    EXPECT_EQ(movesLeft(), 4);
    play("play badly \n wait for OutOfMovesPopup \n wait 40 \n expect ResourcesPanel/Coins \"90\"");
}

TEST_F(Purchases, GivingUpCostsOneLife) {
    runOutOfMoves();
    play("wait 30 \n key Escape \n wait for Buttons/Retry \n wait for no OutOfMovesPopup");
    EXPECT_EQ(countRequests("level/record"), 1);
    EXPECT_EQ(app().player().lifes, 4);
    expectTheServerAgrees();
}

TEST_F(Purchases, WithoutAPriceForMovesTheWayOutStillWorks) {
    enterLevel();
    app().purchaseModel.resetInternalPurchase();
    play(R"(
        play badly
        wait for WatchVideo
        wait 30
        tap at OutOfMovesPopup/Panel/PlayOn
        expect no LoadingPopup
        tap OutOfMovesPopup/Panel/Close
        wait for Buttons/Retry
    )");
}

TEST_F(Purchases, ABoosterPack) {
    askForBooster();
    const int before = boosters(app::BoosterType::Bomb);
    play(R"(
        expect Booster/Amount "x3"
        expect Purchase/Price "120"
        tap Panel/Purchase
        wait for PurchaseSuccessPopup/Panel/Hero "+3"
        wait for ResourcesPanel/Coins "30"
        tap Continue
    )");
    expectNoPopup();
    EXPECT_EQ(boosters(app::BoosterType::Bomb), before + 3);
    expectTheServerAgrees();

    ui().showBoosterPurchasePopup();
    play("tap Panel/Purchase \n wait for ShopPopup \n wait 30 \n key Escape \n wait for BoosterPurchasePopup");
}

TEST_F(Purchases, ABoosterWithoutAConfigurationIsNotSold) {
    enterLobby();
    app().boosterModel.setBoostersConfiguration({});
    app().boosterModel.boosterToPurchase = app::BoosterType::Line;
    ui().showBoosterPurchasePopup();
    play("wait 30 \n tap at Panel/Purchase \n tap BoosterPurchasePopup/Panel/Close");
    expectNoPopup();
    EXPECT_EQ(countRequests("purchase/booster"), 0);
}

TEST_F(Purchases, ATutorialsGiftHasNoWayAroundItAndWaitsForTheNetwork) {
    beginAsPlayer(8);
    enterQuietLobby();
    startLevel(8);
    play(R"(
        play 1
        wait for Purchase/Price "for free!"
        expect Purchase/Text "Get"
        wait for TutorialArrow/Bob/Picture
        expect no Purchase/Coin
        expect no PowerupPurchasePopup/Panel/Close
        expect no WatchVideo
        key Escape
    )");
    app().connectionModel.isConnected = false;
    play(R"(
        tap Panel/Purchase
        wait for NoInternetConnectionPopup
        expect no TutorialArrow/Bob/Picture
        tap TryAgain
        wait for TutorialArrow/Bob/Picture
        tap Panel/Purchase
        wait for PurchaseSuccessPopup/Panel/Hero "+3"
        wait 30
        key Escape
        tap Continue
        wait 40
        expect no PowerupPurchasePopup
        expect Bubble/Message
    )");
    EXPECT_EQ(app().powerUpModel.getPowerUpFullAmount(app::PowerUpType::RemoveOne), 3);
    EXPECT_EQ(coins(), 150);
}

// The offer for who is out of coins waits for the success popup, and the power-up for both.
TEST_F(Purchases, WhoIsShortOfCoinsComesBackThroughTheShop) {
    askForPowerUp(10);
    play(R"(
        tap Panel/Purchase
        tap gemwend.coins.2/Buy
        tap Sheet/Panel/Pay
        wait for PurchaseSuccessPopup/Panel/Hero "+550"
        wait 30
        expect no OfferPopup
        tap Continue
        wait for OfferPopup
        wait 30
        expect no PowerupPurchasePopup
        key Escape
        wait for PowerupPurchasePopup
        expect ResourcesPanel/Coins "560"
        expect Purchase/Text "Buy"
        tap Panel/Purchase
        wait for PurchaseSuccessPopup/Panel/Hero "+3"
        wait 30
    )");
    EXPECT_EQ(platform::findActive(world(), "ResourceItem").size(), 1u);
    play("tap Continue");
    expectNoPopup();
    EXPECT_GE(app().powerUpModel.getPowerUpAmount(powerUp), 3);
    EXPECT_TRUE(app().purchaseModel.previousInternalPurchases().empty());
    expectTheServerAgrees();
}

// Whichever request fails in whichever way, with the back key pressed while it runs: the player is told, comes back to
// the popup, and gets what he wanted at the second try.
struct Sale {
    const char* name;
    void (*open)(struct FailedPurchase& game);
    const char *request, *button, *success;
    int price;
    const char* failure = "PurchaseFailedPopup";
};
struct FailedPurchase : Shopping, testing::WithParamInterface<Sale> {
    using Shopping::askForBooster, Shopping::askForCoins, Shopping::askForLives, Shopping::askForPowerUp,
        Shopping::runOutOfMoves;
};

TEST_P(FailedPurchase, IsToldAndCanBeTriedAgain) {
    const Sale& sale = GetParam();
    sale.open(*this);
    const std::string press = "tap " + std::string(sale.button) + '\n';
    playWith(Trouble::Refused, sale.request, press);
    play("expect " + std::string(sale.failure) + "\n key Escape");
    playWith(Trouble::Maintenance, sale.request, press);
    play("expect InformationPopup \"Back soon!\" \n key Escape");
    playWith(Trouble::LostRequest, sale.request, press);
    play("expect NoInternetConnectionPopup");
    goOn();
    EXPECT_EQ(coins(), 150);

    play(press + "wait for " + sale.success + "\n wait 30 \n key Escape");
    expectNoPopup();
    EXPECT_EQ(coins(), 150 - sale.price);
    EXPECT_EQ(countRequests(sale.request), 4);
    EXPECT_EQ(countRequests("level/record"), 0);
}

// The game tells of the line and not of a failure, and the player's next press brings what he has paid for.
TEST_P(FailedPurchase, IsPaidOnceWhenItsAnswerIsLost) {
    const Sale& sale = GetParam();
    sale.open(*this);
    const std::string press = "tap " + std::string(sale.button) + '\n';
    playWith(Trouble::LostAnswer, sale.request, press);
    play("expect NoInternetConnectionPopup \n expect no PurchaseFailedPopup");
    goOn();
    EXPECT_EQ(countRequests(sale.request), 1);
    play(press + "wait for " + sale.success + "\n wait 30 \n key Escape");
    expectNoPopup();
    EXPECT_EQ(coins(), 150 - sale.price);
    expectTheServerAgrees();
}

const Sale sales[] = {
    {"Lives", [](auto& game) { game.askForLives(); }, "purchase/live", "Refill", "PurchaseSuccessPopup", 90},
    {"Moves", [](auto& game) { game.runOutOfMoves(); }, "purchase/moves", "Panel/PlayOn", "PurchaseSuccessPopup", 60},
    {"PowerUp", [](auto& game) { game.askForPowerUp(); }, "purchase/powerup", "Panel/Purchase", "PurchaseSuccessPopup",
     90},
    {"Booster", [](auto& game) { game.askForBooster(); }, "purchase/booster", "Panel/Purchase", "PurchaseSuccessPopup",
     120},
    {"Offer", [](auto& game) { game.askForCoins(); }, "offers/accept", "ShopOfferItem/Buy", "OfferPurchaseSuccessPopup",
     150, "InformationPopup"},
};
INSTANTIATE_TEST_SUITE_P(Of, FailedPurchase, testing::ValuesIn(sales),
                         [](const auto& info) { return std::string(info.param.name); });

// What the store has been paid for: a pack or an offer.
struct Receipt {
    const char *request, *button;
    int coins;
    bool isOffer = false;
};
struct FailedReceipt : Shopping, testing::WithParamInterface<Receipt> {
    void SetUp() override { GetParam().isOffer ? askForMoneyOffer() : askForCoins(); }
    void payWith(Trouble trouble) {
        playWith(trouble, GetParam().request, "tap " + std::string(GetParam().button) + "\n tap Sheet/Panel/Pay");
        const bool isLost = trouble == Trouble::LostRequest || trouble == Trouble::LostAnswer;
        EXPECT_EQ(isSeen("NoInternetConnectionPopup"), isLost);
        goOn();
    }
};

TEST_P(FailedReceipt, LeavesTheShopOpen) {
    for (const Trouble trouble : {Trouble::Refused, Trouble::Maintenance, Trouble::LostRequest}) payWith(trouble);
    play("tap ShopPopup/Panel/Close");
    expectNoPopup();
    EXPECT_EQ(coins(), 150);
}

TEST_P(FailedReceipt, WhoseAnswerIsLostIsCreditedOnce) {
    payWith(Trouble::LostAnswer);
    play("tap ShopPopup/Panel/Close");
    expectNoPopup();

    begin();
    enterQuietLobby();
    EXPECT_EQ(coins(), 150 + GetParam().coins);
    expectTheServerAgrees();
}

INSTANTIATE_TEST_SUITE_P(Of, FailedReceipt,
                         testing::Values(Receipt{"/shop", "gemwend.coins.1/Buy", 100},
                                         Receipt{"offers/charge", "ShopOfferItem/Buy", 500, true}),
                         [](const auto& info) { return info.param.isOffer ? "Offer" : "Pack"; });

}  // namespace
