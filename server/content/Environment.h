#pragma once

#include <filesystem>
#include <string>

namespace server {

// What a server takes from a build environment of the game.
struct Environment {
    // Reads "environments/NAME.json" of the assets. Throws a DataError that names file and field.
    static Environment load(const std::filesystem::path& assets, const std::string& name);

    std::string securityKey;
    std::string apiVersion;
    std::string clientVersion;  // with the build number
    bool allowsCheats = false;
};

}  // namespace server
