#include "app/services/SocialService.h"
#include "tests/game/Troubles.h"
#include "ui/social/InboxMessagesPopup.h"
#include "ui/social/SocialActivityPopup.h"

namespace {

using testing::Contains;

constexpr const char* badger = "storybook.badger";  // the first by name
constexpr const char* sendRequest = "cmd_id=social_gift_send";
constexpr const char* acceptRequest = "cmd_id=social_gift_accept";

struct Friends : TroubledGame {
    void enterLobby(int lives = 5) {
        beginAsPlayer(10, 150, lives);
        enterQuietLobby();
    }
    void connectIn(const std::string& button) {
        play("tap Social/" + button + " \n tap Connect \n tap Sheet/Panel/Continue");
        play("wait for no Connect \n wait for no LoadingPopup \n wait 30");
    }
    // The eight friends greet with a gift each.
    void openFullInbox(int lives) {
        enterLobby(lives);
        connectIn("Message");
        play("expect Message/Badge \"8\"");
    }
    void closePopup() { play("key Escape \n wait for no Well"); }

    ui::SocialActivityPopup& popup() { return ui::as<ui::SocialActivityPopup>(ui().views.socialActivityPopup); }
    ui::GiftPanelItem& rowOf(const std::string& id) {
        return *popup().tabsPanel->giftPanel->getPanelItem<ui::GiftPanelItem>(id);
    }
    ui::PanelItemBase& firstGift() {
        auto& inbox = ui::as<ui::InboxMessagesPopup>(ui().views.inboxMessagesPopup);
        return *inbox.inboxContentPanel->messagesPanel->getPanelItem(std::to_string(gifts().front().id));
    }
    std::vector<app::Gift>& gifts() { return app().giftsModel.incomingGifts; }

    // The rows of a list have one name, so the finger goes by the place.
    void tap(const ui::PanelItemBase& row) {
        const platform::Vec2 point = platform::screenPoint(row.button->object()).value();
        play("tap " + std::to_string(int(point.x)) + ' ' + std::to_string(int(point.y)));
    }
};

TEST_F(Friends, GetGiftsOnceADayAndTheThirdGiftEarnsAReward) {
    enterLobby();
    connectIn("SocialPoints");
    EXPECT_EQ(rowOf(badger).avatarPhoto->picture, app().friendModel.getFriendBySocialId(badger)->photo);
    holdBack(sendRequest);
    tap(rowOf(badger));
    tap(rowOf(badger));
    letThrough();
    EXPECT_EQ(countRequests(sendRequest), 1);
    play("expect Timer/Text \"23:59\" \n expect no RewardPopup");

    tap(rowOf("storybook.hedgehog"));
    tap(rowOf("storybook.rabbit"));
    play(R"(
        wait for ResourceItem/Amount "+50"
        tap RewardPopup/Panel/Okay
        wait for no RewardPopup
        wait for Timer/Text "23:59"
        expect ResourcesPanel/Coins/Text "200"
    )");
    EXPECT_THAT(analyticsEvents(), Contains("gift_sent").Times(3));
    expectTheServerToHave(200, 5);
}

TEST_F(Friends, RowsAreRefreshedOnTheFullMinute) {
    enterLobby();
    connectIn("SocialPoints");
    closePopup();
    const auto now = [&] { return app().timeLifeController.getCurrentTime(); };
    play("skip " + std::to_string(60 + 45 - now() / 1000 % 60));
    app().friendModel.getFriendBySocialId(badger)->giftTimestampClient = now() + 1000;
    ui().showSocialActivityPopup();
    play("wait 840 \n expect Timer \n wait 120 \n expect no Timer");

    app().friendModel.getFriendBySocialId(badger)->giftTimestampClient = now() + 600'000;
    play("wait 3480 \n expect no Timer \n wait 120 \n expect Timer");
}

TEST_F(Friends, WhoHasNoneIsAskedToInviteThem) {
    enterLobby();
    connectIn("SocialPoints");
    closePopup();
    for (auto& [id, user] : app().friendModel.friends) user->hasGame = false;
    play(R"(
        tap Social/SocialPoints
        tap NoFriends/InviteAll
        tap Sheet/Panel/Send
        wait for no RequestSheet
        wait 5
        expect NoFriends
    )");
    EXPECT_THAT(analyticsEvents(), testing::IsSupersetOf({"invite_popup", "invite_sent"}));
}

TEST_F(Friends, TheTabButtonsSwitchTheLists) {
    enterLobby();
    connectIn("SocialPoints");
    popup().object().child("Panel/TabButtons")->setActive(true);
    play("tap InviteTab \n expect no Gifts");
    EXPECT_EQ(popup().socialActivityPopupType(), ui::SocialActivityPopupType::InvitePopup);
    play("tap GiftTab \n expect Gifts");
}

TEST_F(Friends, ALifeWaitsInTheInboxWhileThePlayerHasAllOfHis) {
    openFullInbox(5);
    tap(firstGift());
    play(R"(
        wait for InformationPopup/Panel/Ribbon "Full of life"
        wait 30
        expect InboxMessagesPopup
        tap InformationPopup/Panel/Okay
        wait for no InformationPopup
    )");
    EXPECT_EQ(countRequests(acceptRequest), 0);
    EXPECT_EQ(gifts().size(), 8u);

    closePopup();
    ui().showGeneralErrorPopup();
    EXPECT_FALSE(ui().views.informationPopup->isModalPopup);
}

TEST_F(Friends, APhotoThatArrivesLateIsPutIntoItsRowOfTheInbox) {
    openFullInbox(5);
    const platform::Picture* photo = app().spriteProvider.getDefaultAvatar(false);
    app().friendModel.updateFriendPhoto(badger, photo);
    EXPECT_EQ(firstGift().avatarPhoto->picture, photo);
}

TEST_F(Friends, WithoutAConnectionAGiftIsNotAskedForAndKeepsItsButton) {
    openFullInbox(2);
    app().connectionModel.isConnected = false;
    tap(firstGift());
    play("wait for NoInternetConnectionPopup");
    EXPECT_EQ(countRequests(acceptRequest), 0);
    EXPECT_TRUE(firstGift().button->isInteractable);
    EXPECT_EQ(app().player().lifes, 2);
}

TEST_F(Friends, TheLastGiftEndsInItsRewardAndThenInAnEmptyInbox) {
    openFullInbox(2);
    gifts().resize(1);
    play(R"(
        wait 2
        tap Accept
        wait for RewardPopup/Panel/Ribbon "A gift!"
        expect ResourcesPanel/Lifes/Icon/Count "3"
        expect no Message/Badge
        tap RewardPopup/Panel/Okay
        tap NoMessages/Okay
        wait for no InboxMessagesPopup
    )");
    EXPECT_EQ(countRequests(acceptRequest), 1);
    expectTheServerToHave(150, 3);
}

TEST_F(Friends, AGiftArrivesAlsoWhenTheInboxWasClosedMeanwhile) {
    openFullInbox(2);
    holdBack(acceptRequest);
    tap(firstGift());
    closePopup();
    letThrough();
    play("expect RewardPopup \n expect Message/Badge \"7\"");
    context().commandInvoker.socialDisconnect();
    play("wait for no Message/Badge");
    app().playerLevelsProgressUpdatedSignal.dispatch();  // sets the lobby up anew
    play("expect no Message/Badge");
}

struct TroubledFriends : Friends, testing::WithParamInterface<Trouble> {};

TEST_P(TroubledFriends, AConnectCanBeTriedAgainInEitherPopup) {
    enterLobby();
    for (const std::string button : {"SocialPoints", "Message"}) {
        holdBack("cmd_id=login_facebook", GetParam());
        play("tap Social/" + button + " \n tap Connect \n wait 30");
        if (isSeen("LoginSheet")) play("tap Sheet/Panel/Continue \n wait for no LoginSheet");
        play("wait 30 \n key Escape \n wait 30 \n expect LoadingPopup");
        letThrough();
        EXPECT_TRUE(isSeen("InformationPopup") || isSeen("NoInternetConnectionPopup"));
        dismissMessages();
        play("expect Connect \n key Escape \n wait for no Connect");
        context().socialService.logout();
    }
    connectIn("SocialPoints");
}

TEST_P(TroubledFriends, AGiftThatWasNotSentCanBeSentAgain) {
    enterLobby();
    connectIn("SocialPoints");
    holdBack(sendRequest, GetParam());
    tap(rowOf(badger));
    closePopup();
    play("tap Social/SocialPoints \n wait 30");
    EXPECT_FALSE(rowOf(badger).button->isInteractable);
    letThrough();
    dismissMessages();
    tap(rowOf(badger));
    play("wait for Timer");
}

TEST_P(TroubledFriends, ARewardForGiftsThatWasNotClaimedComesWithTheNextLogin) {
    enterLobby();
    connectIn("SocialPoints");
    holdBack("cmd_id=social_reward_claim", GetParam());
    for (const char* id : {badger, "storybook.hedgehog", "storybook.rabbit"}) tap(rowOf(id));
    play("wait 5");
    closePopup();
    letThrough();
    dismissMessages();
    EXPECT_FALSE(ui().hasOpenedPopups());
    context().commandInvoker.loginAsGuest();
    play("wait for ResourcesPanel/Coins/Text \"200\"");
}

TEST_P(TroubledFriends, AGiftGivesItsLifeOnce) {
    openFullInbox(2);
    holdBack(acceptRequest, GetParam());
    tap(firstGift());
    closePopup();
    play("tap Social/Message \n wait 30");
    letThrough();
    dismissMessages();
    if (gifts().size() == 8) tap(firstGift());  // one that was cut off has been accepted on the device
    play("wait for ResourcesPanel/Lifes/Icon/Count \"3\"");
    EXPECT_EQ(gifts().size(), 7u);

    const bool hasHeard = GetParam() != Trouble::LostRequest;  // otherwise the gift still waits there
    expectTheServerToHave(150, hasHeard ? 3 : 2);
    context().commandInvoker.getSocialData();
    play("wait 5");
    EXPECT_EQ(gifts().size(), hasHeard ? 7u : 8u);
}
INSTANTIATE_TEST_SUITE_P(Friends, TroubledFriends, allTroubles);

}  // namespace
