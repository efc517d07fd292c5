#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes Tilmo's components known to scene documents.
void knowCharacter(platform::Scenes& scenes);

}  // namespace ui
