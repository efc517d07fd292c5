#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "tools/leveltool/project/LevelConstructor.h"
#include "tools/seedgen/server/NetworkService.h"

namespace tools {

// What the level tool asks of the admin server. An action returns when its request is on the way; `told` brings what
// came of it, later and on the main thread. Several may be under way at once. It has to outlive the client's calls.
class ServerActions {
public:
    ServerActions(LevelCreator& levelCreator, const LevelConstructor& files, NetworkService& network);

    // As the designer has typed them.
    int fieldID = 0;       // of the server's record of a level
    int fieldLevelID = 0;  // the level's number
    int seedIdOnServer = 0;
    int levelIdForSeed = 0;
    std::string pathForSeedDResults;

    Outcome uploadLevelConfigToServer();
    Outcome loadLevelConfigFromServer();
    Outcome updateLevelConfigServer();
    Outcome uploadSeedConfigToServer();  // that of the last test play
    Outcome testSeedFromServer();
    // Sends the seeds of a job of seedgen with their statistics, one after the other.
    Outcome loadLevelSIDResult();

    platform::Event<const Outcome&> told;

    // One seed, and then its statistics; the log tells how it goes. Nothing is sent where they can't be read.
    void uploadSeedConfigToServer(int levelId, const engine::SeedConfig& seed, std::string_view statistic,
                                  std::function<void(bool isSent)> done);
    // For seeds that the server has already. `callback` gets the number of those sent; the first failure ends it.
    void uploadStatisticsForSeeds(std::vector<std::int32_t> arrayID, std::vector<std::string> results,
                                  std::function<void(int)> callback, std::size_t first = 0);

private:
    struct Batch;

    void uplodaSeedConfigToService(const std::shared_ptr<Batch>& batch);
    void finishSeed(Batch& batch, bool isSent);
    NetworkService::Failure failure();

    LevelCreator& _levelCreator;
    const LevelConstructor& _files;
    NetworkService& _network;
    std::string _trace;  // why the last request failed
};

}  // namespace tools
