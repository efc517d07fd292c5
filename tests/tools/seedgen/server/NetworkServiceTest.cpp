#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "FakeAdminServer.h"
#include "platform/scene/World.h"
#include "tests/support/StepUntil.h"
#include "tools/levels/text/LevelText.h"

namespace tools {
namespace {

using engine::TypeSid;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class NetworkServiceTest : public testing::Test {
protected:
    NetworkServiceTest() {
        server.level = readLevelText("moves 5\ngoal score 10\nboard\n. . .\n. . .\n. . .\n", 12, "test");
        world.root().add<platform::Network>();
    }
    NetworkService& client(const std::string& password = "s3cret") {
        NetworkService& made = world.root().add<NetworkService>(server.address(password));
        made.trace = [this](std::string_view line) { traces.emplace_back(line); };
        return made;
    }
    void finish(NetworkService& network) {
        stepUntil(world, [&] { return network.isIdle(); });
    }

    FakeAdminServer server;
    platform::World world;
    std::vector<std::string> traces;
};

TEST_F(NetworkServiceTest, SpeaksTheEightOperations) {
    NetworkService& network = client();
    std::vector<std::string> results;
    auto done = [&](const std::string& result) { return [&results, result] { results.push_back(result); }; };
    network.RequestUploadLevelConfig({{12, "{}"}}, [&](auto ids) { results.push_back(platform::toJson(ids)); }, {});
    finish(network);
    network.RequestGetLevelConfig(12, [&](auto answer) { EXPECT_EQ(answer.config, server.level); }, {});
    finish(network);
    network.RequestUpdateLevelConfig({.id = 70, .level_id = 12, .config = "{}"}, done("updated"), {});
    finish(network);
    network.RequestUploadSeed({{.type = TypeSid::B, .level_id = 12, .seed = "{}"}},
                              [&](auto ids) { results.push_back(platform::toJson(ids)); }, {});
    finish(network);
    network.RequestGetSeed(31,
                           [&](engine::SeedConfig seed) {
                               EXPECT_EQ(seed.id, 31);
                               EXPECT_EQ(seed.typeSID, TypeSid::B);  // the server's word counts
                           },
                           {});
    finish(network);
    network.RequestUploadSeedStatistic({.seed_id = 31}, done("counted"), {});
    finish(network);
    network.RequestUploadSeedState(31, "a pack", done("stored"), {});
    finish(network);
    network.RequestRemoveServerByID(9, done("removed"), {});
    finish(network);

    EXPECT_THAT(results, ElementsAre("[7,8]", "updated", "[31]", "counted", "stored", "removed"));
    EXPECT_THAT(server.operations(),
                ElementsAre("POST /level-config", "GET /level-config/12", "PUT /level-config/70", "POST /load-seed",
                            "GET /seed/31", "POST /seed-statistic", "PUT /seed-state/31", "DELETE /server/9"));
    const auto requests = server.requests();
    EXPECT_EQ(requests[2].body, R"({"id":70,"level_id":12,"config":"{}"})");
    EXPECT_EQ(requests[3].body, R"([{"type":2,"level_id":12,"seed_generator_id":0,"seed":"{}"}])");
    EXPECT_EQ(requests[6].body, "a pack");
    EXPECT_THAT(traces, ElementsAre());
}

TEST_F(NetworkServiceTest, WhateverGoesWrongIsSaidOnce) {
    struct {
        FakeAdminServer::Answer answer;
        const char* trace;
        const char* password = "s3cret";
    } cases[] = {
        {{201, "[1]"}, "SendRequest = 201"},
        {{204, ""}, "SendRequest = 204"},
        {{500, "oh"}, "SendRequest = 500"},
        {{0, ""}, "SendRequest = "},
        {{200, "<html>"}, "SendRequest = the server's answer"},
        {{200, R"({"id":1,"level_id":12})"}, "SendRequest = "},  // without a level
        {{200, "[1]"}, "SendRequest = 401", "wr0ng"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.trace);
        server.setFault([&](const std::string&) { return test.answer; });
        NetworkService& network = client(test.password);
        int failures = 0;
        network.RequestGetLevelConfig(12, [](auto) { ADD_FAILURE() << "that was no success"; }, [&] { ++failures; });
        finish(network);
        EXPECT_EQ(failures, 1);
        ASSERT_EQ(traces.size(), 1u);
        EXPECT_THAT(traces[0], testing::StartsWith(test.trace));
        EXPECT_THAT(traces[0], Not(HasSubstr("Basic")));
        traces.clear();
    }
}

TEST(NetworkService, ThePasswordNeverTravelsInTheOpen) {
    for (const char* url :
         {"http://makers.example/api", "http://localhost.example/api", "http://127.example/api",
          "http://127.0.0.1@evil.example", "http://localhost:pass@evil.example/", "ftp://makers.example", ""})
        EXPECT_THROW(NetworkService({.url = url}), platform::DataError) << url;
    for (const char* url :
         {"https://makers.example/api", "http://localhost/api", "http://127.0.0.1:80", "http://[::1]:80"})
        EXPECT_NO_THROW(NetworkService({.url = url})) << url;
}

TEST(RequestSeedStatistic, ReadsWhatTheGeneratorWrote) {
    engine::SeedConfig seed;
    for (const auto& plays :
         {std::vector<GStatistic>{{TypeSid::A, {0, 0.25f, 1}}, {TypeSid::C, {0, -0.5f}}, {TypeSid::N, {0}}},
          std::vector<GStatistic>{}}) {
        const GResult result(true, seed, plays);
        EXPECT_EQ(RequestSeedStatistic::convertToRequestObject(result.toString()),
                  RequestSeedStatistic::convertToRequestObject(result));
    }
    const std::string text = "GResult TypeSeed = B\nNumber Runs = 12\n----\nNumber A\nNumber B =\nNumber C = 3\n----\n";
    const auto statistic = RequestSeedStatistic::convertToRequestObject(text);
    ASSERT_TRUE(statistic);
    EXPECT_EQ(statistic->win_count, -1);
    EXPECT_EQ(statistic->win_count_extra, 0);
    for (const char* wrong : {"", "----\n", "A\nRuns = x\n----\nA = 1\nB = 1\nC = 1\n----\n",
                              "A\nRuns =  \n----\nA = 1\nB = 1\nC = 1\n----\n", "A\nRuns = 1\n----\nA = 1\n"})
        EXPECT_FALSE(RequestSeedStatistic::convertToRequestObject(wrong)) << wrong;
}

}  // namespace
}  // namespace tools
