#include "ui/map/MapEnvironment.h"

#include "framework/device/ScreenManager.h"
#include "platform/scene/Fields.h"
#include "ui/map/MapColumn.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapPlayer.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(MapEnvironment, (), (mapComponent, background, character, leftSide, rightSide))
const Type& typeOf(const MapEnvironment*) { return record<MapEnvironment>("MapEnvironment"); }

void MapEnvironment::created() {
    object().add<framework::ScreenManager>().screenOrientationChanged.connect(*this, [this](auto) { fitColumn(); });
    setCharacter(character->picture);
    fitColumn();
}

void MapEnvironment::setCharacter(const Picture* picture) { showPhoto(*character, picture); }

void MapEnvironment::fitColumn() {
    const Rect column = mapColumn(world().screen);
    mapComponent->mapCamera->viewport = column;
    mapComponent->measureView();
    leftSide->anchorMax.x = column.x;
    rightSide->anchorMin.x = column.right();
    background->object().setActive(column.width < 1);
}

}  // namespace ui
