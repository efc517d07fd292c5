/*
 * Takes a level from its loading through its plays to its release, by writing the shared models
 * and driving the core, the presentation and the tasks in a fixed order. Loading ends in
 * Initialized and a start ends in Started, both set when a task completes. A reset clears one play
 * and keeps the level, a release drops the level too. Listeners may leave during a signal, so isOn
 * is taken from thisPlay first and asked again before a method goes on.
 */
#include "level/flow/GameActions.h"
#include "level/tasks/FieldTasks.h"
#include "level/tasks/HintTasks.h"

namespace level {

// A level may be loaded over another, as the old one is released first. While a release is under
// way the call does nothing, so a listener cannot load a level into the middle of it.
void GameActions::initializeGame(const InitializeGameVO& payload) {
    if (_context.isLeaving) return;
    releaseGame();
    ++_context.playNumber;
    _models.settings = payload;
    // The core must be initialized before the lines below, which read the tutorial flag, the tiles
    // and the grid's size from it.
    _context.core.initialize(payload.coreSettings.coreConfigurator);
    engine::CoreLogic& core = _context.core.core();
    core.setDebugSwap(payload.debugSettings.freeSwapEnabled);
    _models.needTutorial = core.isHaveTutorialConfig() && core.isCanUseTutorialMode();
    _models.field.tiles = core.getTilesField();
    _models.field.grid = RectGrid(core.layout().rows(), core.layout().cols(), payload.fieldSettings.tileSize,
                                  payload.fieldSettings.tileSpacing);
    _context.taskManager.resetIds();
    _context.presentation.initialize(_context);

    const auto task = _context.taskManager.make<PrepareFieldTask>(EntityLabels::PrepareFieldTask);
    task->setOnComplete([this] { changeGameState(GameStateType::Initialized); });
    _context.taskManager.start(task);
}

// Works from each state but None. A running play is finished before the reset, so listeners hear
// of its end.
void GameActions::startGame(float delay) {
    if (_models.gameState.state == GameStateType::None || _context.isLeaving) return;
    if (_models.gameState.state == GameStateType::Started) finishGame();
    resetGame();
    // A listener may have left the level or begun it anew.
    if (!_context.core.isLoaded() || _models.gameState.state != GameStateType::None) return;

    // Taken after resetGame, which raises playNumber and so closes the play before.
    const auto isOn = _context.thisPlay();
    _models.gameCache.preset = _context.core.loop().restartGameLevel(false);
    changeHighlight(HighlightType::Basic, true);
    _context.progress.begin(_context.core.loop().target());
    const auto preset = _context.taskManager.make<PresetFieldTask>(EntityLabels::PresetFieldTask);
    preset->setOnComplete([this, isOn, delay] {
        changeGameState(GameStateType::Started);
        if (isOn()) startGamePlay(false, delay);
    });
    const auto watch = _context.taskManager.make<WatchPlayerActivityTask>(EntityLabels::WatchPlayerActivityTask);
    _context.taskManager.start(preset);
    if (isOn()) _context.taskManager.start(watch);
}

// With the first fill, or, when play goes on after extra moves, with another look at the goal.
void GameActions::startGamePlay(bool isContinue, float delay) {
    // The delay belongs to this task, so neither the control nor the first fill changes until it
    // has run.
    const auto task = _context.taskManager.make<GameTask>(EntityLabels::StartGamePlayTask);
    task->setOneShot(true);
    task->setDelay(delay);
    task->setOnRun([this, isContinue] {
        if (isContinue) return checkGameTargetState();
        const auto isOn = _context.thisPlay();
        changeGameControl(GameControlType::Game);
        if (isOn()) processFill();
    });
    _context.taskManager.start(task);
}

// A play that was won, or is not finished, stays as it is. After NO_MORE_MOVES the cached state
// becomes STILL_PLAYING and the level is Started again, which checkGameTargetState needs to do its
// work.
void GameActions::continueGame(float delay) {
    engine::LevelState& end = _models.gameCache.targetState;
    const bool isLost = end == engine::LevelState::FAIL || end == engine::LevelState::NO_MORE_MOVES;
    if (_models.gameState.state != GameStateType::Finished || !isLost) return;
    end = engine::LevelState::STILL_PLAYING;  // the next look at the goal sees no change
    _models.gameState.isContinue = true;
    const auto isOn = _context.thisPlay();
    changeGameState(GameStateType::Started);
    if (isOn()) startGamePlay(true, delay);
}

// With turnLoop off AwaitingPlayer before the signals, a finger lifted meanwhile no longer asks
// for a power-up.
void GameActions::finishGame() {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    _models.gameState.turnLoop = TurnLoopType::Working;  // nobody is waited for
    changeGameControl(GameControlType::Game);
    if (isOn()) changeGameState(GameStateType::Finished);
}

// On None there is nothing to clear, so a second call, also one made by a listener below, ends at
// once.
void GameActions::resetGame() {
    if (_models.gameState.state == GameStateType::None) return;
    const auto isOn = _context.thisPlay();
    _models.gameState = {};  // whoever hears of what ends now may leave the level, and do nothing else with it
    if (_models.powerUp.hasActivePowerUp())
        deactivatePowerUp();
    else
        resetInputSelection();
    if (!isOn()) return;

    if (_models.isTutorialMode()) _context.removeMasks();
    _context.taskManager.stopAll(false);
    if (!isOn()) return;
    _context.animationManager.stopAll();
    if (!isOn()) return;

    // Elements and models go after the tasks and animations have stopped, as these may still use
    // them.
    _context.core.dropPhase();
    _context.presentation.removeElements();
    _models.reset();
    ++_context.playNumber;
}

void GameActions::releaseGame() {
    // The flag is put back on every return. In a nested release before is true, so the flag stays
    // set until the outermost one ends.
    struct Leaving {
        bool& isLeaving;
        bool before = std::exchange(isLeaving, true);  // a listener may leave the level too
        ~Leaving() { isLeaving = before; }
    } leaving{_context.isLeaving};

    if (_models.gameState.state == GameStateType::Started) finishGame();
    resetGame();
    // Not loaded means that there was no level, or that a listener has released it during the
    // calls above.
    if (!_context.core.isLoaded()) return;

    const auto isOn = _context.thisPlay();
    _context.taskManager.stopAll(true);
    _context.animationManager.stopAll();
    if (!isOn()) return;

    _context.presentation.removeAll();
    _context.bindings.clear();
    _context.core.release();
    _models.release();
    ++_context.playNumber;
}

void GameActions::changeGameState(GameStateType state) {
    _models.gameState.state = state;
    if (state == GameStateType::Initialized) return _events.gameInitializedSignal.dispatch();
    if (state == GameStateType::Released) return _events.gameReleasedSignal.dispatch();
    // Kept in a local, so it outlasts a listener that releases the core during the dispatch.
    const engine::Target target = _context.core.loop().target();
    if (state == GameStateType::Started) _events.gameStartedSignal.dispatch(target, _models.gameState.isContinue);
    if (state == GameStateType::Finished) _events.gameFinishedSignal.dispatch(target);
}

}  // namespace level
