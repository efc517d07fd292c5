#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/CoreConfigurator.h"
#include "tools/seedgen/bot/BotConfiguration.h"
#include "tools/seedgen/search/GMemento.h"
#include "tools/seedgen/search/GResult.h"
#include "tools/seedgen/search/JobFolder.h"
#include "tools/seedgen/search/SGConfigItem.h"

namespace tools {

// Judges a seed by playing it: over every move that differs at first, and after a number of moves along the one that
// the bot would make. Each way to the end is a branch.
//
// It has an engine and a source of chance of its own, so that any number of them work side by side; each belongs to the
// thread that steps it. Only `progress` may be read by others meanwhile.
class SeedGen {
public:
    struct Progress {
        std::atomic<float> share = 0;                // of the run at hand
        std::array<std::atomic<int>, 4> branches{};  // by class, of all runs since the last `setConfig`
        std::atomic<std::int64_t> nodes = 0;         // of all runs
    };

    SeedGen(const platform::Resources& resources, std::shared_ptr<const engine::RuleSet> rules);

    void setConfig(const SGConfigItem& config);
    // Where to write traces and, with `createChainStates`, state packs; null: nowhere.
    void setFolder(JobFolder* folder, bool createChainStates);

    // Starts a run. A level without a start field gets a fresh one. The same level, number and seed of chance give the
    // same run, whatever went before. The number names the run's files.
    void loadLevelConfig(engine::LevelConfig level, int numberSeed, std::uint64_t chance);
    bool stemGenerator();  // one step of the search; false when the run is over
    void startStreamGenerator() {
        while (stemGenerator()) {
        }
    }

    // The seed that is being judged, as it stood on the board at the start and with the balance that was in force.
    const engine::SeedConfig& seedConfig() const { return _seedConfig; }
    const std::vector<GStatistic>& statistics() const { return _statistics; }  // in the order in which branches ended
    const Progress& progress() const { return _progress; }

private:
    GMemento& current() { return _path[_depth - 1]; }
    bool getStateMemento(GMemento& memento);
    bool actionBack();
    void actionNext(GMemento& memento);
    bool actionChainReation(std::vector<std::string>& chain);
    void updateMemento(GMemento& memento, bool limit);

    void grabAndSaveStatistic(engine::TypeSid type);
    std::string grabStatesPack();
    std::string grabLogBranch();
    float shareDone() const;

    bool isTracing() const { return _folder != nullptr; }
    void traceToFile(std::string_view log);
    void traceField(std::string_view phase);
    void flushTrace();

    engine::CoreConfigurator _configurator;
    engine::CoreLogic& _core;
    engine::CoreLoop& _loop;
    platform::Rng _rng;  // the bot's

    SGConfigItem _config;
    BotConfiguration _strategyOfBot;
    JobFolder* _folder = nullptr;
    bool _createChainStates = false;

    engine::SeedConfig _seedConfig;
    int _numberSeed = 0;
    int _numberLog = 1;
    std::deque<GMemento> _path;  // from the start; what lies beyond the depth is kept for its memory
    std::size_t _depth = 0;
    bool _isOver = false;
    std::vector<GStatistic> _statistics;
    std::string _trace;  // of the branch at hand
    Progress _progress;
};

}  // namespace tools
