#include "app/services/CrashService.h"

#include <stdexcept>
#include <utility>

#include "app/core/StateManager.h"
#include "app/models/AppModelScope.h"
#include "app/services/CrashSdk.h"
#include "app/services/DateText.h"
#include "framework/core/SynchronizedQueue.h"
#include "framework/text/DateTimeUtils.h"
#include "platform/data/Json.h"
#include "platform/data/Utf8.h"
#include "platform/device/Device.h"

namespace app {

BOOST_DESCRIBE_STRUCT(LogDetails, (),
                      (LogType, LogText, LogInfo, LogTime, StaticVersion, ClientVersion, ServerVersion, UserCountryCode,
                       UserId, UserName, UserSocialId, CurrentState, PreviousState, StatesHistoryLength, LevelNumber,
                       DeviceName, DeviceModel, DeviceType, OperatingSystem, OperatingSystemVersion, MemorySizeMB,
                       GraphicsMemorySizeMB, ProcessorType, ProcessorCount, Fps, TotalAllocatedMemoryB))
const platform::Type& typeOf(const LogDetails*) { return platform::record<LogDetails>("LogDetails"); }

namespace {

constexpr const char* logTypeNames[] = {"Error", "Assert", "Warning", "Log", "Exception"};

struct LoggedException {
    std::string text;
    std::string stack;
};

// The whole characters at the beginning of a text that take no more than so many UTF-16 units.
std::string_view firstUnits(std::string_view text, std::size_t limit) {
    std::size_t end = 0;
    for (std::size_t at = 0, units = 0; at < text.size(); end = at) {
        units += platform::nextCharacter(text, at) > 0xFFFF ? 2 : 1;
        if (units > limit) break;
    }
    return text.substr(0, end);
}

std::optional<std::string> nameOfState(const State* state) {
    return state ? std::optional<std::string>(platform::nameOf(state->stateType)) : std::nullopt;
}

void addPlayer(LogDetails& details, const Player& player) {
    if (!player.countryCode.empty()) details.UserCountryCode = player.countryCode;
    details.UserId = std::to_string(player.userId);
    details.UserName = player.name;
    details.UserSocialId = player.socialId;
}

void addDevice(LogDetails& details, const platform::Device& device) {
    const platform::DeviceFacts& facts = device.facts();
    details.UserCountryCode = platform::nameOf(facts.language);
    details.DeviceName = details.DeviceModel = facts.model;
    details.DeviceType = facts.type;
    details.OperatingSystem = details.OperatingSystemVersion = facts.operatingSystem;
    details.MemorySizeMB = facts.memoryMb;
    details.GraphicsMemorySizeMB = facts.graphicsMemoryMb;
    details.ProcessorType = facts.processor;
    details.ProcessorCount = facts.processors;
    details.Fps = device.frameRate();
    details.TotalAllocatedMemoryB = platform::allocatedBytes();
}

}  // namespace

struct CrashService::Exceptions : framework::SynchronizedQueue<LoggedException> {};

void CrashService::initialize() {
    _exceptions = std::make_shared<Exceptions>();
    _listening = platform::listenToLog([exceptions = _exceptions](const platform::LogLine& line) {
        if (line.level == platform::LogLevel::Exception)
            exceptions->enqueue({std::string(line.text), std::string(line.stack)});
    });
    _frameEnd = _app.world.frameEnd.connect([this] { reportLoggedExceptions(); });
}

void CrashService::release() {
    _listening.reset();
    _frameEnd.end();
    if (_exceptions) reportLoggedExceptions();  // one of them may be why the game ends
    _exceptions.reset();
}

void CrashService::reportLoggedExceptions() {
    for (int waiting = _exceptions->count(); waiting > 0; --waiting) {
        LoggedException exception = *_exceptions->tryDequeue();
        reportException(exception.text, exception.stack);
    }
}

void CrashService::reportException(const std::string& logText, std::string_view stackTrace) {
    const std::string logInfo = "CrashService : App_LogMessageReceived";
    addToLog(logText, logInfo, platform::LogLevel::Exception);
    throwCustomException("Received Message Exception", logText + " (" + logInfo + ")",
                         firstUnits(stackTrace, maxStackTraceLength));
}

std::optional<LogDetails> CrashService::getLogDetails(std::string logText, std::string logInfo,
                                                      platform::LogLevel logType) const {
    if (!_exceptions) return std::nullopt;
    const State* previous = _states.previousState();
    auto now = framework::DateTimeUtils::toLocal(framework::DateTimeUtils::getCurrentDateTime(_app.world));
    LogDetails details{.LogType = logTypeNames[int(logType)],
                       .LogText = std::move(logText),
                       .LogInfo = std::move(logInfo),
                       .LogTime = dateText("{2:00}-{1:00}-{0:0000} {3:HH:mm:ss}", now),
                       .StaticVersion = _app.staticModel.getStaticVersion(),
                       .ClientVersion = _app.appModel.getClientFullVersion(),
                       .ServerVersion = _app.environment().serverConfiguration.apiVersion,
                       .CurrentState = nameOfState(_states.currentState()),
                       .PreviousState = nameOfState(previous ? previous->previousState() : nullptr),
                       .StatesHistoryLength = std::int32_t(_states.statesHistory().size()),
                       .LevelNumber = _app.inGameModel.levelNumber};
    addDevice(details, _app.world.get<platform::Device>());
    // Until he is loaded the model holds a blank, which has no local id.
    if (!_app.player().localId.empty()) addPlayer(details, _app.player());
    return details;
}

void CrashService::addToLog(std::string logText, std::string logInfo, platform::LogLevel logType) {
    if (auto details = getLogDetails(std::move(logText), std::move(logInfo), logType)) addToLog(*details);
}

void CrashService::addToLog(const LogDetails& details) {
    _sdk.setUser(details.UserId, details.UserName);
    _sdk.log(platform::toJson(details));
}

void CrashService::throwCustomException(std::string_view name, std::string_view description,
                                        std::string_view stackTrace) {
    _sdk.recordCustomException(name, description, stackTrace);
}

void CrashService::throwNonFatalException() { _sdk.throwNonFatal(); }

void CrashService::throwCrashException() { _sdk.crash(); }

void CrashService::throwStackOverflowException() { throw std::overflow_error("StackOverflowException, as a test"); }

void CrashService::throwNullReferenceException() { throw std::logic_error("NullReferenceException, as a test"); }

void CrashService::throwIndexOutOfRangeException() { throw std::out_of_range("IndexOutOfRangeException, as a test"); }

}  // namespace app
