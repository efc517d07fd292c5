/*
 * Runs the life of a level as commands: load, start, continue, finish, reset and release. The
 * commands share the models and the core through the context, and ask for each other's work by
 * dispatching signals of _actions instead of calling. A start finishes and resets the play before
 * it, and a release does the same before it drops the core. As a listener may end the play in any
 * dispatch, isOn is asked before the work goes on.
 */
#include "level/flow/SetupCommands.h"

#include "level/tasks/FieldTasks.h"
#include "level/tasks/HintTasks.h"

namespace level {

using engine::TypeTrSetting;

// isLeaving turns away a load that a listener asks for during a release. Otherwise the old level
// goes first, and the models are filled for the new one afterwards.
void InitializeGameCommand::execute(const InitializeGameVO& payload) const {
    if (_context.isLeaving) return;
    _actions.releaseGameSignal.dispatch();
    ++_context.playNumber;
    _models.settings = payload;
    _context.core.initialize(payload.coreSettings.coreConfigurator);
    engine::CoreLogic& core = _context.core.core();
    core.setDebugSwap(payload.debugSettings.freeSwapEnabled);
    _models.needTutorial = core.isHaveTutorialConfig() && core.isCanUseTutorialMode();
    // Tiles and grid describe the same field, so both are taken from the freshly initialized core
    // before the presentation is set up from the context.
    _models.field.tiles = core.getTilesField();
    _models.field.grid = RectGrid(core.layout().rows(), core.layout().cols(), payload.fieldSettings.tileSize,
                                  payload.fieldSettings.tileSpacing);
    _context.taskManager.resetIds();
    _context.presentation.initialize(_context);

    const auto task = _context.taskManager.make<PrepareFieldTask>(EntityLabels::PrepareFieldTask);
    // The callback holds the actions and not the command, so it does not depend on how long the
    // command lives.
    task->setOnComplete([&actions = _actions] { actions.changeGameStateSignal.dispatch(GameStateType::Initialized); });
    _context.taskManager.start(task);
}

void StartGameCommand::execute(float delay) const {
    if (_models.gameState.state == GameStateType::None || _context.isLeaving) return;
    if (_models.gameState.state == GameStateType::Started) _actions.finishGameSignal.dispatch();
    // The reset leaves the state at None. Any other state after it means that a listener has begun
    // the level anew, and this start gives way.
    _actions.resetGameSignal.dispatch();
    // A listener may have left the level or begun it anew.
    if (!_context.core.isLoaded() || _models.gameState.state != GameStateType::None) return;

    const auto isOn = _context.thisPlay();
    _models.gameCache.preset = _context.core.loop().restartGameLevel(false);
    _actions.changeHighlightSignal.dispatch(HighlightType::Basic, true);
    setUpProgress();
    const auto preset = _context.taskManager.make<PresetFieldTask>(EntityLabels::PresetFieldTask);
    preset->setOnComplete([&actions = _actions, isOn, delay] {
        actions.changeGameStateSignal.dispatch(GameStateType::Started);
        if (isOn()) actions.startGamePlaySignal.dispatch(false, delay);
    });
    const auto watch = _context.taskManager.make<WatchPlayerActivityTask>(EntityLabels::WatchPlayerActivityTask);
    _context.taskManager.start(preset);
    // Starting the preset task may already have led to the end of the play, and then nobody is
    // left to watch.
    if (isOn()) _context.taskManager.start(watch);
}

// Fills a fresh model and swaps it in whole, so no count or star of an earlier play is left over.
// A goal the level does not have stays empty, and the update commands then do nothing for it.
// ELEMENT goals may be several, so they go into a list.
void StartGameCommand::setUpProgress() const {
    const engine::Target& target = _context.core.loop().target();
    GameProgressModel progress;
    progress.playerMovesCount = target.limitation.baseValue;
    progress.playerScoresCount = target.score();
    progress.playerScoresStars.assign(target.stars.begin(), target.stars.end());
    if (const auto* scores = target.findSetting(TypeTrSetting::SCORE)) progress.targetScoresProgress = *scores;
    if (const auto* floors = target.findSetting(TypeTrSetting::FLOOR)) progress.targetFloorsProgress = *floors;
    for (const engine::TrSetting& setting : target.configuration)
        if (setting.type == TypeTrSetting::ELEMENT) progress.targetElementsProgress.push_back(setting);
    _models.gameProgress = std::move(progress);
}

// Needs a finished play that ended in FAIL or NO_MORE_MOVES. end is a reference into the cache, so
// the assignment below changes the model itself.
void ContinueGameCommand::execute(float delay) const {
    engine::LevelState& end = _models.gameCache.targetState;
    const bool isLost = end == engine::LevelState::FAIL || end == engine::LevelState::NO_MORE_MOVES;
    if (_models.gameState.state != GameStateType::Finished || !isLost) return;
    end = engine::LevelState::STILL_PLAYING;  // the next look at the goal sees no change
    _models.gameState.isContinue = true;
    const auto isOn = _context.thisPlay();
    _actions.changeGameStateSignal.dispatch(GameStateType::Started);
    if (isOn()) _actions.startGamePlaySignal.dispatch(true, delay);
}

void FinishGameCommand::execute() const {
    if (_models.gameState.state != GameStateType::Started) return;
    const auto isOn = _context.thisPlay();
    _models.gameState.turnLoop = TurnLoopType::Working;  // nobody is waited for
    _actions.changeGameControlSignal.dispatch(GameControlType::Game);
    // The change of control may have made a listener leave, and then there is no play to call
    // finished.
    if (isOn()) _actions.changeGameStateSignal.dispatch(GameStateType::Finished);
}

void ResetGameCommand::execute() const {
    if (_models.gameState.state == GameStateType::None) return;
    const auto isOn = _context.thisPlay();
    // The state is cleared before the first signal. A reset asked for by a listener then finds
    // None and returns, and a start is refused as well.
    _models.gameState = {};  // whoever hears of what ends now may leave the level, and do nothing else with it
    if (_models.powerUp.hasActivePowerUp())
        _actions.deactivatePowerUpSignal.dispatch();
    else
        _actions.resetInputSelectionSignal.dispatch();
    if (!isOn()) return;

    if (_models.isTutorialMode()) _context.removeMasks();
    _context.taskManager.stopAll(false);
    _context.animationManager.stopAll();
    if (!isOn()) return;

    // Phase, elements and models are dropped once tasks and animations have been stopped. The
    // raised playNumber marks that what follows is another play.
    _context.core.dropPhase();
    _context.presentation.removeElements();
    _models.reset();
    ++_context.playNumber;
}

void ReleaseGameCommand::execute() const {
    // Sets isLeaving for as long as this object lives, and gives back the former value on each way
    // out. A release inside a release therefore does not clear the flag too early.
    struct Leaving {
        bool& isLeaving;
        bool before = std::exchange(isLeaving, true);  // a listener may leave the level too
        ~Leaving() { isLeaving = before; }
    } leaving{_context.isLeaving};

    if (_models.gameState.state == GameStateType::Started) _actions.finishGameSignal.dispatch();
    _actions.resetGameSignal.dispatch();
    // A listener may have released the level during the two signals. Without this check it would
    // be released twice.
    if (!_context.core.isLoaded()) return;

    const auto isOn = _context.thisPlay();
    _context.taskManager.stopAll(true);
    _context.animationManager.stopAll();
    if (!isOn()) return;

    // What was built on the core is removed before the core itself, and the models are released
    // last.
    _context.presentation.removeAll();
    _context.bindings.clear();
    _context.core.release();
    _models.release();
    ++_context.playNumber;
}

}  // namespace level
