#include "level/setup/GameController.h"

#include <algorithm>

#include "platform/scene/Fields.h"

namespace level {

using platform::Gesture;
using platform::GestureType;
using platform::Type;
using platform::Vec2;
using platform::Vec3;

BOOST_DESCRIBE_STRUCT(DebugSettings, (), (freeSwapEnabled))
BOOST_DESCRIBE_STRUCT(HintsSettings, (), (isEnabled, lastActivityDelay, intervalTime))
BOOST_DESCRIBE_STRUCT(FieldSettings, (),
                      (stage, isBackdropFaceEnabled, backdropOutlineColor, backdropCellColor, tileSize, tileSpacing))
BOOST_DESCRIBE_STRUCT(GameController, (),
                      (debugSettings, fieldSettings, hintsSettings, tutorialHintsSettings, poolManager, assets,
                       inputCamera, inputManager))
static const Type& typeOf(const DebugSettings*) { return platform::record<DebugSettings>("DebugSettings"); }
static const Type& typeOf(const HintsSettings*) { return platform::record<HintsSettings>("HintsSettings"); }
static const Type& typeOf(const FieldSettings*) { return platform::record<FieldSettings>("FieldSettings"); }
const Type& typeOf(const GameController*) { return platform::record<GameController>("GameController"); }

void GameController::created() {
    _presentation = std::make_unique<LevelPresentation>(*poolManager, *assets);
    _gameProxy = std::make_unique<GameProxy>(*_presentation, platform::Rng(world().random.next()));
    _gameProxy->context().taskConfigs = TaskConfigs::allUseThread(!world().isRepeatable);
    listenToTouches();
}

void GameController::update() {
    const float deltaTime = world().delta() * pace();
    _gainedSeconds += deltaTime - world().delta();
    _gameProxy->tick(world().time() + _gainedSeconds, deltaTime);
}

void GameController::destroyed() { _gameProxy->release(); }

void GameController::setup(std::shared_ptr<engine::CoreConfigurator> coreConfigurator) {
    _coreConfigurator = std::move(coreConfigurator);
}

void GameController::initializeGame() {
    _presentation->preload(_coreConfigurator->loop().getLevelDescription(), [this] {
        _gameProxy->initialize({.debugSettings = debugSettings,
                                .coreSettings = {_coreConfigurator},
                                .hintsSettings = hintsSettings,
                                .tutorialHintsSettings = tutorialHintsSettings,
                                .fieldSettings = fieldSettings});
    });
}

void GameController::releaseGame() {
    _gameProxy->release();
    _presentation->unload();
}

// ---------------------------------------------------------------------------------------------------

// With few colours the fireworks of a win can cascade for minutes, and the player can only watch. So a finale that has
// had its time runs faster and faster.
float GameController::pace() {
    constexpr float unhurriedSeconds = 6, gainPerSecond = 1, fastest = 30;
    const ModelScope& models = _gameProxy->context().models;
    const engine::LevelState goal = models.gameCache.targetState;
    const bool isFinale = models.gameState.state == GameStateType::Started &&
                          (goal == engine::LevelState::FIREWORK || goal == engine::LevelState::COMPLETE);
    _finaleSeconds = isFinale ? _finaleSeconds + world().delta() : 0;
    return std::clamp(1 + (_finaleSeconds - unhurriedSeconds) * gainPerSecond, 1.0f, fastest);
}

void GameController::listenToTouches() {
    if (!inputManager) return;
    auto on = [this](GestureType type, auto function) {
        _touches.push_back(inputManager->on(type).connect(std::move(function)));
    };
    InputManagerService& input = _gameProxy->input;
    on(GestureType::TouchStart, [this, &input](const Gesture& touch) { input.touchStart(toStage(touch.position)); });
    on(GestureType::TouchUp, [this, &input](const Gesture& touch) { input.touchUp(toStage(touch.position)); });
    on(GestureType::SwipeStart, [&input](const Gesture&) { input.swipeStart(); });
    on(GestureType::Swipe, [this, &input](const Gesture& touch) { input.swipe(toStage(touch.position)); });
    on(GestureType::SwipeEnd, [&input](const Gesture&) { input.swipeEnd(); });
}

Vec2 GameController::toStage(Vec2 screen) const {
    return fieldSettings.stage->toLocal(inputCamera->toWorld(screen)).flat();
}

Vec2 GameController::getCoordWorldPosition(engine::PVector2 cell) const {
    return fieldSettings.stage->toWorld(Vec3(_gameProxy->position(cell))).flat();
}

float GameController::getGameFieldMaxSize() const {
    return 9 * fieldSettings.tileSize.x + 16 * fieldSettings.tileSpacing.x;
}

}  // namespace level
