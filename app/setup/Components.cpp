#include "app/setup/Components.h"

#include "app/setup/AppRoot.h"

namespace app {

void registerAppComponents(platform::Scenes& scenes) {
    scenes
        .registerComponents<AppRoot, AppContext, StateManager, State, SpriteProvider, ColorProvider, PrefabProvider>();
}

}  // namespace app
