/*
 * Describes every reply to the platform's data layer, so that one generic mechanism can handle
 * them all. Each DESCRIBE_RECORD line registers the listed members with Boost.Describe and defines
 * the typeOf overload that the header declares. Boost.Describe knows just the members that are
 * named, so a field added to a struct must be added to its list too, or it stays unknown without
 * any compile error. AppData has no line because it doesn't travel, and an alias shares the line
 * of its struct.
 */
#include "app/protocol/Responses.h"

#include "app/protocol/Describe.h"

namespace app::protocol {

// Described as a plain std::int32_t, the enumeration's underlying type, so the two must stay the
// same. A number such as 7 is therefore a possible value, and code that switches on a
// PurchaseStatus must cope with more than the three names.
const platform::Type& typeOf(const PurchaseStatus*) { return openEnumeration(); }

// The inner parentheses keep the field list together as one macro argument. The struct's name
// becomes the record's name as text. Of the replies here only LoginResponse has an auth_key, and
// describedRecord marks it as secret by finding that member, with nothing to write in its line.
DESCRIBE_RECORD(HiResponse, (timestamp, cmd_index, status, gdpr, client_version_ios, client_version_android,
                             static_version, static_url, locale_version, locale_url, api_version))
DESCRIBE_RECORD(RegisterResponse, (user_id, timestamp, country_code))
DESCRIBE_RECORD(LoginResponse, (timestamp, auth_key, gamestate))
DESCRIBE_RECORD(ProfileResponse, (timestamp, user_model))
DESCRIBE_RECORD(PingResponse, (timestamp))
DESCRIBE_RECORD(GeoResponse, (timestamp, country_code))
DESCRIBE_RECORD(LogResponse, (timestamp, log))
DESCRIBE_RECORD(AcceptGdprResponse, (user_model))
DESCRIBE_RECORD(StartLevelResponse, (timestamp, user_model, user_booster, activated_boosters))
DESCRIBE_RECORD(LevelCheckResponse, (timestamp, details, status))
DESCRIBE_RECORD(LevelRecordResponse, (timestamp, user_model, user_level, offers, user_booster, unlocked_booster))
DESCRIBE_RECORD(PowerUpDataResponse,
                (timestamp, user_model, user_powerups, vads_power_up_data, status, description, offers))
DESCRIBE_RECORD(TutorialResponse, (timestamp, user_model, user_powerup, user_tutorial, user_tutorial_rewards))
DESCRIBE_RECORD(BuyBoosterResponse, (timestamp, status, user_model, user_booster))
DESCRIBE_RECORD(InternalPurchaseResponse, (timestamp, user_model, status, description, offers))
DESCRIBE_RECORD(BuyShopItemAndroidResponse, (products, user_model))
DESCRIBE_RECORD(StorePurchaseResponse, (products, user_model, timestamp, offers, user_powerups, user_booster))
DESCRIBE_RECORD(BuyOfferWithPremiumCurrencyResponse,
                (timestamp, status, bought_offer, offers, user_model, user_powerups, user_booster))
DESCRIBE_RECORD(LoadOffersResponse, (offers))
DESCRIBE_RECORD(ShowOffersResponse, (timestamp, offers))
DESCRIBE_RECORD(DailyBonusesResponse, (timestamp, status, next_date_daily_bonus, current_schedule_bonus_number,
                                       available_daily_bonus, current_schedule, received_current_schedule_bonuses))
DESCRIBE_RECORD(ClaimDailyBonusResponse,
                (timestamp, status, next_date_daily_bonus, current_schedule_bonus_number, user_model, user_powerups,
                 available_daily_bonus, current_schedule, received_current_schedule_bonuses, user_booster))
DESCRIBE_RECORD(VadsExtraliveCheckResponse, (timestamp, vads_extralive_data))
DESCRIBE_RECORD(VadsExtraliveAcceptResponse, (timestamp, reward, vads_extralive_data, user_model))
DESCRIBE_RECORD(VadsExtraMovesCheckResponse, (timestamp, vads_moves_data))
DESCRIBE_RECORD(VadsExtraMovesAcceptResponse, (timestamp, reward, vads_moves_data))
DESCRIBE_RECORD(VadsExtraPowerUpActivateResponse, (timestamp, vads_power_up_data))
DESCRIBE_RECORD(VadsExtraPowerUpAcceptResponse, (timestamp, reward, vads_power_up_data, user_powerups))
DESCRIBE_RECORD(FriendsRegisterResponse, (timestamp, user_model, user_friends))
DESCRIBE_RECORD(SocialDataResponse, (timestamp, user_model, friends_progress, social_gifts))
DESCRIBE_RECORD(SocialGiftsResponse, (timestamp, user_model, social_gifts))
DESCRIBE_RECORD(SocialRatingResponse, (timestamp, user_model, friends_progress, level_progress))
DESCRIBE_RECORD(SocialCommonResponse,
                (timestamp, user_model, social_gifts, social_rewards, user_powerups, user_friend_model, user_booster))
DESCRIBE_RECORD(LevelsProgressResponse, (timestamp, user_model, user_levels, user_tutorial, user_powerups))
DESCRIBE_RECORD(ResetProgressResponse, (timestamp, gamestate))
DESCRIBE_RECORD(ErrorResponse, (id, status, description))

}  // namespace app::protocol
