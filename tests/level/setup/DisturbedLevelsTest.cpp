#include <gtest/gtest.h>

#include "framework/components/Components.h"
#include "level/presentation/Components.h"
#include "level/setup/GameController.h"
#include "platform/program/Program.h"
#include "tools/levelrun/LevelRun.h"

namespace level {
namespace {

// Whatever a player or a screen asks for, and whenever: the field on the screen stands it, and the next level is played
// as if nothing had happened.
TEST(DisturbedLevels, ArePlayedToTheirEndOnTheScreen) {
    const auto program = platform::Program::headless(ASSETS_DIR);
    framework::knowFramework(program->scenes());
    knowLevel(program->scenes());
    program->scenes().know<GameController>();
    GameController& controller = *program->scenes().create("level/Field").find<GameController>();
    tools::LevelRun run(program->scenes().assets(), 1,
                        {.game = controller.gameProxy(),
                         .field = controller.fieldSettings,
                         .frame = [&] { program->world().step(1.0f / 60); },
                         .elements =
                             [&] {
                                 int count = 0;
                                 controller.actors().forEach(EntityLabels::ElementActor, [&](GameActor&) { ++count; });
                                 return count;
                             },
                         .actors = [&] { return int(controller.actors().inUse()); }});
    for (int level = 1; level <= 20; ++level) {
        run.disturb(level, 500);
        run.play(level);
    }
}

}  // namespace
}  // namespace level
