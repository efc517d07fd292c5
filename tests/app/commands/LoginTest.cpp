#include "Commands.h"
#include "app/services/SocialService.h"

namespace app {
namespace {

using testing::Contains;
using testing::Not;

class Login : public Commands {
protected:
    Login() { EXPECT_EQ(run(&Do::loadApp), "complete"); }

    // As a guest, whose account is a new one.
    void beginOnNewDevice() {
        player() = {};
        app().storageService.savePlayer();
        restart();
        logIn();
    }
    std::shared_ptr<Friend> fox() { return app().friendModel.getFriendBySocialId("storybook.fox"); }
};

TEST_F(Login, AGuestIsToldByHisActionsAndThenByASignal) {
    listen(app().connectAsGuestCompletedSignal, "connected");
    listen(app().connectAsGuestFailedSignal, "not connected");
    const auto connect = [&] {
        line.takeRequests();
        commands().connectAsGuest(hear("start"), hear("complete"), hearFailure());
        return takeHeard();
    };

    line.answer("login", errorReply(201));
    EXPECT_THAT(connect(), ElementsAre("start", "fail 106", "not connected 106"));
    line.cut("login", Cut::Reply);
    EXPECT_THAT(connect(), ElementsAre("start", "fail 0", "not connected 0"));
    EXPECT_TRUE(isOffline());
    EXPECT_THAT(connect(), ElementsAre("start", "fail 0", "not connected 0"));

    goOnline();
    EXPECT_THAT(connect(), ElementsAre("start", "complete", "connected"));
    EXPECT_EQ(player().coins, 150);
    EXPECT_THAT(connect(), ElementsAre("start", "complete", "connected"));
    EXPECT_THAT(line.takeOperations(), IsEmpty());
}

TEST_F(OnlineOnly, AConnectWithoutANetworkRaisesNoSignal) {
    listen(app().connectAsGuestFailedSignal, "not connected");
    app().connectionService.setConnectionState(false);
    commands().connectAsGuest(hear("start"), hear("complete"), hearFailure());
    EXPECT_THAT(takeHeard(), ElementsAre("start", "fail 0"));
}

TEST_F(Login, AConnectThatFailsAtTheFriendsHasBroughtTheGameAndCanBeTriedAgain) {
    for (const char* step : {"social_friends_register", "social_rating_progress"}) {
        line.cut(step);
        EXPECT_EQ(connectAsFacebook(), "fail 0");
        EXPECT_EQ(player().coins, 150);
        goOnline();
        EXPECT_EQ(run(&Do::startLevelCommand, 1, std::vector<int>()), "complete");
    }
    EXPECT_EQ(connectAsFacebook(), "complete");
    ASSERT_TRUE(fox());
    EXPECT_GT(fox()->friendshipId, 0);
    EXPECT_GT(fox()->lastUnlockedLevel, 1);
}

TEST_F(Login, ALinkedPlayerWhoWentOnAsAGuestStillLogsInToTheNetwork) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    restart();
    logIn();
    ASSERT_TRUE(player().hasSocialId());
    line.cut("social_rating_progress");
    EXPECT_EQ(connectAsFacebook(), "fail 0");
    goOnline();
    EXPECT_EQ(connectAsFacebook(), "complete");
    EXPECT_TRUE(context().socialService().isLogged());
    ASSERT_TRUE(fox());
    EXPECT_GT(fox()->friendshipId, 0);
    EXPECT_GT(fox()->lastUnlockedLevel, 1);

    line.takeRequests();
    EXPECT_EQ(connectAsFacebook(), "complete");
    EXPECT_THAT(line.takeOperations(), IsEmpty());
}

TEST_F(Login, AnotherAccountGetsNoneOfTheOfflineRecords) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    const int linkedAccount = player().userId;

    beginOnNewDevice();
    ASSERT_NE(player().userId, linkedAccount);
    // He wins a level that the server has yet to hear of.
    line.cut("level/record");
    winUpTo(1);
    restart();
    ASSERT_EQ(run(&Do::loadApp), "complete");
    ASSERT_THAT(buffer(), ElementsAre("iP1P1P1P500"));

    EXPECT_EQ(connectAsFacebook(), "complete");
    EXPECT_EQ(player().userId, linkedAccount);
    EXPECT_EQ(player().lastUnlockedLevel, 1);
    EXPECT_THAT(buffer(), IsEmpty());
    EXPECT_THAT(line.takeOperations(), Not(Contains("level/record")));
}

TEST_F(Login, AnotherAccountHasACalendarOfItsOwnAndNoneOfTheOffers) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    winUpTo(5);
    beginOnNewDevice();
    winUpTo(8);
    ASSERT_TRUE(app().offerModel.hasOfferToShow());
    ASSERT_EQ(run(&Do::getDailyBonuses), "complete");
    const int ofTheGuest = app().dailyBonusModel.dailyBonus().value().id;

    line.answer("daily-bonuses", errorReply(100));
    EXPECT_EQ(connectAsFacebook(), "fail -2");
    EXPECT_FALSE(app().dailyBonusModel.hasSchedule());
    ASSERT_EQ(connectAsFacebook(), "complete");
    EXPECT_FALSE(app().offerModel.hasOfferToShow());
    EXPECT_THAT(app().offerModel.allOffers(), IsEmpty());
    const int ofTheAccount = app().dailyBonusModel.dailyBonus().value().id;
    EXPECT_NE(ofTheAccount, ofTheGuest);
    EXPECT_EQ(run(&Do::claimDailyBonus, ofTheAccount), "complete");
}

TEST_F(Login, AnotherAccountKeepsItsLivesWhenTheGuestsLossIsAnsweredLate) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    beginOnNewDevice();
    ASSERT_EQ(run(&Do::startLevelCommand, 1, std::vector<int>()), "complete");
    bool isLate = true;
    line.befall("level/record", {.isLate = [&] { return isLate; }});
    commands().loseLevel(1, 0);
    ASSERT_EQ(connectAsFacebook(), "complete");
    isLate = false;
    settle();
    EXPECT_EQ(player().lifes, 5);
}

TEST_F(Login, AWinFromTheBufferBringsItsOffer) {
    logIn();
    winUpTo(7);
    line.cut("level/record");
    winUpTo(8);
    restart();
    ASSERT_EQ(run(&Do::loadApp), "complete");
    ASSERT_EQ(connectAsGuest(), "complete");
    EXPECT_TRUE(app().offerModel.hasOfferToShow());
}

TEST_F(Login, DisconnectingSignalsBeforeItReports) {
    listen(app().disconnectAsSocialCompletedSignal, "gone");
    listen(app().disconnectAsSocialFailedSignal, "not gone");
    const auto disconnect = [&] {
        commands().socialDisconnect({}, hear("complete"), hearFailure());
        return takeHeard();
    };
    EXPECT_THAT(disconnect(), ElementsAre("fail 500"));

    ASSERT_EQ(connectAsFacebook(), "complete");
    line.answer("logout_facebook", errorReply(3));
    EXPECT_THAT(disconnect(), ElementsAre("not gone -2", "fail -2"));
    EXPECT_THAT(disconnect(), ElementsAre("gone", "complete"));
    EXPECT_FALSE(fox());
    EXPECT_FALSE(context().socialService().isLogged());
    restart();
    EXPECT_FALSE(player().hasSocialId());
}

TEST_F(Login, AGiftsCooldownRunsOnByTheDevicesClock) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    ASSERT_EQ(run(&Do::socialSendGift, "storybook.fox"), "complete");
    const auto waitOf = [&] {
        const std::int64_t end = fox()->giftTimestampClient;
        return end ? end - app().timeLifeController.getCurrentTime() : 0;
    };
    EXPECT_NEAR(waitOf(), 86'400'000, 100);

    // The server's word: its time, and that of the last gift.
    app().constantsData.socialGiftCooldown = 600;
    for (const auto& [sent, wait] : {std::pair(1'700'000'060, 60'000), {1'700'000'000, 0}}) {
        line.answer("social_friends_register",
                    R"({"timestamp":1700000600,"user_friends":[{"friend_facebook_id":"nobody"},)"
                    R"({"id":4,"friend_facebook_id":"storybook.fox","gift_timestamp":)" +
                        std::to_string(sent) + "}]}");
        EXPECT_EQ(run(&Do::registrationFriends, std::vector<std::string>{"storybook.fox"}), "complete");
        EXPECT_EQ(waitOf(), wait);
    }
}

TEST_F(Login, TheLeaderboardHasThePlayerAmongHisFriendsAndIsAskedForOnce) {
    ASSERT_EQ(connectAsGuest(), "complete");
    EXPECT_EQ(run(&Do::getFriendsLeaderboard, 1), "fail 500");
    ASSERT_EQ(connectAsFacebook(), "complete");
    line.takeRequests();

    std::vector<int> scores;
    const auto ask = [&] {
        scores.clear();
        commands().getFriendsLeaderboard(1, [&](const Do::Scores& board) {
            for (const LevelScore& entry : board) scores.push_back(entry.score);
        });
        settle();
        return scores;
    };
    line.answer("social_rating_level", "{}");
    EXPECT_THAT(ask(), IsEmpty());
    line.answer("social_rating_level",
                R"({"level_progress":[{"facebook_id":"storybook.owl","score":400},)"
                R"({"facebook_id":"nobody","score":999},{"facebook_id":"storybook.fox","score":600}]})");
    EXPECT_THAT(ask(), ElementsAre(600, 400));
    winUpTo(1);
    EXPECT_THAT(ask(), ElementsAre(600, 500, 400));
    EXPECT_THAT(line.takeOperations(), IsEmpty());
}

TEST_F(Login, GiftsAreSentAndAccepted) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    ASSERT_EQ(run(&Do::cheatSetLifes, 1), "complete");
    EXPECT_EQ(run(&Do::socialSendGift, "nobody"), "fail 106");

    // The third gift reaches the first social step.
    std::shared_ptr<Reward> reward;
    for (const char* id : {"storybook.fox", "storybook.owl", "storybook.mole"}) {
        EXPECT_FALSE(reward);
        commands().socialSendGift(id, [&](const auto&, const std::shared_ptr<Reward>& earned) { reward = earned; });
        settle();
    }
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->resource, (VirtualResource{50, VirtualResourceType::Coins}));
    EXPECT_NE(reward->title, "");
    EXPECT_EQ(run(&Do::socialRewardClaim, reward->id), "complete");
    EXPECT_EQ(player().coins, 200);

    ASSERT_EQ(run(&Do::getSocialGiftList), "complete");
    const std::vector<Gift> gifts = app().giftsModel.incomingGifts;
    ASSERT_GE(gifts.size(), 2u);
    std::vector<Gift> left;
    line.edit("social_gift_accept", "sender_user_model", "nobody");
    commands().socialAcceptGift(gifts[0].id, [&](const std::vector<Gift>& waiting) { left = waiting; });
    settle();
    EXPECT_EQ(player().lifes, 2);
    ASSERT_EQ(left.size(), gifts.size() - 1);
    EXPECT_TRUE(left[0].sender->isAnonymous);

    line.cut("social_gift_accept");
    for (int repeat = 0; repeat < 2; ++repeat) EXPECT_EQ(run(&Do::socialAcceptGift, gifts[1].id), "complete");
    EXPECT_EQ(player().lifes, 3);
    EXPECT_EQ(run(&Do::socialAcceptGift, 77), "fail 107");
    const std::string accepted = "fP" + std::to_string(gifts[1].id);
    EXPECT_THAT(buffer(), ElementsAre(accepted, accepted));
}

}  // namespace
}  // namespace app
