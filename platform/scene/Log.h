#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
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

// The listener gets every line, on the thread that writes it, for as long as the returned token is kept.
[[nodiscard]] std::shared_ptr<const void> listenToLog(std::function<void(const LogLine&)> listener);

void logException(std::string_view where);  // inside a catch: writes what was caught

// Which frame it is, or 0 while there are none. An exception that repeats in every frame is logged once when it begins,
// and with its count when it has ceased.
void setLogFrame(std::int64_t frame);

// The log counts its exceptions, repeats included, so that none passes unnoticed: an unexpected one fails the test in
// which it happens and makes a headless run end with 1. So does an expected one that never comes.
struct ExceptionCount {
    std::int64_t unexpected = 0;
    std::string first;  // the text of the first unexpected one
    int awaited = 0;    // expected, and not come yet
};
void expectExceptions(int count = 1);  // so many more have to come
ExceptionCount exceptionCount();
ExceptionCount resetExceptionCount();  // returns what it was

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
