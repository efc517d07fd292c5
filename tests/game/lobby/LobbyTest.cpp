#include <algorithm>
#include <string>
#include <vector>

#include "platform/device/Device.h"
#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"
#include "ui/lobby/SettingsPopupMediators.h"

namespace {

using testing::ElementsAre;

struct Lobby : PlayedGame {
    void enter(int unlockedLevel, int lives = 5) {
        beginAsPlayer(unlockedLevel, 150, lives);
        enterQuietLobby();
    }
    // As after the first win of the level before.
    void enterAfterAWin(int unlockedLevel) {
        beginAsPlayer(unlockedLevel);
        ui().views.lobbyWindow->showing.connect(ui(), [this, unlockedLevel] {
            app().player().lastUnlockedLevel = unlockedLevel;
            app().player().isMoveToNextNode = true;
        });
        app().mapAdapter.playerArrived.connect(ui(), [this](int node) { arrivals.push_back(node); });
        enterQuietLobby();
    }

    std::vector<int> arrivals;
};

TEST_F(Lobby, AnOpenLevelOpensItsPopupAndALockedOneNothing) {
    enter(7);
    play("wait 30 \n expect no LevelTargetPopup \n tap Level8 \n wait 30 \n expect no LevelTargetPopup");
    play("tap Level6 \n wait for LevelTargetPopup");
    EXPECT_EQ(app().inGameModel.levelNumber, 6);
    EXPECT_EQ(std::ranges::count(analyticsEvents(), "map_screen"), 1);
}

TEST_F(Lobby, WithoutALifeALevelOffersLives) {
    enter(7, 0);
    play("tap Level7 \n wait for GetLivesPopup \n wait 30 \n expect no LevelTargetPopup");
}

TEST_F(Lobby, ABeginnerSeesNoButtonsAndIsLedToHisLevel) {
    enter(5);
    play(R"(
        wait for LevelTargetPopup
        expect no ResourcesPanel
        expect no LobbyWindow/Column/SettingsPanel
        expect no Column/Social
        expect no DailyBonus
    )");
    EXPECT_EQ(app().inGameModel.levelNumber, 5);
}

TEST_F(Lobby, AFingerGoesOverAllSixPages) {
    enter(60);
    for (int level : {55, 45, 35, 25, 15, 5}) {
        const std::string tap = "tap Level" + std::to_string(level);
        const auto* node = platform::findActive(world(), tap.substr(4)).at(0);
        for (int drags = 0; drags < 8 && !platform::obstacle(*node, platform::Reach::Touch).empty(); ++drags)
            play("down 1 20% 70% \n move 1 30% 70% \n move 1 80% 70% \n wait 10 \n up 1");
        play(tap + "\n wait for LevelTargetPopup \n wait 20 \n key Escape \n wait for no LevelTargetPopup");
        EXPECT_EQ(app().inGameModel.levelNumber, level);
    }
}

TEST_F(Lobby, AfterAWinTheAvatarWalksOnceAndTheNextLevelOpensWhenHeArrives) {
    enterAfterAWin(7);
    play("wait 60 \n expect no LevelTargetPopup");
    ui().hide(ui().views.offerPopup);  // the end of any of the chain's popups sets it going again
    play("wait 70 \n expect LevelTargetPopup \n wait 150");
    EXPECT_THAT(arrivals, ElementsAre(6));
    EXPECT_EQ(app().inGameModel.levelNumber, 7);
    EXPECT_FALSE(app().player().isMoveToNextNode);
}

TEST_F(Lobby, ALevelThatIsChosenDuringTheWalkStaysChosen) {
    enterAfterAWin(7);
    play("tap Level6 \n wait 150");
    EXPECT_THAT(arrivals, ElementsAre(6));
    EXPECT_EQ(app().inGameModel.levelNumber, 6);
}

TEST_F(Lobby, AfterTheLastLevelNobodyWalks) {
    enterAfterAWin(61);
    play("wait 150 \n expect no LevelTargetPopup \n tap Level60 \n wait for LevelTargetPopup");
    EXPECT_THAT(arrivals, ElementsAre());
}

TEST_F(Lobby, TheBackKeyClosesTheSettingsAndThenAsksWhetherToQuit) {
    enter(7);
    play(R"(
        tap Column/SettingsPanel/Settings
        wait for GameSettingsPopup
        key Escape
        wait for no GameSettingsPopup
        expect no QuitGamePopup
        key Escape
        wait for QuitGamePopup
        key Escape
        wait for no QuitGamePopup
    )");
}

TEST_F(Lobby, ALostConnectionIsToldUntilItIsBack) {
    enter(7);
    play(R"(
        offline
        skip 60
    )");
    app().connectionService.checkConnection({});
    play(R"(
        wait for NoInternetConnectionPopup
        online
        tap TryAgain
        wait for no NoInternetConnectionPopup
        wait 30
        expect no NoInternetConnectionPopup
        tap Social/Message
        wait for InboxMessagesPopup
    )");
}

// --- The settings

struct Settings : Lobby {
    void open() {
        enter(7);
        play("tap Column/SettingsPanel/Settings \n wait for GameSettingsPopup");
    }
    const std::string logIn = "tap GameSettingsPopup/Panel/Login \n tap Sheet/Panel/Continue \n";
};

TEST_F(Settings, MusicAndSoundAreSwitchedApartAndKept) {
    open();
    play(R"(
        expect no Switches/Music/Off
        tap Switches/Music
        expect Switches/Music/Off
        expect no Switches/Sound/Off
        tap Switches/Sound
        tap Switches/Music
        expect no Switches/Music/Off
        expect no WithdrawConsent
    )");
    EXPECT_TRUE(app().soundController.getSfxMute());
    EXPECT_FALSE(app().soundController.getMusicMute());

    begin();
    enterQuietLobby();
    play("tap Column/SettingsPanel/Settings \n wait for Switches/Sound/Off \n expect no Switches/Music/Off");
    EXPECT_TRUE(app().soundController.getSfxMute());
    EXPECT_FALSE(app().soundController.getMusicMute());
}

TEST_F(Settings, ALanguageTakesEffectAtOnce) {
    open();
    int changes = 0;
    app().localizationChangedSignal.connect(ui(), [&] { ++changes; });
    play(R"(
        tap Switches/Language
        tap English
        tap Russian
        expect LanguageSelectionPopup "Язык"
        expect Russian/Check
        expect no English/Check
        key Escape
        wait for GameSettingsPopup/Panel/Login "Играть с друзьями"
        tap Switches/Language
        tap Spanish
        expect Lifes/Text "Lleno"
        tap English
        expect LanguageSelectionPopup "Language"
    )");
    EXPECT_EQ(changes, 3);
}

TEST_F(Settings, ThePlayerLogsInAndOut) {
    open();
    play(logIn + "wait for GameSettingsPopup/Panel/Login \"Log out\" \n wait for no LoadingPopup");
    EXPECT_TRUE(app().player().hasSocialId());
    EXPECT_EQ(app().player().lastUnlockedLevel, 7);

    befall("cmd_id=logout_facebook", {.losesRequest = true});
    play(R"(
        tap GameSettingsPopup/Panel/Login
        tap TryAgain
        wait for GameSettingsPopup/Panel/Login "Log out"
        wait for no NoInternetConnectionPopup
        tap GameSettingsPopup/Panel/Login
        wait for GameSettingsPopup/Panel/Login "Play with friends"
        wait for no LoadingPopup
        expect no Message/Badge
    )");
    EXPECT_FALSE(app().player().hasSocialId());
}

TEST_F(Settings, ALoginThatFailsIsToldAndLeadsBack) {
    open();
    const std::string backInSettings =
        "wait for no InformationPopup \n wait for GameSettingsPopup/Panel/Login \"Play with friends\" \n"
        "expect no LoadingPopup";
    play("tap GameSettingsPopup/Panel/Login \n tap Sheet/Panel/Cancel \n tap Okay \n" + backInSettings);
    refuse("cmd_id=login_facebook", 0);
    play(logIn + "wait for InformationPopup \"Oops!\" \n tap Okay \n" + backInSettings);
    refuse("cmd_id=login_facebook", 105);
    play("tap GameSettingsPopup/Panel/Login \n wait for InformationPopup \"Back soon!\" \n key Escape \n" +
         backInSettings);
}

TEST_F(Settings, ConsentIsWithdrawnAndAskedForAnew) {
    open();
    app().player().gdprStatus = app().constantsData.gdprAccept;
    play(R"(
        key Escape
        tap Column/SettingsPanel/Settings
        tap WithdrawConsent
        tap WithdrawGdprConfirmPopup/Panel/Ok
        wait for GDPRPopup
        wait 30
        key Escape
        expect no AddCoins
        tap GDPRPopup/Panel/Ok
        wait for GameSettingsPopup
        expect WithdrawConsent
        key Escape
        wait for no GameSettingsPopup
        expect AddCoins
    )");
    EXPECT_FALSE(ui().hasOpenedPopups());
}

TEST_F(Settings, ConsentCanBeGivenAgainAfterMaintenanceWhoseNoticeWasKeptAway) {
    open();
    ui().showGDPRPopup();
    bool isHeld = true;
    befall("cmd_id=gdpr", {.answer = R"({"id":105,"status":"error"})", .isLate = [&] { return isHeld; }});
    play("tap GDPRPopup/Panel/Ok \n wait 5");
    ui().showNoInternetConnectionPopup();
    isHeld = false;
    play("wait 30 \n tap TryAgain \n tap GDPRPopup/Panel/Ok \n wait for no GDPRPopup");
    EXPECT_EQ(countRequests("cmd_id=gdpr"), 2);
}

TEST_F(Settings, WithoutAddressesNothingOpens) {
    open();
    world().get<platform::Device>().open = [](const std::string& address) {
        ADD_FAILURE() << address;
        return false;
    };
    play("tap ContactUs \n tap Pages/Policy \n key Escape \n tap Videos");
}

TEST(SupportMail, SaysWhoWritesAndHasNoPlusForABlank) {
    using namespace std::chrono;
    EXPECT_EQ(ui::supportMailLink("help@example.org", 9, "1.0.1", sys_days(2026y / 5 / 1) + 7h + 5s),
              "mailto:help@example.org?subject=Support%20Ticket.%20UserId%3A%209.%20Date%3A%202026-05-01%2007%3A00%3A05"
              "&body=%0D%0AAdditional%20Details.%0D%0AUserId%3A%209%0D%0AClient%20Version%3A%201.0.1%0D%0ADate%3A%20"
              "2026-05-01%2007%3A00%3A05");
}

}  // namespace
