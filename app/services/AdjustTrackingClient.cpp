/*
 * Starts the attribution SDK and writes what it reports to the log. Listeners are connected first,
 * then the SDK is launched, then tracking and offline mode are set. The log helpers turn optional
 * values into one line each and skip those that are absent. The two tracker addresses are put
 * together on demand from the SDK's current settings.
 */
#include "app/services/AdjustTrackingClient.h"

#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"

namespace app {
namespace {

// An absent value leaves no line, while an empty text still prints its name, so the log shows the
// difference.
void logValue(const char* name, const std::optional<std::string>& value) {
    if (value) adjustLog("{0}: {1}", name, *value);
}

void logAttribution(const Attribution& attribution) {
    adjustLog("Attribution changed!");
    logValue("Tracker name", attribution.trackerName);
    logValue("Tracker token", attribution.trackerToken);
    logValue("Network", attribution.network);
    logValue("Campaign", attribution.campaign);
    logValue("Adgroup", attribution.adgroup);
    logValue("Creative", attribution.creative);
    logValue("Click label", attribution.clickLabel);
    logValue("ADID", attribution.adid);
}

void logDeeplink(const std::optional<std::string>& address) {
    adjustLog("Deferred deeplink reported!");
    // Without an address the chosen text has no placeholder, so the empty replacement does not
    // appear.
    adjustLog(address ? "Deeplink URL: {0}" : "Deeplink URL is null!", address.value_or(""));
}

// Builds the handler for four events that differ in headline and in whether a retry matters. The
// lambda keeps a copy of the pointer, not of the text, so the headline must outlive the
// connection; the string literals passed in listen do.
auto resultLogger(const char* headline, bool isFailure) {
    return [=](const TrackingResult& result) {
        adjustLog(headline);
        logValue("Message", result.message);
        logValue("Timestamp", result.timestamp);
        logValue("Adid", result.adid);
        logValue("EventToken", result.eventToken);
        // Printed for failures alone, since a success has nothing to retry.
        if (isFailure) logValue("WillRetry", framework::flagText(result.willRetry));
        logValue("JsonResponse", result.jsonResponse);
    };
}

}  // namespace

// AnalyticsService builds a new client for each start, so listen runs once per object there.
void AdjustTrackingClient::initialize(const AdjustPlatformConfiguration& configuration) {
    // Comes before launch so that reports raised while the SDK starts are logged too.
    listen();
    _sdk.launch({.appToken = configuration.token,
                 .environment = configuration.environment,
                 .logLevel = configuration.logLevel,
                 .allowSuppressLogLevel = true,
                 .sendInBackground = configuration.inBackground,
                 .launchDeferredDeeplink = true,
                 .eventBufferingEnabled = configuration.bufferingEnabled});
    _sdk.setTracking(configuration.isEnabled);
    _sdk.setOfflineMode(configuration.isOffline);
}

std::string AdjustTrackingClient::getClickTrackerUrl() const {
    TrackerSettings tracker = _sdk.trackerSettings();
    // Token `abc` is appended as `/abc`, so the endpoint is expected without a slash at its end.
    // The impression address puts `/impression` in between.
    return tracker.clickEndpoint + "/" + tracker.token;
}

std::string AdjustTrackingClient::getImpressionTrackerUrl() const {
    TrackerSettings tracker = _sdk.trackerSettings();
    return tracker.impressionEndpoint + "/impression/" + tracker.token;
}

void AdjustTrackingClient::listen() {
    // The line is passed as an argument and not as the pattern, so braces in the SDK's own text
    // are not taken for placeholders.
    _sdk.logged.connect(*this, [](const std::string& line) { adjustLog("{0}", line); });
    _sdk.eventSucceeded.connect(*this, resultLogger("Event tracked successfully!", false));
    _sdk.eventFailed.connect(*this, resultLogger("Event tracking failed!", true));
    _sdk.sessionSucceeded.connect(*this, resultLogger("Session tracked successfully!", false));
    _sdk.sessionFailed.connect(*this, resultLogger("Session tracking failed!", true));
    _sdk.deferredDeeplink.connect(*this, logDeeplink);
    _sdk.attributionChanged.connect(*this, logAttribution);
}

}  // namespace app
