#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the views of a level known to scene documents.
void knowInGame(platform::Scenes& scenes);

}  // namespace ui
