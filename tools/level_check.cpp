// Says whether level documents are sound, and names each fault with its field:
//
//     level_check FILE...
//
// A warning is about a level that can be played, though hardly as it was meant.
#include <cstdio>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "usage: level_check FILE...\n");
        return 2;
    }
    int result = 0;
    for (int i = 1; i < count; ++i) {
        const char* file = arguments[i];
        try {
            std::optional<std::string> text = platform::readFile(file);
            if (!text) throw platform::DataError(std::string(file) + ": it can't be read");
            bool isSound = true;
            for (const engine::Fault& fault :
                 engine::checkLevel(platform::fromJson<engine::LevelConfig>(*text, {.source = file}))) {
                std::printf("%s: %s%s: %s\n", file, fault.isWarning ? "warning: " : "", fault.field.c_str(),
                            fault.text.c_str());
                isSound &= fault.isWarning;
            }
            if (isSound)
                std::printf("%s: sound\n", file);
            else
                result = 1;
        } catch (const platform::DataError& error) {
            std::printf("%s\n", error.what());
            result = 1;
        }
    }
    return result;
}
