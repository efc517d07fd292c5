#include <chrono>
#include <climits>
#include <tuple>

#include "Core.h"

namespace app {
namespace {

using namespace testing;
using namespace std::chrono_literals;
using sample::Heard;

struct LivesTest : Core {
    ClientController& client = app.clientController;
    TimeLifeController& timeline = app.timeLifeController;

    std::tuple<int, TimeSpan> shown() { return {app.player().lifes, client.updateTimerProgress()}; }
    auto pending(int id, TimeSpan delay) { return Pair(id, Field(&Notification::delayMs, delay.count())); }

    void serverSays(int lives, std::chrono::seconds begunAgo, std::int64_t serverTime) {
        app.playerController.setGameResources(serverTime,
                                              {.lives = lives, .lives_timestamp = serverTime - begunAgo.count()});
    }
};

TEST_F(LivesTest, TheTimeThatIsLeftTellsTheLives) {
    app.constantsData.live1RegenerationTimer = 60;  // the first life comes quickly
    timeline.updateTimeline();
    for (auto [left, lifes, toNext] : {std::tuple<TimeSpan, int, TimeSpan>(-1ms, 5, 0ms),
                                       {0ms, 5, 0ms},
                                       {1ms, 4, 1ms},
                                       {30min, 4, 30min},
                                       {30min + 1ms, 3, 1ms},
                                       {45min, 3, 15min},
                                       {121min, 0, 1min},
                                       {125min, 0, 4min}})
        EXPECT_THAT(timeline.getAmountLifesByTime(left.count()), FieldsAre(lifes, toNext)) << left.count();
}

TEST_F(LivesTest, ALostLifeIsSignalledOnceAndComesBackByTheClock) {
    Heard lives(app.playerLifesChangedSignal);
    Heard timer(client.updateTimerOfLifes);
    client.removeLife();
    EXPECT_EQ(stored().Lives, 4);
    EXPECT_THAT(timer, Each(FieldsAre(30min)));

    game.skip(28min);
    game.wait(119s);
    EXPECT_THAT(lives, ElementsAre(FieldsAre(4)));
    game.wait(2s);
    EXPECT_THAT(lives, ElementsAre(FieldsAre(4), FieldsAre(5)));
    EXPECT_EQ(stored().Lives, 5);

    game.wait(2s);
    timer.clear();
    game.wait(3s);
    EXPECT_THAT(timer, IsEmpty());

    for (int loss = 0; loss < 3; ++loss) client.removeLife();
    timer.clear();
    game.wait(3s);
    EXPECT_THAT(timer, SizeIs(Le(4))) << "once a second, however many lives are lost";
}

TEST_F(LivesTest, AClockThatJumpsMovesTheLivesBothWays) {
    client.removeLifes(3);
    game.wait(5s);
    game.skip(1h);  // the seconds go on as if nothing had happened
    game.wait(1s);
    EXPECT_EQ(stored().Lives, 4);
    game.skip(-2h);
    game.wait(1s);
    EXPECT_EQ(stored().Lives, 0);

    game.skip(1h);
    EXPECT_TRUE(client.hasLifes());
}

TEST_F(LivesTest, NothingHappensBeyondNoneAndFive) {
    Heard lives(app.playerLifesChangedSignal);
    client.addLife();
    client.refillLifes();
    client.removeLifes(7);
    EXPECT_EQ(timeline.getTimer(0), TimeSpan(150min).count());
    client.removeLife();
    client.refillLifes();
    EXPECT_THAT(lives, ElementsAre(FieldsAre(0), FieldsAre(5)));
}

TEST_F(LivesTest, AGivenLifeBeginsTheNextOneAnew) {
    client.removeLifes(3);
    game.skip(10min);
    client.addLife();
    EXPECT_THAT(shown(), FieldsAre(3, 30min));

    EXPECT_TRUE(timeline.addLife(0));  // at an exact sum
    EXPECT_EQ(timeline.getTimer(0), TimeSpan(30min).count());
}

TEST_F(LivesTest, TheServersCountHoldsWhateverTheDevicesClockSays) {
    const std::int64_t serverTime = game.unixTime() - 86'400;
    serverSays(4, 600s, serverTime);
    EXPECT_THAT(shown(), FieldsAre(4, 20min));
    serverSays(4, 0s, serverTime);
    EXPECT_THAT(shown(), FieldsAre(4, 30min));
    serverSays(1, 0s, 0);  // without its time the local count wins
    EXPECT_THAT(shown(), FieldsAre(4, 30min));

    serverSays(-3, 0s, serverTime);
    EXPECT_THAT(shown(), FieldsAre(0, 30min));
    serverSays(INT_MAX, 0s, serverTime);
    EXPECT_THAT(shown(), FieldsAre(5, 0min));
    app.playerController.setGameResources(LLONG_MIN,
                                          {.lives_timestamp = LLONG_MAX, .rate_accept_timestamp = LLONG_MAX});
    EXPECT_EQ(stored().Lives, 0);
}

TEST_F(LivesTest, ComingBackAsksTheServerForTheTime) {
    const std::int64_t serverTime = game.unixTime();
    serverSays(3, 0s, serverTime);
    app.applicationPausedSignal.dispatch(true);
    EXPECT_FALSE(answerPing);

    game.skip(5h);  // by hand
    app.applicationPausedSignal.dispatch(false);
    Heard times(app.serverTimeUpdatedSignal);
    answerPing(serverTime + 60);
    EXPECT_THAT(shown(), FieldsAre(3, 29min));
    EXPECT_THAT(times, ElementsAre(FieldsAre(serverTime + 60)));
    EXPECT_EQ(app.serverModel.getServerTime(), serverTime + 60);
}

TEST_F(LivesTest, ALifeThatWasHeldWhenTheGameStoppedIsLostOnce) {
    EXPECT_TRUE(client.takeLife(true));
    EXPECT_FALSE(client.takeLife(true));
    app.playerController.savePlayer();
    for (int start = 0; start < 2; ++start) {
        app.player() = {};
        app.playerController.loadLocalPlayer();
        EXPECT_THAT(shown(), FieldsAre(4, 30min));
    }
}

TEST_F(LivesTest, NotificationsFollowTheLives) {
    client.removeLife();
    EXPECT_THAT(notifications.pending, ElementsAre(pending(4, 30min)));
    game.skip(5min);
    client.removeLifes(2);
    EXPECT_THAT(notifications.pending, ElementsAre(pending(3, 25min), pending(4, 85min)));
    client.addLifes(2);
    EXPECT_THAT(notifications.pending, ElementsAre(Key(4)));
    client.addLife();
    EXPECT_THAT(notifications.pending, IsEmpty());

    client.removeLifes(3);
    app.timeLifeController.updateLifesByTimeServer(1, 1, 5);  // a refill, as the server tells of it
    EXPECT_THAT(notifications.pending, IsEmpty());

    notifications.sdkLevel = 20;
    app.localNotificationsService.setLifesRestoredNotifications(30s, 90'700ms);
    ASSERT_THAT(notifications.pending, ElementsAre(pending(4, 90s)));
    const Notification& sent = notifications.pending[4];
    EXPECT_THAT(std::tie(sent.title, sent.message, sent.smallIcon),
                FieldsAre("Gemwend", app.localizationService.get("push_life_full"), "notify_icon_small"));
}

}  // namespace
}  // namespace app
