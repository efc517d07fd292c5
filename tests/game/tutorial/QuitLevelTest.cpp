#include "tests/game/tutorial/AroundLevel.h"
#include "ui/level/QuitLevelPopup.h"

namespace {

struct QuitLevel : AroundLevel {
    void askAfter(int moves, int lives = 5) {
        beginAsPlayer(7, 150, lives);
        enterLevel(6);
        play("play badly " + std::to_string(moves) + "\n key Escape \n wait for QuitLevelPopup");
    }
    void quitAfterAMove(int lives = 5) {
        askAfter(1, lives);
        play("tap QuitLevel \n wait for Buttons/Retry \n wait for no QuitLevelPopup");
    }
};

TEST_F(QuitLevel, BeforeTheFirstMoveIsFree) {
    askAfter(0);
    play(R"(
        expect Panel/DontLoseLife
        tap QuitLevelPopup/Panel/PlayOn
        wait for no QuitLevelPopup
        key Escape
        tap QuitLevel
        tap QuitLevelPopup/Panel/PlayOn
        key Escape
        expect QuitLevelPopup
        wait 30
        expect LoadingLobbyWindow
    )");
    EXPECT_EQ(lives(), 5);
    EXPECT_FALSE(app().clientController.isTakeLife());
    EXPECT_EQ(countRequests("level/record"), 0);
}

TEST_F(QuitLevel, LeadsToItsPlaceOnTheMap) {
    beginAsPlayer(25);
    const platform::Connection quiet = keepLobbyQuiet();
    enterLevel(6);
    play("play 0 \n key Escape \n tap QuitLevel \n wait for LobbyWindow \n tap Level6 \n wait for LevelTargetPopup");
}

TEST_F(QuitLevel, AfterAMoveCostsOneLifeHoweverOftenItIsTapped) {
    askAfter(1);
    bool isLate = true;
    befall("level/record", {.isLate = [&] { return isLate; }});
    play(R"(
        expect Panel/LoseLife
        tap QuitLevel
        tap QuitLevel
        tap QuitLevelPopup/Panel/PlayOn
        key Escape
        wait 60
        expect QuitLevelPopup
    )");
    isLate = false;
    play("wait for Buttons/Retry \n wait for no QuitLevelPopup \n expect Retry/Heart \"4\"");
    EXPECT_EQ(lives(), 4);
    EXPECT_EQ(countRequests("level/record"), 1);
    play("tap LevelTargetPopup/Panel/Close \n expect LoadingLobbyWindow");
    EXPECT_EQ(app().player().levelFocusTo, 5);
}

TEST_F(QuitLevel, ACascadeThatWinsBehindThePopupClosesIt) {
    beginAsPlayer(7);
    enterLevel(3);
    int showings = 0;
    game().events().targetScoresProgressChangedSignal.connect(window(), [&](int, const engine::TrSetting& goal) {
        if (goal.leftOfCollected() <= 0 && showings == 0) ui().showQuitLevelPopup();
    });
    ui().views.quitLevelPopup->showing.connect(window(), [&] { ++showings; });
    play("play \n wait for PreVictoryPopup \n play \n wait for Buttons/Next \n tap Buttons/Next");
    EXPECT_EQ(showings, 1) << "it would come back from the history";
    EXPECT_EQ(lives(), 5);
}

TEST_F(QuitLevel, ARecordThatIsRefusedLeadsOnAllTheSame) {
    refuse("level/record", 0);
    quitAfterAMove();
    EXPECT_EQ(lives(), 4);
}

TEST_F(QuitLevel, ALostConnectionLeadsOnOnceItIsBack) {
    askAfter(1);
    line.cut("level/record");
    play(R"(
        tap QuitLevel
        wait for NoInternetConnectionPopup
        wait 30
        tap TryAgain
        wait for Buttons/Retry
        wait for no QuitLevelPopup
    )");
    EXPECT_EQ(lives(), 4);
}

TEST_F(QuitLevel, MaintenanceLeadsOnOnceItsNoticeIsClosed) {
    askAfter(1);
    refuse("level/record", 105);
    play(R"(
        tap QuitLevel
        wait for InformationPopup
        wait 30
        key Escape
        wait for Buttons/Retry
        wait for no QuitLevelPopup
        tap Buttons/Retry
        play badly 1
        expect no QuitLevelPopup
    )");
}

TEST_F(QuitLevel, ARetryStartsTheLevelAnewWithALifeHeld) {
    quitAfterAMove();
    play("tap Buttons/Retry \n wait for GoalReinforcementStrip \n play 0 \n expect no LevelTargetPopup");
    EXPECT_FALSE(game().target().limitation.isTakeStep());
    EXPECT_TRUE(app().clientController.isTakeLife());
    EXPECT_EQ(lives(), 4);
    EXPECT_EQ(countRequests("level/record"), 1);
}

TEST_F(QuitLevel, ARetryThatIsRefusedBringsThePopupBack) {
    quitAfterAMove();
    refuse("level/start", 0);
    play("tap Buttons/Retry \n tap Okay \n wait for no InformationPopup");
    refuse("level/start", 105);
    play("tap Buttons/Retry \n wait for InformationPopup \n wait 30 \n key Escape");
    play("tap Buttons/Retry \n wait for GoalReinforcementStrip");
    EXPECT_EQ(lives(), 4);
}

TEST_F(QuitLevel, ARetryWithoutALifeOffersLives) {
    quitAfterAMove(1);
    play("tap Buttons/Retry \n wait for GetLivesPopup \n expect ResourcesPanel");
    EXPECT_EQ(countRequests("level/start"), 0);
    play("key Escape \n wait for no GetLivesPopup \n expect no ResourcesPanel");
}

}  // namespace
