#include "tests/game/ingame/PlayedLevel.h"
#include "tests/support/OtherDevice.h"

namespace {

struct SecondDevice : PlayedLevel {
    void playElsewhere(int level) {
        const app::ServerConfiguration& server = app().environment().serverConfiguration;
        winElsewhere(server.requestURL, server.securityKey, app().player().userId, level);
    }
    // As a guest on a new device: his account has come to the first level, and the guest to the second.
    void beginAnew(int accountsLevel, int guestsLevel) {
        beginAsPlayer(accountsLevel, 300);
        context().commandInvoker.connectAsFacebook();
        play("tap Sheet/Panel/Continue \n wait for LobbyWindow");
        app().player() = {};
        app().storageService.savePlayer();
        end();
        std::filesystem::remove_all(folder / "outside");  // where the social network remembers him
        beginAsPlayer(guestsLevel, 300);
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

// Also if the connect fails once the account is there.
struct Failure {
    const char* name;
    std::string request;
    bool isLost;
};
struct Connecting : SecondDevice, testing::WithParamInterface<Failure> {};

TEST_P(Connecting, LeadsOutOfTheGuestsLessonIntoTheAccountsLobby) {
    const auto [name, request, isLost] = GetParam();
    beginAnew(25, 3);
    play("tap PlayGuest \n wait for Buttons/Play \n wait 60 \n tap Stranger/Connect");
    if (!request.empty()) isLost ? befall(request, {.losesAnswer = true}) : refuse(request, 100);
    play("tap Sheet/Panel/Continue \n wait for LoadingLobbyWindow");
    if (!request.empty()) play(isLost ? "tap TryAgain" : "tap InformationPopup/Panel/Okay");
    play(R"(
        wait for DailyLoginPopup
        tap DailyRewardNormalPopup/Panel/Claim
        wait for no DailyRewardNormalPopup
        wait for Coins/Text "320"
        wait 60
        tap Level25/Stone
        wait for Buttons/Play
    )");
    EXPECT_EQ(app().player().lastUnlockedLevel, 25);
}
INSTANTIATE_TEST_SUITE_P(SecondDevice, Connecting,
                         testing::Values(Failure{"Well"}, Failure{"FriendsRefused", "cmd_id=social_rating_progress"},
                                         Failure{"FriendsLost", "cmd_id=social_rating_progress", true},
                                         Failure{"BonusesRefused", "/daily-bonuses"}),
                         [](const auto& info) { return info.param.name; });

// The account has locked the guest's level, whose popup has no way out for a beginner.
TEST_F(SecondDevice, AConnectThatMeetsMaintenanceLeadsThereToo) {
    beginAnew(2, 3);
    play("tap PlayGuest \n wait for Buttons/Play \n wait 60 \n tap Stranger/Connect");
    refuse("cmd_id=social_rating_progress", maintenance);
    play("tap Sheet/Panel/Continue \n wait for LoadingLobbyWindow \n wait for LobbyWindow");
    play("wait for Ribbon/Text \"Level 2\" \n tap Buttons/Play \n wait for InGameWindow");
}

TEST_F(SecondDevice, ConnectingAfterALossLeadsToTheMap) {
    beginAnew(8, 10);
    load(10);
    const auto quiet = keepLobbyQuiet();
    play(R"(
        play 1
        key Escape
        tap QuitLevel
        wait for Buttons/Retry
        wait 60
        tap Stranger/Connect
        tap Sheet/Panel/Continue
        wait for LobbyWindow
        wait 60
        tap Level8/Stone
        wait for Buttons/Play
    )");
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
