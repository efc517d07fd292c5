#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/models/AppTypes.h"
#include "platform/data/Decimal.h"

namespace platform {
class Picture;
}

// The application's own records, apart from those that travel (app/protocol). They are values, except for the five
// that are changed, compared or removed by identity, or that outlive their list: `Friend`, `LevelResult`, `Reward`,
// `Purchase` and `Offer` are held by std::shared_ptr. Pictures belong to `platform::Pictures`.
namespace app {

struct VirtualResource {
    float amount = 0;
    VirtualResourceType type = VirtualResourceType::None;

    int count() const;  // the amount, cut off towards zero
    bool operator==(const VirtualResource&) const = default;
};

// People ------------------------------------------------------------------------------------------------------------

struct User {
    std::string socialId;
    std::string name;
    bool isFakeName = false;
    std::string photoUrl;
    const platform::Picture* avatar = nullptr;
    const platform::Picture* photo = nullptr;  // the downloaded one; until then the avatar
    bool isDefaultPicture = false;
    int lastUnlockedLevel = 1;

    bool hasSocialId() const { return !socialId.empty(); }
    int lastCompletedLevel() const { return lastUnlockedLevel - 1; }
};

// "Local milliseconds" are those of `TimeLifeController`.
struct Player : User {
    static constexpr int defaultLifesCount = 5;

    int userId = 0;  // the server's
    std::string localId;
    std::string countryCode;
    int lifes = defaultLifesCount;
    int coins = 0;
    int socialPoints = 0;
    int socialLevel = 1;
    int inAppsCount = 0;
    bool isTester = false;
    RateUsChoice rateUsChoice = RateUsChoice::None;
    std::int64_t rateUsTimestamp = 0;  // when he was last asked, in Unix milliseconds
    bool hasHookLife = false;          // a life is held for the level that is played
    std::string announcedWin;          // that is yet to be recorded, as the offline buffer would keep it
    bool isFreeCoinsShowed = false;
    std::int64_t timeToFullLifes = 0;        // when all lives are back, in local milliseconds
    std::int64_t timeToFullLifesServer = 0;  // the same by the server's clock
    bool isActivateNextLevel = false;
    bool isMoveToNextNode = false;  // his marker has yet to walk to the unlocked level
    int levelFocusTo = -1;          // the node that the map opens at; -1: not chosen
    int age = 0;
    int gdprStatus = 0;
    int lastLevel = 0;
    bool isHardTutorialCompleted = false;  // as the server says
    int dailyBonusOffsetTime = 0;

    bool hasUserId() const { return userId > 0; }
};

// Times are in local milliseconds.
struct Friend : User {
    bool isAnonymous = false;
    bool hasGame = false;
    int friendshipId = 0;
    int score = 0;
    int giftCount = 0;
    std::int64_t giftTimestamp = 0;        // of the last gift, by the server's clock
    std::int64_t giftTimestampClient = 0;  // when the next is possible; 0: now
    int inviteCount = 0;
    std::int64_t inviteTimestamp = 0;
    std::int64_t intiteTimestampClient = 0;
};
using Friends = std::vector<std::shared_ptr<Friend>>;

// The order of names: by their characters, without regard to case in Latin and Cyrillic.
bool isNameBefore(const std::string& a, const std::string& b);
void sortByName(Friends& friends);  // stable

struct Message {
    MessageActionType actionType = MessageActionType::None;
    MessageGiftType giftType = MessageGiftType::None;
    std::string userId;
};

// Levels ------------------------------------------------------------------------------------------------------------

struct LevelResult {
    int amountStars = 0;
    int scores = 0;
    int playedTimes = 0;
    int numberOfWins = 0;
    int numberOfWinsWith3Stars = 0;
    int numberOfLose = 0;
    bool isCompleted = false;
    bool isNewRecord = false;
};

struct Level {
    int number = 0;
    std::shared_ptr<LevelResult> result;  // absent until it has one
    bool isCurrent = false;

    LevelResult& ensureResult();  // to write into; makes an empty one if there is none

    int amountStars() const { return result ? result->amountStars : 0; }
    int scores() const { return result ? result->scores : 0; }
    int playedTimes() const { return result ? result->playedTimes : 0; }
    int numberOfWins() const { return result ? result->numberOfWins : 0; }
    int numberOfWinsWith3Stars() const { return result ? result->numberOfWinsWith3Stars : 0; }
    int numberOfLose() const { return result ? result->numberOfLose : 0; }
    bool isNewRecord() const { return result && result->isNewRecord; }
    bool isCompleted() const { return scores() > 0; }  // not the result's flag, which a lost level may have too
};

struct Location {
    int id = 0;
    int number = 0;  // from 1
    std::vector<Level> levels;

    int getLastLevelNumber() const { return levels.empty() ? 0 : levels.back().number; }
};

// A line of a leaderboard.
struct LevelScore {
    int score = 0;
    std::shared_ptr<Friend> user;
};
void sortByScore(std::vector<LevelScore>& scores);  // the highest first; stable

// The keys of a location's pictures and of the cat's colours in it.
struct InGameEnvironment {
    int number = 0;
    std::string footerSprite;
    std::string headerSprite;
    std::string catTintColor;
    std::string catRimColor;
};

// Belongings --------------------------------------------------------------------------------------------------------

// Stored under these names.
struct PowerUp {
    PowerUpStatus Status = PowerUpStatus::None;
    PowerUpType Type = PowerUpType::None;
    std::int32_t Amount = 0;      // owned
    std::int32_t FreeAmount = 0;  // lent for a tutorial

    bool IsAllowed() const { return Status == PowerUpStatus::Available; }
    bool operator==(const PowerUp&) const = default;
};
const platform::Type& typeOf(const PowerUp*);

struct Booster {
    int id = 0;
    BoosterType type = BoosterType::None;
    int openLevel = 0;
    int conditionGold = 0;  // its price
    int rewardCount = 0;    // how many one purchase gives
};

struct UserBooster {
    int id = 0;
    BoosterType type = BoosterType::None;
    int count = 0;
    bool isAvailable = false;
};

struct Reward {
    int id = 0;
    RewardForActionType rewardForAction = RewardForActionType::Nope;
    VirtualResource resource;
    std::string title;        // a text's key
    std::string description;  // a text's key
    std::string tag;          // a picture's key
    std::int64_t timeReceived = 0;
    int collectedStatus = 0;
};
using Rewards = std::vector<std::shared_ptr<Reward>>;

struct Gift {
    int id = 0;
    std::shared_ptr<Friend> sender;  // always there: a stranger is the anonymous friend
    std::shared_ptr<Reward> reward;

    VirtualResource resource() const { return reward ? reward->resource : VirtualResource{}; }
};

// Tutorials ---------------------------------------------------------------------------------------------------------

struct TutorialLevel {
    int id = 0;
    int number = 0;  // of its level
    TutorialCategoryType categoryType = TutorialCategoryType::None;
    TutorialLevelType type = TutorialLevelType::None;
    std::shared_ptr<Reward> reward;  // may be absent

    // What one of the type `Powerup` teaches, and how many it lends.
    PowerUpType powerUpType = PowerUpType::None;
    int freeAmount = 0;
};

struct TutorialMark {
    int numberLevel = 0;  // whose tutorial is done
};

// Purchases ---------------------------------------------------------------------------------------------------------

struct PurchaseProduct {
    std::string id;
    std::string tag;  // a picture's key
    VirtualResource resource;
    float baseAmount = 0;
    float additionalAmount = 0;
    float bonusPercent = 0;

    float amount() const { return resource.amount; }
    VirtualResourceType type() const { return resource.type; }
};

struct PurchasePrice {
    float price = 0;
    VirtualResourceType type = VirtualResourceType::None;  // coins or cash
    std::string code;
    std::string currency;
    std::string formattedPrice;
};

struct Purchase {
    PurchaseTargetType targetType = PurchaseTargetType::None;
    PurchaseProduct product;
    PurchasePrice price;
};

struct PurchasedProductData {
    std::string productId;
    int isTest = 0;
};

// A pack of coins.
struct ShopProduct {
    std::shared_ptr<Purchase> purchase;
    int productId = 0;
    std::int64_t createdAt = 0;
    std::int64_t updatedAt = 0;
    ProductType productType = ProductType::Consumable;
};

// A product as the device's store tells of it.
struct StoreProduct {
    int productId = 0;
    std::string storeProductId;
    std::string currencyCode;
    float price = 0;
    std::string formattedPrice;
};

// A product as the server tells of it.
struct StaticProduct {
    int id = 0;
    std::string storePackageId;
    ProductType productType = ProductType::Consumable;
};

// Offers ------------------------------------------------------------------------------------------------------------

struct BundleContent {
    int id = 0;
    int staticBundleId = 0;
    VirtualResource resource;
};

struct OfferBundle {
    int id = 0;
    std::string name;
    int contentCount = 0;
    std::vector<BundleContent> bundleContent;
};

// Times are in Unix seconds.
struct Offer {
    int id = 0;
    int userId = 0;
    std::int64_t activationTime = 0;
    int staticOfferId = 0;
    std::string name;
    std::string titleKey;
    std::string previewUrl;
    std::string iconUrl;
    int levelProgressMin = 0;
    int levelProgressMax = 0;
    int duration = 0;
    std::int64_t startTime = 0;
    std::int64_t endTime = 0;
    platform::Decimal cost;
    platform::Decimal costProfit;
    platform::Decimal costDiscount;
    OfferType type = OfferType::None;
    OfferStatus status = OfferStatus::NotActive;
    OfferTimerDisplay displayTimer = OfferTimerDisplay::No;
    OfferDurationType durationType = OfferDurationType::None;
    OfferCostType costType = OfferCostType::None;
    OfferDisplayType displayType = OfferDisplayType::None;
    OfferTriggerType triggerType = OfferTriggerType::None;
    OfferBundle bundle;
    std::optional<StaticProduct> product;
    const platform::Picture* iconTexture = nullptr;  // absent until it is downloaded
    const platform::Picture* previewTexture = nullptr;

    bool isTickable() const;  // it runs out
    bool canDisplayTimer() const { return isTickable() && displayTimer == OfferTimerDisplay::Yes; }
};
using Offers = std::vector<std::shared_ptr<Offer>>;

// Daily bonuses -----------------------------------------------------------------------------------------------------

struct DailyBonusBundleContent {
    int id = 0;
    int staticBundleId = 0;
    VirtualResourceType resourceType = VirtualResourceType::None;
    int count = 0;
};

struct DailyBonus {
    int id = 0;        // of the schedule, or of the player's bonus, that holds it
    int staticId = 0;  // its own
    int number = 0;    // the day
    DailyBonusType type = DailyBonusType::Normal;
    int bundleId = 0;
    std::string bundleName;
    int bundleContentCount = 0;
    std::vector<DailyBonusBundleContent> bundleContent;
};

struct DailyBonusSchedule {
    int id = 0;
    std::string name;
    int status = 0;
    int scheduleOrder = 0;
    std::vector<DailyBonus> dailyBonuses;
};

struct UserDailyBonus {
    int id = 0;
    int userId = 0;
    UserDailyBonusStatus status = UserDailyBonusStatus::None;
    std::int64_t createdAt = 0;  // Unix seconds
    int impressionsCount = 0;
    DailyBonus dailyBonus;

    int number() const { return dailyBonus.number; }
    DailyBonusType type() const { return dailyBonus.type; }
    const std::vector<DailyBonusBundleContent>& bundleContent() const { return dailyBonus.bundleContent; }
};

}  // namespace app
