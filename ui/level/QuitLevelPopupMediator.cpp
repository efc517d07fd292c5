/*
 * Carries out the player's answer to the question whether to leave a level. Quitting first needs a
 * connection; then quit() fixes whether a life is lost, and the view's type carries that decision
 * through the rest. The free way saves and goes to the lobby, the other removes a life, reports
 * the leaving and opens the level popup.
 */
#include "ui/level/QuitLevelPopupMediator.h"

#include <utility>

#include "app/services/AnalyticsService.h"
#include "ui/level/InGameWindow.h"
#include "ui/level/Waits.h"

namespace ui {

namespace {

constexpr float lobbyDelay = 0.5f;  // seconds

}  // namespace

QuitLevelPopupMediator::QuitLevelPopupMediator(const UIContext& context, QuitLevelPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.playOnButtonClicked, app::AppSounds::CloseClick, [this] { playOn(); });
    onClick(view.quitLevelButtonClicked, app::AppSounds::CommonClick, [this] {
        if (_hasQuit) return;
        app.connectionService.checkConnection([this] { quit(); },
                                              [this] { uiController.showNoInternetConnectionPopup(); });
    });
}

// When the popup comes back from the history, a quit under way is kept, and so is the type it was
// decided with.
void QuitLevelPopupMediator::onShowing() {
    if (!view.isOpenedFromHistroy) _hasQuit = false;
    if (_hasQuit) return;
    view.setup(costsLife() ? QuitLevelPopupType::LoseLife : QuitLevelPopupType::DontLoseLife);
    view.setLostLifesCount(1);
}

void QuitLevelPopupMediator::onShowed() {
    if (_hasQuit) start(leave());  // a notice has come in between
}

void QuitLevelPopupMediator::playOn() {
    if (!_hasQuit) close();
}

// The cost is worked out afresh and stored in the view before takeLife(false), so the steps after
// it read the stored type and not costsLife().
void QuitLevelPopupMediator::quit() {
    _hasQuit = true;
    view.setup(costsLife() ? QuitLevelPopupType::LoseLife : QuitLevelPopupType::DontLoseLife);
    app.player().levelFocusTo = app.inGameModel.levelNumber - 1;
    app.clientController.takeLife(false);
    as<InGameWindow>(uiController.views.inGameWindow).playAbandoned.raise();
    if (view.quitLevelPopupType() == QuitLevelPopupType::DontLoseLife) return leaveForFree();
    app.clientController.removeLife();
    start(recordLeaving());
}

void QuitLevelPopupMediator::leaveForFree() {
    app::InGameModel& level = app.inGameModel;
    app.storageService.savePlayer();
    analyticsService.sendLevelAbandoned(level.levelNumber);
    level.levelResult = app.levelModel.getLevelResult(level.levelNumber);
    start(leave());
}

// However it ends, the life is spent.
platform::Routine QuitLevelPopupMediator::recordLeaving() {
    const CommandSender send = [this](auto onCompleted, auto onFail) {
        // This way is taken only for LoseLife, for which costsLife() has already found a current
        // target.
        commandInvoker.leaveLevel(app.inGameModel.levelNumber, app.inGameModel.currentTarget().limitation.currentValue,
                                  std::move(onCompleted), std::move(onFail));
    };
    co_await commandEnded(*this, send);
    co_await leave();
}

platform::Routine QuitLevelPopupMediator::leave() {
    if (view.quitLevelPopupType() == QuitLevelPopupType::DontLoseLife) {
        co_await app.stateManager.activateWithDelay(app::StateType::LoadingLobby, lobbyDelay);
        co_return;
    }
    co_await platform::frame();  // not from within the manager, which may be closing all popups
    co_await roomForPopup(*this);
    close();
    uiController.showLevelTargetPopup();
}

// The target is tested before it is called. Without one, or before a step is taken, leaving is
// free.
bool QuitLevelPopupMediator::costsLife() const {
    const auto& currentTarget = app.inGameModel.currentTarget;
    return currentTarget && currentTarget().limitation.isTakeStep() && app.clientController.isTakeLife();
}

}  // namespace ui
