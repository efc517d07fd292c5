#pragma once

#include <memory>
#include <vector>

#include "framework/device/TapwiseInputManager.h"
#include "level/flow/GameProxy.h"
#include "level/presentation/LevelPresentation.h"
#include "platform/render/Camera.h"

namespace level {

// The level module in a scene. It holds the scene's settings for it, ticks it, and brings it the touches on the field.
//
//     setup -> initializeGame -> (gameInitializedSignal, some frames later) -> gameProxy().start ... -> releaseGame
class GameController : public platform::Component {
public:
    // Set in the scene.
    DebugSettings debugSettings;
    FieldSettings fieldSettings;
    HintsSettings hintsSettings;
    HintsSettings tutorialHintsSettings;
    platform::Handle<framework::PoolManager> poolManager;
    platform::Handle<LevelAssets> assets;
    platform::Handle<platform::Camera> inputCamera;  // shows the field
    platform::Handle<framework::TapwiseInputManager> inputManager;

    GameProxy& gameProxy() { return *_gameProxy; }
    EventSignalScope& gameEventScope() { return _gameProxy->events(); }
    const ActorManagerService& actors() const { return _presentation->actors(); }
    engine::CoreConfigurator& coreConfigurator() const { return *_coreConfigurator; }

    // For each level, with its engine.
    void setup(std::shared_ptr<engine::CoreConfigurator> coreConfigurator);
    void initializeGame();  // once the pools are there
    void releaseGame();     // and the pools

    platform::Vec2 getCoordWorldPosition(engine::PVector2 cell) const;
    float getGameFieldMaxSize() const;  // the width to reserve for the widest field

protected:
    void created() override;
    void update() override;
    void destroyed() override;

private:
    float pace();
    void listenToTouches();
    platform::Vec2 toStage(platform::Vec2 screen) const;

    std::shared_ptr<engine::CoreConfigurator> _coreConfigurator;
    std::unique_ptr<LevelPresentation> _presentation;
    std::unique_ptr<GameProxy> _gameProxy;
    std::vector<platform::Connection> _touches;
    float _finaleSeconds = 0;   // since the goal was reached
    double _gainedSeconds = 0;  // by which the level's clock is ahead of the world's
};
const platform::Type& typeOf(const GameController*);

}  // namespace level
