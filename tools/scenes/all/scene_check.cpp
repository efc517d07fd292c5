// Checks every scene document and every picture: scene_check [ASSETS]
#include <cstdio>
#include <string>
#include <vector>

#include "platform/program/Check.h"
#include "platform/program/Program.h"
#include "tools/scenes/all/Components.h"

int main(int argc, char** argv) {
    using namespace platform;
    if (argc > 2 || (argc == 2 && argv[1][0] == '-')) return std::fprintf(stderr, "scene_check [ASSETS]\n"), 2;
    bool isSound = false;
    guarded("scene_check", [&] {
        std::vector<std::string> options{"--frames", "1"};
        if (argc == 2) options.insert(options.end(), {"--assets", argv[1]});
        auto program = Program::headless(options);
        tools::knowAll(program->scenes());
        auto faults = findFaults(program->scenes());
        for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
        std::printf("%zu documents, %zu faults\n", program->scenes().names().size(), faults.size());
        isSound = faults.empty();
    });
    return !isSound;
}
