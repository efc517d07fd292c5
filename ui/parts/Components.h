#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the widgets and effect scripts that several screens share known to scene documents.
void registerPartComponents(platform::Scenes& scenes);

}  // namespace ui
