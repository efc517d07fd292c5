/*
 * Creates a folder with its parents and, only where something was created, limits the last one to
 * its owner.
 */
#include "platform/data/PrivateFolder.h"

#include <system_error>

namespace platform {

void makePrivateFolder(const std::filesystem::path& folder) {
    std::error_code error;
    if (create_directories(folder, error)) permissions(folder, std::filesystem::perms::owner_all, error);
    if (error) throw std::system_error(error, folder.string());
}

}  // namespace platform
