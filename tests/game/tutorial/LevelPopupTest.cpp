
#include "platform/program/Sight.h"
#include "tests/game/tutorial/AroundLevel.h"
#include "ui/parts/Thousands.h"

namespace {

using app::BoosterType;
using engine::TypePower;
using testing::ElementsAre;

struct LevelPopup : AroundLevel {
    void openOnMap(int unlockedLevel, int levelNumber, const std::vector<BoosterType>& bought = {}) {
        beginAsPlayer(unlockedLevel, 1000);
        for (BoosterType type : bought) {
            context().commandInvoker.buyBoosterCommand(app().boosterModel.getUserBoosterByType(type)->id);
            play("wait 2");
        }
        enterQuietLobby();
        open(levelNumber);
    }
    void open(int levelNumber) {
        if (!levelPopup().isVisible()) app().mapAdapter.nodeClicked.raise(levelNumber - 1);
        play("wait for LevelTargetPopup/Panel/Ribbon \"Level " + std::to_string(levelNumber) + "\" \n wait 25");
    }
    int stars() { return int(platform::findActive(world(), "Star").size()); }
    int stock(BoosterType type) { return app().boosterModel.getUserBoosterByType(type)->count; }
};

TEST_F(LevelPopup, BeforeALevelShowsItsOwnGoalAndStarsAndNoTickOfTheTimeBefore) {
    openOnMap(8, 4, {BoosterType::Line});
    play("expect Goal/Goals/Text \"Clear all the sun tiles!\" \n expect Elements/Floor/Count \"12\"");
    EXPECT_EQ(stars(), 2);
    play("tap Boosters/Line \n expect Line/Check");
    play("tap at LevelTargetPopup/Fader \n key Escape \n wait for no LevelTargetPopup \n expect LobbyWindow");
    open(3);
    play("expect Goals/Points/Count \"5,000\" \n expect no Elements/Floor");
    EXPECT_EQ(stars(), 1);
    play("expect no Line/Check \n tap Buttons/Play \n wait for InGameWindow");
    EXPECT_THAT(app().inGameModel.selectedBoosters, testing::IsEmpty());
}

TEST_F(LevelPopup, ALockedBoosterTellsItsLevelForAMoment) {
    openOnMap(7, 7);
    play(R"(
        tap Boosters/Super
        expect Super/Hint "From level 20"
        tap Boosters/Bomb
        expect no Super/Hint
        wait 60
        tap Boosters/Bomb
        wait 80
        expect Bomb/Hint "From level 14"
        wait 12
        expect no Bomb/Hint
    )");
}

TEST_F(LevelPopup, TickedBoostersAreSpentAndPlaced) {
    openOnMap(21, 21, {BoosterType::Line, BoosterType::Bomb, BoosterType::Super});
    play(R"(
        tap Boosters/Line
        tap Boosters/Bomb
        tap Boosters/Super
        tap Boosters/Bomb
        expect Line/Check
        expect no Bomb/Check
        tap Buttons/Play
        wait for InGameWindow
    )");
    EXPECT_THAT(app().inGameModel.selectedBoosters,
                ElementsAre(ElementsAre(TypePower::BOOSTER_LINE_HOR, TypePower::BOOSTER_LINE_VER),
                            ElementsAre(TypePower::BOOSTER_SUPER)));
    EXPECT_EQ(countRequests("level/start"), 1);

    int placings = 0;
    game().events().placeBoostersHandlingSuccessSignal.connect(window(), [&] { ++placings; });
    play("play 1");
    EXPECT_EQ(placings, 1);
    play("play badly \n wait for OutOfMovesPopup \n wait 30 \n key Escape \n wait for Buttons/Retry");
    EXPECT_THAT((std::vector{stock(BoosterType::Line), stock(BoosterType::Bomb), stock(BoosterType::Super)}),
                ElementsAre(2, 3, 2));
}

TEST_F(LevelPopup, WhoLeavesBeforeHisBoostersArePlacedHasThemBackAndNoMore) {
    openOnMap(21, 21, {BoosterType::Bomb});
    const platform::Connection quiet = keepLobbyQuiet();
    const int owned = stock(BoosterType::Bomb);
    play("tap Boosters/Bomb \n tap Buttons/Play \n wait for GoalReinforcementStrip");
    play("tap at GoalReinforcementStrip/Fader \n wait for no GoalReinforcementStrip \n key Escape \n tap QuitLevel");
    play("wait for LobbyWindow");
    open(20);
    play("tap Buttons/Play \n wait for InGameWindow");
    EXPECT_THAT(app().inGameModel.selectedBoosters, testing::IsEmpty()) << "a bomb for nothing";
    EXPECT_EQ(stock(BoosterType::Bomb), owned);
}

TEST_F(LevelPopup, MaintenanceThatAnotherRequestMeetsDoesNotEndTheWaitForAPurchase) {
    openOnMap(15, 15);
    bool isLate = true;
    befall("purchase/booster", {.isLate = [&] { return isLate; }});
    refuse("ping", 105);
    play("tap Bomb/Buy \n tap BoosterPurchasePopup/Panel/Purchase \n pause \n resume \n wait 60");
    play("expect LoadingPopup \n expect no InformationPopup");
    isLate = false;
    play("wait for InformationPopup");
    EXPECT_EQ(stock(BoosterType::Bomb), 3);
}

TEST_F(LevelPopup, AnEmptyBoosterIsOfferedAndTheOthersStayTicked) {
    openOnMap(15, 15, {BoosterType::Line});
    play("tap Boosters/Line \n expect no Line/Buy \n tap Bomb/Buy \n wait for BoosterPurchasePopup \n wait 25");
    EXPECT_EQ(app().boosterModel.boosterToPurchase, BoosterType::Bomb);
    play(
        "key Escape \n wait for LevelTargetPopup \n expect Line/Check \n wait 30 \n key Escape \n wait for no "
        "LevelTargetPopup");
    open(14);
    play("expect no Line/Check");
}

TEST_F(LevelPopup, AWinShowsItsStarsOneByOneAndTheNextPopupUnlocksABooster) {
    beginAsPlayer(6);
    enterLevel(6);
    std::vector<int> landed;
    levelPopup().starsPanel->starLanded.connect(window(), [&](int star) { landed.push_back(star); });
    play("play \n wait for Buttons/Next \n expect Fader/Highlight \n expect no Panel/Boosters");
    const engine::Target result = game().target();
    EXPECT_THAT(landed, testing::IsEmpty());
    play("wait 120 \n expect AfterLevel/Score/Text \"" + ui::withThousands(result.score()) + '"');
    std::vector<int> earned{1, 2, 3};
    earned.resize(std::size_t(result.getStarsCount()));
    EXPECT_EQ(landed, earned);

    play("tap Buttons/Next");
    EXPECT_EQ(app().player().levelFocusTo, 6);
    const platform::Connection quiet = keepLobbyQuiet();
    play(R"(
        wait for Line/Unlock
        tap Buttons/Play
        key Escape
        wait 180
        expect Line/Active/Count "3"
        key Escape
        wait for no LevelTargetPopup
    )");
    EXPECT_EQ(countRequests("level/start"), 0);
    open(7);
    play("expect no Line/Unlock");
}

TEST_F(LevelPopup, ConnectingShowsTheFriendsScoresOfThisLevelOnly) {
    openOnMap(7, 4);
    play(R"(
        expect no Friends/Scores
        tap Stranger/Connect
        tap Sheet/Panel/Continue
        wait for Friends/Scores
        wait for FriendScore
        expect no Friends/Stranger
    )");
    auto* row = levelPopup().object().find<ui::FriendsPanelItem>();
    const app::User changed{.socialId = row->itemId(), .photo = app().spriteProvider.get("boosters_line")};
    app().userPhotoChangedSignal.dispatch(changed);
    EXPECT_EQ(row->avatarPhoto->picture, changed.photo);

    EXPECT_EQ(row->nameText->style.font, "title");
    const auto couple = std::make_shared<app::Friend>();
    couple->name = "Tom & Ann";
    row->setup({.user = couple});
    EXPECT_EQ(row->nameText->style.font, "text");

    befall("social_rating_level", {.isLate = [] { return true; }});
    play("key Escape \n wait for no LevelTargetPopup");
    open(5);
    play("expect no FriendScore");
}

TEST_F(LevelPopup, TheArrowMakesWayForTheNoInternetPopupAndComesBack) {
    openOnMap(3, 3);
    play("wait for TutorialArrow/Bob/Picture \n offline \n tap Buttons/Play \n wait for NoInternetConnectionPopup");
    play("expect no TutorialArrow/Bob/Picture \n online \n tap TryAgain \n wait for TutorialArrow/Bob/Picture");
    play("tap Buttons/Play \n wait for InGameWindow \n expect no TutorialArrow/Bob/Picture");
}

TEST_F(LevelPopup, NextWithinTheOpenClipCallsTheArrowOff) {
    beginAsPlayer(1);
    enterLevel(1);
    play("tap Bubble/Next \n play \n wait for Buttons/Next");
    levelPopup().nextButtonClicked.raise();
    play("wait 30");
    EXPECT_FALSE(tutorialPopup().isArrowVisible());
    EXPECT_FALSE(app().tutorialModel.isUITutorialEnabled);
}

}  // namespace
