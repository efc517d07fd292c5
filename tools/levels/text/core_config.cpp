// Writes the engine's configuration documents, each as one line of JSON:
//
//     core_config              into the current folder, one file beside the other
//     core_config GAMEDATA     into a GameData folder, where the game looks for them
#include <filesystem>
#include <stdexcept>

#include "engine/config/DefaultRules.h"
#include "platform/data/Json.h"
#include "platform/data/Options.h"

namespace {

void write(const std::filesystem::path& file, const platform::Type& type, const void* document) {
    std::string text;
    platform::writeJson(text, type, document);
    if (!platform::writeFile(file, text + '\n')) throw std::runtime_error(file.string() + " can't be written");
}

int writeAll(const platform::Options& options) {
    const std::optional<std::string> gameData = options.textAt(0);
    const std::filesystem::path folder = gameData.value_or("."), core = gameData ? folder / "core" : folder;

    const engine::JSPath paths = engine::generateJSPath();
    write(folder / "configPath.txt", platform::type<engine::JSPath>(), &paths);
    const engine::RuleDocuments rules = engine::generateRules();
    for (const platform::Field& field : platform::type<engine::RuleDocuments>().fields)
        write(core / (std::string(field.name) + ".txt"), field.type(), field.in(&rules));
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{
        .name = "core_config", .arguments = "[GAMEDATA]", .purpose = "Writes the engine's configuration documents."};
    return platform::runMain(usage, argc, argv, writeAll);
}
