#include "game/cheats/Cheats.h"

#include "game/cheats/CheatsPanelMediator.h"

namespace game {

void registerCheatComponents(platform::Scenes& scenes) { scenes.registerComponents<CheatsPanel>(); }

void addCheats(const ui::UIContext& context) {
    if (!context.app.playerController.isCheatsAvailable()) return;
    platform::Object& overlay = *context.uiController.views.overlay;
    platform::Object& cheats = overlay.world().get<platform::Scenes>().create("dev/Cheats", overlay);
    CheatsPanel& panel = *cheats.find<CheatsPanel>(platform::Among::All);
    context.uiController.cheatsPanel = &panel;
    context.uiController.initializeMediator<CheatsPanelMediator>(context, panel);
}

}  // namespace game
