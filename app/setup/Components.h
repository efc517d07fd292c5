#pragma once

#include "platform/scene/Scenes.h"

namespace app {

// Makes the components of the application known to scene documents.
void registerAppComponents(platform::Scenes& scenes);

}  // namespace app
