#pragma once

#include <vector>

#include "app/commands/CommandInvoker.h"
#include "app/commands/PurchaseService.h"
#include "app/network/NetworkService.h"
#include "app/services/AdService.h"
#include "app/services/AnalyticsService.h"
#include "app/services/CrashService.h"
#include "app/services/OfferImagesLoader.h"
#include "app/services/SocialService.h"
#include "app/setup/AppContext.h"

namespace app {

// All members of a context. They are made together, initialised and released in the orders given here, and destroyed
// together, so that none ever finds another gone. It is the core's way up, too. Private to the context.
class AppScopes final : Uplink {
public:
    AppScopes(AppContext& context, AppSettings settings, const AppSurroundings& surroundings);

    // Signals and models are ready once they are made.
    void initializeControllers();
    void initializeServices();
    bool areServicesReady() const { return _areServicesReady; }

    void releaseServices();
    void releaseControllers();

private:
    AppContext& _context;
    AppSurroundings _surroundings;
    DesktopNotifications _desktopNotifications;

public:
    AppContextInject inject;
    NetworkService networkService;
    CrashService crashService;
    SocialService socialService;
    AnalyticsService analyticsService;
    AdService adService;
    OfferImagesLoader offerImagesLoader;
    PurchaseService purchaseService;
    CommandInvoker commandInvoker;

private:
    void forwardAdEvents();

    void socialRewardClaim(int id) override;
    void tutorialReceiveReward(int id) override;
    void tutorialCompletedRecord(const TutorialLevel& tutorial) override;
    void pingServer(std::function<void(std::int64_t)> onComplete) override;
    void sendTutorialComplete() override;

    std::vector<platform::Connection> _connections;  // between the services
    bool _areServicesReady = false;
};

}  // namespace app
