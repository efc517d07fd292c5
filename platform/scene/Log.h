#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>

// The one stream of log lines. Any thread may write to it.
namespace platform {

enum class LogLevel { Error, Assert, Warning, Log, Exception };

struct LogLine {
    LogLevel level;
    std::string_view text;   // may hold <b> and <color=#rrggbb> tags, which the console shows or drops
    std::string_view stack;  // who called, for errors and exceptions; otherwise empty
};

void log(LogLevel level, std::string_view text);

// Hears every line until the returned life ends, on the thread that writes it.
[[nodiscard]] std::shared_ptr<const void> listenToLog(std::function<void(const LogLine&)> listener);

void logException(std::string_view where);  // inside a catch: writes what was caught

// Which frame it is, or 0 while there are none. An exception that comes frame after frame is told when it begins, and
// how often it came when it has ceased.
void setLogFrame(std::int64_t frame);

// Runs a callback whose errors must not stop the caller: an exception becomes a log line and false.
template <class F>
bool guarded(std::string_view where, F&& callback) {
    try {
        callback();
        return true;
    } catch (...) {
        logException(where);
        return false;
    }
}

}  // namespace platform
