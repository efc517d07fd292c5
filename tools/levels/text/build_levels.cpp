// Turns the drawn levels (assets/levels/NUMBER.txt, docs/levels.md) into the documents that the game reads:
//
//     build_levels ASSETS
#include <cstdio>
#include <filesystem>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Number.h"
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

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: build_levels ASSETS\n");
        return 2;
    }
    fs::path assets = arguments[1];
    std::error_code error;
    const fs::directory_iterator drawings(assets / "levels", error);
    if (error) std::fprintf(stderr, "%s: %s\n", (assets / "levels").c_str(), error.message().c_str());
    int result = error ? 1 : 0;
    for (const fs::directory_entry& entry : drawings) {
        std::string name = entry.path().stem();
        const auto number = platform::parseNumber<int>(name);
        if (!number) continue;
        try {
            build(entry.path(), *number, assets / "GameData" / ("lv" + std::to_string(*number)));
        } catch (const platform::DataError& error) {
            std::fprintf(stderr, "%s\n", error.what());
            result = 1;
        }
    }
    return result;
}
