#include "app/protocol/Responses.h"

#include "app/protocol/Describe.h"

namespace app::protocol {

const platform::Type& typeOf(const PurchaseStatus*) { return openEnumeration(); }

WIRE_RECORD(HiResponse, (timestamp, cmd_index, status, gdpr, client_version_ios, client_version_android, static_version,
                         static_url, locale_version, locale_url, api_version))
WIRE_RECORD(RegisterResponse, (user_id, timestamp, country_code))
WIRE_RECORD(LoginResponse, (timestamp, auth_key, gamestate))
WIRE_RECORD(ProfileResponse, (timestamp, user_model))
WIRE_RECORD(PingResponse, (timestamp))
WIRE_RECORD(GeoResponse, (timestamp, country_code))
WIRE_RECORD(LogResponse, (timestamp, log))
WIRE_RECORD(AcceptGdprResponse, (user_model))
WIRE_RECORD(StartLevelResponse, (timestamp, user_model, user_booster, activated_boosters))
WIRE_RECORD(LevelCheckResponse, (timestamp, details, status))
WIRE_RECORD(LevelRecordResponse, (timestamp, user_model, user_level, offers, user_booster, unlocked_booster))
WIRE_RECORD(PowerUpDataResponse,
            (timestamp, user_model, user_powerups, vads_power_up_data, status, description, offers))
WIRE_RECORD(TutorialResponse, (timestamp, user_model, user_powerup, user_tutorial, user_tutorial_rewards))
WIRE_RECORD(BuyBoosterResponse, (timestamp, status, user_model, user_booster))
WIRE_RECORD(InternalPurchaseResponse, (timestamp, user_model, status, description, offers))
WIRE_RECORD(BuyShopItemAndroidResponse, (products, user_model))
WIRE_RECORD(StorePurchaseResponse, (products, user_model, timestamp, offers, user_powerups, user_booster))
WIRE_RECORD(BuyOfferWithPremiumCurrencyResponse,
            (timestamp, status, bought_offer, offers, user_model, user_powerups, user_booster))
WIRE_RECORD(LoadOffersResponse, (offers))
WIRE_RECORD(ShowOffersResponse, (timestamp, offers))
WIRE_RECORD(DailyBonusesResponse, (timestamp, status, next_date_daily_bonus, current_schedule_bonus_number,
                                   available_daily_bonus, current_schedule, received_current_schedule_bonuses))
WIRE_RECORD(ClaimDailyBonusResponse,
            (timestamp, status, next_date_daily_bonus, current_schedule_bonus_number, user_model, user_powerups,
             available_daily_bonus, current_schedule, received_current_schedule_bonuses, user_booster))
WIRE_RECORD(VadsExtraliveCheckResponse, (timestamp, vads_extralive_data))
WIRE_RECORD(VadsExtraliveAcceptResponse, (timestamp, reward, vads_extralive_data, user_model))
WIRE_RECORD(VadsExtraMovesCheckResponse, (timestamp, vads_moves_data))
WIRE_RECORD(VadsExtraMovesAcceptResponse, (timestamp, reward, vads_moves_data))
WIRE_RECORD(VadsExtraPowerUpActivateResponse, (timestamp, vads_power_up_data))
WIRE_RECORD(VadsExtraPowerUpAcceptResponse, (timestamp, reward, vads_power_up_data))
WIRE_RECORD(FriendsRegisterResponse, (timestamp, user_model, user_friends))
WIRE_RECORD(SocialDataResponse, (timestamp, user_model, friends_progress, social_gifts))
WIRE_RECORD(SocialGiftsResponse, (timestamp, user_model, social_gifts))
WIRE_RECORD(SocialRatingResponse, (timestamp, user_model, friends_progress, level_progress))
WIRE_RECORD(SocialCommonResponse,
            (timestamp, user_model, social_gifts, social_rewards, user_powerups, user_friend_model, user_booster))
WIRE_RECORD(LevelsProgressResponse, (timestamp, user_model, user_levels, user_tutorial, user_powerups))
WIRE_RECORD(ResetProgressResponse, (timestamp, gamestate))
WIRE_RECORD(ErrorResponse, (id, status, description))

}  // namespace app::protocol
