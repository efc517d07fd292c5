#include "framework/core/DebugUtils.h"

#include <ctime>
#include <fstream>
#include <string>

#include "platform/scene/Log.h"

namespace framework {

namespace {

struct Area {
    std::string_view name;
    std::string_view colour;  // none: the console shows no name
};

constexpr Area areas[] = {
    {"Application", "#BA8BAF"},
    {"IAP", "#AB4642"},
    {"Server", "#F7CA88"},
    {"Social", "#9ecb77"},
    {"LocalNotification", "#86C1B9"},
    {"Cheats", "#7CAFC2"},
    {"LogError", "#539bef"},
    {"Other", "#539bef"},
    {"Adjust", ""},
    {"Firebase", "#868BAF"},
};

std::string coloured(const Area& area) {
    if (area.colour.empty()) return {};
    return "<color=" + std::string(area.colour) + "><b>" + std::string(area.name) + "</b></color>";
}

std::string now() {
    std::time_t time = std::time(nullptr);
    std::tm local{};
    localtime_r(&time, &local);
    char text[32];
    return {text, std::strftime(text, sizeof text, "[%Y-%m-%d %H:%M:%S] ", &local)};
}

}  // namespace

void DebugUtils::log(std::string_view log, DebugGroup logGroup) {
    if (!logEnabled || std::size_t(logGroup) >= std::size(areas)) return;
    const Area& area = areas[std::size_t(logGroup)];
    std::string time = now();
    platform::log(platform::LogLevel::Log, time + coloured(area) + ": " + std::string(log));
    if (logToFileEnabled) logFile(time + std::string(area.name) + ": " + std::string(log));
}

void DebugUtils::logFile(std::string_view log) {
    // Errors are passed over: a full disk is no reason to stop whoever logs.
    const std::filesystem::path file = persistentDataPath / "log_data.txt";
    std::error_code error;
    if (std::filesystem::file_size(file, error) >= largestFile)
        std::filesystem::rename(file, persistentDataPath / "log_data_old.txt", error);
    std::ofstream(file, std::ios::app) << log << '\n';
}

}  // namespace framework
