#include "tests/game/Troubles.h"

namespace {

using app::RewardForActionType;
using ui::RewardPopupTypes;

constexpr const char* claimRequest = "cmd_id=tutorial_reward";

struct Reward : TroubledGame {
    // With 150 coins; the tutorial leaves 200 more.
    void winLevelFive() {
        beginAsPlayer(5);
        context().commandInvoker.startLevelCommand(5, {});
        play("wait 5");
        app().playerController.setTutorialCompleted(5);
        context().commandInvoker.completeLevel(5, 500, 1, 2);
        play("wait 10");
        // Nothing else is due in the lobby.
        _quiet = ui().views.lobbyWindow->showing.connect([this] {
            app().offerModel.offerToShow = nullptr;
            app().dailyBonusModel.reset();
        });
        play("tap PlayGuest \n wait for RewardPopup \n wait 30");
    }
    void show(app::Reward reward, RewardPopupTypes type) {
        app().rewardModel.currentReward = std::make_shared<app::Reward>(std::move(reward));
        ui().showRewardPopup(type);
        app().rewardModel.currentReward = nullptr;
        play("wait 30");
    }

private:
    platform::Connection _quiet;
};

TEST_F(Reward, WaitsInTheLobbyWhenLevelFiveHasBeenPlayed) {
    beginAsPlayer(5);
    play(
        "tap PlayGuest \n wait for LobbyWindow \n tap Buttons/Play \n wait for InGameWindow \n wait for TutorialPopup");
    for (int step = 0; step < 40 && !isSeen("LevelTargetPopup"); ++step)
        play(isSeen("Bubble/Next") ? "tap Bubble/Next \n wait 30" : "play \n wait 30");
    play(R"(
        tap Buttons/Next
        tap RewardPopup/Panel/Claim
        wait for no RewardPopup
        wait for ResourcesPanel/Coins/Text "350"
    )");
    expectTheServerToHave(350, 5);
}

TEST_F(Reward, OfLevelFiveComesBackUntilItIsClaimedAndIsPaidOnce) {
    winLevelFive();
    play(R"(
        expect RewardPopup/Panel/Ribbon "Well done!"
        expect ResourceItem/Amount "+200"
        key Escape
        wait 60
        expect RewardPopup
    )");
    holdBack(claimRequest);
    play("tap Claim \n tap Claim");
    letThrough();
    play("wait 30 \n expect no RewardPopup \n expect ResourcesPanel/Coins/Text \"350\"");
    EXPECT_EQ(countRequests(claimRequest), 1);
    expectTheServerToHave(350, 5);
}

TEST_F(Reward, IsAddedOnceOfflineHoweverOftenThePlayerTaps) {
    winLevelFive();
    app().connectionModel.isConnected = false;
    play("tap Claim \n tap at Claim \n wait 60 \n expect no RewardPopup");
    EXPECT_EQ(app().player().coins, 350);
    EXPECT_EQ(countRequests(claimRequest), 0);
}

TEST_F(Reward, ThatWasClaimedUnderAnotherPopupComesBackWithoutItsClaimButton) {
    winLevelFive();
    holdBack(claimRequest);
    play("tap Claim");
    ui().showQuitGamePopup();
    play("wait 30");
    letThrough();
    play(
        "tap PlayOn \n wait for RewardPopup \n expect no Claim \n tap RewardPopup/Panel/Okay \n wait for no "
        "RewardPopup");
    EXPECT_EQ(app().player().coins, 350);
}

TEST_F(Reward, OfLevelFiveIsNotLostToAVideosReward) {
    winLevelFive();
    show({.rewardForAction = RewardForActionType::AdsReward}, RewardPopupTypes::Collected);
    play("tap RewardPopup/Panel/Okay \n tap Claim \n wait for ResourcesPanel/Coins/Text \"350\"");
}

TEST_F(Reward, AlwaysHasAButtonThatClosesItAndAddsNothing) {
    beginAsPlayer(10);
    enterQuietLobby();
    app().connectionModel.isConnected = false;
    const struct {
        RewardForActionType action;
        RewardPopupTypes type;
        std::string title, button;
    } cases[] = {{RewardForActionType::BonusForSocialAction, RewardPopupTypes::Collected, "A reward!", "Okay"},
                 {RewardForActionType::GiftFromFriend, RewardPopupTypes::Collected, "A gift!", "Okay"},
                 {RewardForActionType::AdsReward, RewardPopupTypes::Collected, "A gift for you", "Okay"},
                 {RewardForActionType::AdsReward, RewardPopupTypes::NotCollected, "A gift for you", "Claim"}};
    for (const auto& one : cases) {
        show({.rewardForAction = one.action, .resource = {2.9f, app::VirtualResourceType::Coins}, .tag = "unknown"},
             one.type);
        play("expect RewardPopup/Panel/Ribbon \"" + one.title + "\" \n expect ResourceItem/Amount \"+2\"");
        EXPECT_EQ(platform::findActive(world(), "ResourceItem").size(), 1u);
        play("tap RewardPopup/Panel/" + one.button + " \n wait for no RewardPopup");
        EXPECT_EQ(app().player().coins, 150);
    }
}

TEST_F(Reward, ShowsAgainWhatItShowedAndNothingWithoutOne) {
    beginAsPlayer(10);
    enterQuietLobby();
    ui().showRewardPopup(RewardPopupTypes::Collected);
    EXPECT_FALSE(ui().hasOpenedPopups());

    show({.resource = {7, app::VirtualResourceType::Coins}}, RewardPopupTypes::Collected);
    ui().showQuitGamePopup();
    play("wait for no RewardPopup \n tap PlayOn \n wait for ResourceItem/Amount \"+7\"");
}

struct TroubledClaim : Reward, testing::WithParamInterface<Trouble> {};

TEST_P(TroubledClaim, IsToldAndLetsThePlayerGoOnAndTheRewardIsPaidOnceInTheEnd) {
    winLevelFive();
    holdBack(claimRequest, GetParam());
    play("tap Claim \n key Escape \n wait 40");
    letThrough();
    EXPECT_TRUE(isSeen("InformationPopup") || isSeen("NoInternetConnectionPopup"));
    dismissMessages();
    play("wait 60 \n expect no RewardPopup");

    begin();
    play("tap PlayGuest \n wait for LobbyWindow \n wait 30");
    if (isSeen("RewardPopup")) play("tap Claim");
    play("wait for ResourcesPanel/Coins/Text \"350\"");
    expectTheServerToHave(350, 5);
}
INSTANTIATE_TEST_SUITE_P(Reward, TroubledClaim, allTroubles);

}  // namespace
