#pragma once

#include <atomic>
#include <chrono>
#include <optional>
#include <string>

#include "app/services/AnalyticsSdk.h"
#include "app/services/AttributionSdk.h"
#include "app/services/CrashSdk.h"
#include "app/standins/Faults.h"
#include "app/standins/StandIn.h"

// The three stand-ins that a player never sees.
namespace app {

// Writes events and user properties to "analytics.jsonl".
class PracticeAnalytics final : public StandIn, public AnalyticsSdk {
public:
    PracticeAnalytics(platform::World& world, AnalyticsFault fault);

    bool checkAndFixDependencies() override { return _fault != AnalyticsFault::Unusable; }
    void setUserProperty(std::string_view name, std::string_view value) override;
    void logEvent(std::string_view name, const EventParameters& parameters) override;

private:
    void write(const std::string& fields);

    AnalyticsFault _fault;
    JsonLines _lines;
    std::atomic<std::chrono::system_clock::time_point> _now;  // the world's, for other threads
};

// Reports one session, if it is enabled and not offline.
class PracticeAttribution final : public StandIn, public AttributionSdk {
public:
    void launch(const AttributionConfig& config) override;
    void setTracking(bool isEnabled) override { _isTracking = isEnabled; }
    void setOfflineMode(bool isOffline) override { _isOffline = isOffline; }
    TrackerSettings trackerSettings() const override;

private:
    bool _isTracking = true;
    bool _isOffline = false;
};

// Writes reports to "crashes.jsonl", each with the details that were logged since the one before.
class PracticeCrashes final : public StandIn, public CrashSdk {
public:
    explicit PracticeCrashes(platform::World& world) : _lines(outsideFile(world, "crashes.jsonl")) {}

    void setUser(const std::optional<std::string>& identifier, const std::optional<std::string>& name) override;
    void log(std::string json) override;
    void recordCustomException(std::string_view name, std::string_view reason, std::string_view stackTrace) override;
    void throwNonFatal() override;
    void crash() override;

private:
    JsonLines _lines;
    std::optional<std::string> _userId, _userName;
    std::string _log;  // JSON objects with commas between them
};

}  // namespace app
