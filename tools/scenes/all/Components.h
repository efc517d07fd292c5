#pragma once

#include "platform/scene/Scenes.h"

namespace tools {

// Every component that any document under assets/scenes may use, for the programs that open any document.
void registerAllComponents(platform::Scenes& scenes);

}  // namespace tools
