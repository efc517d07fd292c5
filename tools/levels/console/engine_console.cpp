// The engine by hand: reads one call a line from standard input and answers each with one line of JSON.
//
//     engine_console [--data DIR]      DIR holds GameData; the packaged one unless given
//
// docs/engine_console.md lists the calls.
#include <iostream>

#include "platform/data/Options.h"
#include "tools/levels/console/EngineConsole.h"

namespace {

int converse(const platform::Options& options) {
    const platform::Resources resources(options.text("--data").value_or(platform::assetsFolder()));
    tools::EngineConsole console(resources);
    for (std::string line; std::getline(std::cin, line);) std::cout << console.answer(line) << '\n' << std::flush;
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "engine_console",
                                .purpose = "Reads one call a line and answers each with one line of JSON.",
                                .options = {{"--data", "DIR", "holds GameData; the packaged one unless given"}}};
    return platform::runMain(usage, argc, argv, converse);
}
