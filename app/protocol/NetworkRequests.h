/*
 * Holds the wire names of the server's operations, in two groups that are sent in different ways:
 * the first as the value of a form field, the second as a path. The text is the contract with the
 * server, so a constant may be renamed freely but its string may not. Several strings begin with
 * another one, so they have to be told apart by the whole text or with the longer one tried first.
 */
#pragma once

#include <string_view>

namespace app::protocol::NetworkRequests {

// Operations that the field "cmd_id" names.
inline constexpr std::string_view Ping = "ping";
inline constexpr std::string_view Hi = "hi";
// The reply is a GeoResponse, whose country code RegisterResponse brings as well.
inline constexpr std::string_view GetCountryCode = "geo";
inline constexpr std::string_view SetUserName = "user_set_name";
inline constexpr std::string_view RequestLog = "request_log";
inline constexpr std::string_view Register = "register";
// Also the beginning of "login_facebook"; a test for the prefix alone would take one for the
// other.
inline constexpr std::string_view Login = "login";
inline constexpr std::string_view LoginFacebook = "login_facebook";
inline constexpr std::string_view LogoutFacebook = "logout_facebook";
inline constexpr std::string_view InappIos = "inapp_ios";
inline constexpr std::string_view InappAndroid = "inapp_android";
// Not to be confused with TutorialRecord below, which is a path of its own.
inline constexpr std::string_view TutorialReward = "tutorial_reward";
inline constexpr std::string_view LevelConsumePowerUp = "level_consume_powerup";
inline constexpr std::string_view LevelCheck = "level_check";
inline constexpr std::string_view RegisterSocialFriends = "social_friends_register";
inline constexpr std::string_view SocialRatingProgress = "social_rating_progress";
inline constexpr std::string_view SocialRatingLevel = "social_rating_level";
inline constexpr std::string_view SocialInvite = "social_invite";
inline constexpr std::string_view SocialGiftSend = "social_gift_send";
inline constexpr std::string_view SocialGiftAccept = "social_gift_accept";
inline constexpr std::string_view SocialRewardClaim = "social_reward_claim";
inline constexpr std::string_view GetSocialGiftList = "social_gift_list";
inline constexpr std::string_view GetSocialData = "social_data";
inline constexpr std::string_view CheatGold = "cheat_gold";
// The wire says "lives" here but "live" in PurchaseLifes, so neither string can be derived from
// the other.
inline constexpr std::string_view CheatLifes = "cheat_lives";
inline constexpr std::string_view CheatSocial = "cheat_social";
inline constexpr std::string_view CheatPowerups = "cheat_powerup";
inline constexpr std::string_view CheatSetLevelsProgress = "cheat_level";
inline constexpr std::string_view CheatResetProgress = "cheat_reset";
inline constexpr std::string_view SetRateUs = "user_set_rate_accept";
inline constexpr std::string_view VadsExtraliveAccept = "vads_extralive_accept";
inline constexpr std::string_view VadsExtraliveCheck = "vads_extralive_check";
inline constexpr std::string_view VadsExtraMovesAccept = "vads_moves_accept";
inline constexpr std::string_view VadsExtraMovesCheck = "vads_moves_check";
// Power-up videos have an activate step where lives and moves have a check.
inline constexpr std::string_view VadsExtraPowerUpActivate = "vads_powerup_activate";
inline constexpr std::string_view VadsExtraPowerUpAccept = "vads_powerup_accept";
inline constexpr std::string_view GdprAccept = "gdpr";
inline constexpr std::string_view GdprDelete = "gdpr_delete";

// Operations that a path names. One that ends in "/" is followed by an id; PurchasePowerUp by "/" and an id.
inline constexpr std::string_view ShopNewApiKey = "shop";
// The bare path is an operation itself and also the start of the four below it.
inline constexpr std::string_view GetOffersApiKey = "offers";
inline constexpr std::string_view CloseOfferApiKey = "offers/close/";
inline constexpr std::string_view ShowOffersApiKey = "offers/show";
inline constexpr std::string_view BuyOfferWithPremiumCurrencyApiKey = "offers/accept/";
inline constexpr std::string_view BuyOfferWithRealCurrencyApiKey = "offers/charge";
inline constexpr std::string_view ConsumePendingPurchase = "consume";
inline constexpr std::string_view TutorialRecord = "tutorial/record";
inline constexpr std::string_view LevelRecord = "level/record";
// The slash is not part of the constant, so the caller adds it: id 3 gives "purchase/powerup/3".
inline constexpr std::string_view PurchasePowerUp = "purchase/powerup";
inline constexpr std::string_view PurchaseLifes = "purchase/live";
// Stands complete, without an id, as PurchaseLifes does.
inline constexpr std::string_view PurchaseMoves = "purchase/moves";
inline constexpr std::string_view DailyBonuses = "daily-bonuses";
inline constexpr std::string_view ShowDailyBonus = "daily-bonuses/show";
inline constexpr std::string_view ClaimDailyBonus = "daily-bonuses/claim/";
// Here the slash is included: id 3 gives "purchase/booster/3", and adding another would double it.
inline constexpr std::string_view BuyBooster = "purchase/booster/";
inline constexpr std::string_view StartLevel = "level/start/";

}  // namespace app::protocol::NetworkRequests
