#pragma once

#include "platform/scene/Scenes.h"

namespace ui {

// Lets documents use the views of the shop, of purchases and of offers.
void registerShopComponents(platform::Scenes& scenes);

}  // namespace ui
