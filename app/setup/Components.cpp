#include "app/setup/Components.h"

#include "app/setup/AppRoot.h"

namespace app {

void knowApp(platform::Scenes& scenes) {
    scenes.know<AppRoot, AppContext, StateManager, State, SpriteProvider, ColorProvider, PrefabProvider>();
}

}  // namespace app
