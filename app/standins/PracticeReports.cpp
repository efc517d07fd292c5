/*
 * Analytics and crash reports are joined by hand into lines of JSON and appended to files, while
 * attribution raises a session result after launch and reads its settings from the assets. The
 * crash side gathers state between calls: the user stays until it is set again, and the logged
 * details wait in memory until a report takes them along.
 */
#include "app/standins/PracticeReports.h"

#include <cstdlib>
#include <utility>

#include "platform/scene/Scenes.h"

namespace app {

BOOST_DESCRIBE_STRUCT(TrackerSettings, (), (clickEndpoint, impressionEndpoint, token))
const platform::Type& typeOf(const TrackerSettings*) { return platform::record<TrackerSettings>("TrackerSettings"); }

namespace {

// The result has its quotes and escapes already, so it can be joined into a line as it is.
std::string jsonText(std::string_view text) { return platform::toJson(std::string(text)); }

}  // namespace

PracticeAnalytics::PracticeAnalytics(platform::World& world, AnalyticsFault fault)
    : _fault(fault), _lines(outsideFile(world, "analytics.jsonl")), _now(world.now()) {
    // The clock is copied here on the world's side, so that write() can stamp a line from another
    // thread without touching the world.
    world.input.connect(*this, [this, &world] { _now = world.now(); });
}

void PracticeAnalytics::setUserProperty(std::string_view name, std::string_view value) {
    write(R"("property":)" + jsonText(name) + R"(,"value":)" + jsonText(value));
}

void PracticeAnalytics::logEvent(std::string_view name, const EventParameters& parameters) {
    std::string fields;
    for (const EventParameter& parameter : parameters) {
        // The comma goes before all but the first: level 3 and mode "easy" give
        // "level":3,"mode":"easy".
        fields += (fields.empty() ? "" : ",") + jsonText(parameter.name) + ':';
        fields += std::visit([](const auto& value) { return platform::toJson(value); }, parameter.value);
    }
    write(R"("event":)" + jsonText(name) + R"(,"parameters":{)" + fields + "}");
}

void PracticeAnalytics::write(const std::string& fields) {
    _lines.append(R"({"time":)" + jsonText(timeText(_now)) + ',' + fields + "}");
}

void PracticeAttribution::launch(const AttributionConfig&) {
    // Both flags are read when the answer comes, not at the launch, so tracking that is switched
    // off right after launch() still prevents the session.
    later([this] {
        if (_isTracking && !_isOffline)
            sessionSucceeded.raise({.message = "A practice session", .timestamp = timeText(world().now())});
    });
}

TrackerSettings PracticeAttribution::trackerSettings() const {
    return world().get<platform::Scenes>().read<TrackerSettings>("outside/attribution");
}

void PracticeCrashes::setUser(const std::optional<std::string>& identifier, const std::optional<std::string>& name) {
    _userId = identifier;
    _userName = name;
}

// The text must be whole JSON already: it goes unescaped and unchecked into the array of the next
// report.
void PracticeCrashes::log(std::string json) { _log += (_log.empty() ? "" : ",") + json; }

void PracticeCrashes::recordCustomException(std::string_view name, std::string_view reason,
                                            std::string_view stackTrace) {
    // The exchange empties the log as it is written, so no detail appears in two reports.
    _lines.append(R"({"time":)" + jsonText(timeText(world().now())) + R"(,"name":)" + jsonText(name) + R"(,"reason":)" +
                  jsonText(reason) + R"(,"stack":)" + jsonText(stackTrace) + R"(,"userId":)" +
                  platform::toJson(_userId) + R"(,"userName":)" + platform::toJson(_userName) + R"(,"log":[)" +
                  std::exchange(_log, {}) + "]}");
}

void PracticeCrashes::throwNonFatal() {
    recordCustomException("Non-Fatal Test", "A test of the reports; the game goes on", "");
}

void PracticeCrashes::crash() {
    // The report has to come first, because abort() ends the process without running destructors.
    // The line's stream is closed by the time append() returns.
    recordCustomException("Crash Test", "A test of the reports; the game ends", "");
    std::abort();
}

}  // namespace app
