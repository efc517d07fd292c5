#pragma once

#include "app/services/OutsideServices.h"

namespace platform {
class Scenes;
class World;
}  // namespace platform

namespace app {

// Makes the desktop's six stand-ins, once for a world. They are components of its root, so they outlive every scene.
// Nothing is charged and nothing leaves the machine: they write below "outside" in the data folder, and nowhere else.
// Throws a platform::DataError, which names file and field, when "outside/faults.json" is faulty.
OutsideServices makeStandIns(platform::World& world);

// Makes their sheets known to scene documents. `makeStandIns` does that for its world.
void registerStandInComponents(platform::Scenes& scenes);

}  // namespace app
