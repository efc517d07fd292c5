#pragma once

#include <cstdint>
#include <string>

#include "platform/data/Record.h"

// The tables of the local database. A record's name is its table's, a field's name its column's.
namespace app {

// One row, with the key 0. The fields are those of `Player`.
struct SqlPlayer {
    std::int32_t Id = 0;
    std::int32_t UserId = 0;
    std::string LocalId;
    std::string SocialId;
    std::string Name;
    std::string CountryCode;
    bool IsTester = false;  // never set: the server says it at every login
    std::int32_t Coins = 0;
    std::int32_t Lives = 0;
    std::int32_t SocialLevel = 0;
    std::int32_t SocialPoints = 0;
    std::int32_t LastUnlockedLevel = 0;
    std::string PowerUps;  // the table of `PowerUpModel`, as JSON
    std::int64_t TimeToFullLifes = 0;
    std::int64_t TimeToFullLifesServer = 0;
    bool HasHookLife = false;
    bool IsFreeCoinsShowed = false;
    std::int32_t RateUsChoice = 0;  // the server's code
    std::int64_t RateUsTimestamp = 0;
    std::int32_t InAppsCount = 0;
    std::int32_t Age = 0;
    std::int32_t GdprStatus = 0;
    std::int32_t LastLevel = 0;
    bool IsHardTutorialCompleted = false;
    std::int32_t DailyBonusOffsetTime = 0;
    std::string AnnouncedWin;
};

// One row. In spite of their names the two flags mean muted, so that a fresh row plays sound.
struct SqlSettings {
    std::int32_t Id = 0;
    bool IsSfxEnabled = false;
    bool IsMusicEnabled = false;
    float CameraSize = 0;
};

// One row: the versions of the stored static data and texts.
struct SqlDescription {
    std::int32_t Id = 0;
    std::int32_t StaticVersion = 0;
    std::int32_t LocaleVersion = 0;
};

// A tutorial that is completed.
struct SqlTutorialLevel {
    std::int32_t Id = 0;  // the tutorial's
    std::int32_t LevelNumber = 0;
};

// A reward that was received.
struct SqlReward {
    std::int32_t Id = 0;
    std::int32_t RewardId = 0;
};

// What was bought for coins, with the purchase's number while the server has yet to answer it.
struct SqlOpenPurchase {
    std::string Id;
    std::string Number;
};

// These two tables stay empty: the server keeps results and purchases.
struct SqlLevelResult {
    std::int32_t Id = 0;
    std::int32_t LevelId = 0;
    std::int32_t HighScore = 0;
    std::int32_t StarsAmount = 0;
    std::int32_t PlayedTimes = 0;
    std::int32_t NumberOfWins = 0;
    std::int32_t NumberOfWinsWith3Stars = 0;
    std::int32_t NumberOfLose = 0;
};

struct SqlPurchase {
    std::int32_t Id = 0;
    std::string PurchaseId;
    std::int32_t PurchaseCount = 0;
};

const platform::Type& typeOf(const SqlPlayer*);
const platform::Type& typeOf(const SqlSettings*);
const platform::Type& typeOf(const SqlDescription*);
const platform::Type& typeOf(const SqlTutorialLevel*);
const platform::Type& typeOf(const SqlReward*);
const platform::Type& typeOf(const SqlOpenPurchase*);
const platform::Type& typeOf(const SqlLevelResult*);
const platform::Type& typeOf(const SqlPurchase*);

}  // namespace app
