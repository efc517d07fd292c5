#include "game/cheats/CheatsPanelMediator.h"

#include <string>
#include <utility>

#include "app/commands/PurchaseService.h"
#include "app/services/CrashService.h"
#include "app/services/SocialService.h"
#include "framework/text/Format.h"
#include "platform/data/Number.h"
#include "platform/data/Trim.h"
#include "platform/device/Device.h"

namespace game {

namespace {

constexpr int largestDailyBonusOffset = 31;

// With blanks around it and a sign before it. Whatever is no offset counts as 0.
int parseOffset(std::string_view text) {
    text = platform::trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    const int offset = platform::parseNumber<int>(text).value_or(0);
    return offset >= 0 && offset <= largestDailyBonusOffset ? offset : 0;
}

}  // namespace

CheatsPanelMediator::CheatsPanelMediator(const ui::UIContext& context, CheatsPanel& view)
    : ViewMediator(context, view) {
    view.cheatClicked.connect(*this, [this](Cheat cheat) { carryOut(cheat); });
    app.clientController.updateTimerOfLifes.connect(
        *this, [&view](app::TimeSpan timer) { view.setNextLifeRestoringTime(timer); });

    // In a level its button would cover the goal, so there it only comes when it is called.
    uiController.views.inGameWindow->showing.connect(*this, [this, &view] {
        _comesBack = view.isVisible();
        view.hide();
    });
    uiController.views.inGameWindow->hided.connect(*this, [this, &view] {
        if (std::exchange(_comesBack, false)) view.show();
    });
}

void CheatsPanelMediator::subscribe() {
    whileShown(app.playerLifesChangedSignal, [this](int lifesCount) { showLifes(lifesCount); });
    whileShown(app.playerCoinsChangedSignal, [this](int coinsCount) { view.setCoinsCount(coinsCount); });
    whileShown(app.connectionModeChangedSignal, [this](auto) { updateConnectionParamsInCheatPanel(); });
    whileShown(app.connectionStateChangedSignal, [this](bool) { updateConnectionParamsInCheatPanel(); });
}

void CheatsPanelMediator::onShowing() {
    view.setVisibleCheatPanel(true);
    view.setSocialPanelVisible(socialService.isLogged());
    view.setVersion(
        framework::format("Environment: {0}, Version: {1}",
                          {app.environment().label, app.environment().clientConfiguration.getFullVersion()}));
    showLifes(app.player().lifes);
    view.setCoinsCount(app.player().coins);
    updateConnectionParamsInCheatPanel();
    view.setHardwareID(app.storageService.getLocalId());
    view.setDailyBonusOffsetTime(app.player().dailyBonusOffsetTime);
}

void CheatsPanelMediator::showLifes(int lifesCount) {
    view.setLifesCount(lifesCount);
    view.setNextLifeRestoringTime(app.clientController.updateTimerProgress());
}

void CheatsPanelMediator::updateConnectionParamsInCheatPanel() {
    view.setInternetMode(app.connectionModel.isConnected, app.connectionModel.connectionMode);
}

void CheatsPanelMediator::carryOut(Cheat cheat) {
    using enum Cheat;
    switch (cheat) {
        case OpenCheatPanel: return view.setVisibleCheats(true);
        case CloseCheatPanel: return view.setVisibleCheats(false);
        case ToggleSystemInfoPanel: return view.toggleFrameCounter();

        case AddLife: return commandInvoker.cheatAddLifes(1);
        case RemoveLife: return commandInvoker.cheatRemoveLifes(1);
        case ResetAllLife: return commandInvoker.cheatResetAllLifes();

        case Add1Coins: return commandInvoker.cheatAddCoins(1);
        case Add10Coins: return commandInvoker.cheatAddCoins(10);
        case Add100Coins: return commandInvoker.cheatAddCoins(100);
        case Remove10Coins: return commandInvoker.cheatRemoveCoins(10);
        case Remove100Coins: return commandInvoker.cheatRemoveCoins(100);
        case ResetAllCoins: return commandInvoker.cheatResetAllCoins();

        case UnlockNextLevel: return commandInvoker.cheatUnlockNextLevel();
        case UnlockNext5Levels: return commandInvoker.cheatUnlockNext5Levels();
        case UnlockNextLocation: return commandInvoker.cheatUnlockNextLocation();
        case UnlockAllLevels: return commandInvoker.cheatUnlockAllLevels();
        case ResetCurrentLevel: return commandInvoker.cheatResetCurrentLevel();
        case ResetAllLevels: return commandInvoker.cheatResetAllLevels();
        case PassHardTutorial: return commandInvoker.cheatPassHardTutorial();

        case ResetLocalDB: return app.sqlGameService.resetAllDataBase();
        case ResetPlayerPrefs: return world().get<platform::Device>().preferences.clear();

        case ThrowStackOverflowException: return crashService.throwStackOverflowException();
        case ThrowIndexOutOfRangeException: return crashService.throwIndexOutOfRangeException();
        case ThrowNullReferenceException: return crashService.throwNullReferenceException();
        case ThrowNonFatalException: return crashService.throwNonFatalException();
        case ThrowCrashException: return crashService.throwCrashException();
        case ThrowWarningException:
            return commandInvoker.logWarning("MANUALLY GENERATED WARNING", view.object().name(),
                                             "CheatPanel_ThrowWarningException");

        case LogouSocial: return socialService.logout();
        case InviteAllSocial: return socialService.testAppRequestNotInGameFriends();
        case ShareLinkSocial: return socialService.testShareLink();
        case FeedShareSocial: return socialService.testFeedShare();
        case AppRequestSocial: return socialService.testAppRequestInGameFriends();

        case ChangeInternetMode: return app.connectionService.toggleConnectionState();
        case ChangeAutoconnect: return app.connectionService.toggleConnectionModeType();
        case TestLocalNotification: return app.localNotificationsService.testLocalNofication();
        case CancelTestNotification: return app.localNotificationsService.cancelTestNotification();
        case BlockPurchases: return purchaseService.blockPurchases();
        case GetHardwareID: return copyLocalId();
        case SetDailyBonusOffset: return setDailyBonusOffset(view.dailyBonusOffset->text);

        // The server has nothing for these, so their buttons are switched off.
        case Add10SP:
        case Add100SP:
        case Remove10SP:
        case ResetAllSP:
        case UnlockLevelsBeforeLocker:
        case ResetProgress: return;
    }
}

// A new id, and not the player's: a guest logs in with his, so it must not get into the log.
void CheatsPanelMediator::copyLocalId() {
    const std::string id = app.storageService.getLocalId();
    platform::setClipboard(id);
    log("LocalId - " + id);
}

void CheatsPanelMediator::setDailyBonusOffset(std::string_view textOffset) {
    app.player().dailyBonusOffsetTime = parseOffset(textOffset);
    app.storageService.savePlayer();
    log("DailyBonus.OffsetTime - " + std::to_string(app.player().dailyBonusOffsetTime));
}

}  // namespace game
