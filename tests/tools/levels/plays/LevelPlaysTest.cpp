#include <gtest/gtest.h>

#include "level/flow/GameProxy.h"
#include "tools/levels/plays/LevelPlays.h"
#include "tools/soak/level/HeadlessPresentation.h"

namespace tools {
namespace {

using engine::Bot;

struct LevelPlaysTest : testing::Test {
    const platform::Resources resources{platform::assetsFolder()};
    const engine::LoaderLevelDataFromResource packaged{resources};
    LevelPlays plays{resources, 2};
};

// The game's own points, when the player makes the moves of the random bot.
int pointsInTheGame(const platform::Resources& resources, int number, std::uint64_t seed) {
    HeadlessPresentation presentation;
    level::GameProxy game{presentation, platform::Rng(1)};
    level::GameContext& context = game.context();
    context.taskConfigs = level::TaskConfigs::allUseThread(false);
    int points = -1, victoryShown = 0;
    const platform::Connection finished =
        context.events.gameFinishedSignal.connect([&](const engine::Target& target) { points = target.score(); });
    const platform::Connection won = context.events.gameTargetCompletedSignal.connect(
        [&](const engine::Target&, engine::LevelState) { victoryShown = 30; });

    auto configurator = std::make_shared<engine::CoreConfigurator>(resources, platform::Rng(seed));
    configurator->loadPointerToConfig();
    configurator->loadLevel(number);
    game.initialize({.coreSettings = {configurator}, .fieldSettings = {.stage = presentation.stage()}});
    game.start(0);
    platform::Rng rng(seed);
    for (int frame = 1; points < 0 && frame < 100'000; ++frame) {
        if (context.models.gameState.isPlayersMove()) {
            const auto& moves = context.models.handling.handlingPossibleMatches;
            for (engine::PVector2 cell : moves[std::size_t(rng.below(int(moves.size())))].cells()) {
                game.input.touchStart(game.position(cell));
                game.input.touchUp(game.position(cell));
            }
        }
        if (context.core.isPhaseOutstanding()) context.core.loop();
        game.tick(frame / 64.0, 1 / 64.0f);
        if (victoryShown > 0 && --victoryShown == 0) game.checkGameTargetState();
    }
    return points;
}

TEST_F(LevelPlaysTest, APlayBringsThePointsThatItBringsInTheGame) {
    for (int number : {6, 10, 25, 45})
        EXPECT_EQ(engine::LevelPlayer(resources).play(number, 3, Bot::Random).score,
                  pointsInTheGame(resources, number, 3))
            << "level " << number;
}

TEST_F(LevelPlaysTest, WhoeverSeesMoreWinsMore) {
    const engine::LevelConfig level = *packaged.LoadLevel(11, 1);
    const auto won = [&](Bot bot) { return LevelFigures(plays.play(level, 40, bot)).won; };
    EXPECT_LT(won(Bot::Beginner), won(Bot::Learner));
    EXPECT_LT(won(Bot::Learner), won(Bot::Regular));
}

// A cascade that wins a level by itself comes again at every retry. `seedgen --levels N` finds other starts.
TEST_F(LevelPlaysTest, NoLevelIsOverBeforeItHasBegun) {
    for (int number = 1; packaged.hasLevel(number); ++number)
        EXPECT_LT(LevelFigures(plays.play(*packaged.LoadLevel(number, 1), 40, Bot::Regular)).wonAtOnce, 0.3)
            << "level " << number;
}

// Whether any moves bring a level to its end; also the one that plague can bring, when it has grown all over the board.
bool ends(engine::CoreLoop& loop, platform::Rng& rng) {
    loop.restartGameLevel(false);
    loop.fillGameField();
    for (engine::settle(loop); loop.isLevelComplete() == engine::LevelState::STILL_PLAYING; engine::settle(loop)) {
        const std::vector<engine::StepMatch> moves = loop.findStepMatches();
        if (moves.empty())
            loop.shufflingField();
        else
            loop.input(moves[std::size_t(rng.below(int(moves.size())))].cells());
        if (loop.isLevelComplete() == engine::LevelState::NO_MORE_MOVES) return true;
    }
    return loop.isLevelComplete() != engine::LevelState::FAIL;
}

// A ledge that never lets go of one can't be read off a drawing: that is up to what falls in.
TEST_F(LevelPlaysTest, EveryCollectableGetsOutInTheEnd) {
    engine::CoreConfigurator configurator(resources, platform::Rng(1));
    configurator.loadPointerToConfig();
    for (int number = 1; packaged.hasLevel(number); ++number) {
        engine::LevelConfig level = *packaged.LoadLevel(number, 1);
        if (level.getLevelDescription().numberGrabs == 0) continue;
        level.levelTarget.limitation.baseValue = 500;
        configurator.loadLevelConfig(std::move(level), false);
        // Numbers of its own, or a change of one level would show in another.
        configurator.core().setSeed(std::uint64_t(number));
        platform::Rng rng{std::uint64_t(number)};
        int caught = 0;
        for (int play = 0; play < 200; ++play) caught += !ends(configurator.loop(), rng);
        // By mere chance one random play in a thousand gets nowhere. A bad corner catches more.
        EXPECT_LE(caught, 1) << "level " << number;
    }
}

}  // namespace
}  // namespace tools
