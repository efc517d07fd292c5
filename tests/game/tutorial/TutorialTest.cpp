#include <algorithm>

#include "tests/game/tutorial/AroundLevel.h"

namespace {

using app::PowerUpType;
using engine::TypeTutorial;

struct Tutorial : AroundLevel {
    const engine::SGTutorial& step() { return game().context().models.tutorial.tutorialStep; }
    bool isRunning() { return app().tutorialModel.isGameTutorialStarted; }

    // Does what the step on the screen asks for.
    void followStep() {
        if (step().type == TypeTutorial::HINT)
            return play("expect TutorialArrow/Bob/Picture \n tap Bubble/Next \n wait 2");
        const bool isGift = step().type == TypeTutorial::POWER_UP_BUY;
        play("play 1");
        if (isGift) takeGift();
    }
    void takeGift() {
        play(R"(
            wait for TutorialArrow/Bob/Picture
            tap PowerupPurchasePopup/Panel/Purchase
            wait for PurchaseSuccessPopup
            wait for TutorialArrow/Bob/Picture
            tap PurchaseSuccessPopup/Panel/Continue
            wait for no PurchaseSuccessPopup
        )");
    }
    void expectNothingLocked() {
        EXPECT_FALSE(app().tutorialModel.isTutorialEnabled());
        EXPECT_TRUE(window().settingsPanel->closeButton->isInteractable);
        play("wait for no TutorialPopup \n expect no Hud/Mask \n expect no TutorialArrow/Bob/Picture");
        play("expect Hud/Tilmo \n key Escape \n wait for QuitLevelPopup");
    }
};

// A new board or seed on which a step can't be done any more is found here.
struct Lesson {
    int level;
    int steps;  // that the player sees
    PowerUpType powerUp = PowerUpType::None;
};
const Lesson lessons[] = {{1, 2},
                          {2, 1},
                          {3, 2},
                          {4, 2},
                          {5, 2},
                          {8, 3, PowerUpType::RemoveOne},
                          {11, 3, PowerUpType::Remove3Area3x3},
                          {13, 3, PowerUpType::RemoveLine},
                          {16, 3, PowerUpType::SwapTwo},
                          {19, 3, PowerUpType::Shuffle}};
struct EveryTutorial : Tutorial, testing::WithParamInterface<Lesson> {};

TEST_P(EveryTutorial, IsPlayedToItsEnd) {
    const Lesson& lesson = GetParam();
    beginAsPlayer(lesson.level);
    ASSERT_EQ(app().tutorialModel.tutorialLevels.size(), std::size(lessons));
    enterLevel(lesson.level);
    play("wait for TutorialPopup \n wait 2");
    for (int seen = 0; seen < lesson.steps; ++seen) {
        ASSERT_TRUE(isRunning()) << "after " << seen;
        play("expect Bubble/Message \n expect Hud/Mask \n expect no Hud/Tilmo \n key Escape");
        followStep();
    }
    EXPECT_FALSE(isRunning());
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(lesson.level));
    EXPECT_EQ(countRequests("tutorial_id=" + std::to_string(lesson.level)), 1);
    EXPECT_EQ(std::ranges::count(analyticsEvents(), "tutorial_begin"), lesson.level == 1);
    if (lesson.powerUp == PowerUpType::None) return;

    // Of the three that were given, one has been used, and no move.
    expectNothingLocked();
    EXPECT_FALSE(game().target().limitation.isTakeStep());
    EXPECT_EQ(countRequests("level_consume_powerup"), 0);
    EXPECT_EQ(app().powerUpModel.getPowerUpFullAmount(lesson.powerUp), 2);
    EXPECT_EQ(window().powerupPanel->getPowerupItem(lesson.powerUp)->powerupCountText->text, "2");
    context().commandInvoker.loginAsGuest();
    play("wait 5");
    EXPECT_EQ(app().powerUpModel.getPowerUpAmount(lesson.powerUp), 2) << "on the server";
}

INSTANTIATE_TEST_SUITE_P(Level, EveryTutorial, testing::ValuesIn(lessons),
                         [](const auto& info) { return std::to_string(info.param.level); });

TEST_F(Tutorial, APowerUpThatWasUsedWithoutTheNetworkStaysUsed) {
    beginAsPlayer(8);
    enterLevel(8);
    play("wait for TutorialPopup \n wait 2");
    for (bool hasGift = false; !hasGift; followStep()) hasGift = step().type == TypeTutorial::POWER_UP_BUY;
    play("offline");
    while (isRunning()) followStep();
    play("online");
    app().connectionService.checkConnection();
    context().commandInvoker.loginAsGuest();
    play("wait 10");
    EXPECT_EQ(app().powerUpModel.getPowerUpAmount(PowerUpType::RemoveOne), 2);
}

TEST_F(Tutorial, ANewPlayerIsLedThroughTheFirstFiveLevelsByTouchesAlone) {
    begin();
    play("tap PlayGuest");
    for (int level = 1; level <= 5; ++level) {
        SCOPED_TRACE(level);
        if (level > 1) {
            play("wait for LevelTargetPopup/Panel/Ribbon \"Level " + std::to_string(level) + '"');
            play("wait for TutorialArrow/Bob/Picture \n key Escape \n expect no LevelTargetPopup/Panel/Close");
            play("tap Buttons/Play");
        }
        play("wait for InGameWindow \n wait for TutorialPopup \n wait for no GoalReinforcementStrip");
        if (step().type == TypeTutorial::HINT) play("tap Bubble/Next");
        play("play \n wait for Buttons/Next \n wait for TutorialArrow/Bob/Picture");
        play("wait for AfterLevel/Score/Text \"" + ui::withThousands(game().target().score()) + '"');
        play("expect no LevelTargetPopup/Panel/Close \n tap Buttons/Next");
        play("wait for LobbyWindow");
    }
    const int coins = app().player().coins;
    play("wait for RewardPopup \n expect no TutorialArrow/Bob/Picture \n tap RewardPopup/Panel/Claim \n wait 30");
    EXPECT_EQ(app().player().coins, coins + 200);
    EXPECT_EQ(app().player().lastUnlockedLevel, 6);
    EXPECT_EQ(app().player().lifes, 5);
    EXPECT_TRUE(app().playerController.isTutorialCompleted(app::TutorialCategoryType::Hard));
}

TEST_F(Tutorial, ABeginnerMayLeaveALostLevelOnlyWhenHeHasNoLifeForAnotherTry) {
    beginAsPlayer(4, 150, 2);
    enterLevel(4);
    const std::string giveUp = "play 1 \n key Escape \n tap QuitLevel \n wait for Buttons/Retry \n wait 30 \n";
    play("tap Bubble/Next \n" + giveUp + "expect no LevelTargetPopup/Panel/Close \n tap Buttons/Retry");
    play("wait for GoalReinforcementStrip \n wait for no GoalReinforcementStrip");
    play(giveUp + "tap LevelTargetPopup/Panel/Close \n wait for LobbyWindow \n tap GetLivesPopup/Panel/Close");
}

TEST_F(Tutorial, ABeginnerWhoseLivesAreGoneMayLeaveThePopupBeforeALevelAndItsArrow) {
    beginAsPlayer(2);
    play("tap PlayGuest");
    for (const std::string leave : {"tap LevelTargetPopup/Panel/Close", "key Escape"}) {
        play("wait for TutorialArrow/Bob/Picture \n expect no LevelTargetPopup/Panel/Close");
        app().clientController.removeLifes(5);
        play("wait 5 \n" + leave + "\n wait for no LevelTargetPopup \n expect no TutorialArrow/Bob/Picture");
        play("tap Level2 \n tap GetLivesPopup/Panel/Close \n wait for no GetLivesPopup");
        app().clientController.addLifes(1);
        play("tap Level2");
    }
}

TEST_F(Tutorial, OnlyTheSwapThatIsShownIsTaken) {
    beginAsPlayer(2);
    enterLevel(2);
    play("swap 4,7 4,6 \n wait 60");  // four in a row as well
    EXPECT_FALSE(game().target().limitation.isTakeStep());
    play("swap 4,3 3,3 \n wait for no TutorialPopup \n play 0");
    expectNothingLocked();
}

TEST_F(Tutorial, WhoOwnsThePowerUpGetsTheGiftWithoutItsStep) {
    beginAsPlayer(8);
    app().powerUpModel.setPowerUpAmount(PowerUpType::RemoveOne, 1);
    enterLevel(8);
    play("wait for Bubble/Message \"The Hammer cracks stones. Tap it to pick it up!\"");
    EXPECT_EQ(app().powerUpModel.getPowerUpFullAmount(PowerUpType::RemoveOne), 4);
    play("play 2");
    EXPECT_FALSE(isRunning());
    EXPECT_EQ(app().powerUpModel.getPowerUpFullAmount(PowerUpType::RemoveOne), 3);
}

TEST_F(Tutorial, ALineThatIsSwipedBeyondTheBoardIsTaken) {
    beginAsPlayer(13);
    app().powerUpModel.setPowerUpAmount(PowerUpType::RemoveLine, 1);
    enterLevel(13);
    play("play 1");
    const level::GameController& field = context().gameController;
    const auto [x, y] = field.inputCamera->toScreen(platform::Vec3(field.getCoordWorldPosition({5, 2})));
    const std::string height = std::to_string(y);
    play("drag " + std::to_string(x) + ' ' + height + " to 99% " + height + " in 8 \n wait for no TutorialPopup");
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(13));
}

TEST_F(Tutorial, AHintComesBackAfterANotice) {
    beginAsPlayer(1);
    enterLevel(1);
    play("wait for TutorialArrow/Bob/Picture");
    ui().showGeneralErrorPopup();
    play(R"(
        wait for no TutorialPopup
        wait for no TutorialArrow/Bob/Picture
        tap Okay
        tap Bubble/Next
        play 1
    )");
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(1));
}

TEST_F(Tutorial, OneThatBeginsUnderANoticeWaitsForIt) {
    beginAsPlayer(1);
    refuse("vads_powerup_activate", 105);
    play(R"(
        tap PlayGuest
        wait for InformationPopup
        wait 400
        expect no TutorialPopup
        key Escape
        tap Bubble/Next
        play 1
    )");
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(1));
}

TEST_F(Tutorial, ANoticeOverTheGiftOfAPowerUpStillTakesTheBackKey) {
    beginAsPlayer(8);
    enterLevel(8);
    play("tap Powerups/RemoveOne \n tap PowerupPurchasePopup/Panel/Purchase \n wait for PurchaseSuccessPopup");
    ui().showServerOnMaintenancePopup();
    play(R"(
        wait 60
        key Escape
        wait for no InformationPopup
        tap PurchaseSuccessPopup/Panel/Continue
        play 2
    )");
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(8));
}

TEST_F(Tutorial, OneWithoutADocumentCountsAsCompletedAndLocksNothing) {
    beginAsPlayer(9);
    app().tutorialModel.tutorialLevels.back().number = 9;
    enterLevel(9);
    play("play 0");
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(9));
    play("tap Powerups/RemoveOne \n wait 2");
    EXPECT_TRUE(ui().hasOpenedPopups() || game().activatedPowerUp() != engine::TypePower::NO_POWER);
    ui().hideCurrentPopups();
    play("wait 20");
    expectNothingLocked();
}

TEST_F(Tutorial, ALevelThatBreaksOffLeavesNoTutorialBehind) {
    beginAsPlayer(8);
    enterLevel(8);
    play("wait for TutorialArrow/Bob/Picture");
    followStep();
    EXPECT_TRUE(app().powerUpModel.hasPowerUp(PowerUpType::RemoveOne));
    app().stateManager.activate(app::StateType::LoadingLobby);
    play("wait 2 \n expect no TutorialArrow/Bob/Picture");
    EXPECT_FALSE(app().powerUpModel.hasPowerUp(PowerUpType::RemoveOne)) << "it was lent";
    EXPECT_FALSE(app().tutorialModel.isTutorialEnabled());
    EXPECT_EQ(app().tutorialModel.typeTutorial, TypeTutorial::NO_TYPE);
    EXPECT_FALSE(app().tutorialModel.hasTutorialCompleted(8));
}

}  // namespace
