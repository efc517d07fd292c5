/*
 * Gives the server's replies as plain structs whose members bear the names of the wire fields, so
 * renaming a member changes what is read. Numbers start at 0, strings empty and records absent,
 * which lets a caller tell a missing record from an empty one. Operations with the same answer
 * share one struct through aliases; these are one type to the compiler, so overloads can't
 * distinguish them. The typeOf overloads at the end connect each struct with its description in
 * Responses.cpp.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/protocol/UserData.h"

// The server's replies. `timestamp` is its time in Unix seconds. Singular and plural names differ from reply to reply,
// as they do on the wire. Every record and every list in a reply may be absent.
namespace app::protocol {

// The values travel as numbers, 0 to 2 in this order, so a new name belongs at the end. Fail has
// to remain 0, and the replies also start from it.
enum class PurchaseStatus : std::int32_t { Fail, Success, None };  // a reply without one has failed

// It carries a client version for each platform, while AppData has room for one, so whoever copies
// the greeting must choose.
struct HiResponse {
    std::int64_t timestamp = 0;
    std::int32_t cmd_index = 0;
    std::string status;
    // To be compared with the gdpr codes of ConstantsData, not tested for being nonzero. Until the
    // static data is applied, gdprCheckNeed and gdprCheckNone are both 0 and the comparison
    // decides nothing.
    std::int32_t gdpr = 0;  // whether consent must be asked
    std::string client_version_ios;
    std::string client_version_android;
    std::int32_t static_version = 0;
    std::string static_url;
    std::int32_t locale_version = 0;
    std::string locale_url;
    std::string api_version;
};

// What the client keeps of the greeting. It never travels.
struct AppData {
    // A single version, unlike the pair in HiResponse; the other members have the greeting's names
    // and types.
    std::string client_version;
    std::int32_t static_version = 0;
    std::string static_url;
    std::int32_t locale_version = 0;
    std::string locale_url;
    std::string api_version;
};

// Brings the new id but no game state; that comes with LoginResponse.
struct RegisterResponse {
    std::int32_t user_id = 0;
    std::int64_t timestamp = 0;
    std::string country_code;
};

struct LoginResponse {
    std::int64_t timestamp = 0;
    // The member's exact name is what gets it hidden when the record is shown: describedRecord
    // looks for auth_key. Under another name it would be shown like any other string.
    std::string auth_key;
    // The whole state of the player, where most other replies hold single parts of it.
    std::optional<UserData> gamestate;
};

// The profile and nothing else.
struct ProfileResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
};
using LogoutResponse = ProfileResponse;
using WithdrawGdprResponse = ProfileResponse;
using SetRateUsResponse = ProfileResponse;
using CheatResourceResponse = ProfileResponse;

struct PingResponse {
    std::int64_t timestamp = 0;
};

struct GeoResponse {
    std::int64_t timestamp = 0;
    std::string country_code;
};

struct LogResponse {
    std::int64_t timestamp = 0;
    std::optional<LogData> log;
};

// Not an alias of ProfileResponse, since it has no timestamp.
struct AcceptGdprResponse {
    std::optional<UserProfileData> user_model;
};

struct StartLevelResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserBoosterData> user_booster;
    // Plain numbers, not booster records as in the member above.
    List<std::int32_t> activated_boosters;
};

struct LevelCheckResponse {
    std::int64_t timestamp = 0;
    std::string details;
    // A bare number, not a PurchaseStatus, so 0 must not be read as Fail.
    std::int32_t status = 0;
};

struct LevelRecordResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    // Singular although it is a list; LevelsProgressResponse calls its list user_levels.
    List<UserLevelData> user_level;
    // Despite the plural this is a single optional record. In the store and offer replies the same
    // name is a list, so code can't treat the two alike.
    std::optional<UserOfferData> offers;  // one record
    List<UserBoosterData> user_booster;
    List<UserBoosterData> unlocked_booster;
};

struct PowerUpDataResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserPowerUpData> user_powerups;
    std::optional<UserVadsExtraPowerUpData> vads_power_up_data;
    // Only Success means that the purchase went through; None and unknown numbers are neither
    // success nor Fail.
    PurchaseStatus status = PurchaseStatus::Fail;
    std::string description;
    std::optional<UserOfferData> offers;  // one record
};

struct TutorialResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    // Named user_powerup here and user_powerups in the other replies, with the same element type.
    List<UserPowerUpData> user_powerup;
    List<UserTutorialData> user_tutorial;
    List<UserTutorialReward> user_tutorial_rewards;
};

struct BuyBoosterResponse {
    std::int64_t timestamp = 0;
    PurchaseStatus status = PurchaseStatus::Fail;
    std::optional<UserProfileData> user_model;
    List<UserBoosterData> user_booster;
};

// Has the status, description and offer of PowerUpDataResponse, but no list of power-ups.
struct InternalPurchaseResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    PurchaseStatus status = PurchaseStatus::Fail;
    std::string description;
    std::optional<UserOfferData> offers;  // one record
};

// Without a timestamp, so a caller can't take the server's time from it.
struct BuyShopItemAndroidResponse {
    List<UserInAppData> products;
    std::optional<UserProfileData> user_model;
};
using InAppIOSResponse = BuyShopItemAndroidResponse;

// An order of the store that may hold more than coins.
struct StorePurchaseResponse {
    List<UserInAppData> products;
    std::optional<UserProfileData> user_model;
    std::int64_t timestamp = 0;
    List<UserOfferData> offers;
    List<UserPowerUpData> user_powerups;
    List<UserBoosterData> user_booster;
};
using BuyOfferWithRealCurrencyAndroidResponse = StorePurchaseResponse;
using BuyOfferWithRealCurrencyIOSResponse = StorePurchaseResponse;
using ConsumePendingPurchasesAndroidResponse = StorePurchaseResponse;
using ConsumePendingPurchasesIOSResponse = StorePurchaseResponse;

struct BuyOfferWithPremiumCurrencyResponse {
    std::int64_t timestamp = 0;
    // Text, unlike the PurchaseStatus of the other purchases, so the two can't share a check.
    std::string status;
    // The offer that was taken, kept apart from the list that follows.
    std::optional<UserOfferData> bought_offer;
    List<UserOfferData> offers;
    std::optional<UserProfileData> user_model;
    List<UserPowerUpData> user_powerups;
    List<UserBoosterData> user_booster;
};

struct LoadOffersResponse {
    List<UserOfferData> offers;
};
using CloseOfferResponse = LoadOffersResponse;

struct ShowOffersResponse {
    std::int64_t timestamp = 0;
    List<UserOfferData> offers;
};

// Its seven members recur in ClaimDailyBonusResponse with the same names and types, so a change to
// one of them usually concerns both.
struct DailyBonusesResponse {
    std::int64_t timestamp = 0;
    std::int32_t status = 0;
    std::int64_t next_date_daily_bonus = 0;
    std::int32_t current_schedule_bonus_number = 0;
    std::optional<UserDailyBonusData> available_daily_bonus;
    std::optional<DailyBonusScheduleData> current_schedule;
    List<UserDailyBonusData> received_current_schedule_bonuses;
};

// Adds the profile, power-ups and boosters to what DailyBonusesResponse holds, so one reply can
// bring both the new schedule and the player's new possessions.
struct ClaimDailyBonusResponse {
    std::int64_t timestamp = 0;
    std::int32_t status = 0;
    std::int64_t next_date_daily_bonus = 0;
    std::int32_t current_schedule_bonus_number = 0;
    std::optional<UserProfileData> user_model;
    List<UserPowerUpData> user_powerups;
    std::optional<UserDailyBonusData> available_daily_bonus;
    std::optional<DailyBonusScheduleData> current_schedule;
    List<UserDailyBonusData> received_current_schedule_bonuses;
    List<UserBoosterData> user_booster;
};

struct VadsExtraliveCheckResponse {
    std::int64_t timestamp = 0;
    std::optional<UserVadsExtraLiveData> vads_extralive_data;
};

// Holds the profile as well as the reward; the replies that accept moves or power-ups have no
// profile.
struct VadsExtraliveAcceptResponse {
    std::int64_t timestamp = 0;
    std::optional<UserRewardData> reward;
    std::optional<UserVadsExtraLiveData> vads_extralive_data;
    std::optional<UserProfileData> user_model;
};

struct VadsExtraMovesCheckResponse {
    std::int64_t timestamp = 0;
    std::optional<UserVadsExtraMovesData> vads_moves_data;
};

// Nothing here updates the profile: the reward and the state of the videos are all it can tell.
struct VadsExtraMovesAcceptResponse {
    std::int64_t timestamp = 0;
    std::optional<UserRewardData> reward;
    std::optional<UserVadsExtraMovesData> vads_moves_data;
};

// No reward yet; that member comes with VadsExtraPowerUpAcceptResponse.
struct VadsExtraPowerUpActivateResponse {
    std::int64_t timestamp = 0;
    std::optional<UserVadsExtraPowerUpData> vads_power_up_data;
};

// The updated power-ups arrive as a list of their own, as there is no profile in this reply.
struct VadsExtraPowerUpAcceptResponse {
    std::int64_t timestamp = 0;
    std::optional<UserRewardData> reward;
    std::optional<UserVadsExtraPowerUpData> vads_power_up_data;
    List<UserPowerUpData> user_powerups;
};

struct FriendsRegisterResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    // A list here, whereas SocialCommonResponse has one optional friendship as user_friend_model.
    List<UserFriendshipData> user_friends;
};

struct SocialDataResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserProgressData> friends_progress;
    List<UserSocialGiftData> social_gifts;
};

// The same as SocialDataResponse without the friends' progress.
struct SocialGiftsResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserSocialGiftData> social_gifts;
};

struct SocialRatingResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserProgressData> friends_progress;
    // Has the same type as friends_progress, so the compiler won't notice if the two are swapped.
    List<UserProgressData> level_progress;
};

// The broadest of the social replies. Absent members are to be expected, so test each one before
// using it.
struct SocialCommonResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserSocialGiftData> social_gifts;
    List<UserSocialRewardData> social_rewards;
    List<UserPowerUpData> user_powerups;
    std::optional<UserFriendshipData> user_friend_model;
    List<UserBoosterData> user_booster;
};

struct LevelsProgressResponse {
    std::int64_t timestamp = 0;
    std::optional<UserProfileData> user_model;
    List<UserLevelData> user_levels;
    // Singular beside two plural lists; the name follows the wire.
    List<UserTutorialData> user_tutorial;
    List<UserPowerUpData> user_powerups;
};

// Brings a full UserData like LoginResponse, but no key.
struct ResetProgressResponse {
    std::int64_t timestamp = 0;
    std::optional<UserData> gamestate;
};

struct ErrorResponse {
    // Needs AppError::getServerErrorStatus before it is shown as an AppErrorStatus, since the
    // numberings differ: 105 is maintenance here but a missing account for merging there. An
    // ErrorResponse that nobody has filled holds 0, the number of BadRequest.
    std::int32_t id = 0;  // a ResponseStatus
    std::string status;   // "error"
    std::string description;
};

// The pointer only selects the overload by its type, and the definitions don't read it. A new
// reply needs its struct, a line here and a DESCRIBE_RECORD in Responses.cpp; an alias needs none
// of these, as it names a type that is already covered.
const platform::Type& typeOf(const PurchaseStatus*);
const platform::Type& typeOf(const HiResponse*);
const platform::Type& typeOf(const RegisterResponse*);
const platform::Type& typeOf(const LoginResponse*);
const platform::Type& typeOf(const ProfileResponse*);
const platform::Type& typeOf(const PingResponse*);
const platform::Type& typeOf(const GeoResponse*);
const platform::Type& typeOf(const LogResponse*);
const platform::Type& typeOf(const AcceptGdprResponse*);
const platform::Type& typeOf(const StartLevelResponse*);
const platform::Type& typeOf(const LevelCheckResponse*);
const platform::Type& typeOf(const LevelRecordResponse*);
const platform::Type& typeOf(const PowerUpDataResponse*);
const platform::Type& typeOf(const TutorialResponse*);
const platform::Type& typeOf(const BuyBoosterResponse*);
const platform::Type& typeOf(const InternalPurchaseResponse*);
const platform::Type& typeOf(const BuyShopItemAndroidResponse*);
const platform::Type& typeOf(const StorePurchaseResponse*);
const platform::Type& typeOf(const BuyOfferWithPremiumCurrencyResponse*);
const platform::Type& typeOf(const LoadOffersResponse*);
const platform::Type& typeOf(const ShowOffersResponse*);
const platform::Type& typeOf(const DailyBonusesResponse*);
const platform::Type& typeOf(const ClaimDailyBonusResponse*);
const platform::Type& typeOf(const VadsExtraliveCheckResponse*);
const platform::Type& typeOf(const VadsExtraliveAcceptResponse*);
const platform::Type& typeOf(const VadsExtraMovesCheckResponse*);
const platform::Type& typeOf(const VadsExtraMovesAcceptResponse*);
const platform::Type& typeOf(const VadsExtraPowerUpActivateResponse*);
const platform::Type& typeOf(const VadsExtraPowerUpAcceptResponse*);
const platform::Type& typeOf(const FriendsRegisterResponse*);
const platform::Type& typeOf(const SocialDataResponse*);
const platform::Type& typeOf(const SocialGiftsResponse*);
const platform::Type& typeOf(const SocialRatingResponse*);
const platform::Type& typeOf(const SocialCommonResponse*);
const platform::Type& typeOf(const LevelsProgressResponse*);
const platform::Type& typeOf(const ResetProgressResponse*);
const platform::Type& typeOf(const ErrorResponse*);

}  // namespace app::protocol
