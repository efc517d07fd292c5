#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace framework {

// The areas of the application's log.
enum class DebugGroup : std::int32_t {
    Application,
    IAP,
    Server,
    Social,
    LocalNotification,
    Cheats,
    LogError,
    Other,
    Adjust,
    Firebase,
};

// The application's log: one line for each call, under the name of its area. It never fails, and does
// nothing until the application's start has switched it on. A line never holds a key or a receipt.
class DebugUtils {
public:
    inline static bool logEnabled = false;
    inline static bool logToFileEnabled = false;
    inline static std::filesystem::path persistentDataPath;  // where the file "log_data.txt" lies

    // In bytes. At this size the log is rotated, and one old file is kept.
    static constexpr std::uintmax_t largestFile = 4 << 20;

    static void log(std::string_view log, DebugGroup logGroup);
    static void logFile(std::string_view log);
};

}  // namespace framework
