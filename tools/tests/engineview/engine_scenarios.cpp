// Scenarios that show how the engine resolves what can happen on a board:
//
//     engine_scenarios                 lists them
//     engine_scenarios NAME...         plays them and writes every board; `all` plays all
//     engine_scenarios watch NAME      shows one in a window
#include <cstdio>
#include <cstring>
#include <stdexcept>

#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/tests/engineview/ScenarioView.h"

namespace {

void play(const char* name) {
    const platform::Resources resources(platform::assetsFolder());
    tools::ScenarioPlayer player(resources, platform::Rng(1), [](const std::string& entry, const engine::Board&) {
        std::printf("%s\n", entry.c_str());
    });
    const bool isAll = std::strcmp(name, "all") == 0;
    if (!isAll && !tools::findScenario(name)) throw std::invalid_argument("there is no scenario " + std::string(name));
    for (const tools::Scenario& scenario : tools::scenarios())
        if (isAll || scenario.name == name) player.play(scenario);
}

void openScenario(platform::Program& program) {
    platform::Scenes& scenes = program.scenes();
    level::knowLevel(scenes);
    scenes.know<tools::ScenarioView>();
    const tools::Scenario* scenario =
        program.arguments().empty() ? nullptr : tools::findScenario(program.arguments()[0]);
    if (!scenario) throw std::invalid_argument("which scenario?");
    auto& view = *scenes.create("engine_test/Scenario").find<tools::ScenarioView>();
    view.show(*scenario, scenes.assets(), platform::Rng(program.world().random.next()));
}

int watch(int count, char** arguments) {
    return platform::Program::start({.name = "engine_scenarios", .title = "Scenarios", .usage = " watch NAME"}, count,
                                    arguments, openScenario);
}

}  // namespace

int main(int count, char** arguments) {
    if (count > 1 && std::strcmp(arguments[1], "watch") == 0) return watch(count - 1, arguments + 1);
    try {
        for (int i = 1; i < count; ++i) play(arguments[i]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "engine_scenarios: %s\n", error.what());
        return 1;
    }
    if (count > 1) return 0;
    for (const tools::Scenario& scenario : tools::scenarios())
        std::printf("%-40s %.*s\n", std::string(scenario.name).c_str(), int(scenario.title.size()),
                    scenario.title.data());
    return 0;
}
