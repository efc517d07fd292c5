#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the components of the scene "Map" known to scene documents.
void registerMapComponents(platform::Scenes& scenes);

}  // namespace ui
