#include <cstring>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/data/Json.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/search/LTMemento.h"
#include "tools/seedgen/search/SeedGen.h"

namespace tools {
namespace {

namespace fs = std::filesystem;
using namespace engine;
using testing::HasSubstr;
using testing::StartsWith;

class SeedGenTest : public testing::Test {
protected:
    static LevelConfig level(int moves, const std::string& goal = "score 1500") {
        return readLevelText("moves " + std::to_string(moves) + "\ncolours blue green orange red\nrepaint no\ngoal " +
                                 goal + "\nboard\n. . . . .\n. . . . .\n. . . . .\n. . . . .\n. . . . .\n",
                             1, "test");
    }
    std::unique_ptr<SeedGen> generator(bool hasExtraStep, JobFolder* output = nullptr) {
        auto made = std::make_unique<SeedGen>(resources, rules);
        made->setConfig({.hasExtraStep = hasExtraStep, .balance = {}, .strategyOfBot = {"Tr_CrB", "Tr"}});
        made->setFolder(output, true);
        return made;
    }

    platform::Resources resources{platform::assetsFolder()};
    std::shared_ptr<const RuleSet> rules = RuleSet::load(resources);
    TemporaryFolder folder;
    JobFolder job{folder};
};

std::string text(const fs::path& file) { return platform::readFile(file).value_or("there is no " + file.string()); }

TEST_F(SeedGenTest, LostBeforeTheFirstMove) {
    auto seedGen = generator(false, &job);
    seedGen->loadLevelConfig(level(0), 1, 7);
    EXPECT_FALSE(seedGen->stemGenerator());
    ASSERT_EQ(seedGen->statistics().size(), 1u);
    EXPECT_EQ(seedGen->statistics()[0].type, TypeSid::C);
    EXPECT_EQ(text(job.statesPack(1, 1)), R"({"list":[]})");
    EXPECT_EQ(text(job.trace(1, 1)), "[ Branch [ 1 ] ] \n  \n |" + std::string(39, '-') + "|\n\n");
}

TEST_F(SeedGenTest, ExtraMovesAreGivenOnceAndWorthlessOnesEndThePlay) {
    for (int extra : {0, 3}) {
        auto seedGen = generator(true);
        LevelConfig config = level(1, "score 1000000");
        config.levelTarget.limitation.extraValue = extra;
        seedGen->loadLevelConfig(config, 1, 7);
        seedGen->startStreamGenerator();
        ASSERT_FALSE(seedGen->statistics().empty());
        for (const GStatistic& play : seedGen->statistics()) {
            EXPECT_EQ(play.type, TypeSid::C);
            EXPECT_EQ(int(play.dynamic.size()), 2 + extra);  // the start and each move
        }
    }
}

// The first moves are all tried, whatever the bot thinks of them.
TEST_F(SeedGenTest, AfterSoManyMovesAPlayFollowsTheBot) {
    auto plays = [&](int limitation) {
        SeedGen seedGen(resources, rules);
        seedGen.setConfig({.limitation = limitation, .balance = {}, .strategyOfBot = {"Tr"}});
        seedGen.loadLevelConfig(level(3), 1, 7);
        seedGen.startStreamGenerator();
        return seedGen.statistics().size();
    };
    EXPECT_EQ(plays(0), plays(1));
    EXPECT_GT(plays(2), 2 * plays(1));
}

TEST_F(SeedGenTest, AStoredSeedIsJudgedLikeAFreshOne) {
    auto seedGen = generator(true);
    LevelConfig config = level(6, "score 20000");
    std::vector<std::vector<float>> plays[2];
    for (auto& judged : plays) {
        seedGen->loadLevelConfig(config, 1, 7);
        config.seedConfig = seedGen->seedConfig();
        seedGen->startStreamGenerator();
        for (const GStatistic& play : seedGen->statistics()) {
            EXPECT_GT(play.dynamic.back(), play.dynamic.front()) << "the target comes nearer";
            judged.push_back(play.dynamic);
        }
    }
    EXPECT_EQ(plays[0], plays[1]);
}

TEST_F(SeedGenTest, EveryBranchHasItsPackAndItsTrace) {
    auto seedGen = generator(true, &job);
    seedGen->loadLevelConfig(level(4), 3, 7);
    seedGen->startStreamGenerator();
    const std::vector<GStatistic> plays = seedGen->statistics();
    ASSERT_GT(plays.size(), 3u);

    for (int branch = 1; branch <= int(plays.size()); ++branch) {
        const std::size_t moves = plays[std::size_t(branch - 1)].dynamic.size() - 1;
        const auto pack = LTMementoPack::deserialize(text(job.statesPack(3, branch)), "pack");
        std::size_t nodes = 0;
        for (const LTMemento& memento : pack.list) {
            EXPECT_EQ(memento.sizeField.has_value(), &memento == &pack.list.front());
            EXPECT_EQ(memento.elements.size(), 25u);
            EXPECT_EQ(memento.type == TypeLTMemento::DEFAULT, memento.select.has_value());
            if (memento.type != TypeLTMemento::DEFAULT) continue;
            // All moves are highlighted, and the one that was made, except where the branch ends.
            ASSERT_EQ(memento.select->size(), &memento == &pack.list.back() ? 1u : 2u);
            EXPECT_EQ((*memento.select)[0].type, TypeSelect::SELECT_1);
            EXPECT_FALSE(memento.elements[0]->position);
            ++nodes;
        }
        EXPECT_EQ(nodes, moves + 1);
        const std::string trace = text(job.trace(3, branch));
        EXPECT_THAT(trace, HasSubstr("[ Branch [ " + std::to_string(branch) + " ] ] \n Step [ 0 ] : \n"));
        EXPECT_THAT(trace, StartsWith("[ INPUT = "));
    }
    EXPECT_FALSE(fs::exists(job.statesPack(3, int(plays.size()) + 1)));
}

TEST_F(SeedGenTest, AFullDiskLeavesNoHalfFile) {
    job.write(folder / "seeds/1.txt", "whole");
    for (const char* file : {"seeds/1.txt", "seeds/2.txt"}) {
        const FullDisk disk(1000);
        try {
            job.write(folder / file, std::string(2000, '.'));
            ADD_FAILURE() << "nobody noticed";
        } catch (const std::system_error& error) {
            EXPECT_EQ(error.code(), std::errc::file_too_large);
        }
    }
    EXPECT_EQ(text(folder / "seeds/1.txt"), "whole");
    EXPECT_FALSE(fs::exists(folder / "seeds/2.txt"));
}

TEST_F(SeedGenTest, ADamagedPackIsRefused) {
    auto seedGen = generator(false, &job);
    seedGen->loadLevelConfig(level(1), 1, 7);
    seedGen->startStreamGenerator();
    const std::string sound = text(job.statesPack(1, 1));
    struct {
        const char *part, *damage, *fault;
    } cases[] = {
        {R"("sizeField":{"i":5,)", R"("sizeField":{"i":50000,)", "list[0].sizeField"},
        {R"("sizeField":{"i":5,)", R"("sizeField":{"i":4,)", "list[0].tileConfig"},
        {R"("elements":[)", R"("elements":[null,)", "list[0].elements"},
        {R"("substrate":[)", R"("substrate":[null,)", "list[0].substrate"},
        {R"("targetConfig":[)", R"("targetConfig":[{},)", "list[1].targetConfig"},
        {R"("color":)", R"("color":9)", "list[0].elements"},
        {R"("numberLayer":)", R"("numberLayer":999)", "numberLayer"},
        {R"("properties":[)", R"("properties":[],"others":[)", "list[0].elements"},
        {R"("select":[{"type":1,"select":[)", R"("select":[{"type":1,"select":[{"i":0,"j":-1},)", "list[0].select"},
        {R"("tileConfig":[)", R"("tileConfig":{)", "list[0].tileConfig"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.damage);
        std::string damaged = sound;
        const std::size_t at = damaged.find(test.part);
        ASSERT_NE(at, damaged.npos);
        damaged.replace(at, std::strlen(test.part), test.damage);
        try {
            LTMementoPack::deserialize(damaged, "1.txt");
            ADD_FAILURE() << "it was taken";
        } catch (const platform::DataError& error) {
            EXPECT_THAT(error.what(), testing::AllOf(StartsWith("1.txt:"), HasSubstr(test.fault)));
        }
    }
    EXPECT_TRUE(LTMementoPack::deserialize(R"({"list":[]})", "1.txt").list.empty());
}

TEST_F(SeedGenTest, ARunDoesNotDependOnWhatWentBefore) {
    auto packs = [&](SeedGen& seedGen) {
        seedGen.loadLevelConfig(level(4), 2, 99);
        const std::vector<ElementConfig> start = seedGen.seedConfig().primaryField;
        seedGen.startStreamGenerator();
        std::string all = platform::toJson(start);
        for (int branch = 1; branch <= int(seedGen.statistics().size()); ++branch)
            all += text(job.statesPack(2, branch)) + text(job.trace(2, branch));
        fs::remove_all(folder);
        fs::create_directories(folder);
        return all;
    };
    auto fresh = generator(true, &job), used = generator(true, &job);
    used->loadLevelConfig(level(3, "blue 20"), 1, 5);
    used->startStreamGenerator();
    fs::remove_all(folder);
    fs::create_directories(folder);
    EXPECT_EQ(packs(*fresh), packs(*used));
}

TEST(GResult, TheClassOfASeed) {
    struct {
        int a, b, c;
        bool hasExtraStep;
        TypeSid type;
    } cases[] = {{2, 0, 1, false, TypeSid::A}, {1, 2, 1, true, TypeSid::B}, {1, 2, 1, false, TypeSid::C},
                 {1, 1, 0, true, TypeSid::B},  {2, 1, 2, true, TypeSid::C}, {3, 1, 2, true, TypeSid::A},
                 {0, 0, 0, true, TypeSid::C}};
    for (const auto& test : cases)
        EXPECT_EQ(classOf(test.a, test.b, test.c, test.hasExtraStep), test.type)
            << test.a << " " << test.b << " " << test.c;
}

TEST(GResult, TheStatisticsFile) {
    SeedConfig seed;
    const GResult result(false, seed,
                         {{.type = TypeSid::A, .dynamic = {0, 0.25f, 1}},
                          {.type = TypeSid::A, .dynamic = {0.0625f, 1}},
                          {.type = TypeSid::A, .dynamic = {1}},
                          {.type = TypeSid::C, .dynamic = {0, 0.5f}},
                          {.type = TypeSid::N, .dynamic = {0}}});
    EXPECT_EQ(seed.typeSID, TypeSid::A);
    EXPECT_EQ(result.toString(),
              "GResult TypeSeed = A\nNumber Runs = 4\n----\nNumber A = 3\nNumber B = 0\nNumber C = 1\n----\n"
              "0.000,0.250,1.000,\n0.063,1.000,\n1.000,\n0.000,0.500,\n0.000,\n");
}

}  // namespace
}  // namespace tools
