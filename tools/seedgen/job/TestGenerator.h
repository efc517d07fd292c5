#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "tools/seedgen/job/JobConsole.h"
#include "tools/seedgen/job/SeedRunner.h"
#include "tools/seedgen/server/NetworkService.h"

namespace tools {

// From the text of a job's "config.txt"; absent for an empty one. Throws platform::DataError for one that is wrong.
std::optional<SGConfigItem> createConfigItem(std::string_view text, const std::string& source);

// Into the folder's files for a level.
void writeSeed(JobFolder& folder, int levelId, const JudgedSeed& judged, const GResult& result);

// A job without a user. It does what "config.txt" in its folder says and then ends the program: seeds and statistics go
// into the folder, or with everything else to the admin server.
class TestGenerator : public platform::Component {
public:
    // `network` is null for a job that works with files alone.
    TestGenerator(const platform::Resources& resources, JobFolder& folder, StackThread& stackThread,
                  JobConsole& console, NetworkService* network);

    int levelId() const { return _config ? _config->levelId : 0; }
    double shareDone() const { return _stackThread.progress().share; }

protected:
    void started() override;

private:
    void loadConfig();
    int readId(const char* file);
    void note(const std::string& line);  // into "started.txt"
    void begin(engine::LevelConfig level);
    void seedIsJudged(JudgedSeed judged);

    void uploadSeed(const JudgedSeed& judged, const GResult& result);
    void uploadSeedStatistic(int seedId, const GResult& result);
    void uploadSeedStates(int seedId, int numberSeed, int idx, int count);
    void removeServer();

    template <class Step>
    void attempt(Step step);  // whose error ends the job at once
    void trace(const std::string& line);
    void fail(const std::string& reason);  // says why and ends the program
    void quit();                           // when every request has its answer
    void whenAnswered(std::function<void()> step);

    const platform::Resources& _resources;
    JobFolder& _folder;
    StackThread& _stackThread;
    JobConsole& _console;
    NetworkService* _network;
    std::optional<SGConfigItem> _config;
    int _idServer = -1;     // of this machine, on the admin server; -1: none
    int _idGenerator = -1;  // the same
    std::string _started;
};

// The same with files only and on the main thread, for a program that goes on afterwards.
class TestGeneratoNT : public platform::Component {
public:
    // With `beginTest` it does what "config.txt" says as soon as it starts.
    TestGeneratoNT(const platform::Resources& resources, JobFolder& folder, StackCoroutine& stackCoroutine,
                   bool beginTest);

    // Judges one fresh seed of a level, as seed 1 of level 0. The bot has no strategy.
    void startTestLevelConfig(engine::LevelConfig level, bool isCreateMemento);
    void stopTestLevelConfig() { _stackCoroutine.stopCurrent(); }

protected:
    void started() override;

private:
    const platform::Resources& _resources;
    JobFolder& _folder;
    StackCoroutine& _stackCoroutine;
    bool _beginTest;
};

}  // namespace tools
