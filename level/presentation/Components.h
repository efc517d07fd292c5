#pragma once

#include "platform/scene/Scenes.h"

namespace level {

// Makes the actors and the assets of a level known to scene documents.
void knowLevel(platform::Scenes& scenes);

}  // namespace level
