#pragma once

#include "platform/scene/Scenes.h"

namespace framework {

// Makes the components of the framework known to scene documents.
void knowFramework(platform::Scenes& scenes);

}  // namespace framework
