#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "platform/scene/World.h"
#include "tools/seedgen/search/SeedGen.h"

namespace tools {

struct JudgedSeed {
    int number = 0;      // in its batch, from 1
    int numberSeed = 0;  // of the run, which names its traces and state packs
    engine::SeedConfig seed;
    std::vector<GStatistic> statistics;
    std::string error;  // why it could not be judged; otherwise empty
};

// What the runners' searches have in common.
struct RunnerSettings {
    const platform::Resources* resources = nullptr;
    JobFolder* folder = nullptr;  // null: nothing is written
    std::uint64_t chance = 0;     // a seed is made and judged the same way whichever runner does it
};

// Makes and judges the seeds of a level, and hands them over one after the other: after each the owner asks for the
// next. Every seed gets a fresh start field, a balance and an id of its own.
class SeedRunner : public platform::Component {
public:
    explicit SeedRunner(RunnerSettings settings);

    std::function<void(JudgedSeed)> callbackFin;  // after each seed
    std::function<void()> callbackFinStack;       // when none is left

    // Without a configuration it only says that none is left.
    void setConfig(std::optional<SGConfigItem> config, engine::LevelConfig level, bool createChainStates = true);
    void Run();         // the first seed
    void actionNext();  // the next one, or the end

    const SGConfigItem& config() const { return _config; }  // its `numberSeeds` is counted down to 1

protected:
    virtual void begin() = 0;  // seed `number()`

    int number() const { return _index; }
    std::unique_ptr<SeedGen> createSeedGen() const;
    void configure(SeedGen& seedGen) const;         // for a batch
    void load(SeedGen& seedGen, int number) const;  // from any thread
    JudgedSeed result(const SeedGen& seedGen, int number) const;

private:
    RunnerSettings _settings;
    std::shared_ptr<const engine::RuleSet> _rules;
    SGConfigItem _config;
    engine::LevelConfig _levelConfig;
    bool _createChainStates = true;
    int _index = 1;
    int _runs = 0;        // of this batch
    int _runsBefore = 0;  // of earlier ones, also of those that were stopped
};

// Judges on threads of its own, as many seeds side by side as there are threads. They come out in their order, with the
// same files as one at a time.
class StackThread : public SeedRunner {
public:
    StackThread(RunnerSettings settings, int threads);
    ~StackThread() override { stop(); }

    // For those who watch. Any of it may be asked while it runs.
    struct Progress {
        int seeds = 0, ofSeeds = 0;     // judged, and in this batch
        double share = 0;               // of this batch
        std::array<int, 4> branches{};  // the same, by class
        std::int64_t nodes = 0;         // of all batches
        double seconds = 0;             // for these, if there were one core
    };
    Progress progress() const;

protected:
    void begin() override;
    void update() override;
    void destroyed() override { stop(); }

private:
    void work(SeedGen& seedGen);
    void stop();

    std::vector<std::unique_ptr<SeedGen>> _seedGens;  // one for each thread
    std::vector<std::thread> _threads;
    std::atomic<bool> _isStopped = false;
    std::atomic<int> _next = 1;
    int _last = 0;
    bool _isWaiting = false;

    mutable std::mutex _lock;  // for the rest
    std::map<int, JudgedSeed> _judged;
    Progress _done;
};

// Judges on the main thread, one step of the search a frame.
class StackCoroutine : public SeedRunner {
public:
    explicit StackCoroutine(RunnerSettings settings) : SeedRunner(settings), _seedGen(createSeedGen()) {}
    void stopCurrent();  // no callback follows

protected:
    void begin() override;

private:
    platform::Routine judge(int number);

    std::unique_ptr<SeedGen> _seedGen;
    platform::Handle<platform::Running> _currentCoroutine;
};

}  // namespace tools
