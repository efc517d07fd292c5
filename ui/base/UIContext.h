#pragma once

namespace app {
struct AppContextInject;
class AdService;
class AnalyticsService;
class CommandInvoker;
class CrashService;
class OfferImagesLoader;
class PurchaseService;
class SocialService;
}  // namespace app

namespace level {
class GameController;
}

namespace ui {

class UIController;

// What every mediator works with. All of it outlives the mediators.
struct UIContext {
    app::AppContextInject& app;  // models, signals and controllers
    app::CommandInvoker& commandInvoker;
    app::AdService& adService;
    app::AnalyticsService& analyticsService;
    app::CrashService& crashService;
    app::OfferImagesLoader& offerImagesLoader;
    app::PurchaseService& purchaseService;
    app::SocialService& socialService;
    level::GameController& gameController;
    UIController& uiController;
};

}  // namespace ui
