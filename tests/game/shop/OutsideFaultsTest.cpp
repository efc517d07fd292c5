#include <string>

#include "tests/game/shop/Shopping.h"

// What the player sees when the store, the videos, the social network or the analytics go wrong.
namespace {

struct OutsideFaults : Shopping {
    void payForAPack() {
        play(
            "tap gemwend.coins.1/Buy \n tap Sheet/Panel/Pay \n wait for no Sheet \n wait for no LoadingPopup \n wait "
            "30");
    }
    void startAgain() {
        begin();
        enterQuietLobby();
    }
    void order(const std::string& service, const std::string& fault) {
        orderFaults("{\"" + service + "\": \"" + fault + "\"}");
    }
};

TEST_F(OutsideFaults, AStoreThatDoesNotStartLeavesAShopThatCanBeClosed) {
    order("store", "NoStart");
    askForCoins();
    play("wait 60 \n expect ShopPopup/Panel/Loading \n tap ShopPopup/Panel/Close");
    expectNoPopup();
}

struct Payment {
    const char* fault;
    int coinsAtOnce, coinsAtNextStart;
};
struct FaultyPayment : OutsideFaults, testing::WithParamInterface<Payment> {};

TEST_P(FaultyPayment, IsCreditedOnceIfItWasPaid) {
    order("store", GetParam().fault);
    askForCoins();
    payForAPack();
    EXPECT_EQ(coins(), GetParam().coinsAtOnce);
    play(coins() > 150 ? "tap PurchaseSuccessPopup/Panel/Continue" : "tap ShopPopup/Panel/Close");
    expectNoPopup();

    startAgain();
    expectNoPopup();
    play("expect ResourcesPanel/Coins \"" + std::to_string(GetParam().coinsAtNextStart) + '"');
    expectTheServerAgrees();
}

INSTANTIATE_TEST_SUITE_P(With, FaultyPayment,
                         testing::Values(Payment{"Declines", 150, 150}, Payment{"NoReceipt", 150, 250},
                                         Payment{"BrokenReceipt", 150, 250}, Payment{"ForgetsConfirmation", 250, 250}),
                         [](const auto& info) { return std::string(info.param.fault); });

TEST_F(OutsideFaults, AnInvalidVideoEarnsNothing) {
    order("video", "Invalid");
    askForLives();
    play("wait 90 \n tap WatchVideo \n wait for VideoSheet \n wait 310 \n tap Sheet/Panel/Close");
    play("wait for no VideoSheet \n wait 30 \n expect no LoadingPopup \n tap GetLivesPopup/Panel/Close");
    expectNoPopup();
    EXPECT_EQ(countRequests("vads_extralive_accept"), 0);
    EXPECT_EQ(app().player().lifes, 0);
}

struct FaultyLogin : OutsideFaults, testing::WithParamInterface<std::string> {};

TEST_P(FaultyLogin, AtTheStartIsToldAndAGuestGetsIn) {
    order("network", GetParam());
    beginAsPlayer(7);
    play("tap Buttons/Connect");
    if (GetParam() != "NoStart") play("tap Sheet/Panel/Continue");
    play("wait for InformationPopup \"Oops!\" \n tap Okay");
    expectNoPopup();
    EXPECT_EQ(countRequests("cmd_id=login_facebook"), 0);
    enterQuietLobby();
    EXPECT_FALSE(app().player().hasSocialId());
}

INSTANTIATE_TEST_SUITE_P(With, FaultyLogin, testing::Values("NoStart", "Refuses", "NoFriends"),
                         [](const auto& info) { return info.param; });

TEST_F(OutsideFaults, FriendsWithoutPicturesKeepTheDefaultOne) {
    order("network", "NoPictures");
    enterLobby();
    play("tap Social/SocialPoints \n tap Connect \n tap Sheet/Panel/Continue \n wait for Gifts \n wait 30");
    const auto friends = app().friendModel.getAllFriends();
    EXPECT_EQ(friends.size(), 8u);
    for (const auto& one : friends) EXPECT_EQ(one->photo, app().spriteProvider.getDefaultAvatar(true)) << one->name;
}

TEST_F(OutsideFaults, UnusableAnalyticsStopNothing) {
    order("analytics", "Unusable");
    askForCoins();
    payForAPack();
    EXPECT_EQ(coins(), 250);
    EXPECT_THAT(analyticsEvents(), testing::Contains("store_interaction")) << "they are handed over all the same";
}

}  // namespace
