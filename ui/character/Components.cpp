#include "ui/character/Components.h"

#include "ui/character/TilmoGameCharacterController.h"
#include "ui/character/TilmoMapCharacterController.h"

namespace ui {

void knowCharacter(platform::Scenes& scenes) {
    scenes.know<SinewClick, TilmoGameCharacterController, TilmoMapCharacterController>();
}

}  // namespace ui
