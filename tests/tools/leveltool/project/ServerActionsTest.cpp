#include <thread>

#include "../../seedgen/server/FakeAdminServer.h"
#include "../editors/Editing.h"
#include "platform/scene/World.h"
#include "tools/leveltool/project/ServerActions.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::StartsWith;
using Answer = std::optional<FakeAdminServer::Answer>;
using Lines = std::vector<std::string>;
using Action = Outcome (ServerActions::*)();

class Server : public Editing {
protected:
    Server() {
        makePlayable();
        server.level = level;
        actions.fieldLevelID = actions.levelIdForSeed = 40;
        actions.seedIdOnServer = 31;
        actions.pathForSeedDResults = folder;
    }

    // All that the status line shows, from the click to the last answer.
    Lines run(Action action) {
        Lines lines;
        const auto told = actions.told.connect([&](const Outcome& line) { lines.push_back(line); });
        if (const Outcome line = (actions.*action)(); !line.empty()) lines.push_back(line);
        wait();
        return lines;
    }
    void wait() {
        for (; !network.isIdle(); std::this_thread::yield()) world.step(0);
    }
    static std::string statistics() {
        SeedConfig seed;
        return GResult(true, seed, {{TypeSid::A, {0, 1}}}).toString();
    }
    void writeResult(int number, const std::string& seed = R"({"typeSID":2})", const std::string& text = statistics()) {
        platform::writeFile(folder / "seeds" / (std::to_string(number) + ".txt"), seed);
        platform::writeFile(folder / "statistics" / (std::to_string(number) + ".txt"), text);
    }
    template <class Request>
    Request sent(std::size_t index) {
        return platform::fromJson<Request>(server.requests().at(index).body);
    }

    FakeAdminServer server;
    platform::World world;
    platform::Network& http = world.root().add<platform::Network>();
    NetworkService& network = world.root().add<NetworkService>(server.address());
    LevelConstructor files{creator};
    ServerActions actions{creator, files, network};
};

TEST_F(Server, ALevelGoesThereAndComesBack) {
    EXPECT_THAT(run(&ServerActions::uploadLevelConfigToServer),
                ElementsAre("status : Try Upload Level", "status : Success\nID Level = 7"));
    EXPECT_EQ(sent<std::vector<RequestLevel>>(0).at(0).config, creator.soundCopy().serializeLevelConfig());

    EXPECT_THAT(run(&ServerActions::loadLevelConfigFromServer),
                ElementsAre("status : Try Load Level ID 40", StartsWith("status : Success!\nThe unsaved level")));
    EXPECT_EQ(level.id, 70);
    EXPECT_THAT(run(&ServerActions::updateLevelConfigServer),
                ElementsAre("status : Try Update Level ID 40\n ID config 70", "status : Success!"));
    EXPECT_THAT(server.operations(), ElementsAre("POST /level-config", "GET /level-config/40", "PUT /level-config/70"));

    makeFaulty();
    EXPECT_REFUSED(actions.uploadLevelConfigToServer(), "The level has an error");
    EXPECT_REFUSED(actions.updateLevelConfigServer(), "The level has an error");
}

TEST_F(Server, ASeedIsPlayedAndSentBack) {
    EXPECT_REFUSED(actions.uploadSeedConfigToServer(), "before the first test play");
    EXPECT_THAT(run(&ServerActions::testSeedFromServer),
                ElementsAre("get seed 31", StartsWith("get seed 31\n complete")));
    EXPECT_THAT(run(&ServerActions::uploadSeedConfigToServer),
                ElementsAre("status : Try Upload Seed", "status : Success\nSeed Level = 31"));
    const RequestSeed seed = sent<std::vector<RequestSeed>>(1).at(0);
    EXPECT_EQ(seed.type, TypeSid::A);
    EXPECT_EQ(SeedConfig::deserializeSIDConfig(seed.seed).primaryField.size(), 35u);
}

TEST_F(Server, AFailureIsToldWithItsReason) {
    creator.testLevelConfig();
    const Action uploadSeed = &ServerActions::uploadSeedConfigToServer;
    server.setFault([](auto&) { return Answer({500, ""}); });
    for (Action action : {&ServerActions::uploadLevelConfigToServer, &ServerActions::loadLevelConfigFromServer,
                          &ServerActions::updateLevelConfigServer, uploadSeed})
        EXPECT_EQ(run(action).back(), "status : Fail\nSendRequest = 500");
    EXPECT_EQ(run(&ServerActions::testSeedFromServer).back(), "fail\nSendRequest = 500");

    server.setFault([](auto&) { return Answer({200, "[]"}); });
    for (Action action : {&ServerActions::uploadLevelConfigToServer, uploadSeed})
        EXPECT_THAT(run(action).back(), StartsWith("status : Fail\n"));
}

TEST_F(Server, ABatchSendsEachSeedWithItsStatistics) {
    EXPECT_REFUSED(actions.loadLevelSIDResult(), "lacks");
    for (int number : {1, 2, 4}) writeResult(number);
    EXPECT_THAT(run(&ServerActions::loadLevelSIDResult),
                ElementsAre("Sending 2 seeds", "upload complete 0", "upload complete 1", "COMPLETE"));
    EXPECT_EQ(sent<std::vector<RequestSeed>>(2).at(0).type, TypeSid::B);
    EXPECT_EQ(sent<RequestSeedStatistic>(3).seed_id, 31);
}

TEST_F(Server, ABatchGoesOnAfterAnyFailure) {
    for (int number : {1, 2, 5}) writeResult(number);
    writeResult(3, "{");
    writeResult(4, "{}", "no statistics");
    // The first seed fails, and then the statistics of the second.
    server.setFault([count = 0](auto&) mutable { return ++count == 1 || count == 3 ? Answer({500, ""}) : Answer(); });
    EXPECT_THAT(run(&ServerActions::loadLevelSIDResult),
                ElementsAre("Sending 5 seeds", "upload failed 0", "upload failed 1", "upload failed 2",
                            "upload failed 3", "upload complete 4", "FAILED 0, 1, 2, 3"));
    EXPECT_EQ(server.requests().size(), 5u);
}

TEST_F(Server, StatisticsGoToSeedsThatAreThereAlready) {
    std::vector<int> counts;
    actions.uploadStatisticsForSeeds({5, 6}, {statistics(), statistics()}, [&](int count) { counts.push_back(count); });
    wait();
    EXPECT_THAT(counts, ElementsAre(1, 2));
    EXPECT_EQ(sent<RequestSeedStatistic>(1).seed_id, 6);
}

}  // namespace
}  // namespace tools
