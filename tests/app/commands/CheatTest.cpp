#include "Commands.h"

namespace app {
namespace {

class Cheats : public Commands {
protected:
    Cheats() { logIn(); }

    // What a cheat has made of a number; -1 where it had nothing to change.
    template <class Cheat, class... Amount>
    int after(const int& number, Cheat cheat, Amount... amount) {
        const std::string report = run(cheat, amount...);
        const bool hasSent = !line.takeRequests().empty();
        EXPECT_EQ(report, hasSent ? "complete" : "fail -2");
        return hasSent ? number : -1;
    }
};

TEST_F(Cheats, CoinsAndLivesStayWithinTheirBounds) {
    const int &coins = player().coins, &lifes = player().lifes;
    EXPECT_EQ(after(coins, &Do::cheatAddCoins, 5), 155);
    EXPECT_EQ(after(coins, &Do::cheatRemoveCoins, 55), 100);
    EXPECT_EQ(after(coins, &Do::cheatRemoveCoins, 101), 0);
    EXPECT_EQ(after(coins, &Do::cheatRemoveCoins, 1), -1);
    EXPECT_EQ(after(coins, &Do::cheatResetAllCoins), -1);
    EXPECT_EQ(after(coins, &Do::cheatSetCoins, 3), 3);
    EXPECT_EQ(after(coins, &Do::cheatResetAllCoins), 0);

    EXPECT_EQ(after(lifes, &Do::cheatAddLifes, 1), -1);
    EXPECT_EQ(after(lifes, &Do::cheatRemoveLifes, 1), 4);
    EXPECT_EQ(after(lifes, &Do::cheatAddLifes, 3), 5);
    EXPECT_EQ(after(lifes, &Do::cheatResetAllLifes), 0);
    EXPECT_EQ(after(lifes, &Do::cheatRemoveLifes, 1), -1);
}

TEST_F(Cheats, LevelsAreUnlockedUpToTheLast) {
    const int& unlocked = player().lastUnlockedLevel;
    EXPECT_EQ(after(unlocked, &Do::cheatResetCurrentLevel), -1);
    EXPECT_EQ(after(unlocked, &Do::cheatUnlockNextLevel), 2);
    EXPECT_EQ(after(unlocked, &Do::cheatResetCurrentLevel), 1);
    EXPECT_EQ(after(unlocked, &Do::cheatPassHardTutorial), 6);
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(5));
    EXPECT_EQ(after(unlocked, &Do::cheatResetCurrentLevel), 5);
    EXPECT_EQ(after(unlocked, &Do::cheatUnlockNext5Levels), 10);
    EXPECT_EQ(after(unlocked, &Do::cheatUnlockNextLocation), 11);
    EXPECT_EQ(after(unlocked, &Do::cheatUnlockAllLevels), 11) << "there is no map";

    const int last = app().levelModel.getLevelsCount();
    for (int level = unlocked; level < last + 5; level += 5) after(unlocked, &Do::cheatUnlockNext5Levels);
    EXPECT_EQ(unlocked, last);
    EXPECT_EQ(after(unlocked, &Do::cheatResetAllLevels), 1);
    EXPECT_FALSE(app().tutorialModel.hasTutorialCompleted(1));
}

TEST_F(Cheats, OnlyUnlockedPowerUpsAreGiven) {
    EXPECT_EQ(run(&Do::cheatAddPowerups, 4), "");
    ASSERT_EQ(run(&Do::cheatUnlockNextLocation), "complete");
    const int before = owned(PowerUpType::RemoveOne);
    EXPECT_EQ(run(&Do::cheatAddPowerups, 4), "complete");
    EXPECT_EQ(owned(PowerUpType::RemoveOne), before + 4);
    EXPECT_EQ(owned(PowerUpType::Shuffle), 0);
    EXPECT_EQ(run(&Do::cheatResetAllPowerups), "complete");
    EXPECT_EQ(owned(PowerUpType::RemoveOne), 0);
}

}  // namespace
}  // namespace app
