/*
 * Runs the analytics check on a worker thread and brings its outcome back to the main thread
 * through two flags, which a routine polls once a frame before it raises the event. Events are
 * passed straight to the SDK and do not look at these flags.
 */
#include "app/services/FirebaseAnalyticsClient.h"

#include <utility>

#include "framework/core/DebugUtils.h"
#include "platform/scene/World.h"

namespace app {

void FirebaseAnalyticsClient::initialize(std::string appEnvironment, std::string appVersionCode) {
    // The job owns its strings, because the parameters are gone once this call has returned.
    _worker.run([this, environment = std::move(appEnvironment), version = std::move(appVersionCode)] {
        // Failure is assumed first, so a refused check and an exception both leave the error
        // standing.
        _isInitializationError = true;
        // The game's start waits for the flag, so it is set even after an exception.
        platform::guarded("the analytics check", [&] {
            if (!_sdk.checkAndFixDependencies()) return;
            _sdk.setUserProperty("app_environment", environment);
            _sdk.setUserProperty("app_version_code", version);
            _isInitializationError = false;
        });
        _isInitialized = true;
    });
}

platform::Routine FirebaseAnalyticsClient::waitForInitialization(const platform::World& world) {
    // Waiting for the job here lets the loop end after one frame, however fast the thread is.
    if (world.isRepeatable) _worker.wait();
    do co_await platform::frame();
    while (!_isInitialized);
    initialized.raise(!_isInitializationError);
}

void FirebaseAnalyticsClient::logEvent(std::string_view name, const EventParameters& parameters) {
    _sdk.logEvent(name, parameters);
    framework::DebugUtils::log(name, framework::DebugGroup::Firebase);
}

void FirebaseAnalyticsClient::sendSelectContent(const std::string& contentType, const std::string& itemId) {
    logEvent("select_content", {{contentType, itemId}});
}

}  // namespace app
