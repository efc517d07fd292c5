#include "tests/game/PlayedGame.h"
#include "ui/shell/GDPRPopup.h"
#include "ui/shell/SystemPopups.h"

namespace {

using app::AppErrorStatus;
using testing::ElementsAre;

struct Start : PlayedGame {
    void beginWithConsent() {
        options.clear();
        begin();
        play("wait for GDPRPopup \n wait 30");
    }
    void turnWheelsTo(int tens, int units) { ui::as<ui::GDPRPopup>(ui().views.gdprPopup).jumpToNumbers(tens, units); }
};

TEST_F(Start, ANewGuestGoesStraightIntoLevelOne) {
    begin();
    play("expect no Preloader \n wait for Loading/Bar \"100%\" \n wait for PlayGuest");
    EXPECT_THAT(analyticsEvents(),
                ElementsAre("load_started", "lf_loading_started", "device", "lf_progress_bar_loading", "load_finished",
                            "lf_progress_bar_finished", "lf_connect_screen"));
    play("tap PlayGuest \n wait for LoadingInGameWindow \n wait for InGameWindow");
    EXPECT_EQ(app().inGameModel.levelNumber, 1);
}

TEST_F(Start, TheBackKeyAsksWhetherToQuitOnceTheGameHasLoaded) {
    begin();
    play(R"(
        key Escape
        wait for PlayGuest
        expect no QuitGamePopup
        key Escape
        tap QuitGamePopup/Panel/PlayOn
        wait for no QuitGamePopup
        key Escape
        wait for QuitGamePopup
        key Escape
        wait for no QuitGamePopup
        key Escape
        wait for QuitGamePopup
    )");
    EXPECT_FALSE(world().isQuitting());
    ui::as<ui::QuitGamePopup>(ui().views.quitGamePopup).quitGameButtonClicked.raise();
    EXPECT_TRUE(world().isQuitting());
}

TEST_F(Start, ConsentSendsTheAgeThatTheWheelsShowOnce) {
    beginWithConsent();
    turnWheelsTo(0, 0);
    play(R"(
        key Escape
        tap GDPRPopup/Panel/Ok
        wait for InformationPopup "Just born?"
        tap Okay
        wait for GDPRPopup
    )");
    EXPECT_EQ(countRequests("cmd_id=register"), 0);

    bool isLate = true;
    befall("cmd_id=register", {.isLate = [&] { return isLate; }});
    turnWheelsTo(0, 7);
    play("tap GDPRPopup/Panel/Ok \n tap GDPRPopup/Panel/Ok");
    isLate = false;
    play("wait for PlayGuest \n expect no GDPRPopup");
    EXPECT_EQ(countRequests("cmd_id=register"), 1);
    EXPECT_EQ(countRequests("age=7&"), 1);

    begin();  // he has quit before he ever played
    play("wait for PlayGuest \n expect no GDPRPopup");
}

// Whichever request of the start fails in whichever way, the player reads why and then gets in.
struct Failure {
    const char* request;
    int code;  // 1: the connection is lost
};
struct FailedStart : Start, testing::WithParamInterface<Failure> {};

TEST_P(FailedStart, LeavesAWayOn) {
    const auto [request, code] = GetParam();
    code == 1 ? befall(request, {.losesRequest = true}) : refuse(request, code);
    const std::string goOn =
        code == 1     ? "tap TryAgain \n wait for no NoInternetConnectionPopup \n"
        : code == 105 ? "wait for InformationPopup \"Back soon!\" \n expect no Okay \n wait 20 \n key Escape \n"
                      : "wait for InformationPopup \"Oops!\" \n tap Okay \n";
    const std::string consent = "tap GDPRPopup/Panel/Ok \n", enter = "tap PlayGuest \n";
    const std::string_view step = request;
    options.clear();
    begin();
    if (step == "cmd_id=hi") play(goOn);
    play(consent);
    if (step == "cmd_id=register") play(goOn + consent);
    play(enter);
    if (step == "cmd_id=login") play(goOn + enter);
    play("wait for InGameWindow");
}

INSTANTIATE_TEST_SUITE_P(Start, FailedStart,
                         testing::Values(Failure{"cmd_id=hi", 1}, Failure{"cmd_id=hi", 0}, Failure{"cmd_id=hi", 105},
                                         Failure{"cmd_id=register", 1}, Failure{"cmd_id=register", 0},
                                         Failure{"cmd_id=register", 105}, Failure{"cmd_id=login", 1},
                                         Failure{"cmd_id=login", 0}, Failure{"cmd_id=login", 105}),
                         [](const auto& info) {
                             return std::string(info.param.request + 7) + std::to_string(info.param.code);
                         });

// Who has logged in once is logged in at every start, and sees the buttons only when that fails.
TEST_F(Start, AKnownPlayersLoginThatIsRefusedLeavesAWayOn) {
    beginAsPlayer(7);
    play("tap Buttons/Connect \n tap Sheet/Panel/Continue \n wait for LobbyWindow");

    refuse("cmd_id=login_facebook", 105);
    begin();
    play(R"(
        wait for InformationPopup "Back soon!"
        wait 20
        expect no PlayGuest
        key Escape
        wait for LobbyWindow
    )");

    refuse("cmd_id=login_facebook", 0);
    begin();
    play(R"(
        wait for InformationPopup "Oops!"
        expect PlayGuest
        tap Okay
        tap Buttons/Connect
        wait for LobbyWindow
    )");
    EXPECT_TRUE(app().player().hasSocialId());
    EXPECT_EQ(app().player().lastUnlockedLevel, 7);
}

TEST_F(Start, EachErrorHasItsPopup) {
    begin();
    play("wait for PlayGuest");
    for (const auto& [status, popup] :
         {std::pair{AppErrorStatus::GeneralNoInternetConnection, "NoInternetConnectionPopup"},
          {AppErrorStatus::ServerClientVersionIsNotCorrect, "ForceToUpdatePopup"},
          {AppErrorStatus::ServerApiVersionIsNotCorrect, "ForceToUpdatePopup"},
          {AppErrorStatus::ServerOnMaintenance, "InformationPopup \"Back soon!\""},
          {AppErrorStatus::ServerNotEnoughCoins, "InformationPopup \"Not enough coins\""},
          {AppErrorStatus::SocialNotAuthenticated, "InformationPopup \"Oops!\""}}) {
        ui().showErrorPopup(status);
        play(std::string("wait 1 \n expect ") + popup);
        ui().hideCurrentPopups();
        play("wait 20");
    }
}

TEST_F(Start, TheBackKeyDoesNotReachAPopupBelowTheLoadingPopup) {
    begin();
    play("wait for PlayGuest \n key Escape \n wait for QuitGamePopup");
    ui().showLoadingPopup();
    play("key Escape \n wait 30 \n expect QuitGamePopup \n expect LoadingPopup");
}

TEST_F(Start, LivesComeBackWhileTheGameIsOutOfSight) {
    beginAsPlayer(7, 150, 1);
    ui().showResourcePanel();
    play("pause \n skip 2500 \n resume \n wait 90 \n expect Lifes/Icon \"3\"");
}

TEST_F(Start, TheBarShowsLivesAndCoins) {
    beginAsPlayer(7, 320, 5);
    ui().showResourcePanel();
    play(R"(
        expect Lifes/Icon "5"
        expect Lifes/Text "Full"
        expect Coins/Text "320"
        expect no AddLifes
    )");
    app().clientController.removeLifes(5);
    play(R"(
        expect Lifes/Icon "0"
        expect AddLifes
        skip 1075
        wait for Lifes/Text "02:04"
        skip 125
        wait for Lifes/Icon "1"
        expect no AddLifes
    )");
    ui().views.resourcesPanel->setCoinsCount(-3);
    play("wait for Coins/Text \"0\"");

    ui().views.resourcesPanel->setCoinsCount(90);
    play("wait 6");
    ui().hideResourcePanel();
    ui().showResourcePanel();
    EXPECT_EQ(ui().views.resourcesPanel->coinsPanel->scale().x, 1) << "it was hidden while it bounced";
}

}  // namespace
