#include "platform/program/Check.h"

#include "platform/render/Pictures.h"

namespace platform {

std::vector<std::string> findFaults(Scenes& scenes) {
    std::vector<std::string> faults = checkPictures(scenes.assets().folder() / "pictures");
    for (const std::string& name : scenes.names()) {
        try {
            scenes.check(name);
        } catch (const std::exception& error) {
            faults.push_back(error.what());
        }
    }
    return faults;
}

}  // namespace platform
