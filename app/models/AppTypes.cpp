/*
 * Gives enumerations of AppTypes.h their names at run time. One macro writes both the Boost
 * description and the typeOf function, so that neither is there without the other. Enumerations
 * that have no line here have no typeOf in the header either.
 */
#include "app/models/AppTypes.h"

namespace app {

// #E turns the enumeration's identifier into the name of the type, so renaming the enumeration
// changes that name as well. The macro is dropped again at the end of the namespace.
#define DESCRIBE_CHOICES(E, ...)        \
    BOOST_DESCRIBE_ENUM(E, __VA_ARGS__) \
    const platform::Type& typeOf(const E*) { return platform::enumeration<E>(#E); }

// A misspelt enumerator stops the build, but a forgotten one doesn't: whoever adds a value to the
// header must add it here too. The order of the names doesn't set their numbers.
DESCRIBE_CHOICES(VirtualResourceType, None, Cash, Coins, Lifes, LifesRefill, Moves, SocialPoints, PowerupRemoveOne,
                 PowerupRemoveLine, PowerupSwapTwo, PowerupRemove3Area3x3, PowerupShuffle, BoosterLine, BoosterBomb,
                 BoosterSuper)
DESCRIBE_CHOICES(PowerUpType, None, RemoveOne, RemoveLine, SwapTwo, Remove3Area3x3, Shuffle)
DESCRIBE_CHOICES(PowerUpStatus, None, Locked, Available)
DESCRIBE_CHOICES(BoosterType, None, Line, Bomb, Super)
DESCRIBE_CHOICES(PurchaseTargetType, None, Internal, External)
DESCRIBE_CHOICES(PurchaseFailTypes, None, NoConnection, ServerFailed, PurchaseCancelled, NotEnoughCoins)
DESCRIBE_CHOICES(OfferType, None, Fixed, Float, Trigger)
DESCRIBE_CHOICES(OfferStatus, NotActive, Active, Expired)
DESCRIBE_CHOICES(OfferCostType, None, IAP, Premium)
DESCRIBE_CHOICES(OfferDisplayType, None, Shop, Lobby)
DESCRIBE_CHOICES(OfferTriggerType, None, HardTutorialComplete, OutOfCoins, FailLevelFiveTimes)
DESCRIBE_CHOICES(RewardForActionType, Nope, DailyBonus, GiftFromFriend, CompletedHardTutorial, BonusForSocialAction,
                 PowerUpInSoftTutorial, AdsReward)
DESCRIBE_CHOICES(TutorialCategoryType, None, Soft, Hard)
DESCRIBE_CHOICES(RateUsChoice, None, Accept, Reject, Later)
DESCRIBE_CHOICES(ConnectionModeType, Online, Offline)
DESCRIBE_CHOICES(LoadingStatusType, None, ConnectToFacebook, GetPlayerProfile, GetFriendsProfiles, ConnectToServer,
                 ServerRegistration, FacebookLogin, ServerFriendsRegistration, GatheringFriendsData,
                 FriendsProgressLoading)
DESCRIBE_CHOICES(GoalPanelType, None, ScoreGoal, ElementsGoal)
DESCRIBE_CHOICES(GoalElementType, None, OrangeElement, RedElement, GreenElement, PinkElement, YellowElement,
                 BlueElement, FloorElement, BottomRowElement, Stone, Stopper)
DESCRIBE_CHOICES(NodeType, Loked, Completed, Current)

#undef DESCRIBE_CHOICES

}  // namespace app
