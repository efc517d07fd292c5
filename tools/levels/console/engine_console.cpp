// The engine by hand: reads one call a line from standard input and answers each with one line of JSON.
//
//     engine_console [--data DIR]      DIR holds GameData; the packaged one unless given
//
// docs/engine_console.md lists the calls.
#include <cstdio>
#include <iostream>

#include "platform/data/Json.h"
#include "tools/levels/console/EngineConsole.h"

int main(int count, char** arguments) {
    std::string data = platform::assetsFolder();
    if (count == 3 && std::string_view(arguments[1]) == "--data") {
        data = arguments[2];
    } else if (count != 1) {
        std::fprintf(stderr, "usage: engine_console [--data DIR]\n");
        return 2;
    }
    try {
        const platform::Resources resources(data);
        tools::EngineConsole console(resources);
        for (std::string line; std::getline(std::cin, line);) std::cout << console.answer(line) << std::endl;
    } catch (const platform::DataError& error) {
        std::fprintf(stderr, "engine_console: %s\n", error.what());
        return 1;
    }
}
