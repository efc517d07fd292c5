// What a level's frames cost at 1080x1920, without rasterising them: while the player thinks, and in the largest
// cascade that there is, two super boosters on a full field. Ends with 1 when a quiet frame allocates memory.
#include <cstdio>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "tests/support/Frames.h"
#include "tools/desks/level/LevelDesk.h"
#include "tools/levels/text/LevelText.h"

namespace {

using namespace platform;

int measure(const Options&) {
    const auto running = Program::headless({"--size", "1080x1920", "--frames", "1"});
    Program& program = *running;
    framework::registerFrameworkComponents(program.scenes());
    level::registerLevelComponents(program.scenes());
    tools::registerGameTestComponents(program.scenes());
    level::GameController& controller = *program.scenes().create("game_test/GameTest").find<level::GameController>();
    level::GameProxy& game = controller.gameProxy();
    World& world = program.world();
    auto waitForPlayer = [&](auto frame) {
        do frame();
        while (!game.context().models.gameState.isPlayersMove());
    };
    waitForPlayer([&] { world.step(1 / 60.f); });

    std::string field = "moves 9\ngoal score 900000\nrepaint no\nboard\n";
    for (int i = 0; i < 9; ++i) field += i == 4 ? ". . . . * * . . .\n" : ". . . . . . . . .\n";
    for (const char* which : {"first", "second"}) {  // the second time everything has been drawn once
        auto core = std::make_shared<engine::CoreConfigurator>(program.scenes().assets(), Rng(1));
        core->loadPointerToConfig();
        core->loadLevelConfig(tools::readLevelText(field, 1, "field"), false);
        controller.releaseGame();
        controller.setup(core);
        controller.initializeGame();
        waitForPlayer([&] { world.step(1 / 60.f); });

        Frames quiet, cascade;
        for (int i = 0; i < 180; ++i) world.step(1 / 60.f), world.get<Graphics>().paint();
        for (int i = 0; i < 100; ++i) quiet.measure(world);
        for (engine::PVector2 cell : {engine::PVector2{4, 4}, engine::PVector2{4, 5}}) {
            game.input.touchStart(game.position(cell));
            game.input.touchUp(game.position(cell));
        }
        waitForPlayer([&] { cascade.measure(world); });
        std::printf("the %s time\n", which);
        quiet.print("  while the player thinks");
        cascade.print("  two super boosters");
        if (quiet.allocations > 0) return 1;
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    return runMain({.name = "level_bench", .purpose = "Times a level's frames."}, argc, argv, measure);
}
