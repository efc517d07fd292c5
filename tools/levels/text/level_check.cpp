// Says whether levels, targets and seeds are sound, and names each fault with its field:
//
//     level_check FILE...
//
// A warning is about a level that can be played, though hardly as it was meant.
#include <cstdio>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Options.h"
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

int checkAll(const platform::Options& options) {
    int status = 0;
    for (const std::string& file : options.arguments())
        if (!isSound(file)) status = 1;
    return status;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "level_check",
                                .arguments = "FILE...",
                                .purpose = "Says whether level documents are sound, and names each fault."};
    return platform::runMain(usage, argc, argv, checkAll);
}
