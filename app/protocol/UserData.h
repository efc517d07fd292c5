/*
 * Models a player's state as value structs, gathered in UserData, where the profile and the lists
 * are optional so that a message can carry just a part. Records point to the shared content by id,
 * such as powerup_id or static_booster_id, while offers and daily bonuses embed the full content
 * record. Rewards, offers, daily bonuses, videos, friends' progress and log entries are not in
 * UserData; they are records of their own. Generic code reaches the descriptions through the
 * typeOf overloads at the end.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/protocol/StaticData.h"

// What the server knows of one player. Fields are named as on the wire; times are Unix seconds.
namespace app::protocol {

// A list that may be left out. Left out, it says nothing; empty, it says that there is nothing.
template <class Item>
using List = std::optional<std::vector<Item>>;

// The numbers are 0, 1 and 2 in this order and travel on the wire, so the order must not change.
enum class BoosterStatus : std::int32_t { None, Locked, Available };

// Flags such as is_active are whole numbers rather than bool, as the wire has them. A fresh
// profile is all zeros and empty texts, which cannot be told from real zeros; whether a profile
// came at all is told by the optional around it, as in UserData.
struct UserProfileData {
    std::int32_t id = 0;
    std::int32_t is_active = 0;
    std::string name;
    std::int32_t gold = 0;
    std::int32_t inapp_gold = 0;
    std::int32_t reward_gold = 0;
    std::int64_t gold_timestamp = 0;
    // Identifies the player's session to the server by its name on the wire, so keep it out of
    // logs when a whole profile is printed.
    std::string auth_key;
    std::string facebook_id;
    std::int64_t last_login_timestamp = 0;
    std::int64_t register_timestamp = 0;
    std::int64_t last_action_timestamp = 0;
    std::int32_t lives = 0;
    std::int64_t lives_timestamp = 0;  // since when the next life is on its way
    std::int32_t social_exp = 0;
    std::int32_t social_sublevel = 0;
    std::int32_t social_level = 0;
    std::int32_t inapps_count = 0;
    std::int32_t rate_accept = 0;
    std::int64_t rate_accept_timestamp = 0;
    std::int64_t vads_life_timestamp = 0;
    std::int64_t vads_moves_timestamp = 0;
    std::int32_t vads_powerup_id = 0;
    std::int64_t vads_powerup_timestamp = 0;
    std::int64_t gdpr_timestamp = 0;
    std::int32_t gdpr_status = 0;
    std::int32_t age = 0;
    std::int32_t last_level = 0;
    std::int32_t hard_tutor_complete = 0;  // 1 or 0
};

// One row for each power-up a player has, with the amount in `count`; the kind is found through
// powerup_id.
struct UserPowerUpData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t powerup_id = 0;
    std::int32_t count = 0;
    std::int32_t status = 0;
};

struct UserBoosterData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t static_booster_id = 0;
    // Typed, unlike the plain status numbers of the other records, so it can be compared by name.
    BoosterStatus status = BoosterStatus::None;
    std::int32_t count = 0;
    std::int64_t created_at = 0;
    std::int64_t updated_at = 0;
};

// Counters without an id or a level of their own; they belong to the UserLevelData that holds
// them.
struct UserLevelStatisticData {
    std::int32_t total_count = 0;
    std::int32_t win_count = 0;
    std::int32_t lose_count = 0;
    std::int32_t three_stars_count = 0;
};

struct UserLevelData {
    std::int32_t id = 0;
    std::string user_id;  // a text here
    std::int32_t level_id = 0;
    std::int32_t stars = 0;
    std::int32_t score = 0;
    std::int32_t moves = 0;
    std::int32_t completion_state = 0;
    // Absent is not the same as four zeros: without statistics nothing is known of the attempts,
    // so test before reading.
    std::optional<UserLevelStatisticData> statistics;
};

// Keeps user_id as a text where UserTutorialReward keeps a number, so the two cannot be compared
// without converting one.
struct UserTutorialData {
    std::int32_t id = 0;
    std::string user_id;  // a text here
    std::int32_t tutorial_id = 0;
    std::int32_t perma_spent_powerup_id = 0;
    std::int32_t perma_spent_powerup_count = 0;
    std::int32_t completion_state = 0;
};

struct UserTutorialReward {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t tutorial_id = 0;
    std::int32_t powerup_id = 0;
    std::int32_t powerup_count = 0;
    std::int32_t gold = 0;
};

struct UserRewardData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t static_reward_id = 0;
    std::int32_t timestamp = 0;
    std::int32_t status = 0;
};

// Its product_id is a text, while ShopData has a number under the same name; the two are not
// interchangeable.
struct UserInAppData {
    std::string product_id;
    std::int32_t is_test = 0;
};

// Whether a rewarded video may be watched, and from when.
struct UserVadsExtraData {
    std::int32_t status = 0;
    std::int64_t available_timestamp = 0;
};
using UserVadsExtraLiveData = UserVadsExtraData;
using UserVadsExtraMovesData = UserVadsExtraData;

// A separate struct because it also says which power-up is meant. The other two kinds of video
// share UserVadsExtraData through aliases, which are one and the same type to the compiler and
// cannot be told apart by overloading.
struct UserVadsExtraPowerUpData {
    std::int32_t status = 0;
    std::int32_t power_up_id = 0;
    std::int64_t available_timestamp = 0;
};

// An offer as one player has it.
struct UserOfferData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t status = 0;
    std::int64_t activation_time = 0;
    // A full copy of the offer, so it stays readable without a list of offers to look it up in.
    // The id above is that of the player's record, and offer.id is that of the offer itself.
    OfferData offer;
};

struct UserDailyBonusData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t status = 0;
    std::int64_t created_at = 0;
    std::int32_t impressions_count = 0;
    // Here too the outer id and status belong to the player's record, and those inside to the
    // bonus.
    DailyBonusData daily_bonus;
};

// Both ends are Facebook ids held as text, not the numeric user_id of the other records. Gifts and
// invitations each have their own time and count.
struct UserFriendshipData {
    std::int32_t id = 0;  // of the friendship
    std::string user_facebook_id;
    std::string friend_facebook_id;
    std::int32_t is_playing_game = 0;
    std::int64_t gift_timestamp = 0;
    std::int32_t gift_count = 0;
    std::int64_t invite_timestamp = 0;
    std::int32_t invite_count = 0;
};

struct UserSocialGiftData {
    std::int32_t id = 0;
    std::string sender_facebook_id;
    std::string receiver_facebook_id;
    std::int64_t timestamp = 0;
    // The sender's profile may be missing, so code that shows a name needs a fallback;
    // sender_facebook_id is there in any case.
    std::optional<UserProfileData> sender_user_model;
};

// Holds the amounts themselves beside social_reward_id, with room for one kind of power-up,
// whereas SocialRewardData can list several.
struct UserSocialRewardData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::int32_t social_reward_id = 0;
    std::int64_t timestamp = 0;
    std::int32_t gold = 0;
    std::int32_t life = 0;
    std::int32_t powerup_id = 0;
    std::int32_t powerup_count = 0;
};

// A friend's result on a level.
struct UserProgressData {
    std::int32_t id = 0;
    std::int32_t user_id = 0;
    std::string facebook_id;
    std::int32_t level_id = 0;
    std::int32_t stars = 0;
    std::int32_t score = 0;
    std::int32_t moves = 0;
    std::int32_t comletion_state = 0;  // so it is spelt on the wire
};

// Stands alone: it refers to a device text and not to a user_id.
struct LogData {
    std::int32_t id = 0;
    std::string hwid;
    std::string log_text;
    std::int64_t request_timestamp = 0;
};

// The whole game state of a player.
struct UserData {
    // Take over a part only if it has a value. For example, an absent user_powerup leaves the
    // known power-ups as they are, while a present but empty list means that the player has none.
    std::optional<UserProfileData> user_model;
    List<UserTutorialData> user_tutorial;
    List<UserTutorialReward> user_tutorial_rewards;
    List<UserPowerUpData> user_powerup;
    List<UserLevelData> user_level;
    List<UserFriendshipData> user_friends;
    List<UserSocialGiftData> social_gifts;
    List<UserSocialRewardData> social_rewards;
    List<UserBoosterData> user_booster;
    // Not optional, so a fresh record reads as 0 and cannot show whether the field was sent.
    std::int32_t is_admin = 0;
};

// BoosterStatus needs an overload like the structs do, because it is the type of a member of
// UserBoosterData.
const platform::Type& typeOf(const BoosterStatus*);
const platform::Type& typeOf(const UserProfileData*);
const platform::Type& typeOf(const UserPowerUpData*);
const platform::Type& typeOf(const UserBoosterData*);
const platform::Type& typeOf(const UserLevelStatisticData*);
const platform::Type& typeOf(const UserLevelData*);
const platform::Type& typeOf(const UserTutorialData*);
const platform::Type& typeOf(const UserTutorialReward*);
const platform::Type& typeOf(const UserRewardData*);
const platform::Type& typeOf(const UserInAppData*);
const platform::Type& typeOf(const UserVadsExtraData*);
const platform::Type& typeOf(const UserVadsExtraPowerUpData*);
const platform::Type& typeOf(const UserOfferData*);
const platform::Type& typeOf(const UserDailyBonusData*);
const platform::Type& typeOf(const UserFriendshipData*);
const platform::Type& typeOf(const UserSocialGiftData*);
const platform::Type& typeOf(const UserSocialRewardData*);
const platform::Type& typeOf(const UserProgressData*);
const platform::Type& typeOf(const LogData*);
const platform::Type& typeOf(const UserData*);

}  // namespace app::protocol
