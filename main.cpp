// Plays a level: gemwend [--level N]
#include <charconv>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/tests/game/LevelDesk.h"

namespace {

int levelNumber(const std::vector<std::string>& arguments) {
    if (arguments.empty()) return 1;
    int number = 0;
    if (arguments.size() == 2 && arguments[0] == "--level") {
        const std::string& text = arguments[1];
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error == std::errc() && end == text.data() + text.size() && number > 0) return number;
    }
    throw std::invalid_argument("--level wants the number of a level");
}

}  // namespace

int main(int argc, char** argv) {
    using namespace platform;
    return Program::start({.name = "gemwend", .title = "Gemwend", .usage = " [--level N]", .options = {"--level"}},
                          argc, argv, [](Program& program) {
                              framework::knowFramework(program.scenes());
                              level::knowLevel(program.scenes());
                              tools::knowGameTest(program.scenes());
                              const int level = levelNumber(program.arguments());
                              Object& scene = program.scenes().create("game_test/GameTest");
                              auto& controller = *scene.find<tools::GameTestController>();
                              if (!controller.hasLevel(level))
                                  throw std::invalid_argument("there is no level " + std::to_string(level));
                              controller.levelNumber = level;
                              level::GameContext& context = controller.gameController->gameProxy().context();
                              context.rng = Rng(program.random().next());
                              context.taskConfigs = level::TaskConfigs::allUseThread(!program.isHeadless());
                          });
}
