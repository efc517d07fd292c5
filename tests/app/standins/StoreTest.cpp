#include <gmock/gmock.h>

#include "Outside.h"
#include "app/services/IAPAdapter.h"
#include "platform/data/Json.h"
#include "platform/input/Input.h"

namespace {

using namespace app;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The adapter over the practice store. The test plays the purchase service.
struct Shop : Start {
    IAPAdapter adapter{host, outside.store};
    std::vector<std::string> told;
    std::vector<StoreTransaction> verified;

    explicit Shop(const std::filesystem::path& folder) : Start(folder) {
        adapter.onPurchaseFailed.connect(host, [this] { told.push_back("failed"); });
        adapter.onPurchaseCancelled.connect(host, [this] { told.push_back("cancelled"); });
        adapter.onProductPurchased = [this](const PurchasedProductData& product) {
            told.push_back("bought " + product.productId);
        };
        adapter.onPurchaseVerification = [this](const StoreTransaction& transaction, const VerificationData&) {
            verified.push_back(transaction);
        };
        adapter.initializePurchasesManager(true, {{{"gemwend.coins.1"}, {"gemwend.coins.2"}, {"gemwend.moon"}}});
        play("");
    }
    void pay(const std::string& id) {
        adapter.buy(id);
        play("tap Pay");
    }
    void credit() {
        StoreTransaction transaction = verified.back();
        adapter.consumePurchasedProduct(transaction.id);
        adapter.purchasedDone({transaction.productId});
    }
};

using Store = OutsideTest;

TEST_F(Store, APurchaseIsOpenFromPayingUntilItIsConfirmed) {
    Shop shop(folder);
    shop.adapter.buy("gemwend.coins.2");
    shop.play("expect Headline \"Stacks of coins\" \n expect Detail \"$4.99\" \n tap Pay \n wait for no StoreSheet");
    ASSERT_EQ(shop.verified.size(), 1u);
    EXPECT_THAT(read("store.json"), HasSubstr(shop.verified[0].id));

    shop.credit();
    EXPECT_THAT(shop.told, ElementsAre("bought gemwend.coins.2"));
    EXPECT_THAT(read("store.json"), HasSubstr(R"("open":[])"));
}

TEST_F(Store, TheSheetTakesTheBackKeyAndEveryTouch) {
    Shop shop(folder);
    int presses = 0, touches = 0;
    auto& input = shop.world.get<platform::Input>();
    shop.world.layout.connect(shop.host, [&] { presses += input.isPressed(platform::Key::Escape); });
    input.touched.connect(shop.host, [&](const platform::Touch& touch) { touches += !touch.isOnInterface; });

    shop.adapter.buy("gemwend.coins.1");
    shop.play("tap 1% 1% \n tap 99% 99% \n expect StoreSheet \n key Escape \n wait for no StoreSheet");
    EXPECT_THAT(shop.told, ElementsAre("cancelled"));
    EXPECT_EQ(presses + touches, 0);
    shop.play("key Escape \n tap 1% 1%");
    EXPECT_EQ(presses, 1);
    EXPECT_GT(touches, 0);
}

TEST_F(Store, WhatIsLeftOpenComesAgainOldestFirstAndOneAtATime) {
    {
        Shop blocked(folder);
        blocked.adapter.blockPurchases();
        blocked.pay("gemwend.coins.2");
        blocked.pay("gemwend.coins.1");
        EXPECT_TRUE(blocked.told.empty() && blocked.verified.empty());
    }
    Shop shop(folder);
    shop.pay("gemwend.coins.1");  // while the first is being verified
    for (std::size_t count : {1u, 2u, 3u}) {
        ASSERT_EQ(shop.verified.size(), count);
        EXPECT_EQ(shop.adapter.wasPurchaseInitedByUser(), count == 3);
        shop.credit();
    }
    EXPECT_EQ(shop.verified[0].productId, "gemwend.coins.2");
    EXPECT_NE(shop.verified[0].id, shop.verified[2].id) << "the same seed and date make no order twice";
    EXPECT_THAT(shop.told, ElementsAre("bought gemwend.coins.1"));
}

TEST_F(Store, TheConfirmationIsForThePurchaseThatWasCredited) {
    Shop shop(folder);
    shop.pay("gemwend.coins.1");
    shop.adapter.purchaseCompleted();  // its verification has failed
    shop.pay("gemwend.coins.2");
    shop.credit();
    EXPECT_THAT(read("store.json"), testing::AllOf(HasSubstr("gemwend.coins.1"), Not(HasSubstr("gemwend.coins.2"))));
}

TEST_F(Store, EachFaultEndsThePurchaseOnceAndLosesNothingThatWasPaid) {
    struct Case {
        const char* faults;
        bool asks;
        const char* told;
        std::size_t comesAgain;
    };
    for (Case one : {Case{R"({"store": "NoStart"})", false, "failed", 0},
                     {R"({"unavailable": ["gemwend.coins.1"]})", false, "failed", 0},
                     {R"({"store": "Declines"})", true, "failed", 0},
                     {R"({"store": "NoReceipt"})", true, "failed", 1},
                     {R"({"store": "BrokenReceipt"})", true, "failed", 1},
                     {R"({"store": "ForgetsConfirmation"})", true, "bought gemwend.coins.1", 1}}) {
        SCOPED_TRACE(one.faults);
        std::filesystem::remove_all(folder / "outside");
        write("faults.json", one.faults);
        {
            Shop shop(folder);
            shop.adapter.buy("gemwend.coins.1");
            shop.play(one.asks ? "tap Pay" : "expect no StoreSheet");
            if (!shop.verified.empty()) shop.credit();
            EXPECT_THAT(shop.told, ElementsAre(one.told));
        }
        EXPECT_EQ(Shop(folder).verified.size(), one.comesAgain);
    }
}

TEST_F(Store, WhereTheDiskRefusesNothingIsPaid) {
    platform::writeFile(folder / "outside", "a file where the folder should be");
    Shop shop(folder);
    shop.pay("gemwend.coins.1");
    shop.adapter.buy("gemwend.moon");
    EXPECT_THAT(shop.told, ElementsAre("failed", "failed"));
    EXPECT_TRUE(shop.verified.empty());
}

TEST_F(Store, AnUnreadableFileIsKeptAndCountsAsEmpty) {
    const std::string cutOff = R"({"open":[{"orderId":"1","productId":"gemwend.coins.1"},{"ord)";
    write("store.json", cutOff);
    EXPECT_TRUE(Shop(folder).verified.empty());
    EXPECT_EQ(read("store.json.bad"), cutOff);
}

TEST_F(Store, FaultyFaultsAreRefusedWithFileAndField) {
    for (auto [faults, field] : {std::pair(R"({"store": "Burns"})", "store"), {R"({"vidoe": "Invalid"})", "vidoe"}}) {
        write("faults.json", faults);
        EXPECT_THAT([&] { Start start(folder); }, testing::ThrowsMessage<platform::DataError>(
                                                      testing::AllOf(HasSubstr("faults.json"), HasSubstr(field))));
    }
}

}  // namespace
