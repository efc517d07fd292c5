#include "ui/shell/MenuWindowMediator.h"

#include "app/services/AnalyticsService.h"
#include "ui/shell/DrawAhead.h"

namespace ui {

using app::AppErrorStatus;
using app::LoadingStepType;

namespace {

// Seconds.
constexpr float loadingTime = 1.5f;
constexpr float loadingPause = 0.1f;

}  // namespace

MenuWindowMediator::MenuWindowMediator(const UIContext& context, MenuWindow& view) : ViewMediator(context, view) {
    onClick(view.playGuestButtonClicked, app::AppSounds::CommonClick, [this] { connectAsGuest(); });
    onClick(view.connectButtonClicked, app::AppSounds::CommonClick, [this] { connectAsFacebook(); });
}

void MenuWindowMediator::subscribe() {
    whileShown(app.gdprAcceptRequiredSignal, [this] {
        _isAskingForConsent = true;
        uiController.showGDPRPopup();
    });
    whileShown(app.gdprAcceptedSignal, [this] {
        _isAskingForConsent = false;
        initialStart();
    });
    whileShown(app.connectAsGuestCompletedSignal, [this] { onConnected("App_ConnectAsGuestCompleted"); });
    whileShown(app.connectAsSocialCompletedSignal, [this] { onConnected("App_ConnectAsSocialCompleted"); });
    whileShown(app.connectAsGuestFailedSignal,
               [this](AppErrorStatus status) { onConnectFailed("App_ConnectAsGuestFailed", status); });
    whileShown(app.connectAsSocialFailedSignal,
               [this](AppErrorStatus status) { onConnectFailed("App_ConnectAsSocialFailed", status); });
    whileShown(app.serverOnMaintenanceSignal, [this](bool isOnMaintenance) { onMaintenance(isOnMaintenance); });
    whileShown(app.noConnectionFixedSignal, [this](bool isConnected) { onNoConnectionFixed(isConnected); });
}

void MenuWindowMediator::onShowing() {
    view.setWindowType(MenuWindowType::LoadingMenu);
    showProgress(0);
    drawAheadForMenu(uiController.views);
}

void MenuWindowMediator::onShowed() {
    _isAllowedQuitGame = false;
    if (!app.clientController.initializeLocalData()) return;
    app.soundController.setMusicMute(app.settingsModel.isMusicEnabled());
    app.soundController.setSfxMute(app.settingsModel.isSfxEnabled());
    app.soundController.playMusic(app::AppSounds::LobbyMusic, false, true);
    view.setHintPanelText(text(app.tipsModel.getRandomTip(true)->key));
    analyticsService.sendLoadingState(LoadingStepType::LoadingStarted);
    loadApp();
}

void MenuWindowMediator::loadApp() {
    stopRoutines();  // of an earlier try
    commandInvoker.loadApp(tiedToVisit([this] { initialStart(); }), tiedToVisit([this](AppErrorStatus status) {
                               uiController.showErrorPopup(status);
                               start(loadAppAfterMessage());
                           }));
}

// Without this the window would stand at 0% for ever.
platform::Routine MenuWindowMediator::loadAppAfterMessage() {
    co_await noPopupLeft();
    loadApp();
}

void MenuWindowMediator::initialStart() {
    analyticsService.sendInitialStart();
    start(playLoadingAnimation());
}

platform::Routine MenuWindowMediator::playLoadingAnimation() {
    analyticsService.sendLoadingState(LoadingStepType::LoadingProgress);
    co_await platform::seconds(loadingPause);
    for (float elapsed = 0; elapsed < loadingTime; elapsed += world().delta()) {
        showProgress(elapsed / loadingTime);
        co_await platform::frame();
    }
    showProgress(1);
    co_await platform::seconds(loadingPause);

    analyticsService.sendLoadingState(LoadingStepType::LoadingFinished);
    _isAllowedQuitGame = true;
    if (app.player().hasSocialId())
        connectAsFacebook();
    else
        showConnectionMenu();
}

void MenuWindowMediator::showProgress(float progress) {
    view.setProgressBarValue(progress);
    view.setLoadingPercentValue(progress);
}

void MenuWindowMediator::showConnectionMenu() {
    analyticsService.sendLoadingState(LoadingStepType::ConnectionScreen);
    view.setWindowType(MenuWindowType::ConnectionMenu);
}

void MenuWindowMediator::connectAsGuest() {
    commandInvoker.connectAsGuest(tied([this] { uiController.showLoadingPopup(); }), afterLoading([] {}),
                                  errorAfterLoading());
}

void MenuWindowMediator::connectAsFacebook() {
    commandInvoker.connectAsFacebook(tied([this] { uiController.showLoadingPopup(); }), afterLoading([] {}),
                                     afterLoading([this](AppErrorStatus status) {
                                         showConnectionMenu();
                                         uiController.showErrorPopup(status);
                                     }));
}

void MenuWindowMediator::onConnected(const std::string& handler) {
    log("MenuWindowMediator, " + handler);
    app.tutorialModel.isNeedTutorial = true;
    const bool isNewPlayer = app.player().lastUnlockedLevel == 1;
    if (isNewPlayer) app.inGameModel.levelNumber = 1;
    app.stateManager.activate(isNewPlayer ? app::StateType::LoadingInGame : app::StateType::LoadingLobby);
}

void MenuWindowMediator::onConnectFailed(const std::string& handler, AppErrorStatus status) {
    log("MenuWindowMediator, " + handler);
    commandInvoker.logWarning(std::string(platform::nameOf(status)), view.object().name(), handler);
    uiController.showErrorPopup(status);
}

void MenuWindowMediator::onMaintenance(bool isOnMaintenance) {
    log("MenuWindowMediator, App_ServerOnMaintenance");
    uiController.tryShowServerOnMaintenancePopup(isOnMaintenance);
    if (!isOnMaintenance || !isLoading()) return;
    stopRoutines();
    start(loadAppAfterMessage());
}

void MenuWindowMediator::onNoConnectionFixed(bool isConnected) {
    if (!isConnected) return;
    log("MenuWindowMediator.App_NoConnectionFixed. Connected - True");
    if (isLoading()) loadApp();
}

void MenuWindowMediator::onBackButton() {
    log("MenuWindowMediator, App_BackButtonPressed");
    if (_isAllowedQuitGame) uiController.showQuitGamePopup();
}

}  // namespace ui
