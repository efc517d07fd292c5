#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the views of the shell, and those that it stands on, known to scene documents.
void registerShellComponents(platform::Scenes& scenes);

}  // namespace ui
