#include "Rules.h"
#include "tests/support/TimeZone.h"

namespace server {
namespace {

using Videos = Rules;

struct DailyBonuses : Rules {
    DailyBonusesResponse look(int offset = 0) {
        return player.ask<DailyBonusesResponse>("/daily-bonuses", field("offset_time", offset));
    }
    ClaimDailyBonusResponse claim(int id) {
        return player.ask<ClaimDailyBonusResponse>("/daily-bonuses/claim/" + std::to_string(id));
    }
    ClaimDailyBonusResponse claimDays(int days) {
        ClaimDailyBonusResponse last;
        for (int i = 0; i < days; ++i) {
            server.now += (2 + i % 3) * day;
            last = claim(look().available_daily_bonus.value().id);
        }
        return last;
    }
};

TEST_F(DailyBonuses, AreShownAndClaimedOnce) {
    EXPECT_FALSE(look().current_schedule);
    player.reach(6);
    const int id = look().available_daily_bonus.value().id;
    player.does("/daily-bonuses/show", field("user_daily_bonus[]", id));
    EXPECT_EQ(look().available_daily_bonus->impressions_count, 1);
    EXPECT_EQ(claim(id).user_model->gold, 170);
    EXPECT_EQ(claim(id).user_model->gold, 170);
    EXPECT_EQ(player.error("/daily-bonuses/claim/1"), 225);

    server.now += 2 * day;
    EXPECT_TRUE(claim(id).available_daily_bonus) << "a late repeat takes nothing of the new day";
}

TEST_F(DailyBonuses, AMissedDayLosesNothingAndTheNextComesAtMidnight) {
    player.reach(6);
    const ClaimDailyBonusResponse tenth = claimDays(10);
    EXPECT_EQ(tenth.current_schedule_bonus_number, 10);
    ASSERT_EQ(tenth.received_current_schedule_bonuses->size(), 10);
    const UserDailyBonusData& last = tenth.received_current_schedule_bonuses->back();
    EXPECT_EQ(std::tuple(last.status, last.created_at, last.daily_bonus.number), std::tuple(2, server.now, 10));
    EXPECT_EQ(tenth.current_schedule->daily_bonuses.size(), 28);
    EXPECT_EQ(tenth.current_schedule->daily_bonuses[6].type, 2);
    EXPECT_EQ(tenth.user_booster->at(0).count, 1);

    server.now = tenth.next_date_daily_bonus - 1;
    EXPECT_FALSE(look().available_daily_bonus);
    server.now += 1;
    EXPECT_EQ(look().available_daily_bonus.value().daily_bonus.number, 11);
    EXPECT_EQ(look().current_schedule_bonus_number, 11);
}

TEST_F(DailyBonuses, TheNextIsAnnouncedForWhenItComesAlsoWhereSummerTimeBeginsOrEnds) {
    constexpr const char *atTwo = "CET-1CEST,M3.5.0,M10.5.0/3", *atMidnight = "CLT4CLST,M9.1.6/24,M4.1.6/24";
    const std::tuple<const char*, std::int64_t, std::int64_t> rows[] = {
        {atTwo, 1'774'742'400, 22 * hour},       // 29 March 2026, 01:00
        {atMidnight, 1'775'314'800, 13 * hour},  // 4 April, noon: the last hour comes twice
        {atMidnight, 1'788'624'000, 12 * hour},  // 5 September, noon: the next day begins at 01:00
        {atTwo, 1'792'882'800, 24 * hour},       // 25 October, 01:00
    };
    player.reach(6);
    for (const auto& [name, now, wait] : rows) {
        const TimeZone zone(name);
        server.now = now;
        EXPECT_EQ(claim(look().available_daily_bonus.value().id).next_date_daily_bonus - now, wait) << now;
        server.now += wait - 1;
        EXPECT_FALSE(look().available_daily_bonus) << now;
        server.now += 1;
        EXPECT_TRUE(look().available_daily_bonus) << now;
    }
}

TEST_F(DailyBonuses, BeginAgainAfterTheLast) {
    player.reach(6);
    EXPECT_EQ(claimDays(28).received_current_schedule_bonuses->size(), 28);
    server.now += 2 * day;
    EXPECT_EQ(look().current_schedule_bonus_number, 1);
    EXPECT_THAT(*look().received_current_schedule_bonuses, IsEmpty());
}

TEST_F(DailyBonuses, TheOffsetIsACheat) {
    for (bool isAllowed : {true, false}) {
        server.settings.environment.allowsCheats = isAllowed;
        server.restart();
        player.enter("phone");
        for (int number = 1; number <= 5; ++number) player.tutorial(number);
        claimDays(1);
        const auto tomorrows = look(1).available_daily_bonus;
        ASSERT_EQ(tomorrows.has_value(), isAllowed);
        if (!isAllowed) continue;
        EXPECT_EQ(claim(tomorrows->id).current_schedule_bonus_number, 2);
        EXPECT_FALSE(look(1).available_daily_bonus);
        EXPECT_EQ(player.error("/daily-bonuses", "&offset_time=32"), 0);
    }
}

TEST_F(Videos, GiveALifeOrMovesOnceInTheirCooldown) {
    const auto lifeVideo = [&] {
        return *player.ask<VadsExtraliveCheckResponse>("vads_extralive_check").vads_extralive_data;
    };
    player.does("cheat_lives", "&lives=0");
    EXPECT_EQ(lifeVideo().status, 0);
    EXPECT_EQ(player.error("vads_extralive_accept"), 224);
    player.reach(6);

    const auto life = player.ask<VadsExtraliveAcceptResponse>("vads_extralive_accept");
    EXPECT_EQ(std::pair(life.reward->static_reward_id, life.reward->status), std::pair(1, 1));
    EXPECT_EQ(life.user_model->vads_life_timestamp, server.now);
    EXPECT_EQ(life.vads_extralive_data->available_timestamp, server.now + 1800);
    EXPECT_EQ(player.lives(), 1);

    const auto acceptMoves = [&] { return player.ask<VadsExtraMovesAcceptResponse>("vads_moves_accept"); };
    const auto moves = acceptMoves();
    EXPECT_EQ(moves.reward->static_reward_id, 2);

    // The game offers no video now. It comes again because an answer was lost.
    server.now += 899;
    const auto again = player.ask<VadsExtraliveAcceptResponse>("vads_extralive_accept");
    EXPECT_EQ(std::pair(again.reward->static_reward_id, again.reward->timestamp), std::pair(1, life.reward->timestamp));
    EXPECT_EQ(again.vads_extralive_data->available_timestamp, life.vads_extralive_data->available_timestamp);
    EXPECT_EQ(again.user_model->lives, 1);
    EXPECT_EQ(acceptMoves().reward->static_reward_id, 2);
    EXPECT_EQ(acceptMoves().vads_moves_data->available_timestamp, moves.vads_moves_data->available_timestamp);
    server.now += 1;
    EXPECT_EQ(player.ask<VadsExtraMovesCheckResponse>("vads_moves_check").vads_moves_data->status, 1);
    EXPECT_EQ(lifeVideo().status, 2);
}

// Whatever was done while the clock was ahead counts as done now.
TEST_F(Rules, AClockThatWasAheadOnceHoldsNothingBack) {
    player.link("me");
    const auto friends = player.ask<FriendsRegisterResponse>("social_friends_register", "&friends=storybook.fox");
    const std::string fox = field("user_friend_id", friends.user_friends->at(0).id);
    player.reach(9);
    player.does("cheat_gold", "&gold=0");
    const auto getAll = [&] {
        const auto bonus = player.ask<DailyBonusesResponse>("/daily-bonuses", "&offset_time=0").available_daily_bonus;
        if (bonus) player.does("/daily-bonuses/claim/" + std::to_string(bonus->id));
        const auto gift = player.ask<SocialCommonResponse>("social_gift_send", fox);
        const auto invitation = player.ask<SocialCommonResponse>("social_invite", fox);
        player.does("cheat_gold", "&gold=0");
        const auto purse = player.ask<InternalPurchaseResponse>("/purchase/moves").offers;
        if (purse) player.does("/offers/close/" + std::to_string(purse->id));
        const int video = player.ask<VadsExtraliveCheckResponse>("vads_extralive_check").vads_extralive_data->status;
        player.does("vads_extralive_accept");
        return std::tuple(bonus.has_value(), video, gift.user_friend_model->gift_count,
                          invitation.user_friend_model->invite_count, purse.has_value());
    };
    server.now += 300 * day;
    EXPECT_EQ(getAll(), std::tuple(true, 1, 1, 1, true));
    server.now -= 300 * day;
    EXPECT_EQ(getAll(), std::tuple(false, 2, 1, 1, false));
    server.now += 2 * day;
    EXPECT_EQ(getAll(), std::tuple(true, 1, 2, 2, true));
}

TEST_F(Videos, GiveThePowerUpThatWasNamedLast) {
    const auto activate = [&] {
        return *player.ask<VadsExtraPowerUpActivateResponse>("vads_powerup_activate").vads_power_up_data;
    };
    player.reach(6);
    EXPECT_EQ(activate().status, 0);
    EXPECT_EQ(player.error("vads_powerup_accept"), 224);

    player.reach(14);
    player.does("cheat_powerup", base64Field("powerups", "1:2,2:1,4:1"));
    EXPECT_EQ(std::pair(activate().status, activate().power_up_id), std::pair(1, 2));
    player.does("level_consume_powerup", "&level_id=14&powerup_id=4");
    // The second time it has lost the answer, and another is the scarcest by now.
    for (int i = 0; i < 2; ++i) {
        const auto reply = player.ask<VadsExtraPowerUpAcceptResponse>("vads_powerup_accept");
        EXPECT_EQ(findById(server.content.staticData.rewards, reply.reward->static_reward_id)->tag,
                  "reward_powerup_remove_line");
        EXPECT_THAT(each(reply.user_powerups, &UserPowerUpData::count), ElementsAre(2, 2, 0, 0, 0));
        EXPECT_EQ(activate().status, 2);
    }
}

}  // namespace
}  // namespace server
