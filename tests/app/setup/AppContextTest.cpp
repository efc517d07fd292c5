#include <chrono>
#include <csignal>
#include <gmock/gmock.h>
#include <string>
#include <sys/wait.h>
#include <tuple>
#include <unistd.h>
#include <vector>

#include "app/standins/StandIns.h"
#include "platform/data/Json.h"
#include "platform/input/Input.h"
#include "tests/app/sample/Sample.h"
#include "tests/app/support/HeadlessApp.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TimeZone.h"
#include "tools/scenes/all/Components.h"

namespace app {
namespace {

using namespace testing;
using namespace std::chrono_literals;
using sample::Heard;

struct AppContextTest : Test {
    TemporaryFolder folder;

    // As the menu does it, with the static data of an earlier run.
    static AppContextInject& openMenu(HeadlessApp& game) {
        AppContextInject& app = game.start().inject();
        app.clientController.saveLocalStaticConfig(platform::toJson(sample::staticData()));
        EXPECT_TRUE(app.clientController.initializeLocalData());
        return app;
    }

    static void pressBack(HeadlessApp& game) {
        game.world().get<platform::Input>().take(platform::Key::Escape, true);
        game.step(2);
        game.world().get<platform::Input>().take(platform::Key::Escape, false);
        game.step();
    }
};

TEST_F(AppContextTest, TheScopesReportInOrderAndTheServicesInALaterFrame) {
    HeadlessApp game(folder);
    game.settings.buildEnvironment.testingConfiguration.isLogEnabled = true;
    game.settings.buildEnvironment.clientConfiguration.platformConfigurations = {{RuntimePlatform::Android, "1.4", 27}};
    std::vector<std::string> lines;
    const auto listening = platform::listenToLog([&](const platform::LogLine& line) {
        if (line.text.find(">Application<") != line.text.npos)
            lines.emplace_back(line.text.substr(line.text.find(">: ") + 3));
    });
    game.root().setContextStarting([&] { lines.push_back("starting"); });
    game.root().setContextStarted([&] { lines.push_back("started"); });

    DesktopNotifications notifications;
    const OutsideServices outside = makeStandIns(game.world());
    game.root().initializeContext(game.settings, {.notifications = &notifications, .outside = &outside});
    lines.push_back("a later frame");
    game.step(10);
    EXPECT_THAT(lines,
                ElementsAre("Context with environment = Production, version = 1.4.27", "AppSignalScope_Initialized",
                            "AppModelScope_Initialized", "AppCommandsScope_Initialized", "a later frame",
                            "AppServiceScope_Initialized", "Initialized", "starting", "StartContext", "started"));
    EXPECT_THAT(notifications.pending, ElementsAre(Key(1), Key(2)));
    EXPECT_THAT(platform::readFile(folder / "log_data.txt"), Optional(HasSubstr("StartContext")));
    game.context().release();
}

TEST_F(AppContextTest, TheBackKeyAndPausesAreSignalledOnceThereIsAContext) {
    HeadlessApp game(folder);
    pressBack(game);
    game.world().paused.raise(true);

    game.start();
    Heard backs(game.app().backButtonPressedSignal);
    Heard pauses(game.app().applicationPausedSignal);
    pressBack(game);
    pressBack(game);
    game.world().paused.raise(true);
    EXPECT_THAT(backs, SizeIs(2));
    EXPECT_THAT(pauses, ElementsAre(FieldsAre(true)));
}

TEST_F(AppContextTest, ThePlayerOutlivesARestartAndTheClockBringsHisLives) {
    for (const char* name : {"UTC", "UTC-5:45", "UTC+11"}) {
        SCOPED_TRACE(name);
        TimeZone zone(name);
        const TemporaryFolder home;
        std::string localId;
        {
            HeadlessApp game(
                home,
                {.date = "2026-05-01T23:50", .document = "App", .registerComponents = tools::registerAllComponents});
            AppContextInject& app = openMenu(game);
            EXPECT_EQ(app.stateManager.currentStateType(), StateType::Menu);
            app.playerController.setGameProgress(game.unixTime(), sample::gameState());
            app.clientController.removeLifes(3);
            localId = app.player().localId;
        }
        HeadlessApp game(home, {.date = "2026-05-02T00:55"});
        AppContextInject& app = openMenu(game);
        const Player& player = app.player();
        EXPECT_THAT(std::tie(player.localId, player.coins, player.lastUnlockedLevel, player.lifes),
                    FieldsAre(localId, 300, 3, 4));
        EXPECT_EQ(std::chrono::round<std::chrono::minutes>(app.clientController.updateTimerProgress()), 25min);
        EXPECT_EQ(app.powerUpModel.getPowerUpAmount(PowerUpType::RemoveOne), 2);
        EXPECT_TRUE(app.playerController.isTutorialCompleted(TutorialCategoryType::Hard));
    }
}

TEST_F(AppContextTest, KilledWhileItSavesItHasTheWholeOldStateOrTheWholeNewOne) {
    protocol::UserData fresh = sample::gameState();
    fresh.user_model->gold = 7;
    fresh.user_tutorial->pop_back();
    fresh.user_level->pop_back();
    fresh.user_powerup->front().count = 1;

    auto saveUntilKilled = [&](int microseconds) {
        HeadlessApp game(folder);
        PlayerController& controller = openMenu(game).playerController;
        controller.setGameProgress(1, fresh);
        ualarm(microseconds, 0);  // the signal ends the process wherever it is
        for (int round = 0;; ++round) controller.setGameProgress(1, round % 2 ? fresh : sample::gameState());
    };
    platform::Rng random(1);
    for (int run = 0; run < 6; ++run) {
        const int microseconds = 1 + random.below(5000);
        const pid_t child = fork();
        if (child == 0) _exit(platform::guarded("the child", [&] { saveUntilKilled(microseconds); }));
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM);

        HeadlessApp game(folder);
        AppContextInject& app = openMenu(game);
        EXPECT_THAT(
            std::tuple(app.player().coins, app.player().lastUnlockedLevel, app.sqlGameService.getAllTutorials().size(),
                       app.powerUpModel.getPowerUpAmount(PowerUpType::RemoveOne),
                       app.powerUpModel.isAllowedPowerUp(PowerUpType::RemoveOne)),
            AnyOf(FieldsAre(7, 2, 1u, 1, true), FieldsAre(300, 3, 2u, 2, true)));
    }
    EXPECT_FALSE(std::filesystem::exists(folder / "data.sqlite.damaged"));
}

TEST_F(AppContextTest, ADatabaseThatCantBeOpenedIsLeftAloneAndEndsTheProgram) {
    std::filesystem::create_directory(folder / "data.sqlite");
    HeadlessApp game(folder);
    EXPECT_FALSE(game.start().inject().clientController.initializeLocalData());
    EXPECT_EQ(game.program().run(), 1);
    EXPECT_TRUE(std::filesystem::is_directory(folder / "data.sqlite"));
}

TEST_F(AppContextTest, TheMapComesAndGoesAndOneThatIsCalledOffNeverArrives) {
    HeadlessApp game(folder, {.registerComponents = tools::registerAllComponents});
    AppContextInject& app = openMenu(game);
    auto mapInWorld = [&] { return game.world().root().find<LevelMap>(platform::Among::All); };
    const LevelMap* loaded = nullptr;
    auto load = [&] { return app.host.start(app.sceneController.loadLobbyMap([&](LevelMap& map) { loaded = &map; })); };
    int unloads = 0;
    auto unload = [&] { app.host.start(app.sceneController.unloadLobby([&] { ++unloads; })); };

    load()->stop();
    unload();
    game.step(30);
    EXPECT_FALSE(loaded || mapInWorld());

    for (const auto loading = load(); loading;) game.step();
    EXPECT_THAT(loaded, AllOf(NotNull(), mapInWorld()));
    unload();
    game.step();
    EXPECT_FALSE(mapInWorld());
    EXPECT_EQ(unloads, 2);
}

struct NotedScreens : Screens {
    AppContext* context = nullptr;
    int releases = 0;

    void initialize(AppContext& given) override { context = &given; }
    void release() override { context->inject().settingsModel.setCameraSize(float(++releases)); }
};

TEST_F(AppContextTest, AReleaseLeavesNothingBehind) {
    NotedScreens screens;
    HeadlessApp game(folder);
    for (int run = 0; run < 3; ++run) {
        AppContextInject& app = game.start({.screens = &screens}).inject();
        app.clientController.saveLocalStaticConfig(platform::toJson(sample::staticData()));
        app.clientController.initializeLocalData();
        EXPECT_EQ(app.settingsModel.getCameraSize(), run);  // as the screens stored it when they went
        app.clientController.removeLife();

        if (run < 2)
            game.context().release();
        else
            game.root().object().destroy();
        game.wait(40s);  // the timers of lives and connection would come due
        EXPECT_FALSE(game.world().get<platform::Localization>().changed.hasListeners());
        EXPECT_FALSE(std::filesystem::exists(folder / "data.sqlite-wal"));  // it goes with the last connection
    }
    EXPECT_EQ(screens.releases, 3);
}

}  // namespace
}  // namespace app
