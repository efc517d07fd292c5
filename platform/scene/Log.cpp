/*
 * Writes log lines to stderr and hands them to listeners, while counting exceptions and holding
 * back repeated ones. All state is in one stream behind one lock. An exception is counted first
 * and then dropped if its text is already noted; a line that goes on gets its tags converted for
 * the console, and a list of callers if it is serious. Advancing the frame forgets exceptions that
 * have stopped coming and reports how often they came.
 */
#include "platform/scene/Log.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <stdexcept>
#include <string>
#include <unistd.h>
#include <utility>
#include <vector>

#if __has_include(<execinfo.h>)
#include <boost/core/demangle.hpp>
#include <dlfcn.h>
#include <execinfo.h>
#endif

namespace platform {
namespace {

struct Listener {
    // Expires when the token given out by `listenToLog` is dropped.
    std::weak_ptr<const void> life;
    std::function<void(const LogLine&)> function;
};

struct Repeated {
    std::string text;
    std::int64_t frame;  // when it came last
    int times;
};

struct Stream {
    std::recursive_mutex lock;  // a listener may write a line itself
    std::vector<std::shared_ptr<Listener>> listeners;
    std::int64_t frame = 0;
    std::vector<Repeated> exceptions;  // that have not ceased
    ExceptionCount count;

    void countException(std::string_view text) {
        // Awaited exceptions are used up first. With two awaited and three raised, the third is
        // the one unexpected and its text is kept as the first.
        if (count.awaited > 0)
            --count.awaited;
        else if (++count.unexpected == 1)
            count.first = text;
    }

    // Notes an exception and tells whether it was there already.
    bool isOld(std::string_view exception) {
        // Until a frame is set nothing is noted, so each exception is written in full.
        if (frame == 0) return false;
        for (Repeated& one : exceptions)
            if (one.text == exception) {
                one.frame = frame;
                ++one.times;
                return true;
            }
        exceptions.push_back({std::string(exception), frame, 1});
        return false;
    }
};

Stream& stream() {
    // Made on first use, so that even code running before main can log.
    static Stream stream;
    return stream;
}

// The functions on the way here, the innermost first, without those of the log.
std::string callers() {
    std::string text;
#if __has_include(<execinfo.h>)
    void* places[24];
    int count = backtrace(places, 24);
    for (int i = 3; i < count; ++i) {
        Dl_info where{};
        // A place without a known symbol is left out.
        if (!dladdr(places[i], &where) || !where.dli_sname) continue;
        text += boost::core::demangle(where.dli_sname) + '\n';
    }
#endif
    return text;
}

// Puts a line's tags into the terminal's own codes, or leaves them out where nobody sees them.
std::string forConsole(std::string_view text, bool terminal) {
    std::string out;
    for (std::size_t i = 0; i < text.size();) {
        // A '<' that is never closed is ordinary text.
        std::size_t end = text[i] == '<' ? text.find('>', i) : std::string_view::npos;
        if (end == std::string_view::npos) {
            out += text[i++];
            continue;
        }
        std::string_view tag = text.substr(i + 1, end - i - 1);
        if (tag == "b") {
            if (terminal) out += "\033[1m";
        } else if (tag == "/b" || tag == "/color") {
            // This code resets everything, so the end of a colour also ends bold.
            if (terminal) out += "\033[0m";
        } else if (tag.starts_with("color=#") && tag.size() >= 13) {
            // The six digits follow the seven characters of "color=#"; anything after them is
            // ignored. ffcc00 becomes 255;204;0.
            unsigned rgb = unsigned(std::strtoul(std::string(tag.substr(7, 6)).c_str(), nullptr, 16));
            if (terminal)
                out += "\033[38;2;" + std::to_string(rgb >> 16) + ';' + std::to_string(rgb >> 8 & 255) + ';' +
                       std::to_string(rgb & 255) + 'm';
        } else if (!tag.starts_with("color=")) {
            // Other things in angle brackets are kept, such as the <int> in the name of a
            // template.
            out += text.substr(i, end - i + 1);
        }
        i = end + 1;
    }
    return out;
}

}  // namespace

void log(LogLevel level, std::string_view text) {
    std::lock_guard held(stream().lock);
    if (level == LogLevel::Exception) {
        // Comes before the check for repeats, so that those count too.
        stream().countException(text);
        if (stream().isOld(text)) return;
    }
    bool serious = level != LogLevel::Log && level != LogLevel::Warning;
    std::string stack = serious ? callers() : std::string();

    static const bool terminal = isatty(STDERR_FILENO);
    // Indexed by the level, so the order must match that of LogLevel.
    static constexpr const char* titles[] = {"error: ", "failed: ", "warning: ", "", "exception: "};
    std::string line = titles[int(level)] + forConsole(text, terminal) + '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);

    // A copy, since a listener may connect another one and so change the list during the loop. The
    // lock is held meanwhile, and lines from other threads wait.
    auto listeners = stream().listeners;
    for (const auto& listener : listeners) {
        if (listener->life.expired()) continue;
        try {
            listener->function({level, text, stack});
        } catch (const std::exception& error) {
            // Goes straight to stderr: through `log` it would reach the failing listener again.
            std::fprintf(stderr, "exception: who listens to the log: %s\n", error.what());
        }
    }
}

std::shared_ptr<const void> listenToLog(std::function<void(const LogLine&)> listener) {
    auto life = std::make_shared<char>();
    std::lock_guard held(stream().lock);
    auto& listeners = stream().listeners;
    // Listeners that are gone are skipped when a line comes, and removed only here.
    std::erase_if(listeners, [](const auto& other) { return other->life.expired(); });
    listeners.push_back(std::make_shared<Listener>(Listener{life, std::move(listener)}));
    // The caller holds the only owning pointer, so dropping it disconnects the listener.
    return life;
}

void logException(std::string_view where) {
    std::string text(where);
    try {
        // Throws the current exception again to learn its type. This must run inside a catch
        // block; without an exception in flight it ends the program.
        throw;
    } catch (const std::exception& error) {
        text += ": ";
        text += error.what();
    } catch (...) {
        text += ": an unknown error";
    }
    log(LogLevel::Exception, text);
}

void setLogFrame(std::int64_t frame) {
    std::lock_guard held(stream().lock);
    stream().frame = frame;
    // Reported only after the erasing, because a listener may log an exception and so change the
    // list.
    std::vector<Repeated> ceased;
    std::erase_if(stream().exceptions, [&](Repeated& one) {
        // One that came last in frame 100 is kept in frame 159 and dropped in 160. Frame 0 drops
        // them all.
        if (frame > 0 && one.frame > frame - 60) return false;  // what fails now and then has not ceased either
        // One that came a single time has been written in full already. The count includes that
        // first time.
        if (one.times > 1) ceased.push_back(std::move(one));
        return true;
    });
    for (const Repeated& one : ceased)
        log(LogLevel::Warning, one.text + " (came " + std::to_string(one.times) + " times)");
}

void expectExceptions(int count) {
    std::lock_guard held(stream().lock);
    stream().count.awaited += count;
}

ExceptionCount exceptionCount() {
    std::lock_guard held(stream().lock);
    return stream().count;
}

ExceptionCount resetExceptionCount() {
    std::lock_guard held(stream().lock);
    // Read and reset under one lock, so that no exception is lost in between.
    return std::exchange(stream().count, {});
}

}  // namespace platform
