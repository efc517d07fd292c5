#pragma once

#include "platform/scene/Scenes.h"
#include "ui/base/UIContext.h"

namespace game {

// Makes the cheats panel known to scene documents.
void registerCheatComponents(platform::Scenes& scenes);

// Lays the panel, still hidden, over the game's views and gives it its mediator. Nothing where cheats aren't available.
void addCheats(const ui::UIContext& context);

}  // namespace game
