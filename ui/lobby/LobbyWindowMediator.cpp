#include "ui/lobby/LobbyWindowMediator.h"

#include <optional>
#include <string>
#include <utility>

#include "app/services/AnalyticsService.h"
#include "app/services/SocialService.h"
#include "framework/text/Format.h"
#include "platform/data/Json.h"
#include "platform/scene/Log.h"
#include "ui/social/InboxMessagesPopup.h"

namespace ui {

using app::AppErrorStatus;
using app::AppSounds::CommonClick;
using app::AppSounds::MapMusic;
using platform::Routine;

namespace {

constexpr float levelPopupDelay = 0.1f;  // seconds

// None when its document is missing or faulty; the log says which.
std::optional<engine::Target> readTarget(const app::ClientController& client, int levelNumber) {
    std::string fault = "it has no goal";
    try {
        if (auto target = client.getTarget(levelNumber)) return target;
    } catch (const platform::DataError& error) {
        fault = error.what();
    }
    platform::log(platform::LogLevel::Error, "level " + std::to_string(levelNumber) + " can't be loaded: " + fault);
    return std::nullopt;
}

}  // namespace

LobbyWindowMediator::LobbyWindowMediator(const UIContext& context, LobbyWindow& view, TutorialUIController& tutorial)
    : ViewMediator(context, view), _tutorial(tutorial) {
    onClick(view.messageButtonClicked, CommonClick, [this] { openMessages(); });
    onClick(view.socialPointsButtonClicked, CommonClick, [this] { openSocialActivity(); });
    onClick(view.dailyBonusButtonClicked, CommonClick, [this] { uiController.showDailyLoginPopup(); });
    onClick(view.youTubeButtonClicked, CommonClick, [this] {
        app.clientController.openPage("video channel", app.environment().clientConfiguration.videoChannelURL);
    });
}

// --- A visit

void LobbyWindowMediator::subscribe() {
    const Views& views = uiController.views;
    for (const Views::Popup& popup : {views.rateUsPopup, views.rewardPopup, views.offerPopup,
                                      views.dailyRewardNormalPopup, views.dailyRewardSpecialPopup})
        whileShown(popup->hided, [this] { checkShowPopups(); });
    whileShown(as<InboxMessagesPopup>(views.inboxMessagesPopup).messagesCountChanged,
               [this](int count) { view.setMessagesCount(count); });

    whileShown(app.mapAdapter.nodeClicked, [this](int node) {
        app.soundController.playClickSfx();
        tryShowLevelTargetPopup(node + 1);
    });
    whileShown(app.mapAdapter.playerArrived, [this](int node) { onPlayerArrived(node); });

    tellOfMaintenance();
    whileShown(app.connectionStateChangedSignal, [this](bool isConnected) {
        if (!isConnected) uiController.showNoInternetConnectionPopup();
    });
    whileShown(app.musicMuteChangedSignal, [this](bool isMuted) { onMusicMuteChanged(isMuted); });
    whileShown(app.dailyBonusTimerTickedSignal, [this](app::TimeSpan left) { view.setDailyBonusTimerText(left); });
    whileShown(app.dailyBonusClaimedSignal, [this] { checkDailyBonus(); });
    subscribeToAccount();
}

void LobbyWindowMediator::subscribeToAccount() {
    whileShown(app.playerLevelsProgressUpdatedSignal, [this] { showProgress("App_PlayerLevelsProgressUpdated"); });
    whileShown(app.connectAsSocialCompletedSignal, [this] { showProgress("App_ConnectAsSocialCompleted"); });
    whileShown(app.disconnectAsSocialCompletedSignal, [this] {
        log("App_DisconnectAsSocialCompleted");
        setupMap();
        view.setMessagesCount(0);
    });
    whileShown(app.connectAsSocialFailedSignal,
               [this](AppErrorStatus error) { onSocialFailed(error, "App_ConnectAsSocialFailed"); });
    whileShown(app.disconnectAsSocialFailedSignal,
               [this](AppErrorStatus error) { onSocialFailed(error, "App_DisconnectAsSocialFailed"); });
    whileShown(app.userPhotoChangedSignal, [this](const app::User& user) {
        log("App_UserPhotoChanged, user " + user.name + ", photo " + (user.photo ? user.photo->name() : ""));
        app.mapAdapter.setupUser(user);
    });
}

void LobbyWindowMediator::onShowing() {
    log("LobbyWindowMediator, LobbyWindow_Showing");
    _hasWalked = false;
    _offeredDailyBonus.reset();
    view.settingsPanel->setup(SettingsPanelType::LobbySettings);
    setupView();
}

void LobbyWindowMediator::onShowed() {
    log("LobbyWindowMediator, LobbyWindow_Showed");
    app.mapAdapter.setupMap();  // it opens at the level that was left
    analyticsService.sendMapScreenShow();
    checkShowPopups();
    checkDailyBonus();
}

void LobbyWindowMediator::onHiding() {
    log("LobbyWindowMediator, LobbyWindow_Hiding");
    app.settingsModel.setCameraSize(app.mapAdapter.getCameraSize());
    app.player().isMoveToNextNode = app.player().isActivateNextLevel = false;
    _tutorial.clear();
    log("LobbyWindowMediator, StopCheckDailyBonusTimer");
    _dailyBonusTimer.stop();
}

void LobbyWindowMediator::onHided() {
    log("LobbyWindowMediator, LobbyWindow_Hided");
    uiController.hideResourcePanel();
    view.settingsPanel->hideSettingsPanel();
    view.setOffersPanelVisible(false);
}

// A beginner sees the map and Tilmo, and nothing that could lead him astray.
void LobbyWindowMediator::setupView() {
    const bool showPanels = app.playerController.isTutorialCompleted(app::TutorialCategoryType::Hard);
    showPanels ? uiController.showResourcePanel() : uiController.hideResourcePanel();
    view.setup(showPanels, socialService.isLogged() ? app.giftsModel.incomingGiftsCount() : 0);
}

void LobbyWindowMediator::setupMap() {
    if (!app.player().isMoveToNextNode) app.player().levelFocusTo = -1;
    app.mapAdapter.setupMap();
}

void LobbyWindowMediator::showProgress(std::string_view logLine) {
    log(logLine);
    app.mapAdapter.someLevelsUpdateMethod();
    setupView();
    setupMap();
}

void LobbyWindowMediator::checkDailyBonus() {
    log("LobbyWindowMediator, CheckDailyBonus");
    view.showDailyBonusIcon(app.dailyBonusModel.hasSchedule());
    if (!app.dailyBonusModel.hasSchedule() || _dailyBonusTimer.isStarted()) return;
    log("LobbyWindowMediator, CheckDailyBonusTimer");
    _dailyBonusTimer.start(*this, [this] { app.dailyBonusModel.updateTimer(); });
}

// --- The chain of popups

void LobbyWindowMediator::checkShowPopups() {
    if (!_chain) _chain = start(popupChain());
}

// A popup that is only covered has not been dealt with, so each step waits until the screen is clear.
Routine LobbyWindowMediator::popupChain() {
    do {
        co_await platform::frame();
        co_await noPopupLeft();
    } while (showDuePopup());
    tryActivateLevel();
}

bool LobbyWindowMediator::showDuePopup() {
    if (app.rateUsModel.isRateUsRequired)
        uiController.showRateUsPopup();
    else if (app.rewardModel.isRewardRequired)
        uiController.showRewardPopup(RewardPopupTypes::NotCollected);
    else if (app.offerModel.hasOfferToShow())
        uiController.showOfferPopup();
    else
        return checkShowDailyBonus();
    return true;
}

// Its popups end only with the claim. A bonus that is still there after them can't be claimed now, and waits for the
// next visit or for a tap on the calendar.
bool LobbyWindowMediator::checkShowDailyBonus() {
    const auto& bonus = app.dailyBonusModel.dailyBonus();
    if (!bonus || std::exchange(_offeredDailyBonus, bonus->id) == bonus->id) return false;
    if (bonus->impressionsCount != 0)
        uiController.showDailyBonusRewardPopup(bonus->type());
    else
        uiController.showDailyLoginPopup();
    return true;
}

void LobbyWindowMediator::tryActivateLevel() {
    const app::Player& player = app.player();
    if (player.isMoveToNextNode) {
        if (std::exchange(_hasWalked, true)) return;
        view.mapCharacterController->changeState(TilmoMapCharacterState::LevelComplete, true);
        app.soundController.playSfx(app::AppSounds::LevelUnlocked);
        return app.mapAdapter.movePlayer();
    }
    if (std::exchange(_playGreetingAnimation, false))
        view.mapCharacterController->changeState(TilmoMapCharacterState::Greeting, true);
    if (app::TutorialModel::isTutorialLevels(player.lastUnlockedLevel))
        tryShowLevelTargetPopup(player.lastUnlockedLevel);
}

// --- Into a level

void LobbyWindowMediator::onPlayerArrived(int node) {
    app.player().isMoveToNextNode = false;
    if (app::Level* level = app.levelModel.getLevel(app.player().lastUnlockedLevel)) level->isCurrent = true;
    // What the player has opened during the walk stays his choice; it may be another level that is about to start.
    if (!app.uiManager.hasPopupsOnScreen()) tryShowLevelTargetPopup(node + 1);
}

void LobbyWindowMediator::tryShowLevelTargetPopup(int levelNumber) {
    if (_opening || levelNumber > app.player().lastUnlockedLevel || !app.levelModel.getLevel(levelNumber)) return;
    if (app.clientController.hasLifes())
        _opening = start(showLevelTargetPopup(levelNumber));
    else
        uiController.showGetLivesPopup();
}

Routine LobbyWindowMediator::showLevelTargetPopup(int levelNumber) {
    app.inGameModel.levelNumber = levelNumber;
    app.inGameModel.levelTarget = readTarget(app.clientController, levelNumber);
    co_await platform::seconds(levelPopupDelay);
    app.inGameModel.levelTarget ? uiController.showLevelTargetPopup() : uiController.showGeneralErrorPopup();
}

// --- Buttons and signals

void LobbyWindowMediator::onBackButton() {
    log("LobbyWindowMediator, App_BackButtonPressed");
    if (app.tutorialModel.isTutorialEnabled()) return;
    if (uiController.isLobbySettingsPanelVisible())
        uiController.hideLobbySettingsPanel();
    else
        uiController.showQuitGamePopup();
}

void LobbyWindowMediator::openMessages() {
    if (app.connectionModel.isConnected)
        uiController.showInboxMessagesPopup();
    else
        uiController.showNoInternetConnectionPopup();
}

void LobbyWindowMediator::openSocialActivity() {
    log("LobbyWindow_SocialPointsClicked");
    if (app.connectionModel.isConnected) {
        log("LobbyWindow_ShowSocialActivityPopup");
        uiController.showSocialActivityPopup();
    } else {
        log("LobbyWindow_ShowNoInternetConnectionPopup");
        uiController.showNoInternetConnectionPopup();
    }
}

void LobbyWindowMediator::onSocialFailed(AppErrorStatus error, const std::string& step) {
    commandInvoker.logWarning(std::string(platform::nameOf(error)), view.object().name(), step);
    uiController.showErrorPopup(error);
}

void LobbyWindowMediator::onMusicMuteChanged(bool isMuted) {
    log(std::string("App_MusicSettingsChanged - ") + framework::flagText(isMuted));
    if (isMuted || app.soundController.isMusicPlaying(MapMusic)) return;
    app.soundController.stopMusic();
    app.soundController.playMusic(MapMusic, false, true);
}

}  // namespace ui
