#pragma once

#include <optional>
#include <string>

#include "app/models/AppSettings.h"
#include "platform/scene/Event.h"

namespace app {

struct AttributionConfig {
    std::string appToken;  // a secret
    AdjustEnvironment environment = AdjustEnvironment::Sandbox;
    AdjustLogLevel logLevel = AdjustLogLevel::Info;
    bool allowSuppressLogLevel = false;
    bool sendInBackground = false;
    bool launchDeferredDeeplink = false;
    bool eventBufferingEnabled = false;
};

// How the tracking of an event or of a session has ended.
struct TrackingResult {
    std::optional<std::string> message, timestamp, adid, eventToken, jsonResponse;
    bool willRetry = false;  // after a failure
};

// Where the install came from.
struct Attribution {
    std::optional<std::string> trackerName, trackerToken, network, campaign, adgroup, creative, clickLabel, adid;
};

struct TrackerSettings {
    std::string clickEndpoint;
    std::string impressionEndpoint;
    std::string token;
};

// Install attribution. Once started it tracks sessions by itself, and raises its events on the main thread.
class AttributionSdk {
public:
    virtual void launch(const AttributionConfig& config) = 0;
    virtual void setTracking(bool isEnabled) = 0;
    virtual void setOfflineMode(bool isOffline) = 0;
    virtual TrackerSettings trackerSettings() const = 0;

    platform::Event<const std::string&> logged;
    platform::Event<const TrackingResult&> eventSucceeded, eventFailed, sessionSucceeded, sessionFailed;
    platform::Event<const std::optional<std::string>&> deferredDeeplink;
    platform::Event<const Attribution&> attributionChanged;

protected:
    ~AttributionSdk() = default;
};

}  // namespace app
