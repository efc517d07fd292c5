#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/models/AppTypes.h"
#include "app/services/AdjustTrackingClient.h"
#include "app/services/FirebaseAnalyticsClient.h"
#include "framework/text/DateTimeUtils.h"

namespace app {

struct Purchase;

enum class LoadingStepType : std::int32_t {
    None,
    LoadingStarted,
    LoadingProgress,
    LoadingFinished,
    ConnectionScreen,
    FirstTutorialStep,
};

// Tells the makers what is played: one operation for each thing that happens, sent at once. Before `initialize` and
// after `release` nothing is sent. The first five levels have a funnel of further events.
class AnalyticsService {
public:
    // The host runs the routine that waits for the start.
    AnalyticsService(platform::Component& host, AnalyticsSdk& analytics, AttributionSdk& attribution)
        : _host(host), _analytics(analytics), _attribution(attribution) {}
    ~AnalyticsService() { release(); }

    void initialize(BuildEnvironmentType environmentType, const ClientConfiguration& clientConfiguration,
                    const AdjustConfiguration& adjustConfiguration);
    void release();

    // Once, in a later frame, whether the service turned out to be usable or not.
    platform::Event<> initialized;

    void sendInitialStart();
    void sendLoadingState(LoadingStepType step);
    void sendNewPlayer(framework::LocalDateTime date);
    void sendRegister() {}  // has no event
    void sendGuestConnect() { send("guest_connect"); }
    void sendFacebookConnectSuccess() { send("facebook_connect"); }
    void sendFacebookConnectFail() { send("facebook_failed"); }
    void sendMapScreenShow() { send("map_screen"); }

    void sendTutorialBegin();
    void sendTutorialComplete() { send("tutorial_complete"); }
    void sendLevelTutorialStepStarted(int level, int step);
    void sendLevelTutorialStepCompleted(int level, int step);

    void sendLevelStarted(int level);
    void sendLevelInitialTurnCompleted(int level);
    void sendPowerupUsed(PowerUpType type, int levelId, int coins);
    void sendLevelCompleted(int level);
    void sendLevelFailed(int level) { sendOfLevel("level_failed", level); }
    void sendLevelAbandoned(int level) { sendOfLevel("level_abandoned", level); }

    void sendStorePopupShow() { send("store_popup"); }
    void sendStoreInteraction(const std::string& productId, const std::string& productName);
    void sendSpendVirtualCurrency(const Purchase& purchase);
    void sendEarnVirtualCurrency(const std::string& currencyName, int currencyValue);

    void sendVideoAdRequest() { send("video_ad_request"); }
    void sendVideoAdShow() { send("video_ad_show"); }
    void sendVideoAdCompleted() { send("video_ad_completed"); }
    void sendVideoAdClosed() { send("video_ad_closed"); }

    void sendGiftWasSent() { send("gift_sent"); }
    void sendGiftWasReceived() { send("gift_received"); }
    void sendInvitePopupShow() { send("invite_popup"); }
    void sendInviteWasSent() { send("invite_sent"); }

    void sendRateUsPopupShow() { send("rate_us_popup"); }
    void sendRateUsChoice(RateUsChoice choice);

private:
    void send(std::string_view name, const EventParameters& parameters = {});
    void sendOfLevel(std::string_view name, int level);
    void sendInFunnel(std::string_view pattern, int level, int step = 0);

    platform::Component& _host;
    AnalyticsSdk& _analytics;
    AttributionSdk& _attribution;
    std::optional<FirebaseAnalyticsClient> _firebaseClient;
    std::optional<AdjustTrackingClient> _adjustClient;
    platform::Handle<platform::Running> _waiting;
};

}  // namespace app
