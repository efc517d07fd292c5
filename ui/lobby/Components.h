#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the lobby and its settings known to scene documents.
void registerLobbyComponents(platform::Scenes& scenes);

}  // namespace ui
