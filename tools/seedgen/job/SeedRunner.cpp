/*
 * Judges the seeds of one level as a batch, either on several threads or on the main thread a step
 * at a time. Run() begins seed 1, callbackFin hands over its result, and the owner's actionNext()
 * begins the next or reports the end. setConfig() has to come before Run(), and not while threads
 * judge, since load() reads the level and the balance from them. Finished seeds cross to the
 * owner's side through a map behind a mutex.
 */
#include "tools/seedgen/job/SeedRunner.h"

#include <algorithm>
#include <ctime>

namespace tools {

using namespace engine;

SeedRunner::SeedRunner(RunnerSettings settings) : _settings(settings), _rules(RuleSet::load(*settings.resources)) {}

void SeedRunner::setConfig(std::optional<SGConfigItem> config, LevelConfig level, bool createChainStates) {
    if (!config) {
        if (callbackFinStack) callbackFinStack();
        return;
    }
    _config = std::move(*config);
    _levelConfig = std::move(level);
    _createChainStates = createChainStates;
}

// actionNext() counts numberSeeds down, so the size of the batch is taken here. Earlier batches
// shift the run numbers: after one of 3, seed 1 of the next is run 4.
void SeedRunner::Run() {
    _runsBefore += _runs;
    _runs = std::max(_config.numberSeeds, 1);
    _index = 1;
    begin();
}

void SeedRunner::actionNext() {
    if (_config.numberSeeds > 1) {
        --_config.numberSeeds;
        ++_index;
        begin();
    } else if (callbackFinStack) {
        callbackFinStack();
    }
}

std::unique_ptr<SeedGen> SeedRunner::createSeedGen() const {
    return std::make_unique<SeedGen>(*_settings.resources, _rules);
}

void SeedRunner::configure(SeedGen& seedGen) const {
    seedGen.setConfig(_config);
    seedGen.setFolder(_settings.folder, _createChainStates);
}

// Works on a copy, as several threads load from the same level. The chance follows from the run
// number and not from the thread: with 1000 in the settings, run 4 gets 1004.
void SeedRunner::load(SeedGen& seedGen, int number) const {
    LevelConfig level = _levelConfig;
    level.seedConfig.id = level.numberLevel * 100 + number;
    level.emptyStartField();
    if (!_config.balance.empty()) level.seedConfig.balancing = _config.balance;
    const int run = _runsBefore + number;
    seedGen.loadLevelConfig(std::move(level), run, _settings.chance + std::uint64_t(run));
}

JudgedSeed SeedRunner::result(const SeedGen& seedGen, int number) const {
    return {number, _runsBefore + number, seedGen.seedConfig(), seedGen.statistics(), {}};
}

// ---------------------------------------------------------------------------------------------------

StackThread::StackThread(RunnerSettings settings, int threads) : SeedRunner(settings) {
    for (int i = 0; i < std::max(threads, 1); ++i) _seedGens.push_back(createSeedGen());
}

// Comes for every seed, but only the first starts threads, while numberSeeds still has its full
// value.
void StackThread::begin() {
    _isWaiting = true;
    if (number() > 1) return;  // the threads are on their way
    stop();
    _isStopped = false;
    _next = 1;
    _last = std::max(config().numberSeeds, 1);
    _done.seeds = 0;
    for (const auto& seedGen : _seedGens) configure(*seedGen);
    for (int i = 0; i < std::min(int(_seedGens.size()), _last); ++i)
        _threads.emplace_back([this, &seedGen = *_seedGens[std::size_t(i)]] { work(seedGen); });
}

void StackThread::work(SeedGen& seedGen) {
    auto seconds = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + 1e-9 * double(time.tv_nsec);
    };
    // The counter is atomic, so no two threads take the same seed.
    for (int number; !_isStopped && (number = _next++) <= _last;) {
        const double start = seconds();
        JudgedSeed judged{.number = number};
        try {
            load(seedGen, number);
            while (!_isStopped && seedGen.stemGenerator()) {
            }
            judged = result(seedGen, number);
        } catch (const std::exception& error) {
            // An exception that left the thread's function would end the program, so its text
            // travels with the seed.
            judged.error = error.what();
        }
        std::lock_guard lock(_lock);
        _done.seconds += seconds() - start;
        ++_done.seeds;
        _judged.emplace(number, std::move(judged));
    }
}

void StackThread::update() {
    if (!_isWaiting) return;
    std::unique_lock lock(_lock);
    auto found = _judged.find(number());
    if (found == _judged.end()) return;
    JudgedSeed judged = std::move(found->second);
    _judged.erase(found);
    // The callback may begin a new batch, whose stop() joins threads that still need this lock. It
    // may also set _isWaiting again through actionNext(), so the flag is cleared before it.
    lock.unlock();
    _isWaiting = false;
    if (callbackFin) callbackFin(std::move(judged));
}

// Once all threads are joined, nobody else touches the map, and it can be cleared without the
// lock.
void StackThread::stop() {
    _isStopped = true;
    for (std::thread& thread : _threads) thread.join();
    _threads.clear();
    _judged.clear();
}

StackThread::Progress StackThread::progress() const {
    std::lock_guard lock(_lock);
    Progress progress = _done;
    progress.ofSeeds = _last;
    // A seed in work counts by its own share: with 1 of 4 judged and two half done, (1 + 0.5 +
    // 0.5) / 4 gives 0.5.
    progress.share = progress.seeds;
    for (const auto& seedGen : _seedGens) {
        const SeedGen::Progress& own = seedGen->progress();
        progress.nodes += own.nodes;
        progress.share += own.share;
        for (std::size_t i = 0; i < own.branches.size(); ++i) progress.branches[i] += own.branches[i];
    }
    progress.share /= std::max(_last, 1);
    return progress;
}

// ---------------------------------------------------------------------------------------------------

void StackCoroutine::begin() { _currentCoroutine = start(judge(number())); }

void StackCoroutine::stopCurrent() {
    if (_currentCoroutine) _currentCoroutine->stop();
}

platform::Routine StackCoroutine::judge(int number) {
    JudgedSeed judged{.number = number};
    try {
        configure(*_seedGen);
        load(*_seedGen, number);
        while (_seedGen->stemGenerator()) co_await platform::frame();
        judged = result(*_seedGen, number);
    } catch (const std::exception& error) {
        judged.error = error.what();
    }
    if (callbackFin) callbackFin(std::move(judged));
}

}  // namespace tools
