#pragma once

#include "platform/scene/Scenes.h"

namespace level {

// Makes the components of a level known to scene documents.
void registerLevelComponents(platform::Scenes& scenes);

}  // namespace level
