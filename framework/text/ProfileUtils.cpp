#include "framework/text/ProfileUtils.h"

#include <chrono>
#include <map>
#include <string>

#include "framework/text/Format.h"
#include "platform/scene/Log.h"

namespace framework::ProfileUtils {

using Clock = std::chrono::steady_clock;

static std::map<std::string, Clock::time_point, std::less<>> started;

void startProfile(std::string_view key) { started[std::string(key)] = Clock::now(); }

void stopProfile(std::string_view key) {
    auto found = started.find(key);
    if (found == started.end()) return;
    std::chrono::duration<double, std::milli> elapsed = Clock::now() - found->second;
    auto whole = std::int64_t(elapsed.count());
    platform::log(platform::LogLevel::Log,
                  "PROFILE - #" + found->first + " " + std::to_string(elapsed.count()) + " | " +
                      format("{0:00}:{1:00}:{2:00}.{3:00}",
                             {whole / 3'600'000, whole / 60'000 % 60, whole / 1000 % 60, whole % 1000}));
    started.erase(found);
}

}  // namespace framework::ProfileUtils
