#pragma once

#include <memory>

#include "app/core/AppContextInject.h"
#include "app/services/OutsideServices.h"
#include "app/setup/Screens.h"

namespace level {
class GameController;
}

namespace app {

class AdService;
class AnalyticsService;
class AppScopes;
class CommandInvoker;
class CrashService;
class OfferImagesLoader;
class PurchaseService;
class SocialService;

// What the program hands in. All of it has to outlive the context.
struct AppSurroundings {
    Screens* screens = nullptr;                // absent: the application runs without any
    Notifications* notifications = nullptr;    // absent: the desktop's stand-in
    const OutsideServices* outside = nullptr;  // has to be there
};

// Makes everything that the application consists of, starts it in order and ends it. It also tells the back key and the
// pauses to their signals. A component at the top of the scene "App", beside its `AppRoot`.
class AppContext : public platform::Component {
public:
    AppContext();
    ~AppContext() override;

    platform::Event<> initialized;  // once, some frames after `initialize`: the services have reported

    void initialize(AppSettings appSettings, const AppSurroundings& surroundings);
    void startContext();  // opens the menu
    void release();
    bool isInitialized() const { return _isInitialized; }

    // From `initialize` until `release`.
    AppContextInject& inject() const;
    const AppSettings& appSettings() const { return inject().appModel.settings; }
    level::GameController& gameController() const;  // the one below this object
    CommandInvoker& commandInvoker() const;
    PurchaseService& purchaseService() const;
    AdService& adService() const;
    AnalyticsService& analyticsService() const;
    SocialService& socialService() const;
    CrashService& crashService() const;
    OfferImagesLoader& offerImagesLoader() const;

protected:
    void update() override;

private:
    AppScopes& scopes() const;
    platform::Routine awaitServices();

    std::unique_ptr<AppScopes> _scopes;
    platform::Connection _pauses;
    platform::Handle<platform::Running> _awaiting;
    bool _isInitialized = false;
};
const platform::Type& typeOf(const AppContext*);

}  // namespace app
