#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the components of the scene "Map" known to scene documents.
void knowMap(platform::Scenes& scenes);

}  // namespace ui
