/*
 * Builds the application's core over a host object and takes it down again. The base comes first,
 * then the scene's components are found below the host, then the services and controllers are made
 * over them. Construction follows the order of the members in the struct, not the list written
 * here.
 */
#include "app/core/AppContextInject.h"

#include <boost/core/demangle.hpp>
#include <stdexcept>
#include <utility>

#include "framework/device/ScreenManager.h"
#include "framework/device/TapwiseInputManager.h"
#include "framework/pool/PoolManager.h"
#include "platform/device/Device.h"

namespace app {

namespace {

// A missing component stops the start here, with the host's path and the type's readable name in
// the message.
template <class C>
C& below(const platform::Component& host) {
    if (C* found = host.object().find<C>(platform::Among::All)) return *found;
    throw std::logic_error(host.object().path() + " has no " + boost::core::demangle(typeid(C).name()) + " below it");
}

}  // namespace

// Several members get *this while the ones after them don't exist yet, so their constructors may
// keep the reference but mustn't use a later member. Members passed as arguments, such as
// localizationService and timeLifeController, have to be declared before those that take them.
AppContextInject::AppContextInject(platform::Component& host, AppSettings settings, Uplink& uplink,
                                   Notifications& notifications)
    : AppModelScope(host.world(), host.world().get<platform::Scenes>().assets(),
                    host.world().get<platform::Device>().folder(), std::move(settings)),
      host(host),
      uplink(uplink),
      screenManager(below<framework::ScreenManager>(host)),
      inputManager(below<framework::TapwiseInputManager>(host)),
      poolManager(below<framework::PoolManager>(host)),
      uiManager(below<framework::UIManager>(host)),
      spriteProvider(below<SpriteProvider>(host)),
      colorProvider(below<ColorProvider>(host)),
      prefabProvider(below<PrefabProvider>(host)),
      stateManager(below<StateManager>(host)),
      connectionService(*this, host),
      localizationService(*this, world.get<platform::Localization>()),
      localNotificationsService(*this, localizationService, notifications),
      mapAdapter(*this, inputManager),
      clientController(*this),
      timeLifeController(*this, localNotificationsService),
      playerController(*this),
      staticController(*this, timeLifeController),
      sceneController(world.get<platform::Scenes>()),
      soundController(below<framework::SoundManager>(host)) {}

// The two routines would otherwise go on, on a host that outlives the core.
AppContextInject::~AppContextInject() {
    // Both members are still alive here, as members are destroyed only after this body.
    clientController.stopTimerOfLife();
    connectionService.stopCheckInternetConnection();
}

}  // namespace app
