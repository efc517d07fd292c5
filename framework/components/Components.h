#pragma once

#include "platform/scene/Scenes.h"

namespace framework {

// Makes the components of the framework known to scene documents.
void registerFrameworkComponents(platform::Scenes& scenes);

}  // namespace framework
