#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace app::protocol {

struct ConstantData;
struct PowerUpData;

// The numbers and codes that the server owns, by their meaning. A value: each game has its own, filled from the static
// data. Until then all is 0.
struct ConstantsData {
    using Log = std::function<void(const std::string& line)>;

    // Unknown names and types are passed over. A value that should be a number and is none is told to the log, and its
    // field stays as it is.
    void applyConstants(std::span<const ConstantData> constants, std::span<const PowerUpData> powerups,
                        const Log& log = {});
    bool applyConstant(std::string_view name, std::string_view value);  // false for a value that is no number
    void applyPowerUpConstant(std::string_view type, std::int32_t id);

    static std::vector<std::string_view> names();  // all that applyConstant knows

    // How a level or a tutorial ended.
    std::int32_t levelCompletionStatGoalReached = 0;
    std::int32_t levelCompletionStateNoMoreMoves = 0;
    std::int32_t levelCompletionStateLevelLeaved = 0;
    std::int32_t tutorialCompletionStateCompleted = 0;
    std::int32_t tutorialCompletionStateSkipped = 0;
    std::int32_t tutorialCompletionStateLeaved = 0;

    // A new player, and lives. Timer k is the seconds from k - 1 lives to k.
    std::int32_t registerLivesCount = 0;
    std::int32_t registerGoldCount = 0;
    std::int32_t maxLivesCount = 0;
    std::int32_t live1RegenerationTimer = 0;
    std::int32_t live2RegenerationTimer = 0;
    std::int32_t live3RegenerationTimer = 0;
    std::int32_t live4RegenerationTimer = 0;
    std::int32_t live5RegenerationTimer = 0;

    std::int32_t tutorialTypeSoft = 0;
    std::int32_t tutorialTypeHard = 0;

    // What gifts and invites earn.
    std::int32_t socialGiftExp = 0;
    std::int32_t socialInviteExp = 0;
    std::int32_t socialGiftLife = 0;

    // Prices in coins, and the moves that are bought.
    std::int32_t fullLifesRestoreCost = 0;
    std::int32_t movesRestoreCost = 0;
    std::int32_t movesRestoreCount = 0;

    // Cooldowns are seconds.
    std::int64_t socialGiftCooldown = 0;
    std::int32_t socialGiftLimit = 0;
    std::int64_t socialInviteCooldown = 0;
    std::int32_t socialInviteLimit = 0;

    std::int32_t inAppPlatformAndroid = 0;
    std::int32_t inAppPlatformIos = 0;
    std::string appStoreLink;
    std::string googleStoreLink;

    std::int32_t rateUsNoDecision = 0;
    std::int32_t rateUsAccepted = 0;
    std::int32_t rateUsRejected = 0;
    std::int32_t rateUsLater = 0;

    // Rewarded videos.
    std::int32_t vadsLifeCooldown = 0;
    std::int32_t vadsMovesCooldown = 0;
    std::int32_t vadsPowerUpCooldown = 0;
    std::int32_t vadsLifeReward = 0;
    std::int32_t vadsStatusUnavailable = 0;
    std::int32_t vadsStatusUnavailableByTime = 0;
    std::int32_t vadsStatusAvailable = 0;

    std::int32_t rewardTypeGold = 0;
    std::int32_t rewardTypeLive = 0;
    std::int32_t rewardTypeMoves = 0;
    std::int32_t rewardTypePowerUp1 = 0;
    std::int32_t rewardTypePowerUp2 = 0;
    std::int32_t rewardTypePowerUp3 = 0;
    std::int32_t rewardTypePowerUp4 = 0;
    std::int32_t rewardTypePowerUp5 = 0;
    std::int32_t rewardSourceVadsExtraLive = 0;
    std::int32_t rewardCollected = 0;
    std::int32_t rewardNotCollected = 0;

    // A player's consent; the greeting says gdprCheckNeed when it must be asked for.
    std::int32_t gdprAccept = 0;
    std::int32_t gdprNotNeeded = 0;
    std::int32_t gdprCheckNeed = 0;
    std::int32_t gdprCheckNone = 0;
    std::int32_t gdprWithdraw = 0;

    std::int32_t resourceCurrency = 0;
    std::int32_t resourceCoins = 0;
    std::int32_t resourceMoves = 0;
    std::int32_t resourceLives = 0;
    std::int32_t resourceLivesRefill = 0;
    std::int32_t resourcePowerupType1 = 0;
    std::int32_t resourcePowerupType2 = 0;
    std::int32_t resourcePowerupType3 = 0;
    std::int32_t resourcePowerupType4 = 0;
    std::int32_t resourcePowerupType5 = 0;

    // The server's ids of the power-ups.
    std::int32_t powerUpRemoveOne = 0;
    std::int32_t powerUpRemoveLine = 0;
    std::int32_t powerUpSwapTwo = 0;
    std::int32_t powerUpRemove3Area3x3 = 0;
    std::int32_t powerUpShuffle = 0;

    // The two social cooldowns in milliseconds. The server doesn't send them: the login writes them.
    std::int64_t socialGiftTimeStamp = 0;
    std::int64_t socialInviteTimeStamp = 0;
};

}  // namespace app::protocol
