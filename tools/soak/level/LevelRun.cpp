#include "tools/soak/level/LevelRun.h"

#include <algorithm>
#include <stdexcept>

namespace tools {

using engine::PVector2;
using engine::TypePower;
using level::GameStateType;
using platform::Vec2;
using platform::Vec3;
namespace EntityLabels = level::EntityLabels;

namespace {

constexpr int mostFrames = 100'000;  // of one play, nearly half an hour

}  // namespace

LevelRun::LevelRun(const platform::Resources& resources, std::uint64_t seed, Table table)
    : _resources(resources),
      _rules(engine::RuleSet::load(resources)),
      _rng(seed),
      _table(std::move(table)),
      _game(_table.game),
      _presentation(_game.context().presentation) {
    listen();
}

void LevelRun::fail(const std::string& text) const {
    throw std::logic_error("level " + std::to_string(_level) + ", move " + std::to_string(moves) + ", frame " +
                           std::to_string(frames) + ": " + text);
}

void LevelRun::listen() {
    level::EventSignalScope& events = _game.events();
    events.gameFinishedSignal.connect(_listening, [this](const engine::Target& target) {
        if (_isFinished && !_isDisturbing) _error = "the game has finished twice";
        _isFinished = true;
        wins += target.complete;
    });
    events.gameTargetCompletedSignal.connect(_listening,
                                             [this](const engine::Target&, engine::LevelState) { _victoryShown = 30; });
    events.coreProcessFailedSignal.connect(_listening, [this](const std::string& error) { _error = error; });
    events.taskRunningSignal.connect(_listening, [this](const level::TaskBase& task) {
        const int label = task.label();
        if (label < EntityLabels::ProcessFillPacketTask || label > EntityLabels::ProcessPlaceBoostersPacketTask) return;
        ++_phases;
    });
    auto onEach = [&](auto listener, auto&... signals) { (signals.connect(_listening, listener), ...); };
    onEach([this](const auto&) { --_phases; },  //
           events.fillProcessSuccessSignal, events.shuffleProcessSuccessSignal, events.inputProcessSuccessSignal,
           events.possibleStepsProcessSuccessSignal, events.matchesProcessSuccessSignal,
           events.boostersProcessSuccessSignal, events.fireworksProcessSuccessSignal,
           events.placeBoostersProcessSuccessSignal);
    // Whoever listens may do anything.
    onEach([this](const auto&...) { disturbOnce(); },  //
           events.gameStartedSignal, events.gameFinishedSignal, events.gameControlChangedSignal,
           events.gameTargetFailedSignal, events.playerTurnStartedSignal, events.playerMovesCountChangedSignal,
           events.powerUpActivationSuccessSignal, events.powerUpDeactivationSuccessSignal,
           events.inputSelectionResetSuccessSignal, events.packageHandlingStartedSignal, events.taskRunningSignal,
           events.taskStoppingSignal, events.taskCompletingSignal, events.animationStartingSignal,
           events.animationStoppingSignal);
}

void LevelRun::load(int level, float delay) {
    auto configurator = std::make_shared<engine::CoreConfigurator>(_resources, platform::Rng(_rng.next()));
    configurator->setRules(_rules);
    if (!configurator->loadLevel(level)) throw std::invalid_argument("there is no level " + std::to_string(level));
    leave();
    _level = level;
    _presentation.preload(configurator->loop().getLevelDescription(), [this, configurator, delay] {
        _game.initialize({.coreSettings = {configurator},
                          .hintsSettings = {.isEnabled = true, .lastActivityDelay = 0.1f, .intervalTime = 0.1f},
                          .fieldSettings = _table.field});
        _game.start(delay);
    });
}

void LevelRun::leave() {
    _game.release();
    _presentation.unload();
}

void LevelRun::play(int level) {
    load(level, 0.5f);
    _phases = 0;
    while (_game.context().models.gameState.state != GameStateType::Started) tick();
    finish();
    _game.release();
    if (_table.actors() != 0) fail("actors are left over");
}

void LevelRun::finish() {
    _isFinished = false;
    _phases = _game.context().core.isPhaseOutstanding();
    _error.clear();
    for (int frame = 0; !_isFinished; ++frame) {
        if (frame > mostFrames) fail("the game never ends");
        if (_game.context().models.gameState.isPlayersMove()) {
            checkTurn();
            if (!chance(8)) makeMove();  // or think about it
        }
        tick();
    }
}

void LevelRun::tick() {
    // Most phases are done before the next frame.
    if (!chance(8) && _game.context().core.isPhaseOutstanding()) _game.context().core.loop();
    ++frames;
    _table.frame();
    if (_victoryShown > 0 && --_victoryShown == 0) _game.checkGameTargetState();
    if (!_error.empty()) fail(_error);
    if (!_isDisturbing && _phases != _game.context().core.isPhaseOutstanding()) fail("a phase has not reported once");
}

PVector2 LevelRun::anyCell() {
    const level::RectGrid& grid = _game.context().models.field.grid;
    return {_rng.below(grid.rowsCount() + 2) - 1, _rng.below(grid.colsCount() + 2) - 1};
}

void LevelRun::makeMove() {
    const std::vector<engine::StepMatch>& steps = _game.context().models.handling.handlingPossibleMatches;
    if (chance(10)) return swap(anyCell(), anyCell());
    ++moves;
    const engine::StepMatch step = steps[std::size_t(_rng.below(int(steps.size())))];
    swap(step.actionElements, step.partner());
}

// By a swipe or by two taps. A hasty player goes on while the engine still thinks about it.
void LevelRun::swap(PVector2 from, PVector2 to) {
    const Vec2 start = _game.position(from), way = _game.position(to) - start;
    if (chance(2)) {
        _game.input.touchStart(start);
        _game.input.swipeStart();
        for (float part : {0.1f, 0.4f, 0.7f, 1.0f}) _game.input.swipe(start + way * part);
        _game.input.swipeEnd();
        _game.input.touchUp(start + way);
    } else {
        tap(from);
        tap(to);
    }
    if (chance(4)) {
        tap(to);
        tap(from);
    }
}

void LevelRun::tap(PVector2 cell) {
    _game.input.touchStart(_game.position(cell));
    _game.input.touchUp(_game.position(cell));
}

void LevelRun::disturb(int level, int count) {
    load(level, 0);
    for (_isDisturbing = true; count > 0; --count) {
        if (_game.context().models.gameState.isPlayersMove() && chance(4)) makeMove();
        disturbOnce();
        tick();
    }
    _isDisturbing = false;
    while (_game.context().models.isTutorialMode()) _game.changeTutorialStep();  // it allows no move but its own
    _game.deactivatePowerUp();  // also gives the control back that was taken away
    if (_game.context().models.gameState.state == GameStateType::Started) finish();
}

void LevelRun::disturbOnce() {
    if (!_isDisturbing || !chance(30)) return;
    constexpr TypePower powerUps[]{TypePower::POWER_UP_REMOVE_ONE, TypePower::POWER_UP_LINE, TypePower::POWER_UP_SWAP,
                                   TypePower::POWER_UP_AREA_3, TypePower::POWER_UP_SHUFFLE};
    const TypePower powerUp = powerUps[_rng.below(5)];
    switch (_rng.below(18)) {
        case 0: return _game.start(_rng.below(2) * 0.5f);
        case 1: return leave();
        case 2: return load(1 + _rng.below(20), 0);
        case 3: return _game.continueGame(5, 0);
        case 4: return _game.checkGameTargetState();
        case 5: return _game.addPlayerExtraMoves();
        case 6: return _game.placeBoosters({{TypePower(1 + _rng.below(4)), 1 + _rng.below(3)}});
        case 7: return _game.deactivatePowerUp();
        case 8: return _game.cancelInput();
        case 9:
        case 10: return _game.approveInput();
        case 11: return _game.startTutorial();
        case 12: return _game.changeTutorialStep();
        case 13: return _game.input.touchStart(_game.position(anyCell()));  // a second finger may take the lift away
        case 14: return _game.changeGameControl(level::GameControlType(_rng.below(4)));
        default: _game.togglePowerUp(powerUp); return swap(anyCell(), anyCell());
    }
}

// At the player's turn nothing is on its way, so what he sees has to agree with the engine.
void LevelRun::checkTurn() {
    const level::GameContext& context = _game.context();
    const level::ModelScope& models = context.models;
    if (context.core.isPhaseOutstanding()) fail("the player's turn has begun in the middle of a phase");
    const engine::CoreLogic& core = context.core.core();
    const engine::Target& target = core.target();
    auto agree = [&](const char* what, int shown, int counted) {
        if (shown != counted)
            fail(std::string(what) + " are " + std::to_string(shown) + " and should be " + std::to_string(counted));
    };
    agree("the moves", models.gameProgress.playerMovesCount, target.limitation.currentValue);
    agree("the scores", models.gameProgress.playerScoresCount, target.score());
    auto agreeOn = [&](engine::TypeTrSetting type, const char* what, const std::optional<engine::TrSetting>& shown) {
        if (const auto* goal = target.findSetting(type)) agree(what, shown ? shown->collected : -1, goal->collected);
    };
    agreeOn(engine::TypeTrSetting::SCORE, "the scores of the goal", models.gameProgress.targetScoresProgress);
    agreeOn(engine::TypeTrSetting::FLOOR, "the floors", models.gameProgress.targetFloorsProgress);
    std::size_t index = 0;
    for (const engine::TrSetting& setting : target.configuration)
        if (setting.type == engine::TypeTrSetting::ELEMENT)
            agree("the elements of a goal", models.gameProgress.targetElementsProgress[index++].collected,
                  setting.collected);

    const std::vector<engine::GElement> elements = core.getGElements();
    agree("the views", _table.elements(), int(elements.size()));
    for (const engine::GElement& element : elements) {
        const level::DisplayActor* view = _presentation.element(element.id);
        const Vec3 place(models.field.grid.position(*element.position));
        if (!view) fail("nothing is seen at " + element.position->text());
        const Vec3 away = view->object().position() - place;
        if (away.flat().length() > 0.21f || away.z != 0) fail("a view has not come to " + element.position->text());
        if (!view->object().isActive()) fail("a view is hidden at " + element.position->text());
    }
}

LevelRun::Table HeadlessTable::table() {
    return {.game = _game,
            .field = {.stage = _presentation.stage()},
            .frame =
                [this] {
                    constexpr float frameTime = 1.0f / 60;
                    _game.tick(double(++_frames) * frameTime, frameTime);
                },
            .elements = [this] { return int(_presentation.views().size()); },
            .actors = [this] { return _presentation.actorsInUse(); }};
}

}  // namespace tools
