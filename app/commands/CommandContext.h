#pragma once

namespace app {

struct AppContextInject;
class AdService;
class AnalyticsService;
class CommandInvoker;
class CrashService;
class NetworkService;
class OfferImagesLoader;
class PurchaseService;
class SocialService;

// What commands work with. The application's context owns all of it, and releases the invoker before any of it goes.
struct CommandContext {
    AppContextInject& app;
    CommandInvoker& invoker;
    NetworkService& network;
    AnalyticsService& analytics;
    SocialService& social;
    PurchaseService& purchases;
    AdService& ads;
    CrashService& crashes;
    OfferImagesLoader& offerImages;
};

}  // namespace app
