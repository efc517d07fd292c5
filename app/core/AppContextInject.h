#pragma once

#include "app/core/ClientController.h"
#include "app/core/ConnectionService.h"
#include "app/core/LocalNotificationsService.h"
#include "app/core/LocalizationService.h"
#include "app/core/MapAdapter.h"
#include "app/core/OfflineService.h"
#include "app/core/PlayerController.h"
#include "app/core/Providers.h"
#include "app/core/SceneController.h"
#include "app/core/SoundController.h"
#include "app/core/StateManager.h"
#include "app/core/StaticController.h"
#include "app/core/TimeLifeController.h"
#include "app/core/Uplink.h"
#include "app/models/AppModelScope.h"

namespace framework {
class PoolManager;
class ScreenManager;
}  // namespace framework

namespace app {

// The core of the application in one place: signals and models (its bases), the components of the scene "App", and
// the controllers and services over them. Commands, services and screens are handed this one struct:
//
//     app.playerModel.addCoins(50);
//     app.playerCoinsChangedSignal.connect(*this, [this](int coins) { ... });
//     app.soundController.playClickSfx();
//
// The context makes it, initialises and releases its members in their order, and then destroys it. Main thread only.
struct AppContextInject : AppModelScope {
    // The scene's components are looked for below the host's object, and the core's routines run on the host.
    // Throws when one of them is missing.
    AppContextInject(platform::Component& host, AppSettings settings, Uplink& uplink, Notifications& notifications);
    ~AppContextInject();

    platform::Component& host;
    Uplink& uplink;

    framework::ScreenManager& screenManager;
    framework::TapwiseInputManager& inputManager;
    framework::PoolManager& poolManager;
    framework::UIManager& uiManager;
    SpriteProvider& spriteProvider;
    ColorProvider& colorProvider;
    PrefabProvider& prefabProvider;
    StateManager& stateManager;

    ConnectionService connectionService;
    LocalizationService localizationService;
    LocalNotificationsService localNotificationsService;
    OfflineService offlineService;

    MapAdapter mapAdapter;
    ClientController clientController;
    TimeLifeController timeLifeController;
    PlayerController playerController;
    StaticController staticController;
    SceneController sceneController;
    SoundController soundController;
};

}  // namespace app
