#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "../server/FakeAdminServer.h"
#include "tests/support/StepUntil.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/job/TestGenerator.h"

namespace tools {
namespace {

namespace fs = std::filesystem;
using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

class JobTest : public testing::Test {
protected:
    JobTest() {
        server.level = readLevelText(
            "moves 3\ngoal score 900\ncolours blue green orange red\nboard\n. . . .\n. . . .\n. . . .\n. . . .\n", 12,
            "test");
    }

    void write(const std::string& file, const std::string& text) { platform::writeFile(folder / file, text); }
    std::string read(const fs::path& file) { return platform::readFile(folder / file).value_or(""); }
    // Everything in the folder, by its path.
    std::map<std::string, std::string> files() {
        std::map<std::string, std::string> all;
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) all[fs::relative(entry, folder)] = *platform::readFile(entry.path());
        return all;
    }
    std::size_t count(const fs::path& path) {
        return std::size_t(std::distance(fs::directory_iterator(folder / path), fs::directory_iterator()));
    }

    // Runs the folder's job to its end; false when it failed.
    bool run(int threads, bool withServer = false) {
        JobFolder output(folder);
        platform::World world;
        auto& runner = world.root().add<StackThread>(
            RunnerSettings{.resources = &resources, .folder = &output, .chance = 7}, threads);
        NetworkService* network = nullptr;
        if (withServer) {
            world.root().add<platform::Network>();
            network = &world.root().add<NetworkService>(server.address());
        }
        JobConsole console;
        world.root().add<TestGenerator>(resources, output, runner, console, network);
        stepUntil(world, [&] { return world.isQuitting(); });
        return !console.hasComplained();
    }

    platform::Resources resources{platform::assetsFolder()};
    TemporaryFolder folder;
    FakeAdminServer server;
};

TEST_F(JobTest, WritesSeedsAndStatistics) {
    write("config.txt", R"({"hasExtraStep":true,"levelId":5,"numberSeeds":3,"limitation":0,"strategyOfBot":["Tr"]})");
    write("server_id.txt", "9\n");
    write("seed_generator_id.txt", "4");
    ASSERT_TRUE(run(1));
    EXPECT_EQ(read("started.txt"),
              "started\r\ninstace +\r\nserver = 9\r\ngenerator = 4\r\nconfig deserialize\r\nload config +\r\n"
              "load config ++\r\ncreate callbackFinThread\r\ncreate callbackFinStackThread\r\n\r\n\r\nDONE\r\n");
    for (const std::string number : {"1", "2", "3"}) {
        const auto seed = SeedConfig::deserializeSIDConfig(read("lv5/seeds/" + number + ".txt"));
        EXPECT_EQ(seed.id, 500 + std::stoi(number));
        EXPECT_NE(seed.typeSID, TypeSid::N);
        EXPECT_FALSE(seed.primaryField.empty());
        const std::string text = read("lv5/statistics/" + number + ".txt");
        const auto statistic = RequestSeedStatistic::convertToRequestObject(text);
        ASSERT_TRUE(statistic);
        const auto& lines = statistic->seed_dynamic;
        EXPECT_EQ(count("states/" + number), std::size_t(std::count(lines.begin(), lines.end(), '\n')));
        EXPECT_EQ(statistic->win_count + statistic->win_count_extra + statistic->lose_count, statistic->run_count);
    }

    // Side by side they come out the same.
    const auto oneByOne = files();
    for (const char* part : {"lv5", "states"}) fs::remove_all(folder / part);
    for (const auto& [path, text] : oneByOne)
        if (path.starts_with("trace")) fs::remove(folder / path);
    ASSERT_TRUE(run(3));
    EXPECT_TRUE(files() == oneByOne);
}

TEST_F(JobTest, AJobThatCannotGoOnFails) {
    EXPECT_FALSE(run(1)) << "there is no config.txt";
    for (const char* config : {"", "{", R"({"levelId":999,"numberSeeds":1})",
                               R"({"levelId":1,"numberSeeds":1,"balance":[{"colourBalance":[-1]}]})"}) {
        write("config.txt", config);
        EXPECT_FALSE(run(1)) << config;
    }
    write("config.txt", R"({"levelId":1,"numberSeeds":1})");
    write("lv1", "no folder");
    EXPECT_FALSE(run(1));
}

TEST_F(JobTest, RefusesALevelWithoutALastMove) {
    write("config.txt", R"({"levelId":12,"numberSeeds":1})");
    server.level.levelTarget.limitation.type = TypeLimit::TIME;
    EXPECT_FALSE(run(1, true));
    EXPECT_THAT(server.operations(), ElementsAre("GET /level-config/12"));
}

TEST_F(JobTest, SendsEverythingToTheAdminServer) {
    write("config.txt", R"({"levelId":12,"numberSeeds":1,"limitation":0,"strategyOfBot":["Tr"]})");
    write("server_id.txt", "9");
    write("states/1/999.txt", "of an earlier job");
    ASSERT_TRUE(run(1, true));
    const auto requests = server.requests();
    const std::size_t packs = count("states/1");
    EXPECT_EQ(read("states/1/999.txt"), "") << "it belongs to the seed that was replaced";
    ASSERT_GT(packs, 1u);
    EXPECT_EQ(requests[0].operation, "GET /level-config/12");
    EXPECT_EQ(requests[1].operation, "POST /load-seed");
    EXPECT_THAT(requests[1].body, HasSubstr(R"("level_id":12,"seed_generator_id":0,"seed":"{)"));
    EXPECT_EQ(requests.back().operation, "DELETE /server/9");
    std::size_t sent = 0, statistics = 0;
    for (const auto& request : requests) {
        if (request.operation == "PUT /seed-state/31") {
            EXPECT_EQ(request.body, read("states/1/" + std::to_string(++sent) + ".txt"));
        }
        if (request.operation == "POST /seed-statistic") {
            EXPECT_THAT(request.body, testing::StartsWith(R"({"seed_id":31,)"));
            ++statistics;
        }
    }
    EXPECT_EQ(sent, packs);
    EXPECT_EQ(statistics, 1u);
    EXPECT_EQ(requests.size(), 4 + packs);
}

TEST_F(JobTest, EndsWhereTheAdminServerFails) {
    write("server_id.txt", "9");
    for (const std::string broken : {"GET /level-config/12", "POST /load-seed", "PUT /seed-state/31",
                                     "DELETE /server/9", "POST /seed-statistic"}) {
        SCOPED_TRACE(broken);
        write("config.txt", R"({"levelId":12,"numberSeeds":1,"limitation":0,"strategyOfBot":["Tr"]})");
        server.setFault([&](const std::string& operation) {
            return operation == broken ? std::optional(FakeAdminServer::Answer{201, "[31]"}) : std::nullopt;
        });
        const std::size_t before = server.operations().size();
        EXPECT_FALSE(run(1, true));
        std::vector<std::string> operations = server.operations();
        operations.erase(operations.begin(), operations.begin() + std::ptrdiff_t(before));
        ASSERT_FALSE(operations.empty());
        // The statistics go beside the packs and arrive whatever becomes of these.
        const bool isSeedUploaded = broken != "GET /level-config/12" && broken != "POST /load-seed";
        EXPECT_EQ(std::erase(operations, "POST /seed-statistic"), isSeedUploaded);
        // Without them a seed is of use all the same.
        EXPECT_EQ(operations.back(), broken == "POST /seed-statistic" ? "DELETE /server/9" : broken);
        if (broken != "POST /load-seed") continue;
        std::string traces;
        for (const auto& [path, text] : files())
            if (path.starts_with("trace_log_1")) traces += text;
        EXPECT_THAT(traces, HasSubstr("SendRequest = 201\nUploadSeed Fail\n"));
    }
}

TEST_F(JobTest, RunnersHandOverSeedAfterSeed) {
    const SGConfigItem config{.numberSeeds = 3, .balance = {{.numberMatches = 4}}, .strategyOfBot = {"Tr"}};
    const RunnerSettings settings{.resources = &resources, .chance = 7};
    std::vector<std::string> seeds[2];
    platform::World world;
    SeedRunner* runners[] = {&world.root().add<StackThread>(settings, 2), &world.root().add<StackCoroutine>(settings)};
    for (int i : {0, 1}) {
        SeedRunner& runner = *runners[i];
        bool isOver = false;
        runner.callbackFin = [&, i](JudgedSeed judged) {
            EXPECT_EQ(judged.number, int(seeds[i].size()) + 1);
            EXPECT_EQ(judged.error, "");
            EXPECT_EQ(judged.seed.balancing, config.balance);
            seeds[i].push_back(judged.seed.serializeSIDConfig() + std::to_string(judged.statistics.size()));
            runner.actionNext();
        };
        runner.callbackFinStack = [&] { isOver = true; };
        runner.setConfig(config, server.level);
        runner.Run();
        stepUntil(world, [&] { return isOver; });
        EXPECT_EQ(runner.config().numberSeeds, 1);
        isOver = false;
        runner.setConfig({}, {});
        EXPECT_TRUE(isOver);
    }
    EXPECT_THAT(seeds[0], testing::SizeIs(3));
    EXPECT_NE(seeds[0][0], seeds[0][1]);
    EXPECT_EQ(seeds[0], seeds[1]);
}

TEST_F(JobTest, ALevelIsTriedWhileItsToolGoesOn) {
    JobFolder output(folder);
    platform::World world;
    auto& runner = world.root().add<StackCoroutine>(RunnerSettings{.resources = &resources, .folder = &output});
    auto& job = world.root().add<TestGeneratoNT>(resources, output, runner, false);
    job.startTestLevelConfig(server.level, false);
    job.stopTestLevelConfig();
    for (int i = 0; i < 500; ++i) world.step(0);
    EXPECT_EQ(read("lv0/seeds/1.txt"), "");

    const auto seedOfATry = [&] {
        job.startTestLevelConfig(server.level, false);
        for (int frame = 0; read("lv0/seeds/1.txt").empty() && frame < 1'000'000; ++frame) world.step(0);
        return read("lv0/seeds/1.txt");
    };
    const std::string first = seedOfATry();
    EXPECT_NE(first, "");
    EXPECT_THAT(read("lv0/statistics/1.txt"), testing::StartsWith("GResult TypeSeed = "));
    EXPECT_FALSE(fs::exists(folder / "states"));
    EXPECT_FALSE(world.isQuitting());

    // Whoever tries it again sees another board.
    fs::remove_all(folder / "lv0");
    EXPECT_THAT(seedOfATry(), testing::AllOf(testing::Ne(""), testing::Ne(first)));
}

TEST_F(JobTest, ARunnerThatGoesEndsItsThreads) {
    platform::World world;
    auto& runner = world.root().add<StackThread>(RunnerSettings{.resources = &resources}, 2);
    runner.callbackFin = [](JudgedSeed) { ADD_FAILURE() << "nobody waits for it any more"; };
    // It would take for ever.
    runner.setConfig(SGConfigItem{.numberSeeds = 2, .limitation = 1000},
                     *LoaderLevelDataFromResource(resources).LoadLevel(1, 0));
    runner.Run();
    stepUntil(world, [&] { return runner.progress().nodes > 0; });
}

// Whoever starts a level finds the board that was judged.
TEST(PackagedSeeds, StandOnTheBoard) {
    const platform::Resources resources(platform::assetsFolder());
    CoreConfigurator configurator(resources);
    configurator.loadPointerToConfig();
    LoaderLevelDataFromResource loader(resources);
    for (int level = 1; loader.hasLevel(level); ++level) {
        const std::string folder = "GameData/lv" + std::to_string(level) + "/seeds/";
        for (int number = 1; number <= 3 || resources.has(folder + std::to_string(number)); ++number) {
            SCOPED_TRACE(folder + std::to_string(number));
            ASSERT_TRUE(resources.has(folder + std::to_string(number)));
            const LevelConfig config = *loader.LoadLevel(level, number);
            const SeedConfig& seed = config.seedConfig;
            EXPECT_EQ(seed.id, level * 100 + number);
            EXPECT_FALSE(seed.balancing.empty());
            EXPECT_TRUE(seed.typeSID == TypeSid::A || seed.typeSID == TypeSid::B);

            configurator.loadLevelConfig(config, false);
            configurator.loop().restartGameLevel(true);
            const Board& board = configurator.core().field();
            std::size_t elements = 0;
            for (int cell = 0; cell < board.size(); ++cell) elements += board[cell].hasElement();
            EXPECT_EQ(elements, seed.primaryField.size());
            EXPECT_EQ(int(elements), config.description.numberTiles) << "a cell is empty";
            for (const ElementConfig& design : seed.primaryField) {
                if (design.preset) continue;  // it falls before the others are there
                const Element* element = board.findElement(*design.position);
                ASSERT_TRUE(element);
                EXPECT_EQ(int(element->color), design.color);
                EXPECT_EQ(element->power, design.power);
                EXPECT_EQ(element->type(), design.properties.back().typeElement);
            }
            EXPECT_TRUE(configurator.loop().activateMatches().empty());
            EXPECT_FALSE(configurator.loop().findStepMatches().empty());
        }
    }
}

}  // namespace
}  // namespace tools
