#pragma once

#include <filesystem>

namespace platform {

// Makes a folder that only its owner can look into, and those above it. One that is there stays as it is. Throws a
// std::system_error that names the folder.
void makePrivateFolder(const std::filesystem::path& folder);

}  // namespace platform
