#include "app/standins/StandIn.h"

#include <fstream>
#include <utility>

#include "app/services/DateText.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/device/Device.h"
#include "platform/scene/World.h"

namespace app {
namespace {

// The answer is taken by value, so the coroutine keeps its own for the whole wait; a reference
// would dangle once later() has returned.
platform::Routine after(float seconds, std::function<void()> answer) {
    co_await platform::seconds(seconds);
    answer();
}

// In place of the one that was set aside before.
void setAside(const std::filesystem::path& file, const char* ending) {
    std::error_code ignored;
    std::filesystem::rename(file, file.string() + ending, ignored);
}

}  // namespace

void StandIn::later(std::function<void()> answer, float seconds) { start(after(seconds, std::move(answer))); }

std::filesystem::path outsideFile(const platform::World& world, std::string_view name) {
    return world.get<platform::Device>().folder() / "outside" / name;
}

// The reader fills the state directly, so it may be half filled when this returns false. The
// template in the header then gives a fresh State instead.
bool readState(const std::filesystem::path& file, const platform::Type& type, void* state) {
    std::error_code ignored;
    if (!std::filesystem::exists(file, ignored)) return false;
    try {
        std::string text = platform::readFile(file).value_or("");
        platform::JsonReader reader(text);
        reader.read(type, state);
        reader.end();
        return true;
    } catch (const platform::DataError&) {
        // Without the reader's reason, which may quote a token.
        platform::log(platform::LogLevel::Warning, file.string() + " can't be read, and is kept as .bad");
        setAside(file, ".bad");
        return false;
    }
}

std::string timeText(std::chrono::system_clock::time_point moment) {
    return dateText("{0:0000}-{1:00}-{2:00}T{3:HH:mm:ss}Z", moment);
}

JsonLines::JsonLines(std::filesystem::path file) : _file(std::move(file)) {
    std::error_code error;
    // For a missing file file_size() returns the largest possible number, which passes the first
    // test; only the error code tells it from a file that is really too large.
    if (std::filesystem::file_size(_file, error) > largest && !error) setAside(_file, ".old");
}

void JsonLines::append(const std::string& json) {
    // Held until the temporary stream below has written and closed, so lines from two threads
    // don't mix.
    std::lock_guard held(_lock);
    std::error_code ignored;
    std::filesystem::create_directories(_file.parent_path(), ignored);
    std::ofstream(_file, std::ios::app | std::ios::binary) << json + '\n';
}

}  // namespace app
