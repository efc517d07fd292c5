#include "ui/map/Components.h"

#include "ui/map/MapComponent.h"
#include "ui/map/MapController.h"
#include "ui/map/MapEnvironment.h"
#include "ui/map/MapInit.h"
#include "ui/map/MapLocker.h"
#include "ui/map/MapNode.h"
#include "ui/map/MapPlayer.h"
#include "ui/map/Props.h"

namespace ui {

void registerMapComponents(platform::Scenes& scenes) {
    scenes.registerComponents<MapController, MapComponent, MapEnvironment, MapInit, MapLocker, MapNode, MapPlayer,
                              CloudsMoving, FreeClouds, StarShine>();
}

}  // namespace ui
