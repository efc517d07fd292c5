#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes Tilmo's components known to scene documents.
void registerCharacterComponents(platform::Scenes& scenes);

}  // namespace ui
