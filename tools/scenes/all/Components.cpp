#include "tools/scenes/all/Components.h"

#include "app/standins/StandIns.h"
#include "game/cheats/Cheats.h"
#include "tools/desks/engineview/ScenarioView.h"
#include "tools/desks/level/LevelDesk.h"
#include "tools/desks/small/SmallTests.h"
#include "tools/desks/store/IAP_Demo.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/scenes/gallery/Gallery.h"
#include "ui/setup/GameScreens.h"

namespace tools {

void registerAllComponents(platform::Scenes& scenes) {
    ui::registerGameComponents(scenes);
    app::registerStandInComponents(scenes);
    game::registerCheatComponents(scenes);
    registerDeskComponents(scenes);
    registerGalleryComponents(scenes);
    registerGameTestComponents(scenes);
    registerSmallTestComponents(scenes);
    scenes.registerComponents<IAP_Demo, ScenarioView>();
}

}  // namespace tools
