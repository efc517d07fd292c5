#pragma once

#include <cstdint>
#include <memory>

#include "app/models/Records.h"
#include "app/protocol/AppErrorStatus.h"
#include "framework/core/Signal.h"
#include "framework/text/DateTimeUtils.h"

namespace app {

using framework::Signal;
using framework::TimeSpan;

// What models, controllers and commands tell whoever listens. The signals are there before any model and go after the
// last, with their listeners. Main thread only.
struct AppSignalScope {
    // The program.
    Signal<> backButtonPressedSignal;
    Signal<bool> applicationPausedSignal;  // true on leaving, false on coming back
    Signal<> loadingStatusChangedSignal;
    Signal<> localizationChangedSignal;  // the language, or the table of texts

    // The connection and the server.
    Signal<bool> connectionStateChangedSignal;  // whether there is a network
    Signal<ConnectionModeType> connectionModeChangedSignal;
    Signal<bool> noConnectionFixedSignal;
    Signal<bool> serverOnMaintenanceSignal;
    Signal<std::int64_t> serverTimeUpdatedSignal;  // Unix seconds

    // Login and consent.
    Signal<> connectAsGuestCompletedSignal;
    Signal<AppErrorStatus> connectAsGuestFailedSignal;
    Signal<> connectAsSocialCompletedSignal;
    Signal<AppErrorStatus> connectAsSocialFailedSignal;
    Signal<> accountChangedSignal;  // a connect has ended, well or not, and the player is in another account
    Signal<> disconnectAsSocialCompletedSignal;
    Signal<AppErrorStatus> disconnectAsSocialFailedSignal;
    Signal<> gdprAcceptRequiredSignal;
    Signal<> gdprAcceptedSignal;
    Signal<const User&> userPhotoChangedSignal;

    // The player's belongings, with their numbers after the change.
    Signal<int> playerLifesChangedSignal;
    Signal<int> playerCoinsChangedSignal;
    Signal<PowerUpType, int> playerPowerupChangedSignal;
    Signal<PowerUpType, int, int> playerFreePowerupChangedSignal;  // owned, lent
    Signal<PowerUpType, bool> playerPowerupAllowedSignal;

    // Levels.
    Signal<int> playerExtraMovesAddedSignal;
    Signal<> playerLevelsProgressUpdatedSignal;
    Signal<> characterPowerUpAnimationStartedSignal;
    Signal<> sendLevelRecordSignal;

    // Settings.
    Signal<bool> sfxSettingsChangedSignal;
    Signal<bool> musicSettingsChangedSignal;
    Signal<bool> musicMuteChangedSignal;
    Signal<float> cameraSettingsChangedSignal;

    // Purchases and rewards. A purchase or a reward that has failed may be absent.
    Signal<> storeDataLoadedSignal;
    Signal<std::shared_ptr<Purchase>> purchaseSuccessSignal;
    Signal<std::shared_ptr<Purchase>, PurchaseFailTypes> purchaseFailedSignal;
    Signal<std::shared_ptr<Reward>> rewardSuccessSignal;
    Signal<std::shared_ptr<Reward>> rewardFailedSignal;
    Signal<bool, std::shared_ptr<Reward>> playerRewardCheckedSignal;  // whether one waits, and which

    // Rewarded videos: whether one is to be had, and whether it has earned its reward.
    Signal<bool> vadsExtraLiveCheckedSignal;
    Signal<bool, std::shared_ptr<Reward>> vadsExtraLiveAcceptedSignal;
    Signal<bool> vadsExtraMovesCheckedSignal;
    Signal<bool, std::shared_ptr<Reward>> vadsExtraMovesAcceptedSignal;
    Signal<bool, PowerUpType> vadsExtraPowerUpActivationSignal;
    Signal<bool, PowerUpType, std::shared_ptr<Reward>> vadsExtraPowerUpAcceptSignal;

    // Offers and the daily bonus, with the time that is left.
    Signal<> offersLoadedSignal;
    Signal<> offerClosedSignal;
    Signal<std::shared_ptr<Offer>, TimeSpan> offerTimerTickedSignal;
    Signal<std::shared_ptr<Offer>> offerStatusChangedSignal;
    Signal<> offersCountUpdatedSignal;
    Signal<> dailyBonusesLoadedSignal;
    Signal<> dailyBonusClaimedSignal;
    Signal<TimeSpan> dailyBonusTimerTickedSignal;
};

}  // namespace app
