/*
 * Carries a job from its "config.txt" to judged seeds, in one form that ends the program and one
 * that lets it go on. The configuration names a level, which comes from the packaged data or the
 * admin server and goes to a runner. Each judged seed comes back through callbackFin, is summed up
 * as a GResult and is written to files or uploaded. Only then is actionNext() called, so a seed
 * that fails also halts the handing over. Uploads are chains of callbacks, and the normal ways out
 * wait until the network is idle.
 */
#include "tools/seedgen/job/TestGenerator.h"

#include <algorithm>
#include <filesystem>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"

namespace tools {

using namespace engine;

// Blank text gives no configuration and no error, which leaves it to the caller to say what is
// missing. The balance is checked here once, before any search starts.
std::optional<SGConfigItem> createConfigItem(std::string_view text, const std::string& source) {
    if (text.find_first_not_of(" \t\r\n") == text.npos) return {};
    SGConfigItem config = platform::fromJson<SGConfigItem>(text, {.source = source, .strict = true});
    refuseFaults(checkSeed({.balancing = config.balance}), source);  // every seed gets it
    return config;
}

// The files are named by the number in the batch, not by the run: seed 2 of level 7 goes to
// "lv7/statistics/2.txt" and "lv7/seeds/2.txt".
void writeSeed(JobFolder& folder, int levelId, const JudgedSeed& judged, const GResult& result) {
    const std::string level = "lv" + std::to_string(levelId), name = std::to_string(judged.number) + ".txt";
    folder.write(folder.file(level + "/statistics/" + name), result.toString());
    folder.write(folder.file(level + "/seeds/" + name), judged.seed.serializeSIDConfig());
}

TestGenerator::TestGenerator(const platform::Resources& resources, JobFolder& folder, StackThread& stackThread,
                             JobConsole& console, NetworkService* network)
    : _resources(resources), _folder(folder), _stackThread(stackThread), _console(console), _network(network) {
    if (!_network) return;
    // The network's lines go to the console as complaints and also into the trace file.
    _network->trace = [this](const std::string& line) {
        _console.complain(line);
        trace(line);
    };
}

template <class Step>
void TestGenerator::attempt(Step step) {
    try {
        step();
    } catch (const std::exception& error) {
        fail(error.what());
        // fail() alone would wait for open requests. After an exception the world is told to quit
        // without that wait.
        world().quit();
    }
}

// Both callbacks are set before begin() can start the runner. Each note is written as soon as its
// step is done, so the last line of "started.txt" shows how far a start got.
void TestGenerator::started() {
    attempt([this] {
        note("started");
        note("instace +");
        loadConfig();
        note("load config +");
        if (!_config) return fail("there is no config.txt, or it is empty");
        note("load config ++");
        _stackThread.callbackFin = [this](JudgedSeed judged) { seedIsJudged(std::move(judged)); };
        note("create callbackFinThread");
        _stackThread.callbackFinStack = [this] { removeServer(); };
        note("create callbackFinStackThread");
        if (_network) {
            _network->RequestGetLevelConfig(
                _config->levelId,
                [this](ResponseGetLevel answer) {
                    // The answer may come after started() has returned, when the outer attempt()
                    // no longer catches anything, so this step has one of its own.
                    attempt([&] {
                        note("load level " + std::to_string(_config->levelId));
                        begin(std::move(answer.config));
                    });
                },
                [this] { fail("the admin server gave no level"); });
        } else {
            std::optional<LevelConfig> level = LoaderLevelDataFromResource(_resources).LoadLevel(_config->levelId, 0);
            if (!level) return fail("there is no level " + std::to_string(_config->levelId));
            begin(std::move(*level));
        }
        // With a server this says only that the request is on its way; the level may still be
        // missing.
        note("\r\n\r\nDONE");
    });
}

void TestGenerator::loadConfig() {
    _idServer = readId("server_id.txt");
    note("server = " + std::to_string(_idServer));
    _idGenerator = readId("seed_generator_id.txt");
    note("generator = " + std::to_string(_idGenerator));
    const std::filesystem::path file = _folder.file("config.txt");
    const std::optional<std::string> text = platform::readFile(file);
    // _config stays empty, and started() reports it.
    if (!text) return;
    _config = createConfigItem(*text, file);
    if (_config) note("config deserialize");
}

// A missing file is no error and gives -1, which removeServer() and uploadSeed() take as no id.
int TestGenerator::readId(const char* name) {
    const std::filesystem::path file = _folder.file(name);
    const std::optional<std::string> text = platform::readFile(file);
    if (!text) return -1;
    return platform::fromJson<std::int32_t>(*text, {.source = file});
}

// The whole text so far is written each time, not just the new line.
void TestGenerator::note(const std::string& line) {
    _started += line + "\r\n";
    _folder.write(_folder.file("started.txt"), _started);
}

// The level takes its number from the configuration, whatever it carried before, because the
// runner derives the seed ids from it. The runner gets a copy of _config and counts that one down;
// the levelId used for files and uploads is read from the one kept here.
void TestGenerator::begin(LevelConfig level) {
    level.numberLevel = _config->levelId;
    _stackThread.setConfig(_config, std::move(level));
    if (_network) note("nset configs +");
    _stackThread.Run();
    if (_network) note("RUN");
}

void TestGenerator::seedIsJudged(JudgedSeed judged) {
    // Without actionNext() no further seed is handed over, so the first error ends the job.
    if (!judged.error.empty()) return fail("seed " + std::to_string(judged.number) + ": " + judged.error);
    _folder.setPlace(judged.numberSeed, int(judged.statistics.size()) + 1);
    const GResult result(_config->hasExtraStep, judged.seed, judged.statistics);
    _console.say("seed " + std::to_string(judged.number) + ": " + std::string(platform::nameOf(result.type)) + " (" +
                 std::to_string(result.numberA) + " A, " + std::to_string(result.numberB) + " B, " +
                 std::to_string(result.numberC) + " C)");
    // The upload calls actionNext() itself, after the last state pack. Until then the runner's
    // threads may go on with later seeds, whose results wait there.
    if (_network) return uploadSeed(judged, result);
    attempt([&] {
        writeSeed(_folder, _config->levelId, judged, result);
        _stackThread.actionNext();
    });
}

// The server's id for the seed is needed before its statistics and state packs can be sent, so
// both start in the answer. The answer keeps copies of the result, the run and the count, as
// `judged` and `result` are references that may be gone by then. A generator id of -1 is sent as
// 0.
void TestGenerator::uploadSeed(const JudgedSeed& judged, const GResult& result) {
    const RequestSeed request{.type = judged.seed.typeSID,
                              .level_id = _config->levelId,
                              .seed_generator_id = std::max(_idGenerator, 0),
                              .seed = judged.seed.serializeSIDConfig()};
    trace("UploadSeedAdmin : Start Seed Generator id = " + std::to_string(_idGenerator));
    _network->RequestUploadSeed(
        {request},
        [this, result, run = judged.numberSeed, count = int(judged.statistics.size())](std::vector<std::int32_t> ids) {
            if (ids.empty()) throw platform::DataError("the server gave the seed no id");
            trace("UploadSeedAdmin : Complete seed id = " + std::to_string(ids[0]));
            uploadSeedStatistic(ids[0], result);
            trace("uploadSeedStates : seedID = " + std::to_string(ids[0]) + " : number states " +
                  std::to_string(count));
            uploadSeedStates(ids[0], run, 0, count);
        },
        [this] {
            trace("UploadSeed Fail");
            fail("a seed could not be uploaded");
        });
}

// Goes on beside the state packs. Without it the seed is of use all the same: the job goes on, but it has not gone
// well.
void TestGenerator::uploadSeedStatistic(int seedId, const GResult& result) {
    RequestSeedStatistic statistic = RequestSeedStatistic::convertToRequestObject(result);
    statistic.seed_id = seedId;
    trace("UploadSeedStatisticAdmin : Start seed id = " + std::to_string(seedId));
    _network->RequestUploadSeedStatistic(
        statistic, [this] { trace("UploadSeedStatisticAdmin : Complete "); },
        [this] { _console.complain("the statistics of a seed could not be uploaded"); });
}

// One after the other, from `idx` on.
void TestGenerator::uploadSeedStates(int seedId, int numberSeed, int idx, int count) {
    // Also true at once for a seed without statistics, which has no packs to send.
    if (idx == count) {
        trace("send callback : callback");
        trace("uploadSeed :  Complet action next thread");
        return _stackThread.actionNext();
    }
    // Packs are numbered from 1 and `idx` from 0: with a count of 3, idx 0 to 2 send packs 1 to 3,
    // and idx 3 asks for the next seed. The files must exist, so the runner needs a folder to
    // write them to.
    const std::filesystem::path file = _folder.statesPack(numberSeed, idx + 1);
    std::optional<std::string> pack = platform::readFile(file);
    if (!pack) return fail(file.string() + ": it can't be read");
    trace("UploadSeedState : state number = " + std::to_string(idx));
    _network->RequestUploadSeedState(
        seedId, std::move(*pack),
        [=, this] {
            trace("UploadSeedState : Complete = " + std::to_string(idx));
            uploadSeedStates(seedId, numberSeed, idx + 1, count);
        },
        [this] { fail("a state pack could not be uploaded"); });
}

void TestGenerator::removeServer() {
    if (!_network || _idServer == -1) return quit();
    // The upload of the last statistics may still be open, since the chain of state packs does not
    // wait for it. The server entry is removed only after that has its answer.
    whenAnswered([this] {
        trace("RemoveServerByID :  idServer = " + std::to_string(_idServer));
        _network->RequestRemoveServerByID(
            _idServer,
            [this] {
                trace("RemoveServerByID :  Complete");
                quit();
            },
            [this] { fail("this machine could not be taken off the admin server"); });
    });
}

void TestGenerator::trace(const std::string& line) {
    attempt([&] { _folder.traceToFile(line); });
}

void TestGenerator::fail(const std::string& reason) {
    _console.complain(reason);
    quit();
}

void TestGenerator::quit() {
    whenAnswered([this] { world().quit(); });
}

// The lambda itself goes to start(), not a routine made from it: a coroutine reads its captures
// from the closure, which therefore has to live as long as the routine. Without a network there is
// nothing to wait for, and the step follows directly.
void TestGenerator::whenAnswered(std::function<void()> step) {
    start([this, step = std::move(step)]() -> platform::Routine {
        if (_network) co_await platform::until([this] { return _network->isIdle(); });
        step();
    });
}

// ---------------------------------------------------------------------------------------------------

TestGeneratoNT::TestGeneratoNT(const platform::Resources& resources, JobFolder& folder, StackCoroutine& stackCoroutine,
                               bool beginTest)
    : _resources(resources), _folder(folder), _stackCoroutine(stackCoroutine), _beginTest(beginTest) {
    _stackCoroutine.callbackFin = [this](JudgedSeed judged) {
        // An error is logged and the batch stops there, but the program goes on.
        if (!judged.error.empty()) return platform::log(platform::LogLevel::Error, judged.error);
        const SGConfigItem& config = _stackCoroutine.config();
        const GResult result(config.hasExtraStep, judged.seed, judged.statistics);
        writeSeed(_folder, config.levelId, judged, result);
        _stackCoroutine.actionNext();
    };
    _stackCoroutine.callbackFinStack = [] { platform::log(platform::LogLevel::Log, "FIN"); };
}

void TestGeneratoNT::started() {
    if (!_beginTest) return;
    const std::filesystem::path file = _folder.file("config.txt");
    // A missing file counts as a blank one, so it ends in the same message as a level that can't
    // be found.
    const std::optional<SGConfigItem> config = createConfigItem(platform::readFile(file).value_or(""), file);
    std::optional<LevelConfig> level;
    if (config) level = LoaderLevelDataFromResource(_resources).LoadLevel(config->levelId, 0);
    if (!level) {
        platform::log(platform::LogLevel::Error, file.string() + " names no level");
        return world().quit();
    }
    _stackCoroutine.setConfig(config, std::move(*level));
    _stackCoroutine.Run();
}

// The runner has a single SeedGen, so the search in progress is stopped before another may use it.
// The balance is copied into the configuration before the level is moved away.
void TestGeneratoNT::startTestLevelConfig(LevelConfig level, bool isCreateMemento) {
    stopTestLevelConfig();
    const SGConfigItem config{.numberSeeds = 1, .balance = level.seedConfig.balancing};
    _stackCoroutine.setConfig(config, std::move(level), isCreateMemento);
    _stackCoroutine.Run();
}

}  // namespace tools
