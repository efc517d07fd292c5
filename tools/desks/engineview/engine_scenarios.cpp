// Scenarios that show how the engine resolves what can happen on a board:
//
//     engine_scenarios                 lists them
//     engine_scenarios NAME...         plays them and writes every board; `all` plays all
//     engine_scenarios watch NAME      shows one in a window
#include <cstdio>
#include <stdexcept>

#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/desks/engineview/ScenarioView.h"

namespace {

void play(const std::string& name) {
    const platform::Resources resources(platform::assetsFolder());
    tools::ScenarioPlayer player(resources, platform::Rng(1), [](const std::string& entry, const engine::Board&) {
        std::printf("%s\n", entry.c_str());
    });
    const bool isAll = name == "all";
    if (!isAll && !tools::findScenario(name)) throw std::invalid_argument("there is no scenario " + name);
    for (const tools::Scenario& scenario : tools::scenarios())
        if (isAll || scenario.name == name) player.play(scenario);
}

void openScenario(platform::Program& program) {
    platform::Scenes& scenes = program.scenes();
    level::registerLevelComponents(scenes);
    scenes.registerComponents<tools::ScenarioView>();
    const tools::Scenario* scenario = tools::findScenario(program.arguments()[1]);
    if (!scenario) throw std::invalid_argument("there is no scenario " + program.arguments()[1]);
    auto& view = *scenes.create("engine_test/Scenario").find<tools::ScenarioView>();
    view.show(*scenario, scenes.assets(), platform::Rng(program.world().random.next()));
}

int playOrList(const platform::Options& options) {
    for (const std::string& name : options.arguments()) play(name);
    if (!options.arguments().empty()) return 0;
    for (const tools::Scenario& scenario : tools::scenarios())
        std::printf("%-40s %s\n", std::string(scenario.name).c_str(), std::string(scenario.title).c_str());
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc > 1 && std::string_view(argv[1]) == "watch")
        return platform::Program::start({.name = "engine_scenarios", .title = "Scenarios", .arguments = "watch NAME"},
                                        argc, argv, openScenario);
    const platform::Usage usage{
        .name = "engine_scenarios",
        .arguments = "[NAME...]",
        .purpose = "Lists the scenarios, or plays those named (or `all`). `watch NAME` shows one in a window."};
    return platform::runMain(usage, argc, argv, playOrList);
}
