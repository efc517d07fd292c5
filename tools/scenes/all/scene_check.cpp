// Checks every scene document and every picture: scene_check [ASSETS]
#include <cstdio>
#include <string>
#include <vector>

#include "platform/data/Options.h"
#include "platform/program/Check.h"
#include "platform/program/Program.h"
#include "tools/scenes/all/Components.h"

namespace {

int check(const platform::Options& options) {
    const auto program =
        platform::Program::headless({"--assets", options.textAt(0).value_or(platform::assetsFolder())});
    tools::registerAllComponents(program->scenes());
    const std::vector<std::string> faults = platform::findFaults(program->scenes());
    for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
    std::printf("%zu documents, %zu faults\n", program->scenes().names().size(), faults.size());
    return faults.empty() && platform::exceptionCount().unexpected == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{
        .name = "scene_check", .arguments = "[ASSETS]", .purpose = "Checks every scene document and every picture."};
    return platform::runMain(usage, argc, argv, check);
}
