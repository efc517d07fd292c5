#include "Rules.h"

namespace server {
namespace {

using Lives = Rules;
using Plays = Rules;
using Tutorials = Rules;
using Cheats = Rules;

TEST_F(Lives, ALossTakesOneOnceAndItComesBack) {
    server.now += hour;
    const UserProfileData after = *player.record(1, Lost).user_model;  // the login opened this play
    EXPECT_EQ(after.lives, 4);
    EXPECT_EQ(after.lives_timestamp, server.now);
    EXPECT_EQ(player.record(1, Lost).user_model->lives, 4);
    server.now += 1199;
    EXPECT_EQ(player.lives(), 4);
    server.now += 1;
    EXPECT_EQ(player.lives(), 5);
}

TEST_F(Lives, EachHasItsOwnTimerWhichALaterLossLeavesRunning) {
    server.content.constants.live1RegenerationTimer = 100;
    server.restart();
    player.enter("phone");
    const std::int64_t first = server.now;
    for (int i = 0; i < 7; ++i, ++server.now) player.play(1, i % 2 ? Lost : Left);
    EXPECT_EQ(player.lives(), 0);

    server.now = first + 100 + 1200 + 50;
    EXPECT_EQ(player.lives(), 2);
    EXPECT_EQ(player.profile().lives_timestamp, first + 1300);

    server.now -= day;
    EXPECT_EQ(player.profile().lives_timestamp, server.now);
    EXPECT_EQ(player.lives(), 2);
}

TEST_F(Plays, OnlyKnownAndUnlockedLevelsCanBePlayed) {
    player.play(1, Won);
    for (const auto& [level, error] : {std::pair{2, noError}, {3, 223}, {0, 205}, {61, 205}}) {
        EXPECT_EQ(player.error("/level/start/" + std::to_string(level)), error);
        EXPECT_EQ(player.error("level_check", field("level_id", level)), error);
        EXPECT_EQ(
            player.error("/level/record", field("level_id", level) + "&stars=0&score=0&moves=0&completion_state=2"),
            error);
    }
    for (const char* senseless : {"&stars=4", "&score=-1", "&moves=x", "&completion_state=0", "&score=9999999999"})
        EXPECT_EQ(player.error("/level/record",
                               senseless + std::string("&level_id=2&stars=1&score=5&moves=0&completion_state=1")),
                  0)
            << senseless;
}

TEST_F(Plays, OnlyABetterWinReplacesTheResultAndOnlyAnOpenPlayCounts) {
    player.play(1, Lost, 0, 0);
    player.play(1, Won, 500, 3);
    player.play(1, Won, 400, 1);
    player.play(1, Left, 900, 1);
    EXPECT_EQ(player.record(1, Lost, 900).user_level->at(0).score, 500);

    const LevelRecordResponse reply = player.record(1, Won, 600, 2);
    const UserLevelData& result = reply.user_level->at(0);
    EXPECT_EQ(std::pair(result.score, result.stars), std::pair(600, 2));
    EXPECT_EQ(platform::toJson(result.statistics),
              R"({"total_count":4,"win_count":2,"lose_count":2,"three_stars_count":1})");
    EXPECT_EQ(reply.user_model->lives, 3);
    EXPECT_EQ(reply.user_model->last_level, 1);

    player.start(2);
    EXPECT_EQ(player.record(1, Lost).user_model->lives, 3) << "another level's play is open";
}

TEST_F(Plays, ABoosterIsAPresentOnceAndComesBackFromAPlayWithoutRecord) {
    const auto counts = [](const auto& reply) { return each(reply.user_booster, &UserBoosterData::count); };
    player.reach(6);
    EXPECT_THAT(each(player.play(6, Won).unlocked_booster, &UserBoosterData::id), ElementsAre(1));
    EXPECT_THAT(player.record(6, Won).unlocked_booster.value(), IsEmpty());

    const std::string chosen = "&user_booster%5B%5D=1&user_booster[]=1&user_booster[]=2&user_booster[]=9";
    EXPECT_THAT(*player.start(7, chosen).activated_boosters, ElementsAre(1));
    EXPECT_THAT(counts(player.start(7, chosen)), ElementsAre(3, 0, 0)) << "who leaves before his first move has it";
    EXPECT_THAT(counts(player.login()), ElementsAre(3, 0, 0));
    EXPECT_THAT(counts(player.start(7)), ElementsAre(3, 0, 0));
    for (int i = 0; i < 3; ++i) {
        player.start(7, chosen);
        player.record(7, Lost);
    }
    EXPECT_THAT(*player.start(7, chosen).activated_boosters, IsEmpty());
}

TEST_F(Tutorials, WhatWasLentAndNotSpentIsKept) {
    const std::string use = "&level_id=9&powerup_id=1";
    EXPECT_EQ(player.error("level_consume_powerup", use), 200);
    for (int repeat = 0; repeat < 2; ++repeat) {
        const TutorialResponse reply = player.tutorial(8, 1);
        EXPECT_THAT(each(reply.user_powerup, &UserPowerUpData::status), ElementsAre(2, 1, 1, 1, 1));
        EXPECT_THAT(*reply.user_tutorial_rewards, IsEmpty());
    }
    player.tutorial(11, -4);
    player.tutorial(13, 9);
    EXPECT_THAT(player.powerUps(), ElementsAre(2, 0, 0, 3, 0));

    player.does("level_consume_powerup", use);
    player.does("level_consume_powerup", use);
    EXPECT_EQ(player.error("level_consume_powerup", use), 200);
}

TEST_F(Tutorials, TheRewardWaitsUntilItIsPaidOnce) {
    const auto rewards = *player.tutorial(5).user_tutorial_rewards;
    ASSERT_EQ(rewards.size(), 1);
    for (int number = 1; number <= 4; ++number) {
        const TutorialResponse reply = player.tutorial(number);
        EXPECT_THAT(*reply.user_tutorial_rewards, IsEmpty());
        EXPECT_EQ(reply.user_model->hard_tutor_complete, number == 4);
    }
    EXPECT_EQ(player.login().user_tutorial_rewards->size(), 1);

    const std::string claim = field("tutorial_reward_id", rewards[0].id);
    EXPECT_EQ(Player(server, "tablet").error("tutorial_reward", claim), 225);
    EXPECT_EQ(player.error("tutorial_reward", "&tutorial_reward_id=1"), 225);
    EXPECT_EQ(player.ask<TutorialResponse>("tutorial_reward", claim).user_model->gold, 350);
    EXPECT_EQ(player.ask<TutorialResponse>("tutorial_reward", claim).user_model->gold, 350);
    EXPECT_THAT(*player.login().user_tutorial_rewards, IsEmpty());
}

TEST_F(Cheats, AllFollowsFromTheLevelsResults) {
    const LevelsProgressResponse far = player.reach(14);
    EXPECT_THAT(each(far.user_tutorial, &UserTutorialData::tutorial_id), ElementsAre(1, 2, 3, 4, 5, 8, 11, 13));
    EXPECT_THAT(each(far.user_powerups, &UserPowerUpData::status), ElementsAre(2, 2, 1, 2, 1));
    EXPECT_EQ(far.user_model->hard_tutor_complete, 1);
    EXPECT_EQ(player.login().user_booster->at(1).status, BoosterStatus::Available);
    EXPECT_THAT(*player.login().user_tutorial_rewards, IsEmpty());

    EXPECT_EQ(player.error("cheat_level", base64Field("levels", "1:3:5:0:1,2:4:5:0:1")), 0);
    EXPECT_EQ(player.ask<LevelsProgressResponse>("cheat_level", "&levels=").user_levels->size(), 13);

    const LevelsProgressResponse back = player.reach(1);
    EXPECT_THAT(*back.user_tutorial, IsEmpty());
    EXPECT_EQ(back.user_model->hard_tutor_complete + back.user_model->last_level, 0);
    EXPECT_THAT(each(back.user_powerups, &UserPowerUpData::status), ElementsAre(1, 1, 1, 1, 1));
}

TEST_F(Cheats, SetWhatTheyNameWithinItsLimits) {
    player.does("cheat_powerup", "&powerups=MTozLDQ6MA%3D%3D");
    EXPECT_EQ(player.error("cheat_powerup", base64Field("powerups", "2:7,6:1")), 0) << "and the first is taken back";
    EXPECT_EQ(player.error("cheat_powerup", "&powerups=MTozLDQ6MA"), 0);
    EXPECT_THAT(player.powerUps(), ElementsAre(3, 0, 0, 0, 0));
    EXPECT_EQ(player.error("cheat_lives", "&lives=6"), 0);
    EXPECT_EQ(player.error("cheat_gold", "&gold=-1"), 0);

    player.does("cheat_gold", "&gold=2147483600");
    player.does("/shop", storeFields("1", "gemwend.coins.5"));
    EXPECT_EQ(player.coins(), 2147483647);
}

}  // namespace
}  // namespace server
