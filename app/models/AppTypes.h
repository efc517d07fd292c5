/*
 * Defines the enumerations that models, the protocol conversion and the signals share, each with a
 * fixed 32-bit base. Most leave their numbers to the order of the enumerators, so a new one
 * belongs at the end, where it shifts none of the others. The typeOf functions at the bottom lead
 * from a type to its description, which holds the names.
 */
#pragma once

#include <cstdint>

#include "platform/data/Record.h"

// The application's enumerations. Their numbers are stored and exchanged, and their names are data too: keys of
// pictures and of documents, fields of analytics events. `platform::nameOf` gives them.
namespace app {

// One numbering for whatever can be owned, bought or given, with gaps between the groups.
// Power-ups and boosters also have enumerations of their own with other numbers: BoosterLine is 35
// here, while BoosterType::Line is 1. Convert between them by meaning, never by a cast.
enum class VirtualResourceType : std::int32_t {
    None = 0,
    Cash = 1,
    Coins = 6,
    Lifes = 11,
    LifesRefill = 12,
    Moves = 16,
    SocialPoints = 21,
    PowerupRemoveOne = 26,
    PowerupRemoveLine = 27,
    PowerupSwapTwo = 28,
    PowerupRemove3Area3x3 = 29,
    PowerupShuffle = 30,
    BoosterLine = 35,
    BoosterBomb = 36,
    BoosterSuper = 37,
};

// The power-ups follow the same order as in VirtualResourceType but count from 1: RemoveOne is 1
// here and 26 there, Shuffle is 5 here and 30 there.
enum class PowerUpType : std::int32_t { None, RemoveOne, RemoveLine, SwapTwo, Remove3Area3x3, Shuffle };
enum class PowerUpStatus : std::int32_t { None, Locked, Available };
enum class BoosterType : std::int32_t { None, Line, Bomb, Super };

// The real power-ups without None, for loops over them. An index is therefore one less than the
// number: powerUpTypes[0] is RemoveOne, whose number is 1. A new power-up must be added here by
// hand.
inline constexpr PowerUpType powerUpTypes[] = {PowerUpType::RemoveOne, PowerUpType::RemoveLine, PowerUpType::SwapTwo,
                                               PowerUpType::Remove3Area3x3, PowerUpType::Shuffle};

enum class PurchaseTargetType : std::int32_t { None, Internal, External };  // paid with coins, or in the store
enum class PurchaseFailTypes : std::int32_t { None, NoConnection, ServerFailed, PurchaseCancelled, NotEnoughCoins };
enum class ProductType : std::int32_t { Consumable, NonConsumable, Subscription };

enum class OfferType : std::int32_t { None, Fixed, Float, Trigger };
// Zero is a real state here, not a None: a value-initialised status reads as NotActive.
enum class OfferStatus : std::int32_t { NotActive, Active, Expired };
enum class OfferCostType : std::int32_t { None, IAP, Premium };
enum class OfferDisplayType : std::int32_t { None, Shop, Lobby };
enum class OfferDurationType : std::int32_t { None, Instant, DurationBased };
enum class OfferTimerDisplay : std::int32_t { No, Yes };
enum class OfferTriggerType : std::int32_t { None, HardTutorialComplete, OutOfCoins, FailLevelFiveTimes };

// Starts at 1 and has no name for 0, so a zeroed value is neither of the two.
enum class DailyBonusType : std::int32_t { Normal = 1, Special = 2 };
enum class UserDailyBonusStatus : std::int32_t { None, Available, Accepted };

enum class RewardForActionType : std::int32_t {
    Nope,
    DailyBonus,
    GiftFromFriend,
    CompletedHardTutorial,
    BonusForSocialAction,
    PowerUpInSoftTutorial,
    AdsReward,
};

enum class MessageActionType : std::int32_t { None, Send, Receive, Share };
enum class MessageGiftType : std::int32_t { None, Lifes, SocialPoint };

enum class TutorialCategoryType : std::int32_t { None, Soft, Hard };  // the hard ones are compulsory
enum class TutorialLevelType : std::int32_t { None, General, Powerup };
enum class RateUsChoice : std::int32_t { None, Accept, Reject, Later };

// Online is 0, so a value-initialised mode means online; there is no unknown state.
enum class ConnectionModeType : std::int32_t { Online, Offline };

// Numbered from 0 to 9 by position; a step inserted in the middle would renumber those after it.
enum class LoadingStatusType : std::int32_t {
    None,
    ConnectToFacebook,
    GetPlayerProfile,
    GetFriendsProfiles,
    ConnectToServer,
    ServerRegistration,
    FacebookLogin,
    ServerFriendsRegistration,
    GatheringFriendsData,
    FriendsProgressLoading,
};

// How a level's goal is shown.
enum class GoalPanelType : std::int32_t { None, ScoreGoal, ElementsGoal };
// The numbers run by position from 0 to Stopper at 10.
enum class GoalElementType : std::int32_t {
    None,
    OrangeElement,
    RedElement,
    GreenElement,
    PinkElement,
    YellowElement,
    BlueElement,
    FloorElement,
    BottomRowElement,
    Stone,
    Stopper,
};

// How a level stands on the map.
enum class NodeType : std::int32_t { Loked, Completed, Current };

// Declared next to the enumerations so that they are found by the argument's type, through its
// namespace. A null pointer of the right type is enough to call one, as the argument is not read.
const platform::Type& typeOf(const VirtualResourceType*);
const platform::Type& typeOf(const PowerUpType*);
const platform::Type& typeOf(const PowerUpStatus*);
const platform::Type& typeOf(const BoosterType*);
const platform::Type& typeOf(const PurchaseTargetType*);
const platform::Type& typeOf(const PurchaseFailTypes*);
const platform::Type& typeOf(const OfferType*);
const platform::Type& typeOf(const OfferStatus*);
const platform::Type& typeOf(const OfferCostType*);
const platform::Type& typeOf(const OfferDisplayType*);
const platform::Type& typeOf(const OfferTriggerType*);
const platform::Type& typeOf(const RewardForActionType*);
const platform::Type& typeOf(const TutorialCategoryType*);
const platform::Type& typeOf(const RateUsChoice*);
const platform::Type& typeOf(const ConnectionModeType*);
const platform::Type& typeOf(const LoadingStatusType*);
const platform::Type& typeOf(const GoalPanelType*);
const platform::Type& typeOf(const GoalElementType*);
const platform::Type& typeOf(const NodeType*);

}  // namespace app
