#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace framework::FileUtils {

// What stands behind the last "/", of an address too. Absent for an empty path.
inline std::optional<std::string> getFileNameFromPath(std::string_view path) {
    if (path.empty()) return std::nullopt;
    return std::string(path.substr(path.rfind('/') + 1));
}

}  // namespace framework::FileUtils
