#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the views of a level known to scene documents.
void registerInGameComponents(platform::Scenes& scenes);

}  // namespace ui
