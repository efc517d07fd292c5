// Says whether levels, targets and seeds are sound, and names each fault with its field:
//
//     level_check FILE...
//
// A warning is about a level that can be played, though hardly as it was meant.
#include <cstdio>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"

namespace {

bool isSound(const std::string& file) {
    std::vector<std::string> faults;
    try {
        std::optional<std::string> text = platform::readFile(file);
        if (!text) throw platform::DataError(file + ": it can't be read");
        for (const engine::Fault& fault : engine::checkDocument(*text, {.source = file, .faults = &faults})) {
            std::string line = fault.field + ": " + fault.text;
            if (fault.isWarning)
                std::printf("%s: warning: %s\n", file.c_str(), line.c_str());
            else
                faults.push_back(file + ": " + line);
        }
    } catch (const platform::DataError& error) {
        faults.push_back(error.what());
    }
    for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
    if (faults.empty()) std::printf("%s: sound\n", file.c_str());
    return faults.empty();
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "usage: level_check FILE...\n");
        return 2;
    }
    int result = 0;
    for (int i = 1; i < count; ++i)
        if (!isSound(arguments[i])) result = 1;
    return result;
}
