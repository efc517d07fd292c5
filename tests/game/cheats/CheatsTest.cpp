#include <SDL.h>
#include <csignal>
#include <fstream>
#include <sstream>
#include <thread>

#include "app/commands/PurchaseService.h"
#include "app/services/SocialService.h"
#include "framework/core/DebugUtils.h"
#include "platform/device/Device.h"
#include "platform/program/Sight.h"
#include "platform/scene/Log.h"
#include "platform/ui/FrameCounter.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextField.h"
#include "tests/game/PlayedGame.h"

namespace {

using testing::HasSubstr;

struct Cheats : PlayedGame {
    ~Cheats() override { framework::DebugUtils::logEnabled = false; }

    void openPanel() { play("tap Coins/Icon \n tap OpenCheatPanel \n wait 2"); }
    void beginWithPanel() {
        beginAsPlayer(7);
        enterQuietLobby();
        openPanel();
        framework::DebugUtils::logEnabled = true;
    }

    platform::Object& object(const std::string& name) { return *platform::findActive(world(), name).at(0); }
    std::string& field(const std::string& name) { return object(name).get<platform::TextField>()->text; }

    // Scrolls to the button, taps it and leaves the server time to answer.
    void tap(const std::string& button) {
        for (float place : {1.f, 0.5f, 0.f}) {
            if (platform::obstacle(object(button), platform::Reach::Tap).empty()) break;
            object("Open/List").get<platform::ScrollView>()->setPosition({0, place});
            play("wait 2");
        }
        play("tap " + button + "\n wait 4");
    }
    void expectShown(const std::string& name, int number) {
        play("expect " + name + " \"" + std::to_string(number) + '"');
    }

    std::string outside(const char* file) const {
        std::ostringstream text;
        text << std::ifstream(folder / "outside" / file).rdbuf();
        return text.str();
    }

    // Of this thread: the server's own write too.
    std::string log;
    std::shared_ptr<const void> listening =
        platform::listenToLog([this, main = std::this_thread::get_id()](const platform::LogLine& line) {
            if (std::this_thread::get_id() == main) log.append(line.text) += '\n';
        });
};

TEST_F(Cheats, APlayerNeverSeesThePanel) {
    beginAsPlayer(7);
    begin({"--environment", "Production"});
    enterQuietLobby();
    play("tap Coins/Icon \n wait 5 \n expect no CheatsPanel");
}

TEST_F(Cheats, TheCoinsIconShowsAndHidesThePanelWhichComesCollapsedAndUpToDate) {
    beginWithPanel();
    const platform::FrameCounter& counter = *object("FrameCounter").get<platform::FrameCounter>();
    EXPECT_EQ(counter.mode, platform::CounterMode::Background);
    EXPECT_THAT(platform::listScreen(world()), HasSubstr("Environment: Development, Version: "));
    play(R"(
        expect LifesCount/Value "5"
        expect NextLife/Value "00 : 00"
        expect CoinsCount/Value "150"
        expect SocialPointsCount/Value "-"
        expect no Sections/Social
        tap ToggleSystemInfoPanel
        tap Coins/Icon
        wait for no CheatsPanel
    )");
    EXPECT_EQ(counter.mode, platform::CounterMode::Normal);

    context().commandInvoker.cheatSetCoins(77);
    play(R"(
        wait for Coins/Text "77"
        tap Coins/Icon
        wait for OpenCheatPanel
        expect no CheatsPanel/Open
        tap OpenCheatPanel
        wait for CoinsCount/Value "77"
    )");
    app().clientController.updateTimerOfLifes.dispatch(std::chrono::seconds(3723));
    play("expect NextLife/Value \"02 : 03\"");
    for (const char* name :
         {"Add10SP", "Add100SP", "Remove10SP", "ResetAllSP", "UnlockLevelsBeforeLocker", "ResetProgress"})
        EXPECT_FALSE(object(name).get<platform::Button>()->isInteractable) << name;

    // Beside the small button the game takes touches.
    play("tap CloseCheatPanel \n tap LobbyWindow/Column/SettingsPanel/Settings \n wait for GameSettingsPopup");
}

TEST_F(Cheats, InALevelThePanelComesOnlyWhenTheCoinCallsIt) {
    beginWithPanel();
    play(R"(
        tap CloseCheatPanel
        travel badly until OutOfMovesPopup
        expect no OpenCheatPanel
        tap Coins/Icon
        wait for OpenCheatPanel
        tap Coins/Icon
        wait for no OpenCheatPanel
        travel until LobbyWindow
        expect OpenCheatPanel
    )");
}

TEST_F(Cheats, LivesAndCoinsAreSetOnTheServer) {
    beginWithPanel();
    const int sent = countRequests("cheat_lives");
    tap("AddLife");
    EXPECT_EQ(countRequests("cheat_lives"), sent);

    for (const auto& [button, lives] : {std::pair{"RemoveLife", 4}, {"ResetAllLife", 0}, {"AddLife", 1}}) {
        tap(button);
        EXPECT_THAT(line.requests().back().form,
                    testing::AllOf(HasSubstr("cheat_lives"), HasSubstr("lives=" + std::to_string(lives))));
        expectShown("LifesCount/Value", lives);
        expectShown("Lifes/Icon/Count", lives);
    }
    for (const auto& [button, coins] : {std::pair{"Remove100Coins", 50},
                                        {"Remove10Coins", 40},
                                        {"ResetAllCoins", 0},
                                        {"Add1Coins", 1},
                                        {"Add10Coins", 11},
                                        {"Add100Coins", 111}}) {
        tap(button);
        EXPECT_THAT(line.requests().back().form, HasSubstr("cheat_gold"));
        expectShown("CoinsCount/Value", coins);
    }
    play("wait for Coins/Text \"111\"");
}

TEST_F(Cheats, LevelsAreUnlockedAndReset) {
    beginWithPanel();
    for (const auto& [button, unlocked] : {std::pair{"UnlockNextLevel", 8},
                                           {"UnlockNext5Levels", 13},
                                           {"UnlockNextLocation", 21},
                                           {"ResetCurrentLevel", 20},
                                           {"UnlockAllLevels", 60},
                                           {"ResetAllLevels", 1},
                                           {"PassHardTutorial", 6}}) {
        const int sent = countRequests("cheat_level");
        tap(button);
        EXPECT_EQ(countRequests("cheat_level"), sent + 1) << button;
        EXPECT_EQ(app().player().lastUnlockedLevel, unlocked) << button;
    }
}

TEST_F(Cheats, OfflineTheServersCheatsDoNothing) {
    beginWithPanel();
    tap("ChangeAutoconnect");
    play("expect Line/Mode \"Offline\" \n expect Line/Connected \"Connected: True\"");
    const std::size_t sent = line.requests().size();
    for (const char* button : {"RemoveLife", "Add10Coins", "UnlockNextLevel"}) tap(button);
    EXPECT_EQ(line.requests().size(), sent);
    EXPECT_FALSE(ui().hasOpenedPopups());

    tap("ChangeAutoconnect");
    play("expect Line/Mode \"Online\"");
    tap("ChangeInternetMode");
    play("expect Line/Connected \"Connected: False\" \n expect Line/Mode \"Offline\"");
}

TEST_F(Cheats, TheSocialTestsReachTheNetwork) {
    beginAsPlayer(7);
    enterQuietLobby();
    context().socialService.login({}, {});
    play("tap Sheet/Panel/Continue \n wait for no LoginSheet");
    openPanel();
    for (const auto& [button, sent] : {std::pair{"InviteAllSocial", "Come play this great game!"},
                                       {"AppRequestSocial", "Here is a free gift!"},
                                       {"ShareLinkSocial", "Check it out!"},
                                       {"FeedShareSocial", R"("title":"Gemwend")"}}) {
        EXPECT_THAT(outside("requests.jsonl"), testing::Not(HasSubstr(sent)));
        tap(button);
        play("tap Sheet/Panel/Send \n wait for no RequestSheet \n wait 2");
        EXPECT_THAT(outside("requests.jsonl"), HasSubstr(sent));
    }
    tap("LogouSocial");
    EXPECT_FALSE(context().socialService.isLogged());
}

TEST_F(Cheats, NotificationsPurchasesAndTheId) {
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);  // for a clipboard
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    beginWithPanel();
    tap("TestLocalNotification");
    EXPECT_THAT(log, HasSubstr("notification 99 in 30000 ms"));
    tap("CancelTestNotification");
    EXPECT_THAT(log, HasSubstr("notification 99, called off"));
    tap("BlockPurchases");
    EXPECT_TRUE(context().purchaseService.isPurchasesBlocked());

    tap("GetHardwareID");
    const std::string copied = platform::clipboard();
    EXPECT_EQ(copied.size(), app().player().localId.size());
    EXPECT_THAT(log, HasSubstr("LocalId - " + copied));
    EXPECT_THAT(copied, testing::Not(testing::AnyOf(app().player().localId, field("HardwareID"))));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(Cheats, TheDailyBonusOffsetIsADayOfTheMonthOrNothing) {
    beginWithPanel();
    for (const auto& [typed, stored] : {std::pair{"31", 31},
                                        {"45", 0},
                                        {" +7 ", 7},
                                        {"-3", 0},
                                        {"1", 1},
                                        {"soon", 0},
                                        {"2", 2},
                                        {"99999999999999999999", 0},
                                        {"3", 3},
                                        {"", 0}}) {
        field("DailyBonusOffset") = typed;
        log.clear();
        tap("SetDailyBonusOffset");
        EXPECT_EQ(app().sqlGameService.getPlayer()->DailyBonusOffsetTime, stored) << typed;
        EXPECT_THAT(log, HasSubstr("DailyBonus.OffsetTime - " + std::to_string(stored)));
        EXPECT_EQ(field("DailyBonusOffset"), typed);
    }
}

TEST_F(Cheats, AfterTheStorageIsEmptiedTheGameGoesOnAndStartsAgain) {
    beginWithPanel();
    platform::Preferences& preferences = world().get<platform::Device>().preferences;
    preferences.set("key", "value");
    tap("ResetPlayerPrefs");
    EXPECT_FALSE(preferences.get("key"));
    tap("ResetLocalDB");
    EXPECT_FALSE(app().sqlGameService.getPlayer());

    tap("Add10Coins");
    expectShown("CoinsCount/Value", 160);
    begin();
    play("wait for PlayGuest");
}

TEST_F(Cheats, ErrorsAreReportedAndTheGameGoesOn) {
    beginWithPanel();
    platform::expectExceptions(3);
    for (const auto& [button, report] :
         {std::pair{"ThrowStackOverflowException", "StackOverflowException"},
          {"ThrowIndexOutOfRangeException", "IndexOutOfRangeException"},
          {"ThrowNullReferenceException", "NullReferenceException"},
          {"ThrowNonFatalException", "Non-Fatal Test"},
          {"ThrowWarningException", "MANUALLY GENERATED WARNING (CheatsPanel : CheatPanel_ThrowWarningException)"}}) {
        tap(button);
        EXPECT_THAT(outside("crashes.jsonl"), HasSubstr(report));
    }
}

using CheatsDeathTest = Cheats;

TEST_F(CheatsDeathTest, TheCrashIsReportedAndEndsTheGame) {
    EXPECT_EXIT((beginWithPanel(), tap("ThrowCrashException")), testing::KilledBySignal(SIGABRT), "");
    EXPECT_THAT(outside("crashes.jsonl"), HasSubstr("Crash Test"));
}

}  // namespace
