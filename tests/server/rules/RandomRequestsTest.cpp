#include <random>
#include <ranges>
#include <set>

#include "Rules.h"
#include "server/rules/Operations.h"

namespace server {
namespace {

// In these, "#" becomes a small number, and "$" an id that a reply has named.
const std::pair<std::string, std::string> requests[] = {
    {"ping", ""},
    {"hi", ""},
    {"login", ""},
    {"geo", ""},
    {"request_log", "&hwid=a&log_text=b"},
    {"register", "&hwid=#&age=#&gdpr_status=2"},
    {"login_facebook", "&facebook_id=me&name=#"},
    {"logout_facebook", ""},
    {"gdpr", "&age=#&gdpr_status=#"},
    {"gdpr_delete", ""},
    {"user_set_name", "&name=#"},
    {"user_set_rate_accept", "&rate_accept=#"},
    {"/level/start/#", "&user_booster[]=#&user_booster[]=#"},
    {"level_check", "&level_id=#"},
    {"/level/record", "&level_id=#&stars=#&score=#&moves=#&completion_state=#"},
    {"level_consume_powerup", "&level_id=#&powerup_id=#"},
    {"/tutorial/record", "&tutorial_id=#&completion_state=1&powerup_count=#"},
    {"tutorial_reward", "&tutorial_reward_id=$"},
    {"/purchase/powerup/#", ""},
    {"/purchase/booster/#", ""},
    {"/purchase/live", ""},
    {"/purchase/moves", ""},
    {"/shop", storeFields("A", "gemwend.coins.1")},
    {"/consume", storeFields("B", "gemwend.offer.purse")},
    {"/offers/charge", storeFields("C", "gemwend.offer.welcome")},
    {"/offers", ""},
    {"/offers/show", "&offers[]=$"},
    {"/offers/close/$", ""},
    {"/offers/accept/$", ""},
    {"/daily-bonuses", "&offset_time=#"},
    {"/daily-bonuses/show", "&user_daily_bonus[]=$"},
    {"/daily-bonuses/claim/$", ""},
    {"vads_extralive_check", ""},
    {"vads_extralive_accept", ""},
    {"vads_moves_check", ""},
    {"vads_moves_accept", ""},
    {"vads_powerup_activate", ""},
    {"vads_powerup_accept", ""},
    {"social_friends_register", "&friends=storybook.owl|storybook.fox|#"},
    {"social_data", ""},
    {"social_rating_progress", ""},
    {"social_rating_level", "&level_id=#"},
    {"social_gift_send", "&user_friend_id=$"},
    {"social_invite", "&user_friend_id=$"},
    {"social_gift_list", ""},
    {"social_gift_accept", "&social_gift_id=$"},
    {"social_reward_claim", "&social_reward_id=$"},
    {"cheat_gold", "&gold=#00"},
    {"cheat_lives", "&lives=#"},
    {"cheat_social", "&social_exp=#9&social_level=#&social_sublevel=#"},
    {"cheat_powerup", base64Field("powerups", "1:2147483647,2:0")},
    {"cheat_level", base64Field("levels", "2:1:5:0:1,1:3:5:0:1")},
    {"cheat_reset", ""},
};

struct RandomRequests : Rules {
    std::size_t below(std::size_t count) { return random() % count; }

    std::string filled(const std::string& pattern) {
        std::string text;
        for (char letter : pattern)
            text += letter == '#'   ? std::to_string(below(6))
                    : letter == '$' ? std::to_string(ids[below(ids.size())])
                                    : std::string(1, letter);
        return text;
    }

    std::string damaged(std::string text) {
        const std::string junk[] = {"",    "-", "&",  "=",    "%",          "%00",
                                    "%FF", "'", "\"", "/../", "2147483647", "99999999999999999999"};
        return text.replace(below(text.size() + 1), below(4), junk[below(std::size(junk))]);
    }

    // The rows that requests can name, as the player has them now.
    void learnIds() {
        const UserData state = player.login();
        ids = {0};
        const auto learn = [&](const auto& rows) {
            for (const auto& row : *rows) ids.push_back(row.id);
        };
        learn(state.user_friends);
        learn(state.social_gifts);
        learn(state.social_rewards);
        learn(state.user_tutorial_rewards);
        learn(player.ask<LoadOffersResponse>("/offers").offers);
        if (const auto bonus =
                player.ask<DailyBonusesResponse>("/daily-bonuses", "&offset_time=0").available_daily_bonus)
            ids.push_back(bonus->id);
    }

    void expectSound() {
        const UserData state = player.login();
        EXPECT_THAT(state.user_model->lives, testing::AllOf(testing::Ge(0), testing::Le(5)));
        EXPECT_LE(state.user_model->lives_timestamp, server.now);
        EXPECT_GE(state.user_model->gold, 0);
        EXPECT_THAT(each(state.user_powerup, &UserPowerUpData::count), testing::Each(testing::Ge(0)));
        EXPECT_THAT(each(state.user_booster, &UserBoosterData::count), testing::Each(testing::Ge(0)));
        EXPECT_TRUE(std::ranges::is_sorted(each(state.user_level, &UserLevelData::level_id)));
    }

    std::mt19937 random{13};
    std::vector<int> ids;
};

TEST(Requests, HaveARowForEveryOperation) {
    std::set<std::string> rows;
    for (std::string name : std::views::keys(requests)) {
        if (name.ends_with("/#") || name.ends_with("/$")) name.resize(name.size() - 2);
        rows.insert(name.substr(name.starts_with('/')));
    }
    for (const std::string_view operation : operationNames())
        EXPECT_TRUE(rows.contains(std::string(operation))) << operation << " has none above";
}

TEST_F(RandomRequests, AreAllAnsweredAndHarmNobody) {
    const std::int64_t beginning = server.now;
    Player bystander(server, "tablet");
    const std::string untouched = platform::toJson(bystander.login());
    std::set<std::string> succeeded;

    for (int round = 0; round < 600; ++round) {
        if (round % 4 == 0) player.reach(1 + int(below(45)));
        player.does("cheat_gold", field("gold", std::int64_t(below(1000))));
        server.now += std::int64_t(below(2 * day)) - hour;
        learnIds();
        for (int i = 0; i < 25; ++i) {
            const auto& [operation, fields] = requests[below(std::size(requests))];
            const std::string name = below(12) ? filled(operation) : damaged(filled(operation));
            const std::string form = below(4) ? filled(fields) : damaged(filled(fields));
            do {
                const std::string reply = player.post(name, form);
                ASSERT_NO_THROW(platform::fromJson<PingResponse>(reply)) << name << form;
                if (errorOf(reply) == noError) succeeded.insert(operation);
            } while (below(5) == 0);
        }
        expectSound();
    }

    for (const auto& [operation, fields] : requests)
        EXPECT_TRUE(succeeded.contains(operation)) << operation << " was never reached";
    server.now = beginning;
    EXPECT_EQ(platform::toJson(bystander.login()), untouched);
}

}  // namespace
}  // namespace server
