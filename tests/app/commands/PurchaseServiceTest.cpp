#include <algorithm>
#include <filesystem>
#include <functional>

#include "Commands.h"
#include "app/commands/PurchaseService.h"
#include "app/services/AdService.h"
#include "app/services/SocialService.h"
#include "framework/core/DebugUtils.h"
#include "platform/input/Input.h"

namespace app {
namespace {

using testing::HasSubstr;
using testing::Not;

const std::string pack = "gemwend.coins.2";
constexpr int atFirst = 150, packCoins = 550;

// The game with its stand-ins, against our server.
class Buying : public Commands {
protected:
    Buying() { begin(); }

    void begin() {
        listen(app().purchaseSuccessSignal, "bought");
        _failures = app().purchaseFailedSignal.connect(
            [this](const auto&, PurchaseFailTypes why) { heard.emplace_back(platform::nameOf(why)); });
        ASSERT_EQ(run(&Do::loadApp), "complete");
        line.takeRequests();
        ASSERT_EQ(connectAsGuest(), "complete");
    }
    // Gives how many purchases the store has delivered again.
    int startAgain() {
        restart();
        begin();
        play("");
        heard.clear();
        return int(std::ranges::count(line.takeOperations(), "consume"));
    }

    PurchaseService& purchases() { return context().purchaseService(); }
    void play(const std::string& script) { ASSERT_EQ(headless().program().play(script + "\n wait 12"), ""); }
    std::vector<std::string> buy(const std::string& id, const std::string& script = "tap Pay") {
        play("");
        line.takeRequests();
        purchases().purchaseItem(id);
        play(script);
        return takeHeard();
    }
    std::string outside(const std::string& name) { return platform::readFile(folder / "outside" / name).value_or(""); }
    bool hasOpenTransaction() { return outside("store.json").find("orderId") != std::string::npos; }

private:
    platform::Connection _failures;
};

TEST_F(Buying, APackIsPaidCreditedAndConfirmed) {
    EXPECT_THAT(buy(pack), ElementsAre("bought"));
    EXPECT_THAT(line.takeOperations(), ElementsAre("shop"));
    EXPECT_EQ(player().coins, atFirst + packCoins);
    EXPECT_FALSE(hasOpenTransaction());

    listen(app().backButtonPressedSignal, "back");
    for (const char* script : {"tap Cancel", "key Escape"}) {
        EXPECT_THAT(buy(pack, script), ElementsAre("PurchaseCancelled"));
        EXPECT_THAT(line.takeOperations(), IsEmpty());
    }
    EXPECT_THAT(buy("nothing", "expect no StoreSheet"), IsEmpty());
}

TEST_F(Buying, EverythingThatTheServerSellsHasAPrice) {
    play("");
    ASSERT_TRUE(app().purchaseModel.storeDataLoaded);
    for (const StaticProduct& product : app().purchaseModel.staticProducts())
        EXPECT_TRUE(app().purchaseModel.getStoreProduct(product.storePackageId)) << product.storePackageId;
}

TEST_F(Buying, AnOfferEndsInOneSignalAndLetsTheNextPurchaseThrough) {
    winUpTo(8);
    commands().loadOffers();
    EXPECT_THAT(buy("gemwend.offer.welcome"), ElementsAre("bought"));
    EXPECT_THAT(line.takeOperations(), ElementsAre(HasSubstr("offers/charge")));
    EXPECT_THAT(buy(pack), ElementsAre("bought"));
    EXPECT_FALSE(hasOpenTransaction());
}

TEST_F(Buying, CoinsBuyWithoutTheStore) {
    const std::string moves = app().purchaseModel.getPurchaseByType(VirtualResourceType::Moves)->product.id;
    EXPECT_THAT(buy(moves, ""), ElementsAre("bought"));
    EXPECT_THAT(outside("analytics.jsonl"), HasSubstr("spend_virtual_currency"));
    line.answer("purchase/moves", errorReply(3));
    EXPECT_THAT(buy(moves, ""), ElementsAre("ServerFailed"));
    EXPECT_THAT(buy(moves, ""), ElementsAre("bought"));
    EXPECT_THAT(buy(moves, ""), ElementsAre("NotEnoughCoins"));
}

TEST_F(Buying, AFailedVerificationIsToldOnceStopsNothingAndIsCreditedAtTheNextStart) {
    const std::function<void()> mishaps[] = {
        [&] { line.answer("shop", errorReply(3)); },
        [&] { line.answer("shop", errorReply(105)); },  // maintenance
        [&] { line.cut("shop", Cut::Request); },
        [&] { line.cut("shop", Cut::Reply); },
    };
    for (const auto& mishap : mishaps) {
        const int before = player().coins;
        mishap();
        EXPECT_THAT(buy(pack), ElementsAre("PurchaseCancelled"));
        goOnline();
        EXPECT_THAT(buy("gemwend.coins.1"), ElementsAre("bought"));
        EXPECT_THAT(outside("store.json"), testing::AllOf(HasSubstr(pack), Not(HasSubstr("gemwend.coins.1"))));

        EXPECT_EQ(startAgain(), 1);
        EXPECT_EQ(player().coins, before + packCoins + 100);
        EXPECT_FALSE(hasOpenTransaction());
    }
}

TEST_F(Buying, WhateverTheReplyNamesThePlayerHearsOnce) {
    const std::string known = R"({"product_id":"gemwend.coins.1"})", unknown = R"({"product_id":"moon"})";
    for (auto [products, told] : {std::pair<std::string, std::string>("", "PurchaseCancelled"),
                                  {unknown + "," + unknown, "PurchaseCancelled"},
                                  {unknown + "," + known, "bought"},
                                  {known + "," + known, "bought"}}) {
        line.answer("shop", R"({"user_model":{"gold":9},"products":[)" + products + "]}");
        EXPECT_THAT(buy(pack), ElementsAre(told)) << products;
        EXPECT_FALSE(hasOpenTransaction());
    }
}

TEST_F(Buying, WhatHasNoRouteOrIsBlockedWaitsForTheNextStart) {
    EXPECT_THAT(buy("gemwend.offer.purse"), ElementsAre("PurchaseCancelled")) << "he has no such offer";
    purchases().blockPurchases();
    EXPECT_THAT(buy(pack), IsEmpty());
    EXPECT_THAT(line.takeOperations(), IsEmpty());

    EXPECT_EQ(startAgain(), 2);
    EXPECT_EQ(player().coins, atFirst + 250 + packCoins);
    EXPECT_EQ(startAgain(), 0);
}

TEST_F(Buying, CutOffInAnyFrameAPurchaseIsCreditedExactlyOnce) {
    bool wasOpen = true;
    for (int frames = 0, bought = 1; wasOpen; ++frames, ++bought) {
        ASSERT_LT(frames, 20);
        play("");
        purchases().purchaseItem(pack);
        ASSERT_EQ(headless().program().play("down 1 Pay"), "");
        headless().world().get<platform::Input>().take(platform::Touch{
            1, platform::Touch::Phase::Ended, headless().world().get<platform::Input>().touches()[0].position});
        for (int frame = 0; frame <= frames; ++frame) headless().step();
        wasOpen = hasOpenTransaction();
        ASSERT_TRUE(wasOpen || frames > 0);

        startAgain();
        EXPECT_EQ(player().coins, atFirst + bought * packCoins) << "after " << frames << " frames";
        EXPECT_FALSE(hasOpenTransaction());
    }
}

TEST_F(Buying, TheStoresFaultsCreditOnce) {
    for (auto [fault, told] : {std::pair<std::string, std::string>("NoReceipt", "PurchaseCancelled"),
                               {"BrokenReceipt", "PurchaseCancelled"},
                               {"ForgetsConfirmation", "bought"}}) {
        const int before = player().coins;
        platform::writeFile(folder / "outside/faults.json", R"({"store": ")" + fault + "\"}");
        startAgain();
        EXPECT_THAT(buy(pack), ElementsAre(told)) << fault;
        EXPECT_EQ(startAgain(), 1) << fault;
        EXPECT_EQ(player().coins, before + packCoins) << fault;
    }
}

TEST_F(Buying, NoLogAndNoReportHoldsAToken) {
    options.configure = [](BuildEnvironment& build) {
        build.testingConfiguration.isLogEnabled = true;
        build.iapConfiguration.googlePlayStorePublicKey = "token-of-the-store";
        build.adjustConfiguration.platformConfigurations.at(0).token = "token-of-the-attribution";
    };
    std::string log;
    auto listening = platform::listenToLog([&](const platform::LogLine& line) { log += line.text; });
    startAgain();
    line.cut("shop");
    buy(pack);
    ASSERT_THAT(outside("store.json"), HasSubstr("token-"));
    startAgain();
    framework::DebugUtils::logEnabled = framework::DebugUtils::logToFileEnabled = false;

    EXPECT_THAT(log, HasSubstr("Calling ConsumePendingPurchases"));
    // A receipt travels as Base64, in which every JSON object begins so.
    EXPECT_THAT(log + outside("analytics.jsonl"), Not(testing::AnyOf(HasSubstr("token-"), HasSubstr("eyJ"))));
}

// Answers at once, with prices as other countries write them.
struct ForeignStore final : StoreSdk {
    int starts = 0;

    void initialize(platform::Handle<StoreListener> listener, const std::vector<ProductDefinition>&,
                    const std::string&) override {
        ++starts;
        const platform::Decimal price = platform::Decimal::of(0.99f);
        listener->onInitialized({{"gemwend.coins.1", true, "$0.99", price},
                                 {"gemwend.coins.2", true, "0,99 €", price},
                                 {"gemwend.coins.3", false, "$0.99", price}});
    }
    void initiatePurchase(const std::string&) override {}
    void confirmPendingPurchase(const std::string&) override {}
};

TEST_F(Commands, TheStoreStartsOnceAndItsPricesGoIntoTheShop) {
    ASSERT_EQ(run(&Do::loadApp), "complete");
    ForeignStore store;
    PurchaseService purchases(app(), commands(), context().analyticsService(), store);
    purchases.initialize({});
    purchases.tryInitializeProducts();
    purchases.tryInitializeProducts();

    EXPECT_EQ(store.starts, 1);
    const std::vector<ShopProduct>& shop = app().shopModel.shopProducts;
    EXPECT_EQ(shop.at(0).purchase->price.code, "$");
    EXPECT_EQ(shop.at(0).purchase->price.price, 0.99f);
    EXPECT_EQ(shop.at(1).purchase->price.code, "0,99 €");
    EXPECT_EQ(shop.at(2).purchase->price.formattedPrice, "");
}

using Outside = Buying;

TEST_F(Outside, AWholeVideoIsFourEvents) {
    context().adService().loadRewardedVideo();
    play("wait 30");
    std::filesystem::remove(folder / "outside/analytics.jsonl");
    context().adService().showRewardedVideo();
    play("wait 305 \n tap Close");
    EXPECT_THAT(outside("analytics.jsonl"),
                testing::MatchesRegex("[^\n]*video_ad_show[^\n]*\n[^\n]*video_ad_completed[^\n]*\n"
                                      "[^\n]*video_ad_request[^\n]*\n[^\n]*video_ad_closed[^\n]*\n"));
}

TEST_F(Outside, ALoginThatIsCalledOffFailsAndTheNextBringsFriendsWithPhotos) {
    commands().connectAsFacebook({}, hear("complete"), hearFailure());
    play("tap Cancel");
    EXPECT_THAT(takeHeard(), ElementsAre("fail 500"));

    listen(app().userPhotoChangedSignal, "photo");
    ASSERT_EQ(connectAsFacebook(), "complete");
    play("");
    EXPECT_EQ(player().name, "Hazel Squirrel");
    EXPECT_EQ(app().friendModel.getFriendsByGame(true).size(), 8u);
    EXPECT_EQ(takeHeard().size(), 8u) << "the player's, and those of all friends but one";
}

}  // namespace
}  // namespace app
