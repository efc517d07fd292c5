/*
 * Lists the keys under which the screens' texts are stored, grouped by the screen or message that
 * shows them. A constant holds a key and not the words themselves, with the game's title as the
 * exception. Some entries are templates or formats that need values filled in before they can be
 * shown. Two keys are shared by a pair of constants each, so a changed translation can show up in
 * more than one place.
 */
#pragma once

#include <string_view>

// The keys of the texts, for `LocalizationService::get`.
namespace app::AppTexts {

// Use it as it is; passing it to the lookup would ask for an entry named after the title.
inline constexpr std::string_view Game_Title = "Gemwend";  // no key: it is the same in all languages

inline constexpr std::string_view Notifications_FirstRetentionMessageKey = "push_d2";
inline constexpr std::string_view Notifications_SecondRetentionMessageKey = "push_d7";
inline constexpr std::string_view Notifications_LifeRestoredMessageKey = "push_life_refill";
inline constexpr std::string_view Notifications_AllLifesRestoredMessageKey = "push_life_full";

inline constexpr std::string_view NoPossibleMoves_Title = "nmm_title";
inline constexpr std::string_view NoPossibleMoves_Message = "nmm_desc";

inline constexpr std::string_view GoalReinforcement_Title = "grs_title";
// The goals end in base, bottom, set and score in both families, grs_ here and pl_ for the level
// target, so a new goal needs an entry in each.
inline constexpr std::string_view GoalReinforcement_ClearFloor = "grs_base";
inline constexpr std::string_view GoalReinforcement_BottomRow = "grs_bottom";
inline constexpr std::string_view GoalReinforcement_Recipe = "grs_set";
inline constexpr std::string_view GoalReinforcement_HighScore = "grs_score";

inline constexpr std::string_view LevelTarget_Title = "pl_title";
inline constexpr std::string_view LevelTargetGoal_ClearFloor = "pl_base";
inline constexpr std::string_view LevelTargetGoal_BottomRow = "pl_bottom";
inline constexpr std::string_view LevelTargetGoal_Recipe = "pl_set";
inline constexpr std::string_view LevelTargetGoal_HighScore = "pl_score";
// One letter tells this key from the next: all_desc goes with losing and alv_desc with winning.
inline constexpr std::string_view LevelTargetLose_Message = "all_desc";
inline constexpr std::string_view LevelTargetWin_Message = "alv_desc";
inline constexpr std::string_view LevelTargetWin_BoosterUnlock = "pl_unlock_level";

inline constexpr std::string_view ResourceLife_LabelFull = "lp_full";

// Yields a format for the time, not a finished label, so the time has to be put into it.
inline constexpr std::string_view GetLives_TimerFormat = "lp_restore_time_format";

inline constexpr std::string_view SocialActivity_InviteTabMessage = "fp_desc";
inline constexpr std::string_view SocialActivity_GiftTabMessage = "fp_desc2";
// The same key as InformationPopup_LivesForAds_Title: a new wording for one changes the other.
inline constexpr std::string_view SocialActivity_SendGiftTitle = "lives_for_ads_title";
inline constexpr std::string_view SocialActivity_SendGifMessage = "mb_text_message";

// Two values build the key: 3 and 2 give tl3_2. They have to be filled in before the lookup, as
// the text with its braces is no key itself.
inline constexpr std::string_view Tutorial_KeyTemplate = "tl{0}_{1}";

// The title puts the tool last, ppr_title_whisk, and the description puts it in the middle,
// ppr_whisk_desc, so the two need separate patterns.
inline constexpr std::string_view PowerupPurchase_Whisk = "ppr_title_whisk";
inline constexpr std::string_view PowerupPurchase_WhiskDescription = "ppr_whisk_desc";
inline constexpr std::string_view PowerupPurchase_Teeth = "ppr_title_teeth";
inline constexpr std::string_view PowerupPurchase_TeethDescription = "ppr_teeth_desc";
inline constexpr std::string_view PowerupPurchase_Paw = "ppr_title_paw";
inline constexpr std::string_view PowerupPurchase_PawDescription = "ppr_paw_desc";
inline constexpr std::string_view PowerupPurchase_Hammer = "ppr_title_hammer";
inline constexpr std::string_view PowerupPurchase_HammerDescription = "ppr_hammer_desc";
inline constexpr std::string_view PowerupPurchase_Popper = "ppr_title_popper";
inline constexpr std::string_view PowerupPurchase_PopperDescription = "ppr_popper_desc";
// Carries the shop's prefix rather than ppr_, just as PowerupPurchase_Free below carries the
// tutorial's, so a search by ppr_ misses both.
inline constexpr std::string_view PowerupPurchase_Buy = "shop_buy";
inline constexpr std::string_view PowerupPurchase_Get = "ppr_get";
inline constexpr std::string_view PowerupPurchase_Free = "tl_powerup_free";

inline constexpr std::string_view Reward_TutorialCoins_Subtitle = "tl_fc_subtitle";
inline constexpr std::string_view Reward_TutorialCoins_Description = "tl_fc_desc";
// The 2 is part of the key, though the constant's name doesn't show it.
inline constexpr std::string_view Reward_TutorialCoins_Button = "tl_fc_button2";

inline constexpr std::string_view RewardPopup_Gift_Title = "gpr_title";
inline constexpr std::string_view RewardPopup_General_Title = "rwp_fp_title";
inline constexpr std::string_view RewardPopup_General_Button = "rwp_fp_button";

// The numbers follow the order of this list and not the kind of hint: ld_hint1 and ld_hint8 are
// both about power-ups, ld_hint4 about boosters. A screen that picks by number has to stay within
// 1 to 8.
inline constexpr std::string_view Hint_PowerupShuffle = "ld_hint1";
inline constexpr std::string_view Hint_Match5_L_T = "ld_hint2";
inline constexpr std::string_view Hint_Match5CreateSuperBooster = "ld_hint3";
inline constexpr std::string_view Hint_ComboBoosters = "ld_hint4";
inline constexpr std::string_view Hint_PowerupRemove3Group3x3 = "ld_hint5";
inline constexpr std::string_view Hint_PowerupRemoveOne = "ld_hint6";
inline constexpr std::string_view Hint_PowerupSwapTwo = "ld_hint7";
inline constexpr std::string_view Hint_PowerupRemoveLine = "ld_hint8";

inline constexpr std::string_view FriendInviteError_Title = "fp_error_title";
inline constexpr std::string_view FriendInviteError_Desc = "fp_error_desc";
inline constexpr std::string_view FriendInviteError_Button = "fp_error_button";
// The blocked invite has fp_error_block_ keys, while the message error further down has fp_block_;
// the two are easily mixed up.
inline constexpr std::string_view FriendInviteBlockError_Title = "fp_error_block_title";
inline constexpr std::string_view FriendInviteBlockError_Desc = "fp_error_block_desc";
inline constexpr std::string_view FriendInviteBlockError_Button = "fp_error_block_button";

inline constexpr std::string_view FriendMessageError_Title = "fp_block_title";
inline constexpr std::string_view FriendMessageError_Desc = "fp_block_desc";
inline constexpr std::string_view FriendMessageError_Button = "fp_block_button";

// The level target has its own word for the player, apart from the general
// PlayerName_You_Placeholder below.
inline constexpr std::string_view PlayerName_You_Placeholder_LevelTarget = "hscr_user";
inline constexpr std::string_view PlayerName_You_Placeholder = "tp_placeholder1";

inline constexpr std::string_view FriendName_Placeholder = "tp_placeholder2";

// The text for a wait with no step of its own; the constants after it each describe one step of
// connecting or loading.
inline constexpr std::string_view LoadingPopup_Desc_Default = "wpp_desc";
inline constexpr std::string_view LoadingPopup_Desc_CheckParloApplication = "wpp_chk_parlo_desc";
inline constexpr std::string_view LoadingPopup_Desc_GetParloToken = "wpp_get_token_desc";
inline constexpr std::string_view LoadingPopup_Desc_GetPlayerProfile = "wpp_get_prfl_desc";
inline constexpr std::string_view LoadingPopup_Desc_GetFriendsProfiles = "wpp_get_frs_prfl_desc";
inline constexpr std::string_view LoadingPopup_Desc_ServerRegistration = "wpp_serv_reg_desc";
inline constexpr std::string_view LoadingPopup_Desc_ParloLogin = "wpp_parlo_login_desc";
inline constexpr std::string_view LoadingPopup_Desc_ServerFriendsRegistration = "wpp_serv_fr_reg_desc";
inline constexpr std::string_view LoadingPopup_Desc_FriendsProgressLoading = "wpp_fr_progress_desc";
inline constexpr std::string_view LoadingPopup_Desc_ConnectToParlo = "lpv_text1";
// This constant and the next both hold fbcp_desc, so the text stays the same when the wait passes
// from the server to the friends' data.
inline constexpr std::string_view LoadingPopup_Desc_ConnectToServer = "fbcp_desc";
inline constexpr std::string_view LoadingPopup_Desc_GatheringFriendsData = "fbcp_desc";

inline constexpr std::string_view OutOfMoves_Desc = "om_desc";

// Most of these popups come as a set of title, description and button, so a new one usually needs
// three entries.
inline constexpr std::string_view InformationPopup_GeneralError_Title = "rtu_error_title";
inline constexpr std::string_view InformationPopup_GeneralError_Description = "rtu_error_desc";
inline constexpr std::string_view InformationPopup_GeneralError_Button = "rtu_error_button";
inline constexpr std::string_view InformationPopup_NotEnoughCoinsError_Title = "nec_error_title";
inline constexpr std::string_view InformationPopup_NotEnoughCoinsError_Description = "nec_error_desc";
inline constexpr std::string_view InformationPopup_NotEnoughCoinsError_Button = "nec_error_button";
inline constexpr std::string_view InformationPopup_FullLives_Title = "mb_fulllives_title";
inline constexpr std::string_view InformationPopup_FullLives_Description = "mb_fulllives_desc";
inline constexpr std::string_view InformationPopup_FullLives_Button = "mb_fulllives_button";
// This set has no button key, only a title and a notice.
inline constexpr std::string_view InformationPopup_ServerOnMaintenance_Title = "ftu_server_title";
inline constexpr std::string_view InformationPopup_ServerOnMaintenance_Desc = "ftu_server_notice";
inline constexpr std::string_view InformationPopup_StepsForAds_Title = "steps_for_ads_title";
// Ends in descr, as the other two offers for watching a video do; the error sets end in desc, so
// the ending can't be assumed.
inline constexpr std::string_view InformationPopup_StepsForAds_Descr = "steps_for_ads_descr";
inline constexpr std::string_view InformationPopup_StepsForAds_Button = "steps_for_ads_button";
inline constexpr std::string_view InformationPopup_LivesForAds_Title = "lives_for_ads_title";
inline constexpr std::string_view InformationPopup_LivesForAds_Descr = "lives_for_ads_descr";
inline constexpr std::string_view InformationPopup_LivesForAds_Button = "lives_for_ads_button";
inline constexpr std::string_view InformationPopup_PowerUpForAds_Title = "power_up_for_ads_title";
// The word For is left out of this constant and the next, but not out of their keys.
inline constexpr std::string_view InformationPopup_PowerUpAds_Descr = "power_up_for_ads_descr";
inline constexpr std::string_view InformationPopup_PowerUpAds_Button = "power_up_for_ads_button";
inline constexpr std::string_view InformationPopup_VadError_Title = "vad_error_title";
inline constexpr std::string_view InformationPopup_VadError_Descr = "vad_error_desc";
inline constexpr std::string_view InformationPopup_VadError_Button = "vad_error_button";
inline constexpr std::string_view InformationPopup_GdprPopup_Title = "gdpr_error_title";
inline constexpr std::string_view InformationPopup_GdprPopup_Description = "gdpr_error_desc";
inline constexpr std::string_view InformationPopup_GdprPopup_Button = "gdpr_error_button";

inline constexpr std::string_view ShopPopup_FreeText = "bk_offer_bonus2";

inline constexpr std::string_view GameSettings_LoginText = "sp_login";
inline constexpr std::string_view GameSettings_LogOutText = "sp_logout";

inline constexpr std::string_view InboxPopup_FacebookFriend = "mb_facebook_friend";

inline constexpr std::string_view OfferPopup_TitleDefault = "offer_popup_title_default";

// A format like GetLives_TimerFormat, to be filled with the time before it is shown.
inline constexpr std::string_view Offers_TimerDisplayFormatKey = "offer_timer_format";

inline constexpr std::string_view DailyBonus_DayText = "db_reward_standard_day";

inline constexpr std::string_view BuyBoosters_LineTitle = "plbp_line_title";
inline constexpr std::string_view BuyBoosters_BombTitle = "plbp_bomb_title";
inline constexpr std::string_view BuyBoosters_SuperTitle = "plbp_super_title";
inline constexpr std::string_view BuyBoosters_LineDesc = "plbp_line_desc";
// The bomb's title is under plbp_bomb_title but its description under plbp_blast_desc, so a key
// built from the kind alone would miss one of them.
inline constexpr std::string_view BuyBoosters_BombDesc = "plbp_blast_desc";
inline constexpr std::string_view BuyBoosters_SuperDesc = "plbp_super_desc";

}  // namespace app::AppTexts
