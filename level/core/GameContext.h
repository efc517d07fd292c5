#pragma once

#include "level/core/AnimationManagerService.h"
#include "level/core/BindingService.h"
#include "level/core/CoreProviderService.h"
#include "level/core/GameProgress.h"
#include "level/core/Models.h"
#include "level/core/Presentation.h"
#include "level/core/Signals.h"
#include "level/core/TaskManagerService.h"

namespace level {

// Which phases of the engine run on a thread of their own. The others run at once, so that nothing depends on how
// quick the machine is.
struct TaskConfigs {
    bool processFillTaskUseThread = true;
    bool processShuffleTaskUseThread = true;
    bool processMatchesTaskUseThread = true;
    bool processBoostersTaskUseThread = true;
    bool processFireworksTaskUseThread = true;
    bool processPlaceBoostersTaskUseThread = true;
    bool processPossibleStepsTaskUseThread = true;
    bool processInputTaskUseThread = true;

    static TaskConfigs allUseThread(bool use) { return {use, use, use, use, use, use, use, use}; }
};

// What every part of the level module works with. One context serves all levels of a run, one after the other.
class GameContext {
public:
    GameContext(Presentation& presentation, platform::Rng rng);
    ~GameContext();  // in the source, as its many signals take long to compile
    GameContext(const GameContext&) = delete;
    GameContext& operator=(const GameContext&) = delete;

    Presentation& presentation;
    EventSignalScope events;
    ModelScope models;
    TaskConfigs taskConfigs;
    platform::Rng rng;  // for what is only seen

    CoreProviderService core;
    BindingService bindings;
    GameProgress progress{*this};
    TaskManagerService taskManager{*this};
    AnimationManagerService animationManager{*this};

    // The kind of highlight is that of the model. Cells without a tile are passed over.
    void addHighlight(engine::PVector2 cell) { presentation.setHighlight(cell, models.highlight.highlightType); }
    void removeHighlight();  // from every cell
    void removeMasks();      // likewise

    // One frame: tasks, animations, the presentation, and at last what the engine has ready.
    void tick(double time, float deltaTime);

    // The clock of the level. It stands still within a frame.
    double time() const { return _time; }
    float deltaTime() const { return _deltaTime; }

    // Counts the plays of all levels.
    int playNumber = 0;
    // Whoever raises an event and goes on afterwards asks first whether the play still goes on: a listener may have
    // restarted or left the level.
    //
    //     const auto isOn = _context.thisPlay();
    //     _context.events.gameStartedSignal.dispatch(...);
    //     if (!isOn()) return;
    auto thisPlay() const {
        return [this, number = playNumber] { return number == playNumber; };
    }

    bool isLeaving = false;  // the level is being released, and nothing can be begun until it is gone

private:
    void updateResultPackets();

    double _time = 0;
    float _deltaTime = 0;
};

}  // namespace level
