#include "Commands.h"

namespace app {
namespace {

using engine::TypePower;

class Levels : public Commands {
protected:
    Levels() { logIn(); }

    std::string sentRecord() {
        const Line::Request request = line.takeRequests().back();
        return request.form.substr(request.form.find("level_id"));
    }
    void lend(VirtualResourceType type) { app().powerUpModel.addTemporaryPowerUp(type, 3); }
};

TEST_F(Levels, AWinSendsTheBestResult) {
    winUpTo(4);
    EXPECT_EQ(run(&Do::completeLevel, 5, 870, 3, 4), "complete");
    EXPECT_EQ(sentRecord(), "level_id=5&stars=3&score=870&moves=4&completion_state=1");
    EXPECT_EQ(player().lastUnlockedLevel, 6);
    EXPECT_TRUE(app().levelModel.getLevel(6)->isCurrent);
    EXPECT_TRUE(app().inGameModel.levelResult->isNewRecord);

    EXPECT_EQ(run(&Do::completeLevel, 5, 600, 2, 1), "complete");
    EXPECT_EQ(sentRecord(), "level_id=5&stars=3&score=870&moves=1&completion_state=1");
    EXPECT_EQ(run(&Do::leaveLevel, 5, 9), "complete");
    EXPECT_EQ(sentRecord(), "level_id=5&stars=3&score=870&moves=9&completion_state=3");
    EXPECT_EQ(player().lastUnlockedLevel, 6);
}

TEST_F(Levels, ALossCostsOneLife) {
    ASSERT_EQ(run(&Do::cheatSetLifes, 2), "complete");
    app().clientController.takeLife(true);
    commands().loseLevel(1, 0, hear("complete"));
    EXPECT_EQ(player().lifes, 1);
    EXPECT_THAT(takeHeard(), ElementsAre("complete"));
    EXPECT_EQ(player().lifes, 1);
    EXPECT_FALSE(app().clientController.isTakeLife());
    EXPECT_EQ(app().levelModel.getLevel(1)->numberOfLose(), 1);
}

TEST_F(Levels, EveryRecordReportsItsFailure) {
    const std::function<std::string(int)> records[] = {
        [&](int level) { return run(&Do::completeLevel, level, 870, 3, 4); },
        [&](int level) { return run(&Do::loseLevel, level, 0); },
        [&](int level) { return run(&Do::leaveLevel, level, 7); },
    };
    for (const auto& record : records) {
        EXPECT_EQ(record(999), "fail 110");
        line.answer("level/record", errorReply(223));
        EXPECT_EQ(record(1), "fail 114");

        app().connectionService.setConnectionState(false);
        EXPECT_EQ(record(2), "fail 0");
        EXPECT_FALSE(app().levelModel.getLevelResult(2));
        goOnline();
    }
    EXPECT_THAT(buffer(), IsEmpty());
}

TEST_F(Levels, TheFifthLossBringsAnOffer) {
    winUpTo(5);
    listen(app().offersCountUpdatedSignal, "offers");
    for (int loss = 1; loss <= 5; ++loss) {
        ASSERT_EQ(run(&Do::startLevelCommand, 6, std::vector<int>()), "complete");
        ASSERT_EQ(run(&Do::loseLevel, 6, 0), "complete");
        EXPECT_EQ(app().offerModel.hasFailLevelOfferToShow(), loss == 5);
    }
    EXPECT_THAT(takeHeard(), ElementsAre("offers"));
}

TEST_F(Levels, TheBoostersThatTheServerHasSpentArePlaced) {
    winUpTo(6);
    ASSERT_TRUE(app().boosterModel.getUnlockedBoosters().find(BoosterType::Line));
    const UserBooster line = *app().boosterModel.getUserBoosterByType(BoosterType::Line);
    const int locked = app().boosterModel.getUserBoosterByType(BoosterType::Super)->id;
    const auto bothLines = ElementsAre(ElementsAre(TypePower::BOOSTER_LINE_HOR, TypePower::BOOSTER_LINE_VER));

    for (int start = 0; start < 2; ++start)
        EXPECT_EQ(run(&Do::startLevelCommand, 7, std::vector{line.id, locked}), "complete");
    EXPECT_THAT(app().inGameModel.selectedBoosters, bothLines);
    const auto count = [&] { return app().boosterModel.getUserBoosterByType(BoosterType::Line)->count; };
    EXPECT_EQ(count(), line.count) << "who leaves before his first move has it";
    EXPECT_EQ(run(&Do::startLevelCommand, 7, std::vector<int>()), "complete");
    EXPECT_THAT(app().inGameModel.selectedBoosters, bothLines);
    EXPECT_EQ(run(&Do::checkLevel, 9), "fail 114");

    ASSERT_EQ(run(&Do::startLevelCommand, 7, std::vector{line.id}), "complete");
    this->line.cut("level/record");
    EXPECT_EQ(run(&Do::completeLevel, 7, 870, 3, 4), "complete");
    EXPECT_EQ(count(), line.count - 1) << "the record is still to be sent";
}

TEST_F(Levels, APowerUpTutorialLeavesWhatWasNotSpent) {
    winUpTo(7);
    lend(VirtualResourceType::PowerupRemoveOne);
    app().powerUpModel.minusFreePowerUp(PowerUpType::RemoveOne, 1);
    app().playerController.setTutorialCompleted(8);
    settle();
    EXPECT_EQ(line.takeRequests().at(0).field("powerup_count"), "1");
    EXPECT_EQ(app().powerUpModel.getPowerUpFullAmount(PowerUpType::RemoveOne), 2);

    EXPECT_EQ(run(&Do::levelConsumePowerUp, 8, PowerUpType::RemoveOne), "complete");
    EXPECT_EQ(owned(PowerUpType::RemoveOne), 1);
}

TEST_F(Levels, WhatWasSpentInATutorialStaysSpentWhenItsRecordComesLate) {
    winUpTo(7);
    lend(VirtualResourceType::PowerupRemoveOne);
    app().powerUpModel.minusFreePowerUp(PowerUpType::RemoveOne, 1);
    line.cut("tutorial/record");
    app().playerController.setTutorialCompleted(8);
    settle();
    EXPECT_THAT(buffer(), ElementsAre("gP8P1"));
    goOnline();
    run(&Do::loginAsGuest);
    EXPECT_EQ(owned(PowerUpType::RemoveOne), 2);
}

TEST_F(Levels, APowerUpIsSpentOfflineAsLongAsThereIsOne) {
    app().powerUpModel.setPowerUpAmount(PowerUpType::RemoveLine, 2);
    line.cut("level_consume_powerup");
    EXPECT_EQ(run(&Do::levelConsumePowerUp, 7, PowerUpType::RemoveLine), "complete");
    EXPECT_EQ(owned(PowerUpType::RemoveLine), 1);
    EXPECT_EQ(run(&Do::levelConsumePowerUp, 8, PowerUpType::RemoveLine), "complete");
    EXPECT_EQ(run(&Do::levelConsumePowerUp, 9, PowerUpType::RemoveLine), "fail 0");
    EXPECT_THAT(buffer(), ElementsAre("aP7P2", "aP8P2"));
}

TEST_F(OnlineOnly, ALostConnectionSpendsAndRecordsNothing) {
    logIn();
    app().powerUpModel.setPowerUpAmount(PowerUpType::RemoveLine, 2);
    line.cut("level_consume_powerup");
    EXPECT_EQ(run(&Do::levelConsumePowerUp, 7, PowerUpType::RemoveLine), "fail 0");
    EXPECT_EQ(owned(PowerUpType::RemoveLine), 2);

    goOnline();
    line.cut("level/record");
    EXPECT_EQ(run(&Do::completeLevel, 1, 870, 3, 4), "fail 0");
    EXPECT_THAT(buffer(), IsEmpty());
}

TEST_F(Levels, TheTutorialsRewardWaitsOnceAndIsGivenOnce) {
    winUpTo(5);
    app().playerController.setTutorialCompleted(5);
    winUpTo(6);
    const Rewards& pending = app().rewardModel.playerRewardsList;
    ASSERT_EQ(pending.size(), 1u);
    const int id = pending[0]->id;

    line.cut("tutorial_reward");
    EXPECT_EQ(run(&Do::tutorialReceiveReward, id), "complete");
    EXPECT_EQ(run(&Do::tutorialReceiveReward, id), "complete");
    EXPECT_EQ(run(&Do::tutorialReceiveReward, id + 1), "fail 0");
    EXPECT_EQ(player().coins, 350);
    EXPECT_EQ(pending.size(), 1u);

    goOnline();
    EXPECT_EQ(run(&Do::tutorialReceiveReward, id), "complete");
    EXPECT_EQ(player().coins, 350);
    EXPECT_THAT(pending, IsEmpty());
}

TEST_F(Levels, RewardsThatNoPopupShowsAreClaimedUnasked) {
    line.answer("tutorial/record",
                R"({"user_tutorial_rewards":[{"id":71,"tutorial_id":1},{"id":72,"tutorial_id":99}]})");
    EXPECT_EQ(run(&Do::tutorialCompletedRecord, *app().tutorialModel.getTutorialLevel(1)), "fail 117");
    EXPECT_EQ(line.takeRequests().at(1).field("tutorial_reward_id"), "71");

    // The server has none of that id, and nobody hears of that. A reward for gifts has been claimed by the login.
    for (const auto reason : {RewardForActionType::Nope, RewardForActionType::BonusForSocialAction})
        app().rewardModel.playerRewardsList.push_back(std::make_shared<Reward>(Reward{2, reason}));
    EXPECT_EQ(run(&Do::completeLevel, 1, 870, 3, 4), "complete");
    EXPECT_THAT(line.takeOperations(), ElementsAre("tutorial_reward", "level/record"));
}

}  // namespace
}  // namespace app
