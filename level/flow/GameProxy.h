#pragma once

#include "level/flow/GameEventMediator.h"
#include "level/flow/InputManagerService.h"

namespace level {

// The facade of the level module. One proxy plays all levels of a run, one after the other:
//
//     initialize -> (gameInitializedSignal) -> start -> ... -> (gameFinishedSignal) -> release
//
// Each call does its work before it returns, and raises the events for it. Whoever owns the proxy ticks it every frame.
// Nothing can be begun during `release`: a listener to its events has to wait until that call has returned.
class GameProxy {
public:
    GameProxy(Presentation& presentation, platform::Rng rng);
    ~GameProxy();

    EventSignalScope& events() { return _context.events; }
    GameContext& context() { return _context; }
    GameActions& actions() { return _actions; }
    void tick(double time, float deltaTime) { _context.tick(time, deltaTime); }

    void initialize(const InitializeGameVO& payload) { _actions.initializeGame(payload); }
    void start(float delay) { _actions.startGame(delay); }  // also once more, from the beginning
    void continueGame(int movesCount, float delay);         // after the moves had run out
    void release() { _actions.releaseGame(); }
    // After the victory has been shown; until then the level waits.
    void checkGameTargetState();
    // The goal of the loaded level as it stands now; events bring it as it stood when they were raised.
    engine::Target target() const { return _context.core.loop().target(); }
    // The same after the fireworks, from the moment at which the level is won.
    engine::Target targetAfterFireworks() const { return _context.core.loop().targetAfterFireworks(); }

    void addPlayerExtraMoves() { _actions.addPlayerExtraMoves(true, 0); }  // as many as the level says
    void placeBoosters(const BoostersToPlace& boostersToPlace) { _actions.placeBoosters(boostersToPlace); }
    void changeGameControl(GameControlType control) { _actions.changeGameControl(control); }
    GameControlType gameControl() const { return _context.models.gameState.control; }

    void activatePowerUp(engine::TypePower typePower) { _actions.activatePowerUp(typePower); }
    void deactivatePowerUp();
    void togglePowerUp(engine::TypePower typePower);
    engine::TypePower activatedPowerUp() const { return _context.models.powerUp.activePowerUp; }
    // The answer to inputApprovingAwaitingSignal.
    void approveInput() { _actions.approveInputSelection(true); }
    void cancelInput() { _actions.approveInputSelection(false); }

    void startTutorial(int step = 0) { _actions.startTutorial(step); }
    void changeTutorialStep() { _actions.changeTutorialStep(); }

    platform::Vec2 fieldSize() const { return _context.models.field.grid.totalSize(); }
    platform::Vec2 position(engine::PVector2 cell) const { return _context.models.field.grid.position(cell); }

private:
    GameContext _context;
    GameActions _actions{_context};
    GameEventMediator _eventMediator{_context, _actions};

public:
    InputManagerService input{_context, _actions};  // takes the touches on the field
};

}  // namespace level
