#pragma once

#include "engine/config/LevelConfig.h"
#include "framework/pool/PoolManager.h"

namespace level {

// Adds the pools that a level needs, one for each kind of object, as large as the level can be expected to ask for.
// They are still to be preloaded.
void addObjectPools(framework::PoolManager& pools, platform::Scenes& scenes, const engine::LevelDescription& level);

}  // namespace level
