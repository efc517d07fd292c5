#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/AppErrorStatus.h"
#include "app/protocol/Responses.h"
#include "platform/scene/Log.h"

namespace app {

class CommandRunner;
struct CommandContext;

// The only way to the game server: one operation for each command. The context owns it. Main thread only.
//
// A command reports once, through its caller's actions, any of which may be absent. An action may run inside the call
// that starts the command, start others, or destroy its caller; it may also come when the caller is gone, so he ties
// it to his life. What the server answers with maintenance reports nothing but `serverOnMaintenanceSignal`.
//
// Without a connection a command fails with `GeneralNoInternetConnection`, unless it says "also offline".
//
// Who asks because the player has pressed something gives an `onFail`, and only he: if the key is refused, since
// another device has logged in, the game then logs in anew.
class CommandInvoker {
public:
    using Action = std::function<void()>;
    using OnFail = std::function<void(AppErrorStatus)>;
    template <class... Results>
    using OnResult = std::function<void(const Results&...)>;

    using Scores = std::vector<LevelScore>;
    using Products = std::vector<PurchasedProductData>;
    using VerificationData = std::array<std::string, 2>;  // of the store: the purchase, then its receipt
    using OnLevelRecorded =
        OnResult<int, protocol::List<protocol::UserLevelData>, std::optional<protocol::UserOfferData>>;

    explicit CommandInvoker(const CommandContext& context);
    ~CommandInvoker();

    // Commands that are under way end without calling anything, and none starts any more.
    void release();

    // The start: greeting, versions, static data and texts, consent. Where consent must be asked it raises
    // `gdprAcceptRequiredSignal` and reports nothing. Also offline, for a player who has been online before.
    void loadApp(Action onComplete = {}, OnFail onFail = {});
    void hi(OnResult<int, protocol::AppData> onComplete,
            OnFail onFail = {});  // whether consent is needed, and versions
    void checkClientVersion(std::string clientVersion, Action onCompleted = {}, OnFail onCheckFail = {});
    void checkApiVersion(std::string apiVersion, Action onCompleted = {}, OnFail onCheckFail = {});
    void checkStaticVersion(std::string staticUrl, int staticVersion, Action onCompleted = {}, OnFail onCheckFail = {});
    void checkLocalization(std::string url, int version, Action onCompleted = {});
    void checkGdpr(int gdprStatus, Action onCompleted = {}, OnFail onCheckFail = {});
    void acceptGdpr(int age, int gdprStatus, Action onComplete = {}, OnFail onFail = {});
    void withdrawGdpr(Action onComplete = {}, OnFail onFail = {});
    void pingServer(OnResult<std::int64_t> onCompleted = {}, OnFail onFail = {});  // the server's time

    // For the crash reports.
    void logDetails(std::string logText, std::string logInfo, platform::LogLevel logType, Action onComplete = {},
                    OnFail onFail = {});
    void logWarning(std::string logText, const std::string& logClass, const std::string& logMethod);

    // Login. Connecting and disconnecting raise their signals as well; the others are their steps.
    void registerPlayer(int age, int gdprStatus, Action onComplete = {}, OnFail onFail = {});
    void connectAsGuest(Action onStart = {}, Action onComplete = {}, OnFail onFail = {});
    void loginAsGuest(Action onComplete = {}, OnFail onFail = {});
    void connectAsFacebook(Action onStart = {}, Action onComplete = {}, OnFail onFail = {});
    void loginAsFacebook(std::string socialId, std::string socialName, bool isDefaultPicture, Friends friends,
                         Action onComplete = {}, OnFail onFail = {});
    void registrationFriends(std::vector<std::string> socialIds, Action onComplete = {}, OnFail onFail = {});
    void logoutAsFacebook(Action onComplete = {}, OnFail onFail = {});
    void disconnectAsFacebook(Action onStart = {}, Action onComplete = {}, OnFail onFail = {});
    void socialDisconnect(Action onStart = {}, Action onComplete = {}, OnFail onFail = {});  // the same

    // Friends. A leaderboard has the highest score first.
    void getSocialData(Action onComplete = {}, OnFail onFail = {});
    void getSocialGiftList(Action onCompleted = {}, OnFail onFail = {});
    void socialRatingProgress(Action onComplete = {}, OnFail onFail = {});
    void socialRatingLevel(int levelId, OnResult<Scores> onCompleted = {}, OnFail onFail = {});
    void getFriendsLeaderboard(int levelNumber, OnResult<Scores> onComplete, OnFail onFail = {});  // with the player
    // Gives the friend, and the reward if this gift has earned one.
    void socialSendGift(std::string socialId,
                        OnResult<std::shared_ptr<Friend>, std::shared_ptr<Reward>> onComplete = {}, OnFail onFail = {});
    // Gives the gifts that still wait, as far as the server has told. Also offline.
    void socialAcceptGift(int giftId, OnResult<std::vector<Gift>> onComplete = {}, OnFail onFail = {});
    void socialRewardClaim(int socialRewardId, OnResult<Rewards> onComplete = {}, OnFail onFail = {});

    // Levels. A result that loses the connection on its way completes all the same, and a win is sent again later.
    void startLevelCommand(int levelNumber, std::vector<int> userBoosterIds, Action onLevelStarted = {},
                           OnFail onStartLevelFail = {});
    void checkLevel(int levelNumber, Action onCompleted = {}, OnFail onFail = {});
    // The player is shown a win before it is recorded. Should the game end in between, the next login sends it.
    void announceWin(int levelNumber, int score, int starsAmount);
    void completeLevel(int levelNumber, int highScore, int starsAmount, int remainingMoves, Action onCompleted = {},
                       OnFail onFail = {});
    // Spends the life that the level still holds.
    void loseLevel(int levelNumber, int remainingMoves, Action onCompleted = {}, OnFail onFail = {});
    void leaveLevel(int levelNumber, int remainingMoves, Action onCompleted = {}, OnFail onFail = {});
    // The step of those three that speaks to the server. Gives the level's number, all results, and an offer that it
    // has triggered. Also offline.
    void sendLevelRecord(int state, const Level& level, int remainingMoves, OnLevelRecorded onCompleted = {},
                         OnFail onFail = {});
    void winLevelRecord(const Level& level, int remainingMoves, OnLevelRecorded onCompleted = {}, OnFail onFail = {});

    // Tutorials. Both also offline.
    void tutorialCompletedRecord(const TutorialLevel& tutorial, Action onCompleted = {}, OnFail onFail = {});
    void tutorialReceiveReward(int rewardId, Action onCompleted = {}, OnFail onFail = {});

    // Uses a power-up that the player owns. Also offline.
    void levelConsumePowerUp(int levelNumber, PowerUpType type, Action onComplete = {}, OnFail onFail = {});

    // Purchases for coins. Too few coins are told by `purchaseFailedSignal` alone, and a bought booster by
    // `purchaseSuccessSignal`.
    void internalPurchaseCommon(const Purchase& purchase, Action onComplete = {}, OnFail onFail = {});
    void buyBoosterCommand(int userBoosterId, OnFail onPurchaseFailed = {});

    // What was paid in the store.
    void buyShopItem(VerificationData data, OnResult<Products> onCompleted = {}, OnFail onFail = {});
    void consumePendingPurchases(VerificationData data, OnResult<Products> onCompleted = {}, OnFail onFail = {});
    void buyOfferWithRealCurrency(VerificationData data, Action onCompleted = {}, OnFail onFail = {});

    // Offers. Loading and closing tell their success by `offersLoadedSignal` and `offerClosedSignal`.
    void buyOfferWithPremiumCurrency(int offerId, Action onCompleted = {}, OnFail onFail = {});
    void loadOffers(OnFail onFail = {});
    void showOffers(const Offers& offers);
    void showOffer(const std::shared_ptr<Offer>& offer);
    void closeOffer(int offerId, OnFail onFail = {});

    // The daily bonus, which is asked for once a minute at most, and the question for a rating.
    void getDailyBonuses(Action onCompleted = {}, OnFail onFail = {});
    void showDailyBonus(int dailyBonusId);
    void claimDailyBonus(int dailyBonusId, Action onCompleted = {}, OnFail onFail = {});
    void setRateUs(RateUsChoice rateUsChoice, Action onCompleted = {}, OnFail onFail = {});

    // Rewarded videos. Each raises its signal before it reports, with false where its request has failed.
    void vadsExtraLiveCheck(Action onCompleted = {}, OnFail onFail = {});
    void vadsExtraLiveAccept(Action onCompleted = {}, OnFail onFail = {});
    void vadsExtraMovesCheck(Action onCompleted = {}, OnFail onFail = {});
    void vadsExtraMovesAccept(Action onCompleted = {}, OnFail onFail = {});
    void vadsExtraPowerUpActivation(Action onCompleted = {}, OnFail onFail = {});
    void vadsExtraPowerUpAccept(Action onCompleted = {}, OnFail onFail = {});

    // Cheats. One that has nothing to change fails with `UnknownServerError` and sends nothing.
    void cheatAddCoins(int coinsAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatRemoveCoins(int coinsAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatResetAllCoins(Action onCompleted = {}, OnFail onFail = {});
    void cheatSetCoins(int coinsAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatAddLifes(int lifesAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatRemoveLifes(int lifesAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatResetAllLifes(Action onCompleted = {}, OnFail onFail = {});
    void cheatSetLifes(int lifesAmount, Action onCompleted = {}, OnFail onFail = {});
    void cheatUnlockNextLevel(Action onCompleted = {}, OnFail onFail = {});
    void cheatUnlockNext5Levels(Action onCompleted = {}, OnFail onFail = {});
    void cheatUnlockNextLocation(Action onCompleted = {}, OnFail onFail = {});
    void cheatUnlockAllLevels(Action onCompleted = {}, OnFail onFail = {});
    void cheatResetCurrentLevel(Action onCompleted = {}, OnFail onFail = {});
    void cheatResetAllLevels(Action onCompleted = {}, OnFail onFail = {});
    void cheatPassHardTutorial(Action onCompleted = {}, OnFail onFail = {});
    void cheatSetLevelsProgress(std::vector<protocol::UserLevelData> levels, Action onCompleted = {},
                                OnFail onFail = {});
    void cheatAddPowerups(int amount, Action onCompleted = {}, OnFail onFail = {});
    void cheatResetAllPowerups(Action onCompleted = {}, OnFail onFail = {});
    void cheatSetPowerups(std::vector<PowerUp> powerUps, Action onCompleted = {}, OnFail onFail = {});

private:
    std::unique_ptr<CommandRunner> _runner;
};

}  // namespace app
