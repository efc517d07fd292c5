#include <gtest/gtest.h>

#include "platform/data/Json.h"
#include "tools/levels/text/LevelText.h"
#include "tools/soak/engine/RandomPlay.h"

namespace tools {
namespace {

class PackagedLevels : public testing::Test {
protected:
    PackagedLevels() : configurator(resources, platform::Rng(11)) { configurator.loadPointerToConfig(); }

    platform::Resources resources{platform::assetsFolder()};
    engine::CoreConfigurator configurator;
};

// Every level a few times; engine_soak plays them for longer.
TEST_F(PackagedLevels, StaySoundToTheirEnd) {
    int level = 1;
    for (; configurator.loadLevel(level); ++level) {
        RandomPlay player(configurator);
        for (int play = 0; play < 5; ++play) EXPECT_NO_THROW(player.play());
    }
    EXPECT_GT(level, 3);
}

// Anything that can be drawn, side by side: what no designer would think of.
std::string randomDrawing(platform::Rng& rng) {
    const std::string goals[] = {"score 20000", "floor", "blue 20\ngoal stone", "collect 3 after 4 9",
                                 "stopper\ngoal red 9"};
    std::string text = "\nmoves " + std::to_string(5 + rng.below(20)) + "\ngoal " + goals[rng.below(5)] + "\nboard\n";
    const int rows = 2 + rng.below(8), cols = 2 + rng.below(8), oddities = 2 + rng.below(20);
    const std::string odd[] = {"-", "s", "s2", "x",  "p",  "[.]",  "(.)", "((.))",
                               "M", "*", "B-", "B|", "R@", "[B@]", "(R-)"};
    // From the first column's bottom to the top of the last one, which stands apart: in a circle jewels fall for ever.
    const bool isPortal = cols > 2 && rng.below(2);
    for (int cell = 0; cell < rows * cols; ++cell) {
        std::string token = rng.below(oddities) ? "." : odd[rng.below(15)];
        if (isPortal && cell == cols - 1) token = ".<a";
        if (isPortal && cell == (rows - 1) * cols) token = ".>a";
        if (isPortal && cell % cols == cols - 2) token = "-";
        if (token != "-") token += std::string(std::size_t(rng.below(12) ? 0 : 1 + rng.below(3)), '_');
        text += token + (cell % cols == cols - 1 ? "\n" : " ");
    }
    // Some levels have few colours, and one pass may match them all.
    constexpr std::string_view colors = "blue green red orange violet yellow moss";
    const std::size_t ends[] = {colors.find(" orange"), colors.find(" yellow"), colors.size()};
    return "colours " + std::string(colors.substr(0, ends[rng.below(3)])) + text;
}

TEST_F(PackagedLevels, SoAnyOtherLevel) {
    platform::Rng rng(5);
    int played = 0;
    std::int64_t scores = 0;
    for (int round = 0; round < 1000; ++round) {
        const std::string drawing = randomDrawing(rng);
        engine::LevelConfig level;
        try {
            level = readLevelText(drawing, round, "drawn");
        } catch (const platform::DataError&) {
            continue;  // a goal that isn't on the board, a portal that nothing reaches
        }
        configurator.loadLevelConfig(std::move(level), false);
        RandomPlay player(configurator);
        ASSERT_NO_THROW(player.play()) << drawing;
        ++played;
        scores += configurator.loop().target().score();
    }
    EXPECT_GT(played, 100);
    // Start positions and stars were chosen by playing. Whoever changes the game on purpose chooses them anew
    // (docs/seedgen.md) and writes down the new sum.
    EXPECT_EQ(scores, 94804170) << "the same moves make another game than before";
}

// Nothing goes off by itself, and the player has something to do.
TEST_F(PackagedLevels, StartFair) {
    engine::CoreLoop& loop = configurator.loop();
    for (int level = 1; configurator.loadLevel(level); ++level)
        for (int start = 0; start < 10; ++start, configurator.loadLevel(level)) {
            loop.restartGameLevel(false);
            loop.fillGameField();
            EXPECT_TRUE(loop.fillGameField().empty()) << "level " << level << " starts with a gap";
            for (const engine::PhasePackage& package : loop.activateMatches())
                EXPECT_NE(typePackage(package), engine::TypeActionPackage::MATCH) << "level " << level;
            EXPECT_FALSE(loop.findStepMatches().empty()) << "level " << level;
        }
}

}  // namespace
}  // namespace tools
