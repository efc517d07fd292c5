#include "tools/scenes/all/Components.h"

#include "app/setup/Components.h"
#include "app/standins/StandIns.h"
#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/scenes/gallery/Gallery.h"
#include "tools/tests/engineview/ScenarioView.h"
#include "tools/tests/game/LevelDesk.h"
#include "tools/tests/store/IAP_Demo.h"
#include "ui/character/Components.h"
#include "ui/map/Components.h"

namespace tools {

void knowAll(platform::Scenes& scenes) {
    framework::knowFramework(scenes);
    level::knowLevel(scenes);
    app::knowApp(scenes);
    app::knowStandIns(scenes);
    ui::knowCharacter(scenes);
    ui::knowMap(scenes);
    knowDesk(scenes);
    knowGallery(scenes);
    knowGameTest(scenes);
    scenes.know<IAP_Demo, ScenarioView>();
}

}  // namespace tools
