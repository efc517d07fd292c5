/*
 * Wraps each phase in a job that the worker thread or a waiting caller can run, and keeps its
 * future as the sign that a phase is outstanding. Taking the packet or dropping the phase clears
 * that sign, and only then may the next one start. Access to the engine goes through
 * `waitForPhase` first.
 */
#include "level/core/CoreProviderService.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <stdexcept>

namespace level {

// A phase is done by whoever comes first: the thread, or somebody who needs the engine before the thread has begun.
// A busy machine may leave a thread asleep for many frames.
struct CoreProviderService::Job {
    std::packaged_task<CoreProcessPacket()> task;
    std::atomic_flag isTaken;

    void run() {
        // Only the first caller finds the flag clear; a packaged task that is run twice throws.
        if (!isTaken.test_and_set()) task();
    }
};

void CoreProviderService::initialize(std::shared_ptr<engine::CoreConfigurator> configurator) {
    // Ends a phase that still works on the old configurator before that is replaced.
    release();
    _configurator = std::move(configurator);
}

void CoreProviderService::release() {
    dropPhase();
    _configurator = nullptr;
}

engine::CoreLogic& CoreProviderService::core() const {
    waitForPhase();
    return _configurator->core();
}

engine::CoreLoop& CoreProviderService::loop() const {
    waitForPhase();
    return _configurator->loop();
}

int CoreProviderService::startPhase(Phase phase, bool useThread) {
    if (_phase.valid()) throw std::logic_error("the engine is still busy with the phase before");
    _job = std::make_shared<Job>();
    // Goes to the configurator directly, because `loop()` would wait for the very phase that calls
    // it.
    _job->task = std::packaged_task<CoreProcessPacket()>(
        [configurator = _configurator, phase = std::move(phase)] { return phase(configurator->loop()); });
    _phase = _job->task.get_future();
    // The thread shares the job, so if it wakes after `dropPhase` it still finds the flag, already
    // set.
    if (useThread)
        _worker.run([job = _job] { job->run(); });
    else
        _job->run();
    return ++_phaseNumber;
}

void CoreProviderService::waitForPhase() const {
    if (!_phase.valid()) return;
    _job->run();
    _phase.wait();
}

bool CoreProviderService::isReady() const {
    return _phase.valid() && _phase.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

bool CoreProviderService::isPhaseFinished(int number) const {
    // A phase starts only when the one before is gone, so an earlier number has finished.
    return number != _phaseNumber || !_phase.valid() || isReady();
}

std::optional<CoreProcessPacket> CoreProviderService::takePacket() {
    if (!isReady()) return {};
    // `get` leaves the future invalid, which ends the phase.
    return _phase.get();
}

void CoreProviderService::dropPhase() {
    waitForPhase();
    _phase = {};
    _job = nullptr;
}

std::vector<engine::GElement> CoreProviderService::getRandomElements(
    const std::function<bool(const engine::GElement&)>& condition, int count, platform::Rng& rng) const {
    const std::vector<engine::GElement> all = core().getGElements(condition);
    std::vector<engine::GElement> chosen;
    int need = std::min(count, int(all.size()));
    for (int left = int(all.size()); need > 0; --left) {
        // Takes each with the chance need / left: for 2 out of 5, first 2/5, then 1/4 or 2/4. When
        // as many are needed as are left, none is passed over.
        if (rng.below(left) >= need) continue;
        chosen.push_back(all[std::size_t(left - 1)]);
        --need;
    }
    return chosen;
}

}  // namespace level
