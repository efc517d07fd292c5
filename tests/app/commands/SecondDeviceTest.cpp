#include <stdexcept>

#include "Commands.h"
#include "tests/support/OtherDevice.h"

namespace app {
namespace {

// The player has won five levels here, and the sixth on another device.
class SecondDevice : public Commands {
protected:
    SecondDevice() {
        logIn();
        winUpTo(5);
        playElsewhere(6);
    }

    void playElsewhere(int level) { winElsewhere(server.requestUrl(), server.securityKey(), player().userId, level); }
    std::string startLevel() { return run(&Do::startLevelCommand, 6, std::vector<int>()); }
};

TEST_F(SecondDevice, TheNextTryOnTheFirstOneWorks) {
    for (const bool hasFriends : {false, true}) {
        if (hasFriends) {
            ASSERT_EQ(connectAsFacebook(), "complete");
            playElsewhere(6);
            line.takeRequests();
        }
        EXPECT_EQ(startLevel(), "fail -2");
        EXPECT_EQ(startLevel(), "complete");
        EXPECT_THAT(line.takeOperations(), ElementsAre("level/start/6", "login", "level/start/6"));
    }
    EXPECT_EQ(run(&Do::socialSendGift, "storybook.fox"), "complete");
}

TEST_F(SecondDevice, ATryThatComesBeforeTheNewKeyWaitsForIt) {
    bool isLate = true;
    line.befall("cmd_id=login", {.isLate = [&] { return isLate; }});
    EXPECT_EQ(startLevel(), "fail -2");
    const Report report;
    commands().startLevelCommand(6, {}, report.onComplete(), report.onFail());
    headless().step();
    EXPECT_EQ(report.text(), "");
    isLate = false;
    settle();
    EXPECT_EQ(report.text(), "complete");
}

TEST_F(SecondDevice, AKeyThatManyRequestsAreRefusedForIsRenewedOnce) {
    bool isLate = true;
    line.befall("level_id=3", {.isLate = [&] { return isLate; }});
    for (int level = 1; level <= 5; ++level) commands().checkLevel(level, hear("complete"), hearFailure());
    EXPECT_THAT(takeHeard(), ElementsAre("fail -2", "fail -2", "fail -2", "fail -2"));
    isLate = false;
    EXPECT_THAT(takeHeard(), ElementsAre("fail -2"));
    EXPECT_THAT(line.takeOperations(), testing::Contains("login").Times(1));
}

TEST_F(SecondDevice, AScreenThatFailsKeepsNoTryWaiting) {
    platform::expectExceptions(2);
    const auto fail = [] { throw std::runtime_error("a screen"); };
    const auto screen = app().playerLevelsProgressUpdatedSignal.connect(fail);
    bool isLate = true;
    line.befall("cmd_id=login", {.isLate = [&] { return isLate; }});
    EXPECT_EQ(startLevel(), "fail -2");
    commands().connectAsGuest(fail, {}, {});
    const Report report;
    commands().startLevelCommand(6, {}, report.onComplete(), report.onFail());
    isLate = false;
    settle();
    EXPECT_EQ(report.text(), "complete");
}

TEST_F(SecondDevice, IsNotLoggedOutByWhatTheFirstOneAsksForByItself) {
    commands().vadsExtraPowerUpActivation();
    commands().showOffers({});
    commands().pingServer();
    settle();
    EXPECT_THAT(line.takeOperations(), testing::Not(testing::Contains("login")));
}

TEST_F(SecondDevice, ALoginThatFailsIsTriedAgainOnlyByThePlayer) {
    line.answer("login", errorReply(201));
    EXPECT_EQ(startLevel(), "fail -2");
    EXPECT_THAT(line.takeOperations(), ElementsAre("level/start/6", "login"));
    line.answer("login", errorReply(105));
    EXPECT_EQ(startLevel(), "fail -2");
    EXPECT_EQ(startLevel(), "fail -2");
    EXPECT_EQ(startLevel(), "complete");
}

TEST_F(SecondDevice, AWinOnTheFirstOneIsSentOnceMoreAndArrivesOnce) {
    EXPECT_EQ(run(&Do::completeLevel, 6, 870, 3, 4), "fail -2");
    EXPECT_THAT(line.takeOperations(), ElementsAre("level/record", "login", "level/record"));
    EXPECT_THAT(buffer(), IsEmpty());
    EXPECT_EQ(serverState().user_level->at(5).score, 870);
}

TEST_F(SecondDevice, AWinWaitsForALoginThatWorksAndThenAllThatWasWonIsSeen) {
    playElsewhere(7);
    line.answer("login", errorReply(201));
    EXPECT_EQ(run(&Do::completeLevel, 6, 870, 3, 4), "fail -2");
    EXPECT_EQ(startLevel(), "fail -2");
    EXPECT_EQ(startLevel(), "complete");
    EXPECT_EQ(player().lastUnlockedLevel, 8);
    EXPECT_EQ(serverState().user_level->at(5).score, 870);
}

}  // namespace
}  // namespace app
