#include "tools/leveltool/project/ServerActions.h"

#include "platform/scene/Log.h"

namespace tools {

using namespace engine;
using std::to_string;
namespace fs = std::filesystem;

namespace {

using Ids = std::vector<std::int32_t>;

void log(std::string_view line) { platform::log(platform::LogLevel::Log, line); }

// The client takes an answer that is refused for a failure.
std::int32_t firstId(const Ids& ids) {
    if (ids.empty()) throw Refusal("the server's answer holds no id");
    return ids.front();
}

RequestSeedStatistic readStatistic(std::string_view text) {
    std::optional<RequestSeedStatistic> statistic = RequestSeedStatistic::convertToRequestObject(text);
    if (!statistic) throw Refusal("the statistics can't be read");
    return std::move(*statistic);
}

}  // namespace

ServerActions::ServerActions(LevelCreator& levelCreator, const LevelConstructor& files, NetworkService& network)
    : _levelCreator(levelCreator), _files(files), _network(network) {
    _network.trace = [this](const std::string& line) { log(_trace = line); };
}

Outcome ServerActions::uploadLevelConfigToServer() {
    _network.RequestUploadLevelConfig(
        {{fieldLevelID, _levelCreator.soundCopy().serializeLevelConfig()}},
        [this](const Ids& ids) { told.raise("status : Success\nID Level = " + to_string(firstId(ids))); }, failure());
    return "status : Try Upload Level";
}

Outcome ServerActions::loadLevelConfigFromServer() {
    auto open = [this](ResponseGetLevel answer) {
        answer.config.id = answer.id;
        const Outcome kept = _levelCreator.setLevelConfig(std::move(answer.config), "the server's level");
        fieldID = answer.id;
        told.raise("status : Success!" + (kept.empty() ? "" : '\n' + kept));
    };
    _network.RequestGetLevelConfig(fieldLevelID, open, failure());
    return "status : Try Load Level ID " + to_string(fieldLevelID);
}

Outcome ServerActions::updateLevelConfigServer() {
    const LevelConfig level = _levelCreator.soundCopy();
    _network.RequestUpdateLevelConfig(
        {fieldID, fieldLevelID, level.serializeLevelConfig(), level}, [this] { told.raise("status : Success!"); },
        failure());
    return "status : Try Update Level ID " + to_string(fieldLevelID) + "\n ID config " + to_string(fieldID);
}

Outcome ServerActions::uploadSeedConfigToServer() {
    const std::optional<LevelConfig>& played = _levelCreator.runtimeConfig();
    if (!played) throw Refusal("There is no seed to send before the first test play");
    _network.RequestUploadSeed(
        {{.type = TypeSid::A, .level_id = fieldLevelID, .seed = played->seedConfig.serializeSIDConfig()}},
        [this](const Ids& ids) { told.raise("status : Success\nSeed Level = " + to_string(firstId(ids))); }, failure());
    return "status : Try Upload Seed";
}

Outcome ServerActions::testSeedFromServer() {
    _levelCreator.soundCopy();  // no seed would help a level with errors
    const std::string asked = "get seed " + to_string(seedIdOnServer);
    auto play = [this, asked, tutorial = _files.tutorialForTest()](SeedConfig seed) {
        told.raise(
            both(asked + "\n complete", _levelCreator.testLevelConfig(std::move(seed), tutorial, "the server's seed")));
    };
    _network.RequestGetSeed(seedIdOnServer, play, [this] { told.raise("fail\n" + _trace); });
    return asked;
}

NetworkService::Failure ServerActions::failure() {
    return [this] { told.raise("status : Fail\n" + _trace); };
}

// ---------------------------------------------------------------------------------------------------
// Seeds with their statistics.

// Shared by the answers that are on their way.
struct ServerActions::Batch {
    struct Files {
        fs::path seed, statistics;
    };
    int levelId = 0;
    std::vector<Files> seeds;
    std::size_t next = 0;
    std::string failed;  // their numbers
};

Outcome ServerActions::loadLevelSIDResult() {
    const fs::path folder = validPath(pathForSeedDResults);
    const auto batch = std::make_shared<Batch>(Batch{.levelId = levelIdForSeed});
    std::error_code ignored;
    for (int number = 1;; ++number) {
        const std::string name = to_string(number) + ".txt";
        const Batch::Files files{folder / "seeds" / name, folder / "statistics" / name};
        if (!fs::exists(files.seed, ignored) || !fs::exists(files.statistics, ignored)) break;
        batch->seeds.push_back(files);
    }
    if (batch->seeds.empty()) throw Refusal(folder.string() + " lacks seeds/1.txt or statistics/1.txt");
    told.raise("Sending " + countText(batch->seeds.size(), "seed"));
    uplodaSeedConfigToService(batch);
    return "";  // it may be over already
}

void ServerActions::uplodaSeedConfigToService(const std::shared_ptr<Batch>& batch) {
    auto goOn = [this, batch](bool isSent) {
        finishSeed(*batch, isSent);
        uplodaSeedConfigToService(batch);
    };
    while (batch->next < batch->seeds.size()) {
        const Batch::Files& files = batch->seeds[batch->next];
        try {
            return uploadSeedConfigToServer(batch->levelId,
                                            SeedConfig::deserializeSIDConfig(loadFile(files.seed), files.seed),
                                            loadFile(files.statistics), goOn);
        } catch (const Refusal& refusal) {
            log(refusal.what());
            finishSeed(*batch, false);
        }
    }
    told.raise(batch->failed.empty() ? "COMPLETE" : "FAILED " + batch->failed);
}

void ServerActions::finishSeed(Batch& batch, bool isSent) {
    const std::string number = to_string(batch.next++);
    if (!isSent) batch.failed += (batch.failed.empty() ? "" : ", ") + number;
    told.raise((isSent ? "upload complete " : "upload failed ") + number);
}

void ServerActions::uploadSeedConfigToServer(int levelId, const SeedConfig& seed, std::string_view statistic,
                                             std::function<void(bool)> done) {
    auto end = [done](const char* line, bool isSent) {
        return [=] {
            log(line);
            done(isSent);
        };
    };
    auto sendStatistic = [this, end, request = readStatistic(statistic)](const Ids& ids) mutable {
        request.seed_id = firstId(ids);
        log("Success : Upload Seed");
        log("Status : Upload Statistics");
        _network.RequestUploadSeedStatistic(request, end("Success : Send statistics", true),
                                            end("Fail : Send Statistics", false));
    };
    log("Status : Try Upload Seed");
    _network.RequestUploadSeed({{.type = seed.typeSID, .level_id = levelId, .seed = seed.serializeSIDConfig()}},
                               sendStatistic, end("Fail : Upload Seed", false));
}

void ServerActions::uploadStatisticsForSeeds(Ids arrayID, std::vector<std::string> results,
                                             std::function<void(int)> callback, std::size_t first) {
    if (first >= arrayID.size() || first >= results.size()) return;
    RequestSeedStatistic request = readStatistic(results[first]);
    request.seed_id = arrayID[first];
    auto goOn = [=, this] {
        callback(int(first + 1));
        uploadStatisticsForSeeds(arrayID, results, callback, first + 1);
    };
    _network.RequestUploadSeedStatistic(request, goOn, failure());
}

}  // namespace tools
