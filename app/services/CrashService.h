#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Record.h"
#include "platform/scene/Event.h"
#include "platform/scene/Log.h"

namespace app {

struct AppModelScope;
class CrashSdk;
class StateManager;

// The state of the game at the moment of a report. Sent under these names.
struct LogDetails {
    std::string LogType;
    std::string LogText;
    std::string LogInfo;
    std::string LogTime;
    std::string StaticVersion;
    std::string ClientVersion;
    std::string ServerVersion;
    std::string UserCountryCode;  // the system's language where the player has none
    std::optional<std::string> UserId;
    std::optional<std::string> UserName;
    std::optional<std::string> UserSocialId;
    std::optional<std::string> CurrentState;
    std::optional<std::string> PreviousState;
    std::int32_t StatesHistoryLength = 0;
    std::int32_t LevelNumber = 0;
    std::string DeviceName;
    std::string DeviceModel;
    std::string DeviceType;
    std::string OperatingSystem;
    std::string OperatingSystemVersion;
    std::int32_t MemorySizeMB = 0;
    std::int32_t GraphicsMemorySizeMB = 0;
    std::string ProcessorType;
    std::int32_t ProcessorCount = 0;
    std::int32_t Fps = 0;
    std::int64_t TotalAllocatedMemoryB = 0;
};
const platform::Type& typeOf(const LogDetails*);

// Reports every exception that reaches the log. Any thread may write one; it is reported on the main thread, at the
// end of the frame, since the details read the models.
class CrashService {
public:
    static constexpr std::size_t maxStackTraceLength = 2000;  // in UTF-16 units

    CrashService(AppModelScope& app, const StateManager& states, CrashSdk& sdk)
        : _app(app), _states(states), _sdk(sdk) {}

    void initialize();
    void release();

    // Absent before `initialize` and after `release`.
    std::optional<LogDetails> getLogDetails(std::string logText, std::string logInfo, platform::LogLevel logType) const;
    // These go with the next report.
    void addToLog(std::string logText, std::string logInfo, platform::LogLevel logType);
    void addToLog(const LogDetails& details);

    // What is done with each exception of the log.
    void reportException(const std::string& logText, std::string_view stackTrace);
    // Makes a report, and throws nothing.
    void throwCustomException(std::string_view name, std::string_view description, std::string_view stackTrace);

    // The makers' tests. The second ends the program; the last three throw ordinary exceptions that name their kind.
    void throwNonFatalException();
    void throwCrashException();
    void throwStackOverflowException();
    void throwNullReferenceException();
    void throwIndexOutOfRangeException();

private:
    struct Exceptions;

    void reportLoggedExceptions();

    AppModelScope& _app;
    const StateManager& _states;
    CrashSdk& _sdk;
    std::shared_ptr<Exceptions> _exceptions;  // shared with the log's listener, which another thread may be inside
    std::shared_ptr<const void> _listening;
    platform::Connection _frameEnd;
};

}  // namespace app
