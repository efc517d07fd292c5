#include "app/setup/AppScopes.h"

#include <utility>

namespace app {

AppScopes::AppScopes(AppContext& context, AppSettings settings, const AppSurroundings& surroundings)
    : _context(context),
      _surroundings(surroundings),
      inject(context, std::move(settings), *this,
             surroundings.notifications ? *surroundings.notifications : _desktopNotifications) {}

void AppScopes::initializeControllers() {
    inject.stateManager.initialize(inject.uiManager);
    inject.clientController.initialize();
    inject.timeLifeController.updateTimeline();
    inject.soundController.initialize();
    if (_surroundings.screens) _surroundings.screens->initialize(_context);
}

void AppScopes::initializeServices() {
    inject.localizationService.initialize();
    inject.localNotificationsService.setRetentionNotifications();
    inject.offlineService.initialize(inject.folder, inject.environment().offlineConfiguration);
}

bool AppScopes::areServicesReady() const { return true; }

void AppScopes::releaseServices() {
    inject.localizationService.release();
    inject.connectionService.stopCheckInternetConnection();
    inject.offlineService.release();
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

void AppScopes::socialRewardClaim(int) {}
void AppScopes::tutorialReceiveReward(int) {}
void AppScopes::tutorialCompletedRecord(const TutorialLevel&) {}
void AppScopes::pingServer(std::function<void(std::int64_t)>) {}
void AppScopes::sendTutorialComplete() {}

}  // namespace app
