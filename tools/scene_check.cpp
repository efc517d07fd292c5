// Checks every scene document and every picture: scene_check [ASSETS]
#include <cstdio>

#include "platform/program/Check.h"
#include "platform/program/Program.h"
#include "tools/gallery/Gallery.h"

int main(int argc, char** argv) {
    using namespace platform;
    std::vector<char*> options{argv[0], const_cast<char*>("--headless"), const_cast<char*>("--frames"),
                               const_cast<char*>("1")};
    if (argc > 1) options.insert(options.end(), {const_cast<char*>("--assets"), argv[1]});
    bool isSound = false;
    guarded("scene_check", [&] {
        Program program({.name = "scene_check"}, int(options.size()), options.data());
        tools::knowAll(program.scenes());
        auto faults = findFaults(program.scenes());
        for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
        std::printf("%zu documents, %zu faults\n", program.scenes().names().size(), faults.size());
        isSound = faults.empty();
    });
    return !isSound;
}
