#include "ui/character/Components.h"

#include "ui/character/TilmoGameCharacterController.h"
#include "ui/character/TilmoMapCharacterController.h"

namespace ui {

void registerCharacterComponents(platform::Scenes& scenes) {
    scenes.registerComponents<SinewClick, TilmoGameCharacterController, TilmoMapCharacterController>();
}

}  // namespace ui
