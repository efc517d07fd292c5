// Plays a level: gemwend [--level N]

#include <stdexcept>
#include <string>
#include <vector>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/data/Number.h"
#include "platform/program/Program.h"
#include "tools/tests/game/LevelDesk.h"

namespace {

int levelNumber(const std::vector<std::string>& arguments) {
    if (arguments.empty()) return 1;
    if (arguments.size() == 2 && arguments[0] == "--level")
        if (const auto number = platform::parseNumber<int>(arguments[1]); number && *number > 0) return *number;
    throw std::invalid_argument("--level wants the number of a level");
}

void openLevel(platform::Program& program) {
    framework::knowFramework(program.scenes());
    level::knowLevel(program.scenes());
    tools::knowGameTest(program.scenes());

    const int level = levelNumber(program.arguments());
    auto& controller = *program.scenes().create("game_test/GameTest").find<tools::GameTestController>();
    if (!controller.hasLevel(level)) throw std::invalid_argument("there is no level " + std::to_string(level));
    controller.levelNumber = level;
}

}  // namespace

int main(int argc, char** argv) {
    return platform::Program::start(
        {.name = "gemwend", .title = "Gemwend", .usage = " [--level N]", .options = {"--level"}}, argc, argv,
        openLevel);
}
