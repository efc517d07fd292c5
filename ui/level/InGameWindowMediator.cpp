#include "ui/level/InGameWindowMediator.h"

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "app/models/DomainTypeConverter.h"
#include "app/services/AnalyticsService.h"
#include "framework/text/Format.h"
#include "level/setup/GameController.h"
#include "ui/level/Strips.h"
#include "ui/level/Waits.h"

namespace ui {

using engine::LevelState;
using engine::Target;
using engine::TrSetting;
using platform::Routine;
using platform::Vec2;

namespace {

// Seconds.
constexpr float firstFillDelay = 0.5f;
constexpr float delayForAfterLevelShow = 1;

std::string named(LevelState state) { return std::string(platform::nameOf(state)); }

}  // namespace

InGameWindowMediator::InGameWindowMediator(const UIContext& context, InGameWindow& view,
                                           TutorialGameController& gameTutorial, TutorialUIController& uiTutorial)
    : ViewMediator(context, view), _gameTutorial(gameTutorial), _uiTutorial(uiTutorial) {
    view.restartClicked.connect(*this, [this] { setupPanels(); });
    view.playAbandoned.connect(*this, [this] { _play.phase = Phase::Over; });
    view.settingsPanel->closeButtonClicked.connect(*this, [this] { askToQuit(); });
}

InGameWindowMediator::Reactions::Reactions(level::EventSignalScope& events, app::SoundController& sounds,
                                           InGameWindow& window)
    : character(events, sounds, *window.characterController),
      sound(events, sounds),
      emoText(events, sounds, *window.emoTextComponent) {}

level::GameProxy& InGameWindowMediator::game() const { return gameController.gameProxy(); }

// --- The window comes and goes

void InGameWindowMediator::onShowing() {
    _play = {.phase = Phase::Over};  // until it starts
    app.inGameModel.currentTarget = [&game = game()] { return game.target(); };
    gameController.inputCamera->object().setActive(true);
    view.characterController->object().setActive(true);
    _gameTutorial.setup();
    view.setupSettingsPanel(SettingsPanelType::InGameSettings);
    view.setHUDButtonsEnabled(true);
    view.showMasker(false);
    view.progressPanel->setLevel(levelNumber());
    setupPlace();
    setupPanels();
    uiController.views.resourcesPanel->setupPanels(false, true, false);
}

void InGameWindowMediator::setupPlace() {
    const app::EnvironmentModel& places = app.environmentModel;
    const auto* place = places.getInGameEnvironmentByNumber(app.levelModel.getLocationNumber(levelNumber()));
    if (!place) place = &places.inGameEnvironments.front();
    view.setBackgroundSprite(app.spriteProvider.get(place->headerSprite), app.spriteProvider.get(place->footerSprite));
    view.characterController->setColors(app.colorProvider.get(place->catTintColor),
                                        app.colorProvider.get(place->catRimColor));
}

void InGameWindowMediator::setupPanels() {
    const Target target = game().target();
    const engine::TrLimitation& moves = target.limitation;
    std::vector<int> starScores;
    for (const engine::StarBorder& star : target.stars) starScores.push_back(star.numberPoints);
    view.progressPanel->setup(target.score(), moves.currentValue ? moves.currentValue : moves.baseValue, starScores);
    showTarget(*view.goalPanel, target);
}

void InGameWindowMediator::onShowed() {
    listenToProgress();
    listenToCourse();
    listenToApplication();
    _reactions.emplace(gameController.gameEventScope(), app.soundController, view);
    view.characterController->lockInput(false);
    view.characterController->changeState(TilmoGameCharacterState::Idle, true);
    start(run());
}

void InGameWindowMediator::listenToProgress() {
    level::EventSignalScope& events = gameController.gameEventScope();
    whileShown(events.playerScoresCountChangedSignal,
               [this](int scores, auto&&...) { view.progressPanel->setScoreValue(scores); });
    whileShown(events.playerMovesCountChangedSignal,
               [this](int moves, auto&&...) { view.progressPanel->setMovesCount(moves, true); });
    whileShown(events.targetScoresProgressChangedSignal, [this](int, const TrSetting& progress) {
        const int left = progress.leftOfCollected();
        view.goalPanel->setGoalScoreTextValue(left);
        view.goalPanel->setGoalScoreTextActive(left > 0);
        view.goalPanel->setScoreDoneImageActive(left < 1);
    });
    whileShown(events.targetFloorsProgressChangedSignal, [this](const engine::GSubstrate&, const TrSetting& progress) {
        if (progress.optional) return;
        const int left = progress.leftOfCollected();
        if (left < 1) view.goalPanel->setElementGoalCountTextActive(GoalElementType::FloorElement, false);
        showLeft(GoalElementType::FloorElement, {}, left);
    });
    whileShown(events.targetElementsProgressChangedSignal,
               [this](const auto& element, const auto& progress) { showElementProgress(element, progress); });
}

void InGameWindowMediator::listenToCourse() {
    level::EventSignalScope& events = gameController.gameEventScope();
    whileShown(events.gameStartedSignal, [this](const Target&, bool isContinue) { onGameStarted(isContinue); });
    whileShown(events.playerTurnStartedSignal, [this](int, bool) { onTurnStarted(); });
    whileShown(events.playerTurnEndedSignal, [this](int, bool isTutorialMode) { onTurnEnded(isTutorialMode); });
    whileShown(events.gameTargetCompletedSignal, [this](const Target&, LevelState state) { onTargetCompleted(state); });
    whileShown(events.gameTargetFailedSignal, [this](const Target&, LevelState state) {
        log("Game_GameTargetFailed, targetState " + named(state));
        takeTargetState(state);
    });
    whileShown(events.gameFinishedSignal, [this](const Target&) { onGameFinished(); });
    whileShown(events.coreProcessFailedSignal, [this](const std::string&) { start(leaveBrokenLevel()); });
}

void InGameWindowMediator::listenToApplication() {
    whileShown(app.connectionStateChangedSignal, [this](bool isConnected) {
        if (!isConnected) uiController.showNoInternetConnectionPopup();
    });
    whileShown(app.noConnectionFixedSignal, [this](bool) { handleResult(); });
    whileShown(app.sendLevelRecordSignal, [this] { start(giveUp()); });
    tellOfMaintenance();
    whileShown(app.musicMuteChangedSignal, [this](bool muted) {
        log(framework::format("App_MusicMuteChanged - {0}", {framework::flagText(muted)}));
        if (muted || app.soundController.isMusicPlaying(app::AppSounds::GameMusic)) return;
        app.soundController.stopMusic();
        app.soundController.playMusic(app::AppSounds::GameMusic, false, true);
    });
}

Routine InGameWindowMediator::run() {
    co_await platform::frame();  // the window has its size
    const platform::Element& canvas = *view.canvas->object().get<platform::Element>();
    fitField(canvas.size());
    app.inGameModel.wasTutorial = app.tutorialModel.isTutorialLevelAndNotCompleted(levelNumber());
    analyticsService.sendLevelStarted(levelNumber());
    game().start(firstFillDelay);
    setupPanels();  // every start may repaint the jewels

    // The layout follows the screen a frame or two later, and by then the screen may have changed again.
    const auto layout = [&] {
        const platform::Element& square = *view.gameFieldRectTransform;
        return std::array{world().screen, square.size(), square.object().worldPosition().flat(), canvas.size()};
    };
    for (;;) {
        const auto fitted = layout();
        co_await platform::until([&] { return layout() != fitted; });
        fitField(canvas.size());
    }
}

// The widest field fills the width of the square that the window keeps free.
void InGameWindowMediator::fitField(platform::Vec2 canvasSize) {
    platform::Camera& camera = *gameController.inputCamera;
    const platform::Element& square = *view.gameFieldRectTransform;
    camera.size = gameController.getGameFieldMaxSize() * canvasSize.y / (2 * square.size().x);

    platform::Object& stage = *gameController.fieldSettings.stage;
    const platform::Vec3 middle = square.object().worldPosition();
    stage.setWorldPosition(camera.toWorld(view.cameraWindow->toScreen(middle), stage.worldPosition().z));
    view.emoTextComponent->setup(middle.flat());
}

void InGameWindowMediator::onHiding() {
    _reactions.reset();
    app.soundController.stopCharacterAnimationSfx();
    _gameTutorial.clear();
    _uiTutorial.clear();
    app.powerUpModel.resetFreePowerUps();
    app.inGameModel.currentTarget = nullptr;
}

void InGameWindowMediator::onHided() {
    if (_fireworksVFX) _fireworksVFX->destroy();
    view.emoTextComponent->reset();
    gameController.inputCamera->object().setActive(false);
    view.clearBackgroundSprite();
    view.hideSettingsPanel();
}

// --- The play

void InGameWindowMediator::onGameStarted(bool isContinue) {
    log(framework::format("Game_GameStarted, isContinue = {0}", {framework::flagText(isContinue)}));
    app.player().isMoveToNextNode = false;
    view.characterController->lockInput(false);
    _play.phase = Phase::Playing;
    if (isContinue) return;

    _play = {};
    app.soundController.playMusic(app::AppSounds::GameMusic, false, true);
    commandInvoker.vadsExtraPowerUpActivation();
    app.clientController.takeLife(true);
    app.storageService.savePlayer();
    uiController.showGoalReinforcementStrip();
}

void InGameWindowMediator::onTurnStarted() {
    if (_play.firstNotTutorialTurnStarted || app.tutorialModel.isTutorialLevelAndNotCompleted(levelNumber())) return;
    _play.firstNotTutorialTurnStarted = true;
    log("_firstNotTutorialTurnStarted = true");
    placeBoosters();
}

void InGameWindowMediator::placeBoosters() {
    if (!app.inGameModel.hasSelectedBoosters()) return;
    level::BoostersToPlace boosters;
    for (const auto& powers : std::exchange(app.inGameModel.selectedBoosters, {}))
        for (engine::TypePower power : powers) boosters[power] = 1;
    log("TryPlaceBoosters. Count - " + std::to_string(boosters.size()));
    game().placeBoosters(boosters);
}

void InGameWindowMediator::onTurnEnded(bool isTutorialMode) {
    if (_play.firstNotTutorialTurnCompleted) return;
    if (isTutorialMode && app.tutorialModel.isTutorialLevel(levelNumber())) return;
    _play.firstNotTutorialTurnCompleted = true;
    log("_firstNotTutorialTurnCompleted = true");
    analyticsService.sendLevelInitialTurnCompleted(levelNumber());
}

void InGameWindowMediator::showElementProgress(const engine::GElement& element, const TrSetting& progress) {
    if (progress.optional || !progress.component) return;
    const Vec2 inField = gameController.getCoordWorldPosition(element.position.value_or(engine::PVector2{}));
    const Vec2 onScreen = gameController.inputCamera->toScreen(platform::Vec3(inField));
    showLeft(app::DomainTypeConverter::getGoalElementType(*progress.component),
             view.cameraWindow->toWorld(onScreen).flat(), progress.leftOfCollected());
}

void InGameWindowMediator::showLeft(GoalElementType type, Vec2 from, int left) {
    if (left < 1)
        view.goalPanel->setElementDoneImageActive(type, from, true);
    else
        view.goalPanel->setElementGoalCountTextValue(type, from, left);
}

// --- Its end

// False for a play that doesn't count any more.
bool InGameWindowMediator::takeTargetState(LevelState state) {
    if (_play.phase == Phase::Over) return false;
    _play.phase = Phase::Ending;
    _play.targetState = state;
    // A cascade may decide the level while the player is asked whether to quit it.
    if (uiController.views.quitLevelPopup->isVisible()) uiController.hide(uiController.views.quitLevelPopup);
    return true;
}

// With moves left it comes twice: before the fireworks, and when they have used the moves up.
void InGameWindowMediator::onTargetCompleted(LevelState state) {
    log("Game_GameTargetCompleted, targetState = " + named(state));
    const bool isAfterFireworks = _play.targetState == LevelState::FIREWORK;
    if (!takeTargetState(state)) return;
    view.characterController->lockInput(true);
    view.characterController->changeState(TilmoGameCharacterState::VictoryBegin, true);
    view.setHUDButtonsEnabled(false);
    if (isAfterFireworks) return;
    start(celebrate());
    announceWin();  // last: the victory goes on, whatever becomes of it
}

// Who leaves during the show, or while the result waits for a network, has won all the same.
void InGameWindowMediator::announceWin() {
    app.clientController.takeLife(false);
    const Target target = game().targetAfterFireworks();
    commandInvoker.announceWin(levelNumber(), target.score(), target.getStarsCount());
}

Routine InGameWindowMediator::celebrate() {
    auto& popup = as<PreVictoryPopup>(uiController.views.preVictoryPopup);
    app.soundController.playSfx(app::AppSounds::LevelWin);
    uiController.show(popup);
    co_await platform::seconds(popup.getPreVicoryAnimationLength());
    if (_play.targetState == LevelState::FIREWORK) {
        app.inGameModel.remainingMoves = game().target().limitation.currentValue;
        if (_fireworksVFX) _fireworksVFX->destroy();
        const platform::Template& fireworks = app.prefabProvider.get(app::AppPrefabs::InGameFireworks);
        _fireworksVFX = fireworks.create(*gameController.fieldSettings.stage);
    }
    game().checkGameTargetState();
}

void InGameWindowMediator::onGameFinished() {
    log("Game_GameFinished");
    if (_play.phase != Phase::Ending) return;  // a retry finishes the play before it
    _play.phase = Phase::ResultPending;
    // Left open, the unseen cheer would take the back key from a notice, and the result would wait for it for ever.
    const Views::Popup& cheer = uiController.views.preVictoryPopup;
    if (cheer->isVisible()) uiController.hide(cheer);
    start(awaitNetwork());
}

// A blocker refuses the no-internet popup, and without its button nobody would ask for the result again.
Routine InGameWindowMediator::awaitNetwork() {
    while (_play.phase == Phase::ResultPending) {
        app.connectionService.checkConnection([this] { handleResult(); },
                                              [this] { uiController.showNoInternetConnectionPopup(); });
        co_await platform::frame();
        co_await platform::until([this] { return !app.uiManager.isBlocked(); });
    }
}

void InGameWindowMediator::handleResult() {
    if (_play.phase != Phase::ResultPending) return;
    _play.phase = Phase::Over;
    const LevelState state = std::exchange(_play.targetState, LevelState::NO_STATE);
    log("TARGET STATE = " + named(state));
    log(named(state));
    const int remainingMoves = app.inGameModel.remainingMoves = game().target().limitation.currentValue;
    if (state == LevelState::COMPLETE) start(win(remainingMoves));
    if (state == LevelState::FAIL) start(runOutOfMoves(remainingMoves));
    if (state == LevelState::NO_MORE_MOVES) start(getStuck(remainingMoves));
}

Routine InGameWindowMediator::win(int remainingMoves) {
    app.player().isMoveToNextNode |= !app.levelModel.isLevelComplete(levelNumber());  // before the record completes it
    const Target target = game().target();
    const CommandSender record = [&](auto onCompleted, auto onFail) {
        commandInvoker.completeLevel(levelNumber(), target.score(), target.getStarsCount(), remainingMoves, onCompleted,
                                     onFail);
    };
    co_await commandEnded(*this, record);
    app.inGameModel.playerScore = target.score();
    co_await showResult();
}

// Who has not learnt the game yet isn't offered moves.
Routine InGameWindowMediator::runOutOfMoves(int remainingMoves) {
    if (app.tutorialModel.isNeedTutorial &&
        !app.playerController.isTutorialCompleted(app::TutorialCategoryType::Hard)) {
        commandInvoker.loseLevel(levelNumber(), remainingMoves);
        co_await showResult();
    } else {
        co_await roomForResult();
        uiController.showOutOfMovesPopup();
    }
}

Routine InGameWindowMediator::getStuck(int remainingMoves) {
    commandInvoker.loseLevel(levelNumber(), remainingMoves);
    app.inGameModel.levelResult = app.levelModel.getLevelResult(levelNumber());
    if (app.clientController.takeLife(false)) app.clientController.removeLife();
    co_await roomForResult();
    uiController.showMessageStrip(InGameMessageStripType::NoPossibleMoves);
}

// The player has closed the out-of-moves popup.
Routine InGameWindowMediator::giveUp() {
    log("InGameWindowMediator.App_NeedSendLevelRecord");
    uiController.showLoadingPopup();
    const CommandSender record = [this](auto onCompleted, auto onFail) {
        commandInvoker.loseLevel(levelNumber(), game().target().limitation.currentValue, onCompleted, onFail);
    };
    co_await commandEnded(*this, record);
    log("InGameWindowMediator.OnLoseLevelCommandSent");
    if (uiController.views.loadingPopup->isVisible()) uiController.hideLoadingPopup();
    co_await roomForPopup(*this);
    while (app.offerModel.hasFailLevelOfferToShow()) {
        uiController.showOfferPopup();
        co_await noPopupLeft();  // with those that a purchase opens
    }
    uiController.showLevelTargetPopup();
}

Routine InGameWindowMediator::showResult() {
    co_await platform::seconds(delayForAfterLevelShow);
    co_await roomForResult();
    uiController.showLevelTargetPopup();
    view.setHUDButtonsEnabled(true);
    app.soundController.stopCharacterAnimationSfx();
}

// A purchase that was begun during the last cascade ends first: covered, its popup would come back over the retry.
Routine InGameWindowMediator::roomForResult() {
    const Views& views = uiController.views;
    if (views.powerupPurchasePopup->isVisible() || views.shopPopup->isVisible()) co_await noPopupLeft();
    co_await roomForPopup(*this);
}

// The engine has failed. That is not the player's fault: it costs no life, and is no loss.
Routine InGameWindowMediator::leaveBrokenLevel() {
    _play.phase = Phase::Over;
    app.playerController.keepAnnouncedWin();
    app.clientController.takeLife(false);
    app.storageService.savePlayer();
    co_await roomForPopup(*this);
    uiController.showGeneralErrorPopup();
    co_await roomForPopup(*this);
    app.player().levelFocusTo = levelNumber() - 1;
    app.stateManager.activate(app::StateType::LoadingLobby);
}

// --- The way out

void InGameWindowMediator::onBackButton() {
    log("InGameWindowMediator, App_BackButtonPressed");
    if (app.tutorialModel.isTutorialEnabled()) return;
    if (view.settingsPanel->isPanelVisible())
        view.hideSettingsPanel();
    else
        askToQuit();
}

void InGameWindowMediator::askToQuit() {
    if (_play.phase == Phase::Playing && !app.tutorialModel.isTutorialLevelAndNotCompleted())
        uiController.showQuitLevelPopup();
}

}  // namespace ui
