/*
 * Gathers the string keys for scenes, prefabs, colours, sprites and sounds as compile-time views,
 * grouped by the kind of asset. Code refers to the constant while the lookup sees the text, so a
 * constant can be renamed freely, but a changed text needs the entry it names to change as well.
 * The views point at literals, which live as long as the program, so they may be stored and passed
 * on without a copy. The function declared among the sprites picks a key from a resource type.
 */
#pragma once

#include <string_view>

#include "app/models/AppTypes.h"

// The keys under which the screens ask for scenes, templates, colours, pictures and sounds.
namespace app {

namespace AppScenes {
inline constexpr std::string_view Preloader = "Preloader";
// The core's components, such as the managers and providers, are looked for in this scene.
inline constexpr std::string_view App = "App";
inline constexpr std::string_view UI = "UI";
// The lobby's scene is stored as Map, so the key can't be guessed from the constant's name.
inline constexpr std::string_view Lobby = "Map";
}  // namespace AppScenes

namespace AppPrefabs {
inline constexpr std::string_view InGameFireworks = "ingame_fireworks_vfx";
}  // namespace AppPrefabs

// The light of a location on the cat, and on his rim.
namespace AppColors {
// Tints and rims are numbered alike from 1 to 9, so cat_tint_4 has cat_rim_4 as its counterpart.
// Adding a tint without a rim of the same number would break the pairing.
inline constexpr std::string_view CatTint1 = "cat_tint_1";
inline constexpr std::string_view CatTint2 = "cat_tint_2";
inline constexpr std::string_view CatTint3 = "cat_tint_3";
inline constexpr std::string_view CatTint4 = "cat_tint_4";
inline constexpr std::string_view CatTint5 = "cat_tint_5";
inline constexpr std::string_view CatTint6 = "cat_tint_6";
inline constexpr std::string_view CatTint7 = "cat_tint_7";
inline constexpr std::string_view CatTint8 = "cat_tint_8";
inline constexpr std::string_view CatTint9 = "cat_tint_9";
// The numbers start at 1: an index from 0 has to be raised by one first, so that index 0 gives
// cat_rim_1 and index 8 gives cat_rim_9.
inline constexpr std::string_view CatRim1 = "cat_rim_1";
inline constexpr std::string_view CatRim2 = "cat_rim_2";
inline constexpr std::string_view CatRim3 = "cat_rim_3";
inline constexpr std::string_view CatRim4 = "cat_rim_4";
inline constexpr std::string_view CatRim5 = "cat_rim_5";
inline constexpr std::string_view CatRim6 = "cat_rim_6";
inline constexpr std::string_view CatRim7 = "cat_rim_7";
inline constexpr std::string_view CatRim8 = "cat_rim_8";
inline constexpr std::string_view CatRim9 = "cat_rim_9";
}  // namespace AppColors

namespace AppSprites {
inline constexpr std::string_view InGameBackFooter = "ingame_back_footer";
// No zero is put before a single digit: the second header is ingame_back_header_2 and the twelfth
// ingame_back_header_12, so a key built with a padded 02 would match none of them.
inline constexpr std::string_view InGameBackHeader1 = "ingame_back_header_1";
inline constexpr std::string_view InGameBackHeader2 = "ingame_back_header_2";
inline constexpr std::string_view InGameBackHeader3 = "ingame_back_header_3";
inline constexpr std::string_view InGameBackHeader4 = "ingame_back_header_4";
inline constexpr std::string_view InGameBackHeader5 = "ingame_back_header_5";
inline constexpr std::string_view InGameBackHeader6 = "ingame_back_header_6";
inline constexpr std::string_view InGameBackHeader7 = "ingame_back_header_7";
inline constexpr std::string_view InGameBackHeader8 = "ingame_back_header_8";
inline constexpr std::string_view InGameBackHeader9 = "ingame_back_header_9";
inline constexpr std::string_view InGameBackHeader10 = "ingame_back_header_10";
inline constexpr std::string_view InGameBackHeader11 = "ingame_back_header_11";
inline constexpr std::string_view InGameBackHeader12 = "ingame_back_header_12";
// The pictures run from 1 to 5; a shop with more packs than that has to reuse one.
inline constexpr std::string_view ShopPopupCoins1 = "shop_popup_coins_1";
inline constexpr std::string_view ShopPopupCoins2 = "shop_popup_coins_2";
inline constexpr std::string_view ShopPopupCoins3 = "shop_popup_coins_3";
inline constexpr std::string_view ShopPopupCoins4 = "shop_popup_coins_4";
inline constexpr std::string_view ShopPopupCoins5 = "shop_popup_coins_5";
// The reward_ pictures are apart from the purchase_ ones further down, although both name the same
// power-ups with the same endings.
inline constexpr std::string_view RewardPowerupRemoveOne = "reward_powerup_remove_one";
inline constexpr std::string_view RewardPowerupRemoveLine = "reward_powerup_remove_line";
inline constexpr std::string_view RewardPowerupSwapTwo = "reward_powerup_swap_two";
// getSpriteByVirtualResourceType doesn't return this key for its type: it hands out
// PowerupPurchaseRemove3Area3x3 instead, so a change here doesn't alter what that function shows.
inline constexpr std::string_view RewardPowerupRemove3Area3x3 = "reward_powerup_remove_3area3x3";
inline constexpr std::string_view RewardPowerupShuffle = "reward_powerup_shuffle";
inline constexpr std::string_view RewardCoins = "reward_coins";
// The constant is singular and the text plural, so the key can't be derived from the constant's
// name.
inline constexpr std::string_view RewardLife = "reward_lives";
// To be filled in before use: swap_two in place of {0} gives purchase_powerup_swap_two, the same
// text as PowerupPurchaseSwapTwo. The template and the five full keys have to change together.
inline constexpr std::string_view PowerupPurchaseTemplate = "purchase_powerup_{0}";
inline constexpr std::string_view PowerupPurchaseRemoveOne = "purchase_powerup_remove_one";
inline constexpr std::string_view PowerupPurchaseRemoveLine = "purchase_powerup_remove_line";
inline constexpr std::string_view PowerupPurchaseSwapTwo = "purchase_powerup_swap_two";
inline constexpr std::string_view PowerupPurchaseRemove3Area3x3 = "purchase_powerup_remove_3area3x3";
inline constexpr std::string_view PowerupPurchaseShuffle = "purchase_powerup_shuffle";
// Stands for the LifesRefill type in getSpriteByVirtualResourceType, while the plain Lifes type
// uses RewardLife.
inline constexpr std::string_view PurchaseLives = "purchase_lives";
inline constexpr std::string_view PurchaseMoves = "purchase_moves";
// Also the fallback of getSpriteByVirtualResourceType for types without a case of their own.
inline constexpr std::string_view AvatarDefaultPlayer = "avatar_default_player";
inline constexpr std::string_view AvatarDefaultFriends = "avatar_default_friends";
inline constexpr std::string_view RedBadgeIcon = "red_badge_icon";
inline constexpr std::string_view YellowBadgeIcon = "yellow_badge_icon";

// The picture of a resource as a reward.
std::string_view getSpriteByVirtualResourceType(VirtualResourceType type);
}  // namespace AppSprites

namespace AppSounds {
// Lobby and map have separate music here, although the scene constant Lobby carries the name Map.
inline constexpr std::string_view LobbyMusic = "lobby_music";
inline constexpr std::string_view MapMusic = "map_music";
inline constexpr std::string_view GameMusic = "game_music";
inline constexpr std::string_view WinMusic = "win_music";
inline constexpr std::string_view LoseMusic = "lose_music";
inline constexpr std::string_view CorrectSwap = "correct_swap";
inline constexpr std::string_view IdleSwap = "idle_swap";
inline constexpr std::string_view ActiveMatch = "active_match";
// The numbers run from 1 to 8. A counter that goes past 8 has to be held there, as passive_match_9
// isn't among the keys.
inline constexpr std::string_view PassiveMatch1 = "passive_match_1";
inline constexpr std::string_view PassiveMatch2 = "passive_match_2";
inline constexpr std::string_view PassiveMatch3 = "passive_match_3";
inline constexpr std::string_view PassiveMatch4 = "passive_match_4";
inline constexpr std::string_view PassiveMatch5 = "passive_match_5";
inline constexpr std::string_view PassiveMatch6 = "passive_match_6";
inline constexpr std::string_view PassiveMatch7 = "passive_match_7";
inline constexpr std::string_view PassiveMatch8 = "passive_match_8";
// Base, freeze, stone and stopper have three sounds each, so one rule can build the key from a
// kind and a number from 1 to 3: stone and 2 give stone_destruction_2.
inline constexpr std::string_view BaseDestruction1 = "base_destruction_1";
inline constexpr std::string_view BaseDestruction2 = "base_destruction_2";
inline constexpr std::string_view BaseDestruction3 = "base_destruction_3";
inline constexpr std::string_view FreezeDestruction1 = "freeze_destruction_1";
inline constexpr std::string_view FreezeDestruction2 = "freeze_destruction_2";
inline constexpr std::string_view FreezeDestruction3 = "freeze_destruction_3";
inline constexpr std::string_view StoneDestruction1 = "stone_destruction_1";
inline constexpr std::string_view StoneDestruction2 = "stone_destruction_2";
inline constexpr std::string_view StoneDestruction3 = "stone_destruction_3";
inline constexpr std::string_view StopperDestruction1 = "stopper_destruction_1";
inline constexpr std::string_view StopperDestruction2 = "stopper_destruction_2";
inline constexpr std::string_view StopperDestruction3 = "stopper_destruction_3";
// Lock and plague have one destruction sound each and carry no number, so the numbered rule above
// doesn't fit them.
inline constexpr std::string_view LockDestruction = "lock_destruction";
inline constexpr std::string_view PlagueDestruction = "plague_destruction";
inline constexpr std::string_view PlagueAppearance = "plague_appearance";
inline constexpr std::string_view FallingAppearance = "falling_appearance";
inline constexpr std::string_view FallingTeleport = "falling_teleport";
inline constexpr std::string_view FallingBounce = "falling_bounce";
// Appearance and activation use the same three prefixes, hv, b and s, so a key of one group has
// its partner in the other.
inline constexpr std::string_view HVBoosterAppearance = "hv_booster_appearance";
inline constexpr std::string_view BBoosterAppearance = "b_booster_appearance";
inline constexpr std::string_view SBoosterAppearance = "s_booster_appearance";
inline constexpr std::string_view HVBoosterActivation = "hv_booster_activation";
inline constexpr std::string_view BBoosterActivation = "b_booster_activation";
inline constexpr std::string_view SBoosterActivation = "s_booster_activation";
// The six unordered pairs of three kinds, each written in the order hv, b, s. A swap of s with b
// therefore has to be looked up as bs_combo_activation; there is no sb key.
inline constexpr std::string_view HVHVComboActivation = "hvhv_combo_activation";
inline constexpr std::string_view HVBComboActivation = "hvb_combo_activation";
inline constexpr std::string_view HVSComboActivation = "hvs_combo_activation";
inline constexpr std::string_view BBComboActivation = "bb_combo_activation";
inline constexpr std::string_view BSComboActivation = "bs_combo_activation";
inline constexpr std::string_view SSComboActivation = "ss_combo_activation";
inline constexpr std::string_view PowerupEnabled = "powerup_enabled";
inline constexpr std::string_view PowerupCanceled = "powerup_canceled";
inline constexpr std::string_view PowerUpSelectionSuccess = "powerup_selection_success";
inline constexpr std::string_view RemoveOnePowerupActivation = "remove_one_powerup_activation";
inline constexpr std::string_view RemoveLinePowerupActivation = "remove_line_powerup_activation";
// The name has 3_group here but 3area3x3 in the sprites, so one suffix can't serve both lookups.
inline constexpr std::string_view Remove3GroupPowerupActivation = "remove_3_group_powerup_activation";
inline constexpr std::string_view ShufflePowerupActivation = "shuffle_powerup_activation";
inline constexpr std::string_view SwapPowerupActivation = "swap_powerup_activation";
inline constexpr std::string_view PossibleMatchHint = "possible_match_hint";
inline constexpr std::string_view Shuffling = "shuffling";
inline constexpr std::string_view EmotionalTextAppearance = "emotional_text_appearance";
inline constexpr std::string_view StarAppearance1 = "star_appearance_1";
inline constexpr std::string_view StarAppearance2 = "star_appearance_2";
inline constexpr std::string_view StarAppearance3 = "star_appearance_3";
// The win stars follow another pattern than the three above: app_win_star1 has no underscore
// before the number.
inline constexpr std::string_view StarWinAppearance1 = "app_win_star1";
inline constexpr std::string_view StarWinAppearance2 = "app_win_star2";
inline constexpr std::string_view StarWinAppearance3 = "app_win_star3";
inline constexpr std::string_view CommonClick = "common_click";
inline constexpr std::string_view CloseClick = "close_click";
inline constexpr std::string_view PopupOpen = "popup_open";
inline constexpr std::string_view PopupClose = "popup_close";
inline constexpr std::string_view BuyMoves = "buy_moves";
inline constexpr std::string_view PurchaseSuccess = "purchase_success";
inline constexpr std::string_view DailyBonus = "daily_bonus";
inline constexpr std::string_view LevelUnlocked = "level_unlocked";
inline constexpr std::string_view LevelStart = "level_start";
inline constexpr std::string_view LevelWin = "level_win";
inline constexpr std::string_view LevelLose = "level_lose";
inline constexpr std::string_view CharacterIdle = "character_ingame_idle";
inline constexpr std::string_view CharacterTap = "character_ingame_tap";
inline constexpr std::string_view CharacterWaiting = "character_ingame_waiting";
inline constexpr std::string_view CharacterBooster = "character_ingame_booster";
inline constexpr std::string_view CharacterCombo = "character_ingame_combo";
// The number comes after a v, as in character_ingame_victory_v1, unlike the plain numbers of the
// other sounds.
inline constexpr std::string_view CharacterVictory1 = "character_ingame_victory_v1";
inline constexpr std::string_view CharacterVictory2 = "character_ingame_victory_v2";
// The five endings from here on, hammer, paw, popper, teeth and whisk, are also the names that
// AppTexts uses for the titles of its power-ups.
inline constexpr std::string_view CharacterHammer = "character_ingame_hammer";
inline constexpr std::string_view CharacterPaw = "character_ingame_paw";
inline constexpr std::string_view CharacterPopper = "character_ingame_popper";
inline constexpr std::string_view CharacterTeeth = "character_ingame_teeth";
inline constexpr std::string_view CharacterWhisk = "character_ingame_whisk";
}  // namespace AppSounds

}  // namespace app
