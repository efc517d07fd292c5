#include "tests/game/ingame/PlayedLevel.h"
#include "tests/support/OtherDevice.h"

namespace {

struct SecondDevice : PlayedLevel {
    void playElsewhere(int level) {
        const app::ServerConfiguration& server = app().environment().serverConfiguration;
        winElsewhere(server.requestURL, server.securityKey, app().player().userId, level);
    }
    int stock() { return app().powerUpModel.getPowerUpAmount(app::PowerUpType::RemoveOne); }
};

TEST_F(SecondDevice, PlayWorksAtTheSecondPressAndTheMapShowsWhatWasWonThere) {
    beginAsPlayer(20);
    enterQuietLobby();
    playElsewhere(20);
    play(R"(
        tap Level20/Stone
        wait for Buttons/Play
        tap Buttons/Play
        tap InformationPopup/Panel/Okay
        wait for Buttons/Play
    )");
    EXPECT_EQ(app().player().lastUnlockedLevel, 21);
    play("tap Buttons/Play \n wait for InGameWindow");
}

TEST_F(SecondDevice, WhoComesBackFromALevelFindsOnTheMapWhatWasWonThere) {
    for (const bool isMeanwhile : {false, true}) {
        SCOPED_TRACE(isMeanwhile);
        enter(20);
        const auto quiet = keepLobbyQuiet();
        if (isMeanwhile) playElsewhere(20);
        if (isMeanwhile) playElsewhere(21);
        play("play \n wait for Buttons/Next");
        if (!isMeanwhile) playElsewhere(21);
        play("tap Buttons/Next \n wait for LobbyWindow \n wait 60");
        EXPECT_EQ(app().player().lastUnlockedLevel, 22);
    }
}

TEST_F(SecondDevice, ABoardThatIsBeingPlayedStaysAsItIs) {
    enter(25);
    givePowerUps(2);
    playElsewhere(25);
    const int moves = game().target().limitation.currentValue, lives = this->lives();
    play("tap Powerups/RemoveOne \n touch 4,4 \n wait for no Chosen \n play 0 \n wait for RemoveOne/Count \"2\"");
    EXPECT_EQ(game().target().score(), 0);
    EXPECT_TRUE(app().clientController.isTakeLife());
    EXPECT_EQ(app().player().lastUnlockedLevel, 25);

    play("tap Powerups/RemoveOne \n touch 4,4 \n wait for no Chosen \n play 0 \n expect RemoveOne/Count \"1\"");
    EXPECT_GT(game().target().score(), 0);
    EXPECT_EQ(game().target().limitation.currentValue, moves);
    EXPECT_EQ(this->lives(), lives);
}

}  // namespace
