#include "tools/scenes/all/Components.h"

#include "app/standins/StandIns.h"
#include "tools/cheats/Cheats.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/scenes/gallery/Gallery.h"
#include "tools/tests/engineview/ScenarioView.h"
#include "tools/tests/game/LevelDesk.h"
#include "tools/tests/small/SmallTests.h"
#include "tools/tests/store/IAP_Demo.h"
#include "ui/setup/GameScreens.h"

namespace tools {

void knowAll(platform::Scenes& scenes) {
    ui::knowGame(scenes);
    app::knowStandIns(scenes);
    knowCheats(scenes);
    knowDesk(scenes);
    knowGallery(scenes);
    knowGameTest(scenes);
    knowSmallTests(scenes);
    scenes.know<IAP_Demo, ScenarioView>();
}

}  // namespace tools
