#include "tests/game/PlayedGame.h"

namespace {

struct Lobby : PlayedGame {
    void enter(int unlockedLevel, int lives = 5) {
        beginAsPlayer(unlockedLevel, 150, lives);
        enterQuietLobby();
    }
};

TEST_F(Lobby, AnOpenLevelOpensItsPopupAndALockedOneNothing) {
    enter(7);
    play("wait 30 \n expect no LevelTargetPopup \n tap Level8 \n wait 30 \n expect no LevelTargetPopup");
    play("tap Level6 \n wait for LevelTargetPopup");
    EXPECT_EQ(app().inGameModel.levelNumber, 6);
}

}  // namespace
