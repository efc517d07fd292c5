#include "app/commands/PurchaseService.h"
#include "platform/program/Sight.h"
#include "platform/render/Pictures.h"
#include "tests/game/PlayedGame.h"
#include "ui/shop/OfferPopup.h"
#include "ui/shop/OffersPanel.h"

namespace {

using app::Offer;
using app::OfferCostType;
using app::OfferDurationType;
using app::protocol::UserOfferData;
using testing::ElementsAre;
using testing::Pair;

struct Offers : PlayedGame {
    // At level 25 the server has one offer for the lobby: three of each booster, for 250 coins.
    void beginWithExplorer(int coins) {
        beginAsPlayer(25, coins);
        enterQuietLobby();
        play("tap Offer1 \n wait for OfferPopup \"Explorer’s pack\"");
    }

    // The purse, for money, comes when a purchase finds too few coins. It is an instant offer.
    void askForPurse() {
        context().purchaseService.purchaseItem(app().purchaseModel.getPurchaseByType(app::VirtualResourceType::Moves));
        play("wait 2");
        ui().showOfferPopup();
    }
    void beginWithPurse() {
        beginAsPlayer(7, 0);
        enterQuietLobby();
        askForPurse();
        play("wait for OfferPopup \"Plump purse\"");
    }

    // Offers that the server knows nothing of. The first is the oldest, and each lasts a minute longer.
    void beginWithMadeUpOffers(int count) {
        beginAsPlayer(7);
        enterQuietLobby();
        const std::int64_t now = framework::DateTimeUtils::getCurrentMilliseconds(world()) / 1000;
        std::vector<UserOfferData> offers;
        for (int id = 1; id <= count; ++id)
            offers.push_back({.id = id,
                              .status = int(app::OfferStatus::Active),
                              .activation_time = now + id,
                              .offer = {.type = int(app::OfferType::Fixed),
                                        .display_timer = int(app::OfferTimerDisplay::Yes),
                                        .display_type = int(app::OfferDisplayType::Lobby),
                                        .start_time = now,
                                        .end_time = now + 60 * id,
                                        .duration_type = int(OfferDurationType::DurationBased),
                                        .cost_type = int(OfferCostType::Premium),
                                        .cost = 10 * id,
                                        .bundle = {.id = 1}}});
        app().offerModel.applyOfferData(offers);
        app().offersLoadedSignal.dispatch();
    }

    template <class C>
    C& seen(const char* path) {
        return *platform::findActive(world(), path).at(0)->get<C>();
    }
    std::string pictureOf(const char* path) { return seen<platform::Image>(path).picture->name(); }
    std::size_t count(const char* path) { return platform::findActive(world(), path).size(); }
    Offer& offer(int id) { return *app().offerModel.getOfferById(id); }
};

TEST_F(Offers, TheStripHasThreeIconsTheNewestFirstOrAFolder) {
    beginWithMadeUpOffers(4);
    play("expect Folder/Count \"4\" \n expect no Offer1");

    offer(2).iconUrl = "http://127.0.0.1/not_there_yet.png";
    offer(4).displayTimer = app::OfferTimerDisplay::No;
    app().offersCountUpdatedSignal.dispatch();
    play("expect Folder/Count \"3\"");
    app().offersLoadedSignal.dispatch();
    EXPECT_THAT(seen<ui::OffersPanel>("OffersPanel").offersIconsIds(), ElementsAre(Pair(0, 4), Pair(1, 3), Pair(2, 1)));
    play(R"(
        expect no Folder
        expect no Offer1/Timer
        wait for Offer3/Timer "00:00:50"
        tap Offer2
        wait for Buy/Price "30"
    )");
}

TEST_F(Offers, OneThatRunsOutLeavesTheFolderTheStripAndItsPopup) {
    beginWithMadeUpOffers(5);
    play("tap Folder \n wait for OffersBundleFolderPopup \n skip 60 \n wait for Folder/Count \"4\"");
    EXPECT_EQ(count("OffersBundleFolderPopupItem"), 4);

    seen<platform::Button>("OffersBundleFolderPopupItem").clicked.raise();
    play(R"(
        wait for Buy/Price "50"
        skip 60
        wait for Offer3
        wait 30
        expect OfferPopup
        expect OffersBundleFolderPopup
        skip 180
        wait for no OfferPopup
        wait for no OffersBundleFolderPopup
        expect no Offer1
    )");
    EXPECT_FALSE(app().offerModel.hasOfferToShow());

    beginWithMadeUpOffers(5);
    play("tap Folder \n wait for OffersBundleFolderPopup \n skip 600 \n wait for no OffersBundleFolderPopup");
}

TEST_F(Offers, OneThatRunsOutUnderTheShopDoesNotComeBack) {
    beginWithExplorer(300);
    play(
        "tap AddCoins \n wait for ShopPopup \n skip 90000 \n wait 30 \n key Escape \n wait 60 \n expect no OfferPopup");
    EXPECT_FALSE(app().offerModel.hasOfferToShow());
    EXPECT_FALSE(app().uiManager.hasPopupsOnScreen());
}

TEST_F(Offers, OneThatAWinBringsOpensByItselfAndThenWaitsInTheStrip) {
    beginAsPlayer(9);
    context().commandInvoker.completeLevel(9, 5000, 3, 0);
    const platform::Connection noReward =
        ui().views.lobbyWindow->showing.connect([this] { app().rewardModel.isRewardRequired = false; });
    play(R"(
        tap PlayGuest
        wait for OfferPopup "Welcome chest"
        expect Buy/Price "$1.99"
        expect When/Timer "2 days"
        tap OfferPopup/Panel/Close
        wait for no OfferPopup
        wait 10
        expect no OfferPopup
        expect Offer1/Timer "2 days"
    )");
    EXPECT_EQ(countRequests("offers/close"), 0);
}

TEST_F(Offers, OneForCoinsIsBoughtOnce) {
    beginWithExplorer(300);
    const auto bombs = [&] { return app().boosterModel.getUserBoosterByType(app::BoosterType::Bomb)->count; };
    const int owned = bombs();
    EXPECT_EQ(count("OffersPopupPanelItem/Amount"), 3);
    play(R"(
        expect Buy/Price "250"
        expect Buy/Old/Price "360"
        expect Buy/Coin
        expect Discount "-31%"
        expect no When/Header
    )");
    for (int press = 0; press < 2; ++press) seen<ui::OfferPopup>("OfferPopup").buyButtonClicked.raise();
    play(R"(
        tap OfferPurchaseSuccessPopup/Panel/Continue
        wait for no OfferPurchaseSuccessPopup
        wait for Coins/Text "50"
        expect no Offer1
    )");
    EXPECT_EQ(countRequests("offers/show"), 1);
    EXPECT_EQ(countRequests("offers/accept"), 1);
    EXPECT_EQ(bombs(), owned + 3);
    EXPECT_FALSE(app().uiManager.hasPopupsOnScreen());
}

TEST_F(Offers, OneForMoneyStaysWhenTheStoreIsCancelledAndIsBoughtThen) {
    beginWithPurse();
    play(R"(
        expect Buy/Price "$0.99"
        expect Buy/Old/Price "$1.99"
        expect no Buy/Coin
        expect When/Header "Only now!"
        tap OfferPopup/Panel/Buy
        tap Sheet/Panel/Cancel
        wait for no LoadingPopup
        tap OfferPopup/Panel/Buy
        tap Sheet/Panel/Pay
        wait for OfferPurchaseSuccessPopup
        wait for Coins/Text "250"
        wait for no OfferPopup
        key Escape
        wait for no OfferPurchaseSuccessPopup
    )");
    EXPECT_FALSE(app().offerModel.hasOfferToShow());
}

TEST_F(Offers, APurchaseThatFailsLeavesThePopupReadyForAnother) {
    beginWithExplorer(249);
    const char* const buyAndGoBack =
        "tap OfferPopup/Panel/Buy \n wait for InformationPopup \n wait for no LoadingPopup \n"
        "expect OfferPopup \n key Escape \n wait for no InformationPopup";
    play(buyAndGoBack);  // too few coins
    refuse("offers/accept", 105);
    play(buyAndGoBack);

    bool isLate = true;
    befall("offers/accept", {.losesRequest = true, .isLate = [&] { return isLate; }});
    play("tap OfferPopup/Panel/Buy \n key Escape \n wait 30 \n expect LoadingPopup \n expect OfferPopup");
    isLate = false;
    play(R"(
        wait for no LoadingPopup
        tap TryAgain
        wait for no NoInternetConnectionPopup
    )");
    context().commandInvoker.cheatSetCoins(250);
    play("tap OfferPopup/Panel/Buy \n wait for OfferPurchaseSuccessPopup \n wait for Coins/Text \"0\"");
    EXPECT_EQ(countRequests("offers/accept"), 4);
}

TEST_F(Offers, MoneyThatTheServerDoesNotCreditLeavesThePopupToo) {
    beginWithPurse();
    const std::string pay = "tap OfferPopup/Panel/Buy \n tap Sheet/Panel/Pay \n wait for no LoadingPopup \n";
    refuse("offers/charge", 500);
    play(pay + "expect OfferPopup");
    befall("offers/charge", {.losesRequest = true});
    play(pay + "tap TryAgain \n wait for no NoInternetConnectionPopup \n expect OfferPopup");
    EXPECT_EQ(countRequests("offers/charge"), 2);
    EXPECT_EQ(app().player().coins, 0);
}

TEST_F(Offers, AnInstantOneClosesWhateverTheServerSays) {
    beginWithPurse();
    const std::shared_ptr<Offer> purse = app().offerModel.offerToShow;
    const auto closesBy = [&](const std::string& script) {
        play(script + "\n wait for no OfferPopup \n wait for no LoadingPopup");
        EXPECT_FALSE(app().offerModel.hasOfferToShow());
        app().offerModel.offerToShow = purse;
        ui().showOfferPopup();
    };
    closesBy("key Escape");
    EXPECT_EQ(countRequests("offers/close"), 0);

    refuse("offers/close", 500);
    closesBy("tap OfferPopup/Panel/Close");
    befall("offers/close", {.losesRequest = true});
    closesBy("tap OfferPopup/Panel/Close \n key Escape");
    EXPECT_TRUE(app().offerModel.getOfferById(purse->id));

    app().connectionService.checkConnection();
    closesBy("tap OfferPopup/Panel/Close");
    EXPECT_EQ(countRequests("offers/close"), 3);
    EXPECT_FALSE(app().offerModel.getOfferById(purse->id));
}

TEST_F(Offers, LatePicturesTakeThePlaceholdersPlace) {
    beginAsPlayer(7, 0);
    enterQuietLobby();
    bool isPreviewLate = true, isIconLate = true;
    befall("purse_preview", {.isLate = [&] { return isPreviewLate; }});
    befall("purse_icon", {.isLate = [&] { return isIconLate; }});
    askForPurse();
    EXPECT_EQ(pictureOf("Preview/Picture"), "tilmo/gift");
    isPreviewLate = false;
    play("wait 3");
    EXPECT_THAT(pictureOf("Preview/Picture"), testing::HasSubstr("purse_preview"));
    const auto next = std::make_shared<Offer>(*app().offerModel.offerToShow);

    play("tap OfferPopup/Panel/Buy \n tap Sheet/Panel/Pay \n wait for OfferPurchaseSuccessPopup");
    EXPECT_EQ(pictureOf("OfferPurchaseSuccessPopup/Panel/Hero/Picture"), "icons/gift");
    isIconLate = false;
    play("wait 3");
    EXPECT_THAT(pictureOf("OfferPurchaseSuccessPopup/Panel/Hero/Picture"), testing::HasSubstr("purse_icon"));

    next->previewTexture = nullptr;
    app().offerModel.offerToShow = next;
    ui().showOfferPopup();
    EXPECT_EQ(pictureOf("Preview/Picture"), "tilmo/gift") << "not the one of the offer before";
}

TEST_F(Offers, WhatNobodySellsHasNoPriceAndCanBeClosed) {
    beginWithMadeUpOffers(2);
    offer(1).costType = offer(2).costType = OfferCostType::IAP;
    offer(2).product = app::StaticProduct{.storePackageId = "not.in.the.store"};
    offer(2).bundle.bundleContent = {{.resource = {2, app::VirtualResourceType(99)}}};
    play("tap Offer1 \n wait for OffersPopupPanelItem/Amount \"2\" \n expect no Buy/Old \n expect no Discount");
    EXPECT_EQ(seen<platform::Label>("Buy/Price").text, "");
    EXPECT_FALSE(seen<platform::Button>("OfferPopup/Panel/Buy").isInteractable);
    play(R"(
        tap OfferPopup/Panel/Close
        wait for no OfferPopup
        tap Offer2
        wait for OfferPopup "Special offer"
        expect no Panel/Bundle
        tap OfferPopup/Panel/Buy
        wait for no OfferPopup
        expect no LoadingPopup
    )");
    EXPECT_EQ(countRequests("offers/close"), 0);
}

}  // namespace
