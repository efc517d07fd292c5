#include "ui/level/LevelTargetPopupMediator.h"

#include <string>
#include <utility>

#include "app/services/AnalyticsService.h"
#include "app/services/SocialService.h"
#include "framework/text/Format.h"
#include "level/setup/GameController.h"
#include "ui/level/InGameWindow.h"

namespace ui {

using app::StateType;
using app::TutorialCategoryType;
using namespace app::AppTexts;
using enum LevelTargetPopupType;

namespace {

LevelTargetPopupType popupTypeFor(StateType state, bool isWon) {
    if (state == StateType::InGame) return isWon ? AfterLevelWin : AfterLevelLose;
    return state == StateType::Lobby ? PreLevel : None;
}

std::string_view goalKeyOf(engine::TypeTarget type) {
    switch (type) {
        case engine::TypeTarget::HIGHT_SCORE: return LevelTargetGoal_HighScore;
        case engine::TypeTarget::RECIPE_SPECIAL: return LevelTargetGoal_BottomRow;
        case engine::TypeTarget::CLEAR_FLOOR: return LevelTargetGoal_ClearFloor;
        default: return LevelTargetGoal_Recipe;
    }
}

}  // namespace

LevelTargetPopupMediator::LevelTargetPopupMediator(const UIContext& context, LevelTargetPopup& view,
                                                   TutorialUIController& tutorial)
    : PopupViewMediator(context, view), _tutorial(tutorial) {
    const auto bind = [this](auto& clicked, auto action) {
        onClick(clicked, {}, [this, action](auto... arguments) {
            if (!_boosterAnimationActive) (this->*action)(arguments...);
        });
    };
    bind(view.playButtonClicked, &LevelTargetPopupMediator::play);
    bind(view.retryButtonClicked, &LevelTargetPopupMediator::retry);
    bind(view.nextButtonClicked, &LevelTargetPopupMediator::next);
    bind(view.closeButtonClicked, &LevelTargetPopupMediator::closeClicked);
    bind(view.connectButtonClicked, &LevelTargetPopupMediator::connect);
    bind(view.boosterSelected, &LevelTargetPopupMediator::selectBooster);
    bind(view.buyBoosterClicked, &LevelTargetPopupMediator::showBuyBoosterPopup);
    view.starsPanel->starLanded.connect(*this, [this](int starId) { app.soundController.playStarsSfx(starId); });

    auto& window = as<InGameWindow>(uiController.views.inGameWindow);
    window.playAbandoned.connect(*this, [this] { _isAbandoned = true; });
    for (auto* newPlay : {&window.showing, &window.restartClicked})
        newPlay->connect(*this, [this] { _isAbandoned = false; });
}

void LevelTargetPopupMediator::onBackButton() {
    log("LevelTargetPopupMediator, App_BackButtonPressed");
    if (app.tutorialModel.isHardTutorialComplete || isOutOfLives()) view.closeButtonClicked.raise();
}

void LevelTargetPopupMediator::subscribe() {
    whileShown(app.playerLifesChangedSignal, [this](int lifes) {
        view.buttonsPanel->setLifesCountText(lifes);
        setupCloseButton();
    });
    whileShown(app.userPhotoChangedSignal, [this](const app::User& user) {
        log("LevelTargetPopupMediator, App_UserPhotoChanged");
        view.updateFriendAvatar(user.socialId, user.photo);
    });
    whileShown(app.connectionStateChangedSignal, [this](bool isConnected) {
        if (isConnected && std::exchange(_isArrowOwed, false)) showArrow(view.getCloseClipLength());
    });
    whileShown(app.connectAsSocialCompletedSignal, [this] {
        log("LevelTargetPopupMediator, App_ConnectAsSocialCompleted");
        setupCloseButton();
        setupLeaderboardPanel();
    });
    whileShown(app.connectAsSocialFailedSignal, [this](app::AppErrorStatus error) {
        log("LevelTargetPopupMediator, App_ConnectAsSocialFailed");
        commandInvoker.logWarning(std::string(platform::nameOf(error)), view.object().name(),
                                  "App_ConnectAsSocialFailed");
        uiController.showErrorPopup(error);
    });
}

// Filling it ------------------------------------------------------------------------------------------------------

void LevelTargetPopupMediator::onShowing() {
    _buttonPressed = _isArrowOwed = false;
    const app::InGameModel& level = app.inGameModel;
    const engine::Target target =
        level.currentTarget ? level.currentTarget() : level.levelTarget.value_or(engine::Target());
    if (app.tutorialModel.isNeedTutorial)
        _isHardTutorialLevel = app.tutorialModel.hasTutorialLevelCategory(TutorialCategoryType::Hard, levelNumber());

    view.setup(popupTypeFor(app.stateManager.currentStateType(), target.complete && !_isAbandoned));
    view.setLevelNumberTextValue(app.localizationService.getLevelTargetTitle(levelNumber()));
    view.buttonsPanel->setLifesCountText(app.player().lifes);
    if (type() == PreLevel) setupPreLevelPanel(target);
    if (type() == AfterLevelWin || type() == AfterLevelLose) setupAfterLevelPanel(target);
    setupCloseButton();
    setupLeaderboardPanel();
    if (type() == PreLevel || type() == AfterLevelLose) setupBoosters();
}

void LevelTargetPopupMediator::onShowed() {
    if (app.clientController.takeLife(false)) app.clientController.removeLife();
    if (type() != PreLevel) return;
    if (app.boosterModel.getUnlockedBoosters().empty()) return log("LevelTargetPopupMediator. No Unlocked Boosters");
    start(showOpenedBoosterAnimation());
}

void LevelTargetPopupMediator::onHiding() {
    _boosterAnimationActive = false;  // one that was cut short plays again at the next showing
    endHardTutorial();
}

void LevelTargetPopupMediator::setupPreLevelPanel(const engine::Target& target) {
    if (_isHardTutorialLevel && !app.tutorialModel.hasTutorialCompleted(levelNumber())) {
        _tutorial.start();
        showArrow(view.getOpenClipLength());
    }
    const app::Level* level = app.levelModel.getLevel(levelNumber());
    view.starsPanel->setStarsActive(level && level->isCompleted() ? level->amountStars() : 0, false);
    PreLevelPanel& panel = *view.infoPanel->preLevelPanel;
    panel.goalText->text = text(goalKeyOf(target.type));
    showTarget(*panel.goalPanel, target);
}

void LevelTargetPopupMediator::setupAfterLevelPanel(const engine::Target& target) {
    const bool isWon = type() == AfterLevelWin;
    if (!isWon) {
        endHardTutorial();
    } else if (_isHardTutorialLevel && app.playerController.checkTutorialArrowAfterLevel(levelNumber())) {
        _tutorial.start();
        showArrow(view.getOpenClipLength());
    }
    app.soundController.playMusic(isWon ? app::AppSounds::WinMusic : app::AppSounds::LoseMusic, false, true);
    view.starsPanel->setStarsActive(target.getStarsCount(), isWon);
    AfterLevelPanel& panel = *view.infoPanel->afterLevelPanel;
    panel.setMessageText(text(isWon ? LevelTargetWin_Message : LevelTargetLose_Message));
    panel.setResultScoreValue(target.score());
    panel.setCharacterActive(type());
}

void LevelTargetPopupMediator::setupCloseButton() {
    const bool isBeginner = !app.playerController.isTutorialCompleted(TutorialCategoryType::Hard);
    view.setCloseButtonActive((!isBeginner && !isLedOn()) || isOutOfLives());
}

// The arrow shows him the way, or will in a moment.
bool LevelTargetPopupMediator::isLedOn() const {
    return app.tutorialModel.isUITutorialEnabled || _tutorial.isArrowVisible();
}

// A beginner can only go on, unless that takes a life and he has none: then nothing would get him out of here.
bool LevelTargetPopupMediator::isOutOfLives() const { return type() != AfterLevelWin && app.player().lifes <= 0; }

void LevelTargetPopupMediator::setupLeaderboardPanel() {
    view.resetAllFriends();
    view.friendsScoresPanel->setup(socialService.isLogged());
    if (!socialService.isLogged()) return;
    commandInvoker.getFriendsLeaderboard(levelNumber(), tiedToVisit([this](const app::CommandInvoker::Scores& scores) {
                                             view.setFriendsLeaderboard(scores);
                                         }));
}

void LevelTargetPopupMediator::setupBoosters() {
    for (const auto& item : view.boosterItems) {
        const BoosterType booster = item->boosterType;
        const app::Booster* configuration = app.boosterModel.getBoosterConfigurationByType(booster);
        const app::UserBooster* owned = app.boosterModel.getUserBoosterByType(booster);
        bool& isSelected = _selectedBoosters[booster];
        isSelected = isSelected && view.isOpenedFromHistroy && owned && owned->count > 0;
        view.initBooster(
            booster, owned, isSelected,
            configuration ? framework::format(text(LevelTargetWin_BoosterUnlock), {configuration->openLevel}) : "");
    }
}

platform::Routine LevelTargetPopupMediator::showOpenedBoosterAnimation() {
    log("LevelTargetPopupMediator.ShowOpenedBoosterAnimation");
    _boosterAnimationActive = true;
    for (const auto& unlocked : app.boosterModel.getUnlockedBoosters()) view.showBoosterOpenAnimation(unlocked.first);
    co_await platform::seconds(boosterAnimationTime);
    _boosterAnimationActive = false;
    app.boosterModel.clearUnlockedBoosters();
}

// Its buttons -----------------------------------------------------------------------------------------------------

void LevelTargetPopupMediator::play() {
    app.soundController.playClickSfx();
    view.hideBoostersHints();
    if (_buttonPressed) return;
    const auto onConnected = [this] {
        endHardTutorial();
        startLevel([this] { app.stateManager.activate(StateType::LoadingInGame); });
    };
    app.connectionService.checkConnection(onConnected, [this] { noConnectionHandler(); });
}

void LevelTargetPopupMediator::retry() {
    if (_buttonPressed) return;
    app.soundController.playClickSfx();
    _tutorial.end();
    const auto onConnected = [this] {
        log("LevelTargetPopupMediator.OnConnectionCheckedForRetry");
        startLevel([this] { retryLevel(); });
    };
    app.connectionService.checkConnection(onConnected, [this] { noConnectionHandler(); });
}

void LevelTargetPopupMediator::next() {
    app.soundController.playClickSfx();
    _tutorial.end();
    leaveForMap(levelNumber());
}

void LevelTargetPopupMediator::closeClicked() {
    app.soundController.playCloseClickSfx();
    view.hideBoostersHints();
    if (isLedOn() && !isOutOfLives()) return;
    if (type() == PreLevel) return close();
    leaveForMap(levelNumber() - 1);
}

void LevelTargetPopupMediator::connect() {
    app.soundController.playClickSfx();
    if (!app.connectionModel.isConnected) return noConnectionHandler();
    const auto hideLoading = tied([this](auto...) { uiController.hideLoadingPopup(); });
    commandInvoker.connectAsFacebook(tied([this] { uiController.showLoadingPopup(); }), hideLoading, hideLoading);
}

void LevelTargetPopupMediator::selectBooster(BoosterType boosterType) {
    const app::UserBooster* booster = app.boosterModel.getUserBoosterByType(boosterType);
    view.hideBoostersHints();
    if (!booster || !booster->isAvailable) return view.showBoosterHint(boosterType, true);
    if (booster->count < 1) return showBuyBoosterPopup(boosterType);
    bool& isSelected = _selectedBoosters[boosterType];
    isSelected = !isSelected;
    view.selectBooster(boosterType, isSelected);
}

void LevelTargetPopupMediator::showBuyBoosterPopup(BoosterType boosterType) {
    log("ShowBuyBoosterPopup - " + std::string(platform::nameOf(boosterType)));
    app.boosterModel.boosterToPurchase = boosterType;
    uiController.showBoosterPurchasePopup();
}

// Into a level and out of it --------------------------------------------------------------------------------------

// The popup stays until the server has agreed, so that an error or a notice covers it and it comes back after them.
void LevelTargetPopupMediator::startLevel(std::function<void()> whenLoadingHasGone) {
    _buttonPressed = true;
    if (!app.clientController.hasLifes()) return uiController.showGetLivesPopup();

    const auto onStarted = [this, goOn = std::move(whenLoadingHasGone)] {
        if (type() != PreLevel) {
            log("LevelTargetPopupMediator.OnLevelStartedForRetry");
            close();
        }
        _loadingHided = uiController.views.loadingPopup->hided.connect([this, goOn] {
            const platform::Connection once = std::move(_loadingHided);
            goOn();
        });
        uiController.hideLoadingPopup();
    };
    const auto onFailed = [this](app::AppErrorStatus error) {
        _buttonPressed = false;
        uiController.showErrorPopup(error);
    };
    uiController.showLoadingPopup();
    commandInvoker.startLevelCommand(levelNumber(), getSelectedBoostersIds(), tied(onStarted), afterLoading(onFailed));
}

void LevelTargetPopupMediator::retryLevel() {
    log("LevelTargetPopupMediator.OnLoadingPopupHidedAfterRetry");
    app.inGameModel.wasTutorial = app.tutorialModel.isTutorialLevelAndNotCompleted(levelNumber());
    analyticsService.sendLevelStarted(levelNumber());
    gameController.gameProxy().start(0);
    as<InGameWindow>(uiController.views.inGameWindow).onRestartClicked();
}

// Nodes count from 0, so the level's own number is the node of the next one.
void LevelTargetPopupMediator::leaveForMap(int focusedNode) {
    as<InGameWindow>(uiController.views.inGameWindow).setHUDButtonsEnabled(true);
    app.player().levelFocusTo = focusedNode;
    app.stateManager.activate(StateType::LoadingLobby);
}

std::vector<int> LevelTargetPopupMediator::getSelectedBoostersIds() const {
    std::vector<int> ids;
    for (const auto& [boosterType, isSelected] : _selectedBoosters)
        if (const app::UserBooster* booster = app.boosterModel.getUserBoosterByType(boosterType); booster && isSelected)
            ids.push_back(booster->id);
    return ids;
}

// The arrow -------------------------------------------------------------------------------------------------------

void LevelTargetPopupMediator::showArrow(float delay) {
    const ButtonsPanel& buttons = *view.buttonsPanel;
    _tutorial.showArrow(delay, ArrowPositioningType::OnTheLeft,
                        type() == PreLevel ? *buttons.playButton : *buttons.nextButton);
}

void LevelTargetPopupMediator::endHardTutorial() {
    if (_isHardTutorialLevel && app.tutorialModel.isUITutorialEnabled) _tutorial.end();
}

void LevelTargetPopupMediator::noConnectionHandler() {
    if (app.tutorialModel.isUITutorialEnabled) {  // also while the arrow is still to come
        _tutorial.hideArrow();
        _isArrowOwed = type() == PreLevel || type() == AfterLevelWin;
    }
    uiController.showNoInternetConnectionPopup();
}

}  // namespace ui
