// Writes the engine's configuration documents, each as one line of JSON:
//
//     core_config              into the current folder, one file beside the other
//     core_config GAMEDATA     into a GameData folder, where the game looks for them
#include <cstdio>
#include <filesystem>

#include "engine/config/DefaultRules.h"
#include "platform/data/Json.h"

int main(int count, char** arguments) {
    std::filesystem::path folder = count > 1 ? arguments[1] : ".";
    auto write = [&](const std::filesystem::path& file, const platform::Type& type, const void* document) {
        std::string text;
        platform::writeJson(text, type, document);
        if (platform::writeFile(folder / file, text + '\n')) return true;
        std::fprintf(stderr, "core_config: %s can't be written\n", (folder / file).c_str());
        return false;
    };

    engine::JSPath paths = engine::generateJSPath();
    bool isWritten = write("configPath.txt", platform::type<engine::JSPath>(), &paths);
    engine::RuleDocuments rules = engine::generateRules();
    for (const platform::Field& field : platform::type<engine::RuleDocuments>().fields)
        isWritten &=
            write((count > 1 ? "core/" : "") + std::string(field.name) + ".txt", field.type(), field.in(&rules));
    return isWritten ? 0 : 1;
}
