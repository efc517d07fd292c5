#pragma once

#include "level/core/GameContext.h"

namespace level {

// Has the engine do one phase. The result comes as an event, in the frame in which this task ends or next to it.
class ProcessPacketTask : public GameTask {
public:
    ProcessPacketTask(GameContext& context, CoreProviderService::Phase phase, bool useThread)
        : GameTask(context), _phase(std::move(phase)), _useThread(useThread) {}

protected:
    void run() override;
    bool checkCompletion() const override { return _context.core.isPhaseFinished(_phaseNumber); }

private:
    CoreProviderService::Phase _phase;
    bool _useThread;
    int _phaseNumber = 0;
};

// What the engine does in each phase, and what it gives back.
namespace phases {

CoreProviderService::Phase fill();
CoreProviderService::Phase possibleSteps();
CoreProviderService::Phase input(CoreInput input);
CoreProviderService::Phase matches();
CoreProviderService::Phase boosters();
CoreProviderService::Phase fireworks();
CoreProviderService::Phase shuffle();
CoreProviderService::Phase placeBoosters(BoostersToPlace boostersToPlace);

}  // namespace phases
}  // namespace level
