#include "tests/game/shop/Shopping.h"
#include "ui/shop/ShopPopup.h"

namespace {

using app::VirtualResourceType;

struct Shop : Shopping {
    ui::ShopItemsPanel& list() { return *ui::as<ui::ShopPopup>(ui().views.shopPopup).shopItemsPanel; }
    app::Offer& toolbox() { return *app().offerModel.getActiveOffers(app::OfferDisplayType::Shop).at(0); }
};

TEST_F(Shop, SellsAPack) {
    askForCoins();
    play(R"(
        expect no AddCoins
        expect gemwend.coins.2/Amounts/Coins "500"
        expect gemwend.coins.2/Amounts/Free "+50 free"
        expect gemwend.coins.2/Badge "+10%"
        expect gemwend.coins.2/Buy "$4.99"
        expect no gemwend.coins.1/Amounts/Free
        expect no gemwend.coins.1/Badge
        tap gemwend.coins.2/Buy
        tap Sheet/Panel/Pay
        wait for PurchaseSuccessPopup/Panel/Hero "+550"
        wait for ResourcesPanel/Coins "700"
        tap Continue
        wait for AddCoins
    )");
    expectNoPopup();
    EXPECT_FALSE(app().purchaseModel.currentPurchase());
    expectTheServerAgrees();
}

TEST_F(Shop, SellsAnOfferForCoinsAndSaysWhenTheyAreShort) {
    askForCoins(200);
    play(R"(
        expect ShopOfferItem/Buy "150"
        tap ShopOfferItem/Buy
        wait for OfferPurchaseSuccessPopup
        wait for ResourcesPanel/Coins "50"
        wait 30
        key Escape
        tap AddCoins
        tap ShopOfferItem/Buy
        wait for InformationPopup "Not enough coins"
        tap Okay
        wait for ShopPopup
        tap gemwend.coins.1/Buy
        tap Sheet/Panel/Pay
        wait for PurchaseSuccessPopup/Panel/Hero "+100"
    )");
    expectTheServerAgrees();
}

TEST_F(Shop, SellsAnOfferForMoney) {
    askForMoneyOffer();
    play(R"(
        wait for ShopOfferItem/Buy "$1.99"
        expect no ShopOfferItem/Buy/Coin
        tap ShopOfferItem/Buy
        tap Sheet/Panel/Pay
        wait for OfferPurchaseSuccessPopup
        wait for ResourcesPanel/Coins "650"
    )");
    expectTheServerAgrees();
}

TEST_F(Shop, DoesNotWaitForTheReportThatItsOffersWereSeen) {
    enterLobby();
    for (const Trouble trouble : {Trouble::Refused, Trouble::Maintenance, Trouble::LostRequest, Trouble::LostAnswer}) {
        SCOPED_TRACE(int(trouble));
        const int reports = countRequests("offers/show");
        holdBack("offers/show", trouble);
        play("tap AddCoins \n wait for ShopOfferItem \n wait 30 \n key Escape \n wait for no ShopPopup");
        EXPECT_EQ(countRequests("offers/show"), reports + 1);
        letThrough();
        goOn();
        expectNoPopup();
    }
    play("tap AddCoins \n tap ShopOfferItem/Buy \n wait for OfferPurchaseSuccessPopup");
}

TEST_F(Shop, StaysWhenTheStoreIsCancelled) {
    askForCoins();
    play("tap gemwend.coins.1/Buy \n tap Sheet/Panel/Cancel \n wait for no LoadingPopup");
    EXPECT_FALSE(app().purchaseModel.currentPurchase());
    play("tap gemwend.coins.1/Buy \n tap Sheet/Panel/Pay \n wait for ResourcesPanel/Coins \"250\"");
}

TEST_F(Shop, DoesNotSellWhatTheStoreDoesNotKnow) {
    orderFaults(R"({"unavailable": ["gemwend.coins.1", "gemwend.offer.welcome"]})");
    enterLobby();
    app().shopModel.shopProducts[1].productId = 99;
    toolbox().costType = app::OfferCostType::IAP;
    toolbox().product = {6, "gemwend.offer.welcome"};
    play(R"(
        tap AddCoins
        wait 30
        expect gemwend.coins.1/Buy ""
        expect no gemwend.coins.2
        tap at gemwend.coins.1/Buy
        tap at ShopOfferItem/Buy
        wait 10
        expect no LoadingPopup
        key Escape
        wait for no ShopPopup
    )");
    toolbox().product.reset();
    play("tap AddCoins \n tap ShopOfferItem/Buy \n wait for no ShopPopup");
}

TEST_F(Shop, WaitsForThePrices) {
    enterLobby();
    app().purchaseModel.storeDataLoaded = false;
    play("tap AddCoins \n wait for ShopPopup/Panel/Loading \n expect no ShopPopup/Panel/List");
    app().purchaseModel.storeDataLoaded = true;
    app().storeDataLoadedSignal.dispatch();
    play("expect gemwend.coins.5 \n expect no ShopPopup/Panel/Loading");
}

TEST_F(Shop, APurchaseLeftOverFromTheLastRunOpensNothing) {
    askForCoins();
    app().purchaseSuccessSignal.dispatch(nullptr);
    play("wait 30 \n expect ShopPopup \n expect no PurchaseSuccessPopup");
}

TEST_F(Shop, TheSuccessPopupComesBackWithWhatItShowed) {
    askForCoins();
    play(R"(
        tap gemwend.coins.1/Buy
        tap Sheet/Panel/Pay
        wait for PurchaseSuccessPopup
        tap AddCoins
        wait for no PurchaseSuccessPopup
        key Escape
        wait for PurchaseSuccessPopup/Panel/Hero "+100"
    )");
}

TEST_F(Shop, ALineIsChangedByItsStoreId) {
    askForCoins();
    list().setShopItemPrice("gemwend.coins.1", 4.99f, "EUR");
    list().setShopItemPrice("gemwend.coins.2", -1, "EUR");
    list().setShopItemCoinsAmount("gemwend.coins.2", -5);
    list().setShopItemCoinsAmount("unknown", 1);
    list().setAllBuyButtonsInteractable(false);
    list().setShopItemBuyButtonInteractable("gemwend.coins.2", true);
    play(R"(
        expect gemwend.coins.1/Buy "EUR 4.99"
        expect gemwend.coins.2/Buy "EUR 0"
        expect gemwend.coins.2/Amounts/Coins "0"
        wait 30
        tap at gemwend.coins.1/Buy
        expect no LoadingPopup
        tap gemwend.coins.2/Buy
        wait for StoreSheet
    )");
}

TEST_F(Shop, ACardListsItsCoinsFirstAndGrowsWithItsRows) {
    struct Case {
        std::vector<VirtualResourceType> holds;
        std::vector<std::string> counts;  // as they are read; each content's is its place in the bundle
        int dividers;
        bool grows;
    };
    using enum VirtualResourceType;
    const Case cases[] = {{{}, {}, 0, false},
                          {{Coins, Coins}, {"0", "1"}, 1, false},
                          {{Moves, Lifes, BoosterBomb}, {"0", "1", "2"}, 1, false},
                          {{BoosterBomb, LifesRefill}, {"0", ""}, 0, false},
                          {{Moves, Coins, Lifes, VirtualResourceType(99)}, {"1", "0", "2", "3"}, 2, true}};
    askForCoins();
    const float height = list().addShopOfferItem({}).object().get<platform::Element>()->size().y;
    for (const Case& one : cases) {
        ui::ShopOfferItem::Card card;
        for (VirtualResourceType type : one.holds)
            card.bundle.bundleContent.push_back({.resource = {float(card.bundle.bundleContent.size()), type}});
        card.bundleImages.resize(one.holds.size());
        list().resetAllItems();
        const platform::Object& item = list().addShopOfferItem(card).object();

        std::vector<std::string> counts;
        for (const auto* entry : item.findAll<ui::ShopOfferConsumableItem>()) counts.push_back(entry->itemValue->text);
        EXPECT_EQ(counts, one.counts);
        EXPECT_EQ(std::ssize(platform::findActive(world(), "Divider")), one.dividers);
        EXPECT_EQ(item.get<platform::Element>()->size().y > height, one.grows);
        play("expect no ShopOfferItem/Badge");
    }
}

}  // namespace
