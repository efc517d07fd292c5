#include "app/setup/AppContext.h"

#include <stdexcept>
#include <string>
#include <utility>

#include "app/setup/AppScopes.h"
#include "framework/core/DebugUtils.h"
#include "level/setup/GameController.h"
#include "platform/device/Device.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"

namespace app {

using framework::DebugUtils;

namespace {

void log(std::string_view line) { DebugUtils::log(line, framework::DebugGroup::Application); }

void switchLog(const AppSettings& settings, bool isOn) {
    if (settings.buildEnvironment.testingConfiguration.isLogEnabled)
        DebugUtils::logEnabled = DebugUtils::logToFileEnabled = isOn;
}

}  // namespace

AppContext::AppContext() = default;
AppContext::~AppContext() = default;

void AppContext::initialize(AppSettings appSettings, const AppSurroundings& surroundings) {
    if (_scopes) throw std::logic_error("the context is initialised already");
    if (!surroundings.outside) throw std::logic_error("the context needs the outside services");
    DebugUtils::persistentDataPath = world().get<platform::Device>().folder();
    switchLog(appSettings, true);
    log("Context with environment = " + std::string(platform::nameOf(appSettings.buildEnvironment.type)) +
        ", version = " + appSettings.getClientFullVersion());

    _scopes = std::make_unique<AppScopes>(*this, std::move(appSettings), surroundings);
    _pauses = world().paused.connect([this](bool isPause) { inject().applicationPausedSignal.dispatch(isPause); });
    log("AppSignalScope_Initialized");
    log("AppModelScope_Initialized");
    _scopes->initializeControllers();
    log("AppCommandsScope_Initialized");
    _scopes->initializeServices();
    _awaiting = start(awaitServices());
}

platform::Routine AppContext::awaitServices() {
    do co_await platform::frame();
    while (!_scopes->areServicesReady());
    log("AppServiceScope_Initialized");

    _isInitialized = true;
    log("Initialized");
    initialized.raise();
}

void AppContext::startContext() {
    log("StartContext");
    inject().stateManager.activate(StateType::Menu);
}

void AppContext::update() {
    if (_scopes && world().get<platform::Input>().isPressed(platform::Key::Escape))
        inject().backButtonPressedSignal.dispatch();
}

void AppContext::release() {
    if (!_scopes) return;
    if (_awaiting) _awaiting->stop();
    _pauses.end();
    _isInitialized = false;
    platform::guarded("the release of the services", [&] { _scopes->releaseServices(); });
    platform::guarded("the release of the controllers", [&] { _scopes->releaseControllers(); });
    switchLog(appSettings(), false);
    _scopes.reset();
}

AppContextInject& AppContext::inject() const { return scopes().inject; }

level::GameController& AppContext::gameController() const {
    if (auto* found = object().find<level::GameController>(platform::Among::All)) return *found;
    throw std::logic_error(object().path() + " has no GameController below it");
}

CommandInvoker& AppContext::commandInvoker() const { return scopes().commandInvoker; }
PurchaseService& AppContext::purchaseService() const { return scopes().purchaseService; }
AdService& AppContext::adService() const { return scopes().adService; }
AnalyticsService& AppContext::analyticsService() const { return scopes().analyticsService; }
SocialService& AppContext::socialService() const { return scopes().socialService; }
CrashService& AppContext::crashService() const { return scopes().crashService; }
OfferImagesLoader& AppContext::offerImagesLoader() const { return scopes().offerImagesLoader; }

AppScopes& AppContext::scopes() const {
    if (!_scopes) throw std::logic_error("the context is not initialised, or is released");
    return *_scopes;
}

BOOST_DESCRIBE_STRUCT(AppContext, (), ())
const platform::Type& typeOf(const AppContext*) { return platform::record<AppContext>("AppContext"); }

}  // namespace app
