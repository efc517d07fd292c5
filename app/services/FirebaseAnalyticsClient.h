#pragma once

#include <atomic>
#include <string>
#include <string_view>

#include "app/services/AnalyticsSdk.h"
#include "platform/scene/Component.h"
#include "platform/scene/Worker.h"

namespace app {

// Starts the analytics service and hands events to it, also while its start is under way and where it is unusable. The
// start's check runs on a thread of its own; all else belongs to the main thread.
class FirebaseAnalyticsClient : public platform::Tracked {
public:
    explicit FirebaseAnalyticsClient(AnalyticsSdk& sdk) : _sdk(sdk) {}

    void initialize(std::string appEnvironment, std::string appVersionCode);
    // Raises `initialized` once the check has ended, in the next frame at the earliest.
    platform::Routine waitForInitialization(const platform::World& world);
    platform::Event<bool> initialized;  // whether it is usable

    void logEvent(std::string_view name, const EventParameters& parameters = {});
    void sendSelectContent(const std::string& contentType, const std::string& itemId);

private:
    AnalyticsSdk& _sdk;
    bool _isInitializationError = false;
    std::atomic<bool> _isInitialized = false;  // set last: it publishes the other
    platform::Worker _worker;                  // last, so that its job has ended before the flags go
};

}  // namespace app
