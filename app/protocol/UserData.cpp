/*
 * Does for the player's data what StaticData.cpp does for the shared content: it lists the members
 * of each struct so that generic code can handle them by name. Nested records such as the offer in
 * UserOfferData are listed as one member and described by their own typeOf. The lists, the structs
 * and the declarations in the header have to be changed together.
 */
#include "app/protocol/UserData.h"

#include "app/protocol/Describe.h"

namespace app::protocol {

// An open enumeration like ResourceType, so a status number without a name survives reading. Code
// that branches on BoosterStatus must expect values other than the three named ones.
const platform::Type& typeOf(const BoosterStatus*) { return openEnumeration(); }

// The order follows the struct, which makes it easy to compare the two by eye when a field is
// added. Spelling counts more than style: `comletion_state` further down, and `power_up_id` beside
// `powerup_id`, are wire names, so tidying them up would break the exchange with the server.
DESCRIBE_RECORD(UserProfileData,
                (id, is_active, name, gold, inapp_gold, reward_gold, gold_timestamp, auth_key, facebook_id,
                 last_login_timestamp, register_timestamp, last_action_timestamp, lives, lives_timestamp, social_exp,
                 social_sublevel, social_level, inapps_count, rate_accept, rate_accept_timestamp, vads_life_timestamp,
                 vads_moves_timestamp, vads_powerup_id, vads_powerup_timestamp, gdpr_timestamp, gdpr_status, age,
                 last_level, hard_tutor_complete))
DESCRIBE_RECORD(UserPowerUpData, (id, user_id, powerup_id, count, status))
DESCRIBE_RECORD(UserBoosterData, (id, user_id, static_booster_id, status, count, created_at, updated_at))
DESCRIBE_RECORD(UserLevelStatisticData, (total_count, win_count, lose_count, three_stars_count))
DESCRIBE_RECORD(UserLevelData, (id, user_id, level_id, stars, score, moves, completion_state, statistics))
DESCRIBE_RECORD(UserTutorialData,
                (id, user_id, tutorial_id, perma_spent_powerup_id, perma_spent_powerup_count, completion_state))
DESCRIBE_RECORD(UserTutorialReward, (id, user_id, tutorial_id, powerup_id, powerup_count, gold))
DESCRIBE_RECORD(UserRewardData, (id, user_id, static_reward_id, timestamp, status))
DESCRIBE_RECORD(UserInAppData, (product_id, is_test))
DESCRIBE_RECORD(UserVadsExtraData, (status, available_timestamp))
DESCRIBE_RECORD(UserVadsExtraPowerUpData, (status, power_up_id, available_timestamp))
DESCRIBE_RECORD(UserOfferData, (id, user_id, status, activation_time, offer))
DESCRIBE_RECORD(UserDailyBonusData, (id, user_id, status, created_at, impressions_count, daily_bonus))
DESCRIBE_RECORD(UserFriendshipData, (id, user_facebook_id, friend_facebook_id, is_playing_game, gift_timestamp,
                                     gift_count, invite_timestamp, invite_count))
DESCRIBE_RECORD(UserSocialGiftData, (id, sender_facebook_id, receiver_facebook_id, timestamp, sender_user_model))
DESCRIBE_RECORD(UserSocialRewardData, (id, user_id, social_reward_id, timestamp, gold, life, powerup_id, powerup_count))
DESCRIBE_RECORD(UserProgressData, (id, user_id, facebook_id, level_id, stars, score, moves, comletion_state))
DESCRIBE_RECORD(LogData, (id, hwid, log_text, request_timestamp))
DESCRIBE_RECORD(UserData, (user_model, user_tutorial, user_tutorial_rewards, user_powerup, user_level, user_friends,
                           social_gifts, social_rewards, user_booster, is_admin))

}  // namespace app::protocol
