#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/protocol/AppErrorStatus.h"
#include "app/protocol/ConstantsData.h"
#include "app/protocol/Responses.h"
#include "platform/data/Json.h"

namespace app::protocol {
namespace {

using platform::fromJson;
using platform::toJson;
using testing::HasSubstr;
using testing::Not;

template <class Record>
std::string readAndWritten(std::string_view text) {
    return toJson(fromJson<Record>(text, {.strict = true}));
}

// Client and server share the records, so only texts written by hand can show a slip in them.
TEST(Wire, NamesAndShapesDifferFromReplyToReply) {
    const std::pair<std::string (*)(std::string_view), std::string_view> texts[] = {
        {readAndWritten<TutorialResponse>,
         R"({"timestamp":1,"user_model":null,"user_powerup":[{"id":2,"user_id":3,"powerup_id":4,"count":5,"status":2}],)"
         R"("user_tutorial":[{"id":6,"user_id":"3","tutorial_id":8,"perma_spent_powerup_id":1,)"
         R"("perma_spent_powerup_count":2,"completion_state":1}],"user_tutorial_rewards":)"
         R"([{"id":7,"user_id":3,"tutorial_id":5,"powerup_id":0,"powerup_count":0,"gold":200}]})"},
        {readAndWritten<LevelRecordResponse>,
         R"({"timestamp":1,"user_model":null,"user_level":[{"id":2,"user_id":"3","level_id":4,"stars":3,"score":870,)"
         R"("moves":5,"completion_state":1,"statistics":{"total_count":4,"win_count":3,"lose_count":1,)"
         R"("three_stars_count":2}}],"offers":null,"user_booster":[],"unlocked_booster":[{"id":1,"user_id":3,)"
         R"("static_booster_id":1,"status":2,"count":3,"created_at":8,"updated_at":9}]})"},
        {readAndWritten<LevelsProgressResponse>,
         R"({"timestamp":1,"user_model":null,"user_levels":[],"user_tutorial":[],"user_powerups":[]})"},
        {readAndWritten<InternalPurchaseResponse>,
         R"({"timestamp":1,"user_model":null,"status":0,"description":"d","offers":{"id":2,"user_id":3,"status":1,)"
         R"("activation_time":4,"offer":{"id":5,"type":3,"name":"n","status":1,"title_key":"t","preview_url":"p",)"
         R"("icon_url":"i","level_progress_min":6,"level_progress_max":7,"display_timer":1,"display_type":2,)"
         R"("trigger_type":2,"duration":8,"start_time":9,"end_time":10,"duration_type":1,"cost_type":1,"cost":4.90,)"
         R"("cost_profit":2.5,"cost_discount":60,"bundle":{"id":11,"name":"b","content_count":1,"bundle_content":)"
         R"([{"id":12,"static_bundle_id":11,"resource_type":2,"count":250}]},"product":{"id":13,"name":"m",)"
         R"("store_package_id":"s","price":4.90,"status":1,"created_at":14,"updated_at":15}}}})"},
        {readAndWritten<BuyOfferWithPremiumCurrencyResponse>,
         R"({"timestamp":1,"status":"ok","bought_offer":null,"offers":[],"user_model":null,"user_powerups":[],)"
         R"("user_booster":[]})"},
        {readAndWritten<SocialRatingResponse>,
         R"({"timestamp":1,"user_model":null,"friends_progress":[{"id":2,"user_id":3,"facebook_id":"f","level_id":4,)"
         R"("stars":1,"score":5,"moves":6,"comletion_state":1}],"level_progress":null})"},
        {readAndWritten<VadsExtraPowerUpAcceptResponse>,
         R"({"timestamp":1,"reward":{"id":2,"user_id":3,"static_reward_id":4,"timestamp":5,"status":1},)"
         R"("vads_power_up_data":{"status":2,"power_up_id":3,"available_timestamp":5000000000},"user_powerups":null})"},
        {readAndWritten<ErrorResponse>, R"({"id":200,"status":"error","description":"d"})"},
    };
    for (const auto& [again, text] : texts) EXPECT_EQ(again(text), text);
}

TEST(Wire, WhatIsMissingIsAbsentAndAPurchaseWithoutStatusHasFailed) {
    const auto reply = fromJson<PowerUpDataResponse>(R"({"user_powerups":[],"news":{"a":1}})");
    EXPECT_EQ(reply.status, PurchaseStatus::Fail);
    EXPECT_FALSE(reply.user_model);
    EXPECT_TRUE(reply.user_powerups);
    EXPECT_FALSE(fromJson<PowerUpDataResponse>("{}").user_powerups);
}

TEST(Wire, ANumberThatNoEnumerationNamesFailsNothing) {
    const auto reply = fromJson<BuyBoosterResponse>(R"({"status":7,"user_booster":[{"status":-1,"count":3}]})");
    EXPECT_EQ(int(reply.status), 7);
    EXPECT_EQ(reply.user_booster->at(0).count, 3);
    EXPECT_EQ(int(fromJson<BundleContentData>(R"({"resource_type":99})").resource_type), 99);
}

TEST(Wire, AKeyIsHiddenAtAnyDepth) {
    const auto reply = fromJson<LoginResponse>(
        R"({"auth_key":"sesame","gamestate":{"social_gifts":[{"sender_user_model":{"auth_key":"sesame"}}]}})");
    EXPECT_THAT(toJson(reply, platform::Shown::Openly), Not(HasSubstr("sesame")));
}

TEST(Constants, AreTakenByTheirExactNamesAndTheLastOneHolds) {
    const std::vector<ConstantData> rows{{1, "MAX_LIVES_COUNT", "4"},       {2, "MAX_LIVES_COUNT", "5"},
                                         {3, "max_lives_count", "6"},       {4, "SOCIAL_GIFT_COOLDOWN", "5000000000"},
                                         {5, "GOOGLE_PLAY_LINK", "a link"}, {6, "REWARD_NOT_COLLECTED", "2"}};
    const std::vector<PowerUpData> powerUps{{17, "Remove3Area3x3"}, {18, "Lightning"}};
    ConstantsData constants;
    constants.applyConstants(rows, powerUps);
    constants.applyConstants({}, {});

    EXPECT_EQ(constants.maxLivesCount, 5);
    EXPECT_EQ(constants.socialGiftCooldown, 5'000'000'000);
    EXPECT_EQ(constants.googleStoreLink, "a link");
    EXPECT_EQ(constants.rewardNotCollected, 2);
    EXPECT_EQ(constants.powerUpRemove3Area3x3, 17);
    EXPECT_EQ(constants.powerUpShuffle, 0);
}

TEST(Constants, OneThatIsNoNumberIsToldAndKeepsItsValue) {
    for (const char* value : {"", "five", "5.5", "5000000000"}) {
        ConstantsData constants{.movesRestoreCost = 60};
        std::string log;
        const std::vector<ConstantData> rows{{1, "MOVES_RESTORE_COST", value}, {2, "MOVES_RESTORE_COUNT", "5"}};
        constants.applyConstants(rows, {}, [&](const std::string& line) { log += line; });
        EXPECT_EQ(constants.movesRestoreCost, 60) << value;
        EXPECT_EQ(constants.movesRestoreCount, 5);
        EXPECT_THAT(log, HasSubstr("MOVES_RESTORE_COST"));
    }
}

TEST(AppError, TheServersCodesGetTheApplicationsNumbers) {
    const std::pair<int, int> codes[] = {{1, 0},     {101, 101}, {104, 104}, {105, 115}, {106, 105}, {107, 109},
                                         {200, 200}, {201, 106}, {205, 110}, {213, 107}, {220, 108}, {223, 114},
                                         {224, 116}, {225, 117}, {0, -2},    {3, -2},    {212, -2},  {-1, -2}};
    for (const auto& [code, status] : codes) EXPECT_EQ(int(AppError::getServerErrorStatus(code)), status) << code;
}

}  // namespace
}  // namespace app::protocol
