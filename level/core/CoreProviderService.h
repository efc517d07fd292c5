#pragma once

#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/CoreConfigurator.h"
#include "level/core/CorePackets.h"
#include "platform/scene/Worker.h"

namespace level {

// The level module's only door to the engine. It runs one phase at a time, on a thread of its own, and hands the result
// over on the main thread.
//
// A phase is outstanding from its start until its packet is taken. The game asks the engine nothing meanwhile, and if
// somebody does, `core` and `loop` wait for the phase, which takes milliseconds.
class CoreProviderService {
public:
    using Phase = std::function<CoreProcessPacket(engine::CoreLoop&)>;

    void initialize(std::shared_ptr<engine::CoreConfigurator> configurator);
    void release();
    bool isLoaded() const { return _configurator != nullptr; }

    engine::CoreLogic& core() const;
    engine::CoreLoop& loop() const;

    // Starts a phase and gives its number, or runs it at once, without a thread of its own.
    int startPhase(Phase phase, bool useThread);
    bool isPhaseOutstanding() const { return _phase.valid(); }
    bool isPhaseFinished(int number) const;
    // The packet of a phase that has finished. Throws what the phase threw.
    std::optional<CoreProcessPacket> takePacket();
    void dropPhase();  // waits for it and forgets its result

    // Up to `count` elements that qualify, drawn at random, from the last cell to the first.
    std::vector<engine::GElement> getRandomElements(const std::function<bool(const engine::GElement&)>& condition,
                                                    int count, platform::Rng& rng) const;

private:
    struct Job;

    bool isReady() const;
    void waitForPhase() const;

    std::shared_ptr<engine::CoreConfigurator> _configurator;
    std::shared_ptr<Job> _job;  // of the last phase, shared with the thread
    std::future<CoreProcessPacket> _phase;
    int _phaseNumber = 0;
    platform::Worker _worker;
};

}  // namespace level
