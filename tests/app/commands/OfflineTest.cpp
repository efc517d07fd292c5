#include <algorithm>

#include "Commands.h"
#include "platform/device/Device.h"

namespace app {
namespace {

// A player in the middle of level 5.
class Offline : public Commands {
protected:
    Offline() {
        logIn();
        winUpTo(4);
    }

    void record(std::initializer_list<const char*> codes) {
        for (const char* code : codes) app().offlineService.tryAddOfflineCommandResult({1, code});
    }
    void collectOffline(int rewardId) {
        app().connectionService.setConnectionState(false);
        for (int press = 0; press < 2; ++press) EXPECT_EQ(run(&Do::tutorialReceiveReward, rewardId), "complete");
        EXPECT_EQ(player().coins, 350);
        goOnline();
        EXPECT_EQ(startLevel(5), "complete");
        EXPECT_EQ(player().coins, 350);
        EXPECT_THAT(app().rewardModel.playerRewardsList, IsEmpty());
    }
    std::string startLevel(int level) { return run(&Do::startLevelCommand, level, std::vector<int>()); }
};

TEST_F(Offline, AWinThatLostItsConnectionGoesOutBeforeTheNextStart) {
    line.cut("level/record");
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "complete");
    EXPECT_TRUE(isOffline());
    EXPECT_THAT(buffer(), ElementsAre("iP1P5P3P870"));
    line.takeRequests();

    goOnline();
    EXPECT_EQ(startLevel(6), "complete");
    const auto sent = line.takeRequests();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_THAT(sent[0].form, testing::EndsWith("level_id=5&stars=3&score=870&moves=0&completion_state=1"));
    EXPECT_EQ(sent[1].operation, "level/start/6");
    EXPECT_EQ(platform::readFile(folder / "Data/BufferData_0.json"), "[]");
}

TEST_F(Offline, OnlyWinsTutorialsAndTheirRewardsAreSentAgainAndCommandsWaitInTheirOrder) {
    record({"aP5P2", "gP5", "iP2P5P0P0", "hP1001", "", "iP1P5", "gPx", "gP5P", "gP99999999999", "cP16", "iP1P5P3P870",
            "gP5", "fP3"});
    commands().checkLevel(6, hear("first"), hearFailure());
    commands().pingServer([&](std::int64_t) { heard.push_back("second"); });
    EXPECT_THAT(takeHeard(), ElementsAre("first", "second"));
    EXPECT_THAT(line.takeOperations(), ElementsAre("tutorial/record", "tutorial_reward", "level/record",
                                                   "tutorial/record", "level_check", "ping"));
    EXPECT_THAT(buffer(), IsEmpty());
    EXPECT_TRUE(player().isHardTutorialCompleted);
    EXPECT_EQ(app().rewardModel.playerRewardsList.size(), 1u);
}

TEST_F(Offline, AnOfferThatALateWinBringsIsShown) {
    winUpTo(7);
    record({"iP1P8P3P870"});
    EXPECT_EQ(startLevel(8), "complete");
    EXPECT_TRUE(app().offerModel.hasOfferToShow());
}

TEST_F(Offline, ARecordStaysUntilTheServerHasAnsweredIt) {
    const struct {
        std::function<void()> fault;
        const char* waitingCommand;
        std::size_t recordsLeft;
    } cases[] = {
        {[&] { line.cut("tutorial/record"); }, "fail 0", 2},
        {[&] { line.cut("level/record", Cut::Reply); }, "fail 0", 1},
        {[&] { line.answer("level/record", "{}"); }, "fail 0", 1},
        {[&] { line.answer("tutorial/record", errorReply(3)); }, "complete", 2},
        {[&] { line.answer("tutorial/record", errorReply(105)); }, "complete", 2},
        {[&] { line.answer("tutorial/record", errorReply(205)); }, "complete", 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        app().offlineService.clearBuffer();
        goOnline();
        record({"gP5", "iP1P5P3P870"});
        c.fault();
        EXPECT_EQ(run(&Do::checkLevel, 1), c.waitingCommand);
        EXPECT_EQ(buffer().size(), c.recordsLeft);
    }
}

TEST_F(Offline, AWinThatWaitedForAFailedFlushGoesBehindIt) {
    record({"gP5"});
    line.cut("tutorial/record");
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "complete");
    EXPECT_THAT(buffer(), ElementsAre("gP5", "iP1P5P3P870"));
    EXPECT_EQ(player().lastUnlockedLevel, 6);
}

TEST_F(Offline, ATutorialThatWaitedForAFailedFlushGoesBehindIt) {
    record({"iP1P5P3P870"});
    line.cut("level/record");
    app().playerController.setTutorialCompleted(5);
    settle();
    EXPECT_THAT(buffer(), ElementsAre("iP1P5P3P870", "gP5"));
}

TEST_F(Offline, MaintenanceReportsNothingAndLosesNoWin) {
    listen(app().serverOnMaintenanceSignal, "maintenance");
    line.answer("level/record", errorReply(105));
    EXPECT_EQ(run(&Do::loseLevel, 5, 0), "");
    EXPECT_THAT(buffer(), IsEmpty());

    line.answer("tutorial/record", errorReply(105));
    line.answer("level/record", errorReply(105));
    app().playerController.setTutorialCompleted(5);
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "");
    EXPECT_THAT(buffer(), ElementsAre("gP5", "iP1P5P3P870"));
    EXPECT_THAT(takeHeard(), testing::Each("maintenance 1"));
    EXPECT_FALSE(isOffline());
}

TEST_F(Offline, ARewardThatWasCollectedIsPaidAndNotOfferedAgain) {
    app().playerController.setTutorialCompleted(5);
    settle();
    collectOffline(app().rewardModel.playerRewardsList.at(0)->id);
}

// The line was lost in the level itself.
TEST_F(Offline, ARewardCanBeCollectedBeforeTheServerHasNamedIt) {
    line.cut("tutorial/record");
    app().playerController.setTutorialCompleted(5);
    settle();
    collectOffline(app().tutorialModel.getTutorialById(5)->reward->id);
}

TEST_F(Offline, ARewardThatWasCollectedIsNotDueAtAStartWithoutTheNetwork) {
    app().playerController.setTutorialCompleted(5);
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "complete");
    EXPECT_EQ(run(&Do::tutorialReceiveReward, app().rewardModel.playerRewardsList.at(0)->id), "complete");
    restart();
    headless().world().get<platform::Device>().isReachable = [](const std::string&) { return false; };
    listen(app().playerRewardCheckedSignal, "due");
    app().playerController.checkRewards();
    EXPECT_THAT(heard, ElementsAre("due 0"));
}

// The tutorial arrived, and then the game ended.
TEST_F(Offline, ARewardThatTheServerNamedTooLateIsPaidAfterTheNextStart) {
    line.cut("tutorial/record");
    app().playerController.setTutorialCompleted(5);
    settle();
    EXPECT_EQ(run(&Do::tutorialReceiveReward, app().tutorialModel.getTutorialById(5)->reward->id), "complete");
    line.cut("tutorial_reward");
    goOnline();
    startLevel(5);
    EXPECT_THAT(buffer(), ElementsAre("hP-5"));
    restart();
    EXPECT_EQ(run(&Do::loadApp), "complete");
    EXPECT_EQ(connectAsGuest(), "complete");
    EXPECT_EQ(player().coins, 350);
    EXPECT_THAT(app().rewardModel.playerRewardsList, IsEmpty());
}

// The login on another device has made this one's key invalid, and then the line was lost.
TEST_F(Offline, AWinWhoseKeyIsRefusedIsThereAfterTheNextStart) {
    line.answer("level/record", errorReply(3));
    line.cut("login");
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "fail -2");
    EXPECT_THAT(buffer(), ElementsAre("iP1P5P3P870"));
    restart();
    EXPECT_EQ(run(&Do::loadApp), "complete");
    EXPECT_EQ(connectAsGuest(), "complete");
    EXPECT_EQ(player().lastUnlockedLevel, 6);
}

// Whoever reads that he has won may leave before it is recorded.
TEST_F(Offline, AnAnnouncedWinIsSentUntilItIsAnsweredAndNoMore) {
    const struct {
        std::function<void()> fault;
        const char* report;
        int timesSent;
    } cases[] = {
        {[] {}, "complete", 1},
        {[&] { line.cut("level/record", Cut::Reply); }, "complete", 2},
        {[&] { line.answer("level/record", errorReply(105)); }, "", 2},
        {[&] { line.answer("level/record", errorReply(3)); }, "fail -2", 2},
        {[&] { line.answer("level/record", errorReply(223)); }, "fail 114", 2},
        {[&] { app().connectionService.setConnectionState(false); }, "fail 0", 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        ASSERT_EQ(startLevel(5), "complete");
        line.takeRequests();
        commands().announceWin(5, 870, 3);
        c.fault();
        EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), c.report);
        restart();
        EXPECT_EQ(run(&Do::loadApp), "complete");
        EXPECT_EQ(connectAsGuest(), "complete");
        EXPECT_EQ(std::ranges::count(line.takeOperations(), "level/record"), c.timesSent);
        EXPECT_EQ(player().lastUnlockedLevel, 6);
    }
}

// A level that can't go on is left before its loss is answered.
TEST_F(Offline, AnAnnouncedWinOutlastsTheLateEndOfAnEarlierLoss) {
    for (const bool isAnswered : {true, false}) {
        SCOPED_TRACE(isAnswered);
        bool isLate = true;
        line.befall("level/record", {.losesAnswer = !isAnswered, .isLate = [&] { return isLate; }});
        const int level = player().lastUnlockedLevel;
        commands().loseLevel(4, 0);
        commands().announceWin(level, 870, 3);
        isLate = false;
        settle();
        restart();
        EXPECT_EQ(run(&Do::loadApp), "complete");
        EXPECT_EQ(connectAsGuest(), "complete");
        EXPECT_EQ(player().lastUnlockedLevel, level + 1);
    }
}

TEST_F(Offline, AWinThatTheServerRefusesOnceOpensTheNextLevelAllTheSame) {
    commands().announceWin(5, 870, 3);
    line.answer("level/record", errorReply(223));
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "fail 114");
    EXPECT_EQ(startLevel(6), "complete");
}

TEST_F(Offline, TheLoginAfterARestartHoldsWhatWasWon) {
    record({"gP5", "iP1P5P3P870"});
    restart();
    EXPECT_EQ(run(&Do::loadApp), "complete");
    EXPECT_THAT(line.takeOperations(), ElementsAre("hi"));

    line.cut("level/record");
    EXPECT_EQ(connectAsGuest(), "fail 0") << "its game state would lack the level";
    line.takeRequests();
    goOnline();
    EXPECT_EQ(connectAsGuest(), "complete");
    EXPECT_THAT(line.takeOperations(), ElementsAre("login", "level/record", "login"));
    EXPECT_EQ(player().lastUnlockedLevel, 6);
    EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(5));
    EXPECT_EQ(app().rewardModel.playerRewardsList.size(), 1u);

    record({"aP5P2"});
    restart();
    EXPECT_EQ(connectAsGuest(), "complete");
    EXPECT_THAT(line.takeOperations(), ElementsAre("login"));
}

TEST_F(Offline, HalfASocialLoginDoesNotStopAGuestsFlush) {
    line.cut("social_friends_register");
    ASSERT_EQ(connectAsFacebook(), "fail 0");
    record({"iP1P5P3P870"});
    goOnline();
    EXPECT_EQ(startLevel(6), "complete");
}

TEST_F(Offline, ReleasedCommandsAreFreedAndCallNothing) {
    const auto captured = std::make_shared<int>();
    const auto never = [captured](auto&&...) { ADD_FAILURE() << "called after the release"; };
    line.answer("level_check", errorReply(105));
    commands().checkLevel(1, never, never);
    commands().hi([captured](auto&&...) {}, never);
    settle();
    EXPECT_EQ(captured.use_count(), 2) << "commands that never report";

    commands().completeLevel(5, 870, 3, 4, never, never);  // under way
    record({"gP5"});
    commands().checkLevel(1, never, never);  // waiting
    context().release();
    settle();
    EXPECT_EQ(captured.use_count(), 2);
}

TEST_F(Offline, AnActionMayEndTheApplication) {
    listen(app().dailyBonusesLoadedSignal, "loaded");
    record({"gP5"});
    commands().getDailyBonuses([&] { context().release(); });
    commands().checkLevel(1, hear("checked"));
    EXPECT_THAT(takeHeard(), IsEmpty());
}

}  // namespace
}  // namespace app
