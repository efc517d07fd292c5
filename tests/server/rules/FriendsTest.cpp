#include "Rules.h"

namespace server {
namespace {

struct Friends : Rules {
    Friends() {
        player.link("me");
        other.link("you");
    }

    // The field that names the last of the friendships.
    static std::string befriend(Player& who, const std::string& socialIds) {
        const auto reply = who.ask<FriendsRegisterResponse>("social_friends_register", "&friends=" + socialIds);
        return field("user_friend_id", reply.user_friends->back().id);
    }
    static std::vector<UserSocialGiftData> inbox(Player& who) {
        return *who.ask<SocialGiftsResponse>("social_gift_list").social_gifts;
    }

    Player other{server, "tablet"};
};

TEST_F(Friends, AreThoseWithAnAccountAndShowHowFarTheyAre) {
    other.play(1, Won, 700);
    other.play(2, Lost, 0);
    player.play(1, Won);
    befriend(player, "nobody|me||storybook.hedgehog|you|you");
    EXPECT_THAT(each(player.login().user_friends, &UserFriendshipData::friend_facebook_id),
                ElementsAre("storybook.hedgehog", "you"));

    const auto progress = player.ask<SocialDataResponse>("social_data").friends_progress;
    EXPECT_THAT(each(progress, &UserProgressData::level_id), ElementsAre(4, 2));
    const auto winners = [&](int level) {
        return each(player.ask<SocialRatingResponse>("social_rating_level", field("level_id", level)).level_progress,
                    &UserProgressData::score);
    };
    const std::vector<int>& hedgehogs = server.content.friends[0].scores;
    EXPECT_THAT(winners(1), ElementsAre(hedgehogs[0], 700));
    EXPECT_THAT(winners(2), ElementsAre(hedgehogs[1]));

    other.reach(60);
    other.play(60, Won);
    EXPECT_EQ(player.ask<SocialDataResponse>("social_data").friends_progress->back().level_id, 60)
        << "the map ends there";

    other.does("logout_facebook");
    EXPECT_THAT(winners(1), ElementsAre(hedgehogs[0]));
}

TEST_F(Friends, AGiftIsSentOnceADayAndGivesItsLifeOnce) {
    const std::string you = befriend(player, "you");
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto reply = player.ask<SocialCommonResponse>("social_gift_send", you);
        EXPECT_EQ(std::pair(reply.user_friend_model->gift_count, reply.user_model->social_exp), std::pair(1, 10));
    }
    EXPECT_EQ(other.error("social_gift_send", you), 225);
    const auto gifts = inbox(other);
    ASSERT_EQ(gifts.size(), 1);
    EXPECT_TRUE(platform::same(*gifts[0].sender_user_model,
                               UserProfileData{.id = player.id, .name = "N", .facebook_id = "me"}));

    const std::string gift = field("social_gift_id", gifts[0].id);
    EXPECT_EQ(player.error("social_gift_accept", gift), 213);
    other.does("cheat_lives", "&lives=2");
    other.does("social_gift_accept", gift);
    other.does("social_gift_accept", gift);
    EXPECT_EQ(other.lives(), 3);

    for (int i = 0; i < 22; ++i) {
        server.now += day;
        player.does("social_gift_send", you);
    }
    EXPECT_EQ(inbox(other).size(), 20);
}

TEST_F(Friends, AStandInGreetsWithAGiftAndReturnsEach) {
    const std::string fox = befriend(player, "storybook.fox");
    befriend(player, "storybook.fox");
    EXPECT_EQ(inbox(player).size(), 1);
    player.does("social_gift_send", fox);
    EXPECT_EQ(inbox(player).at(1).sender_user_model->name, "Saffron Fox");
}

TEST_F(Friends, EachStepOfExperienceMakesAReward) {
    const std::string you = befriend(player, "you");
    const auto rewardsOf = [&](const char* operation) {
        return *player.ask<SocialCommonResponse>(operation, you).social_rewards;
    };
    EXPECT_THAT(rewardsOf("social_invite"), IsEmpty());
    EXPECT_THAT(rewardsOf("social_invite"), IsEmpty());
    EXPECT_EQ(rewardsOf("social_gift_send").at(0).gold, 50);

    server.now += day;
    player.does("cheat_social", "&social_exp=90&social_level=2&social_sublevel=0");
    EXPECT_THAT(rewardsOf("social_invite"), ElementsAre(testing::Field(&UserSocialRewardData::powerup_count, 2)));
    for (int id : each(player.login().social_rewards, &UserSocialRewardData::id))
        for (int repeat = 0; repeat < 2; ++repeat) player.does("social_reward_claim", field("social_reward_id", id));
    EXPECT_EQ(player.coins(), 200);
    EXPECT_THAT(player.powerUps(), ElementsAre(2, 0, 0, 0, 0));
    EXPECT_THAT(*player.login().social_rewards, IsEmpty());

    server.now += day;
    player.does("social_invite", you);
    server.now += day;
    EXPECT_EQ(player.error("social_invite", you), 220);
}

TEST_F(Friends, WithdrawnConsentErasesThePersonAndKeepsTheProgress) {
    player.play(1, Won);
    player.does("social_gift_send", befriend(player, "you"));
    other.does("social_gift_send", befriend(other, "me"));

    const UserProfileData erased = *player.ask<WithdrawGdprResponse>("gdpr_delete").user_model;
    EXPECT_EQ(std::tuple(erased.name + erased.facebook_id, erased.age, erased.gdpr_status),
              std::tuple(std::string(), 0, 4));
    EXPECT_EQ(player.profile().last_level, 1);
    player.link("me");
    for (Player* one : {&player, &other}) {
        EXPECT_THAT(inbox(*one), IsEmpty());
        EXPECT_THAT(*one->login().user_friends, IsEmpty());
    }
}

}  // namespace
}  // namespace server
