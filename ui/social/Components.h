#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Makes the views of friends, gifts and rewards known to scene documents.
void registerSocialComponents(platform::Scenes& scenes);

}  // namespace ui
