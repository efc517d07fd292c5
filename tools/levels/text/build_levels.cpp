// Turns the drawn levels (assets/levels/NUMBER.txt, docs/levels.md) into the documents that the game reads:
//
//     build_levels ASSETS
#include <cstdio>
#include <filesystem>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Number.h"
#include "platform/data/Options.h"
#include "platform/data/Resources.h"
#include "tools/levels/text/LevelText.h"

namespace fs = std::filesystem;

namespace {

void build(const fs::path& source, int number, const fs::path& folder) {
    auto level = tools::readLevelText(platform::readFile(source).value_or(""), number, source);
    std::vector<engine::Fault> faults = engine::checkLevel(level);
    for (const engine::Fault& fault : faults)
        std::fprintf(stderr, "%s: %s: %s\n", source.c_str(), fault.field.c_str(), fault.text.c_str());
    engine::refuseFaults(faults, source);

    if (!tools::writeLevel(level, folder))
        std::printf("level %d has another board now: seedgen --levels %d finds its start positions\n", number, number);
}

int buildAll(const platform::Options& options) {
    const fs::path assets = options.arguments()[0];
    int status = 0;
    for (const fs::directory_entry& entry : fs::directory_iterator(assets / "levels")) {
        const auto number = platform::parseNumber<int>(entry.path().stem().string());
        if (!number) continue;
        try {
            build(entry.path(), *number, assets / "GameData" / ("lv" + std::to_string(*number)));
        } catch (const platform::DataError& error) {
            std::fprintf(stderr, "%s\n", error.what());
            status = 1;
        }
    }
    return status;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "build_levels",
                                .arguments = "ASSETS",
                                .purpose = "Builds ASSETS/GameData from the drawings in ASSETS/levels."};
    return platform::runMain(usage, argc, argv, buildAll);
}
