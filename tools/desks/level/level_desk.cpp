// Plays a level: level_desk [--level N]

#include <stdexcept>
#include <string>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/desks/level/LevelDesk.h"

namespace {

void openLevel(platform::Program& program) {
    framework::registerFrameworkComponents(program.scenes());
    level::registerLevelComponents(program.scenes());
    tools::registerGameTestComponents(program.scenes());

    const int level = program.options().number("--level", 1).value_or(1);
    auto& controller = *program.scenes().create("game_test/GameTest").find<tools::GameTestController>();
    if (!controller.hasLevel(level)) throw std::invalid_argument("there is no level " + std::to_string(level));
    controller.levelNumber = level;
    if (program.options().has("--log")) controller.switchLogOn();
}

}  // namespace

int main(int argc, char** argv) {
    return platform::Program::start(
        {.name = "level_desk",
         .title = "Level desk",
         .options = {{"--level", "N", "the level to play"}, {"--log", "", "tells every request and event"}}},
        argc, argv, openLevel);
}
