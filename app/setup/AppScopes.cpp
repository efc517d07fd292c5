#include "app/setup/AppScopes.h"

#include <utility>

#include "app/commands/CommandContext.h"

namespace app {

AppScopes::AppScopes(AppContext& context, AppSettings settings, const AppSurroundings& surroundings)
    : _context(context),
      _surroundings(surroundings),
      inject(context, std::move(settings), *this,
             surroundings.notifications ? *surroundings.notifications : _desktopNotifications),
      networkService(inject.world.get<platform::Network>(), inject.constantsData, inject.serverOnMaintenanceSignal),
      crashService(inject, inject.stateManager, surroundings.outside->crashes),
      socialService(inject, surroundings.outside->social),
      analyticsService(context, surroundings.outside->analytics, surroundings.outside->attribution),
      adService(inject, surroundings.outside->video),
      offerImagesLoader(context.object()),
      purchaseService(inject, commandInvoker, analyticsService, surroundings.outside->store),
      commandInvoker({inject, commandInvoker, networkService, analyticsService, socialService, purchaseService,
                      adService, crashService, offerImagesLoader}) {}

void AppScopes::initializeControllers() {
    inject.stateManager.initialize(inject.uiManager);
    inject.clientController.initialize();
    inject.timeLifeController.updateTimeline();
    inject.soundController.initialize();
    if (_surroundings.screens) _surroundings.screens->initialize(_context);
}

void AppScopes::initializeServices() {
    const BuildEnvironment& environment = inject.environment();
    networkService.initialize(environment.serverConfiguration, environment.clientConfiguration);
    crashService.initialize();
    inject.localizationService.initialize();
    inject.localNotificationsService.setRetentionNotifications();
    socialService.initialize();
    purchaseService.initialize(environment.iapConfiguration);
    inject.offlineService.initialize(inject.folder, environment.offlineConfiguration);
    _connections.push_back(analyticsService.initialized.connect([this] { _areServicesReady = true; }));
    analyticsService.initialize(environment.type, environment.clientConfiguration, environment.adjustConfiguration);
    adService.initialize(environment.tapdaqConfiguration);
    forwardAdEvents();
}

void AppScopes::forwardAdEvents() {
    _connections.push_back(adService.adRequested.connect([this] { analyticsService.sendVideoAdRequest(); }));
    _connections.push_back(adService.adDidDisplay.connect([this] { analyticsService.sendVideoAdShow(); }));
    _connections.push_back(adService.adClosed.connect([this] { analyticsService.sendVideoAdClosed(); }));
    _connections.push_back(adService.rewardVideoValidated.connect([this](bool isValid) {
        if (isValid) analyticsService.sendVideoAdCompleted();
    }));
}

void AppScopes::releaseServices() {
    commandInvoker.release();  // first: no command may find a service gone
    inject.localizationService.release();
    socialService.release();
    purchaseService.release();
    networkService.release();
    inject.connectionService.stopCheckInternetConnection();
    crashService.release();
    inject.offlineService.release();
    _connections.clear();
    adService.release();
    analyticsService.release();
}

void AppScopes::releaseControllers() {
    inject.stateManager.release();
    inject.mapAdapter.clear();
    inject.sceneController.release();
    inject.soundController.release();
    if (_surroundings.screens) _surroundings.screens->release();
    inject.clientController.release();
    inject.sqlGameService.release();  // last: a screen may store something as it goes
}

void AppScopes::socialRewardClaim(int id) { commandInvoker.socialRewardClaim(id); }
void AppScopes::tutorialReceiveReward(int id) { commandInvoker.tutorialReceiveReward(id); }
void AppScopes::tutorialCompletedRecord(const TutorialLevel& tutorial) {
    commandInvoker.tutorialCompletedRecord(tutorial);
}
void AppScopes::pingServer(std::function<void(std::int64_t)> onComplete) {
    commandInvoker.pingServer(std::move(onComplete));
}
void AppScopes::sendTutorialComplete() { analyticsService.sendTutorialComplete(); }

}  // namespace app
