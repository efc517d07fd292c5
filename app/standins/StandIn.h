#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>

#include "platform/data/Record.h"
#include "platform/scene/Component.h"

// What the stand-ins have in common: answers that take their time, and files below "outside" in the data folder.
namespace app {

class StandIn : public platform::Component {
protected:
    // In the next frame at the earliest.
    void later(std::function<void()> answer, float seconds = 0);
};

std::filesystem::path outsideFile(const platform::World& world, std::string_view name);

// False where there is no such file, and where it can't be read: that one is logged and kept as ".bad".
bool readState(const std::filesystem::path& file, const platform::Type& type, void* state);

template <class State>
State readState(const std::filesystem::path& file) {
    State state;
    return readState(file, platform::type<State>(), &state) ? state : State();
}

// "2026-05-01T08:30:00Z"
std::string timeText(std::chrono::system_clock::time_point moment);

// A file of one JSON object for each line, to which any thread may append. A line that the disk refuses is lost
// without a word.
class JsonLines {
public:
    static constexpr std::uintmax_t largest = 1'000'000;  // a larger one becomes ".old" at the start

    explicit JsonLines(std::filesystem::path file);
    void append(const std::string& json);

private:
    std::filesystem::path _file;
    std::mutex _lock;
};

}  // namespace app
