#include "ui/map/MapInit.h"

#include <algorithm>
#include <set>

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapNode.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(MapInit, (), (mapComponent, inputManager))
const Type& typeOf(const MapInit*) { return record<MapInit>("MapInit"); }

void MapInit::created() {
    mapComponent->initialize(*inputManager);

    std::set<const Picture*> pictures;
    for (const Image* image : mapComponent->map->findAll<Image>(Among::All)) pictures.insert(image->picture);
    for (const auto& node : mapComponent->levelNodes) {
        pictures.insert(node->nodesTextures.begin(), node->nodesTextures.end());
        pictures.insert(node->pathTextures.begin(), node->pathTextures.end());
    }
    pictures.erase(nullptr);
    _ahead.assign(pictures.begin(), pictures.end());
    // Not by where they lie in memory: their order decides their places on the sheets, and with these the last pixel.
    std::ranges::sort(_ahead, {}, &Picture::name);
}

// In every frame, because the sheets may be emptied at any time and a window may grow. What is there costs a look-up.
void MapInit::lateUpdate() {
    Pictures& pictures = world().get<Graphics>().pictures();
    const float density = mapComponent->mapCamera->pixelsPerUnit() / pictureUnits;
    for (const Picture* picture : _ahead) pictures.patch(*picture, density);
    for (const auto sight : {Pictures::Sight::Soon, Pictures::Sight::SomeDay})
        for (int location = 0; location < int(mapComponent->backs.size()); ++location)
            if (mapComponent->isNear(location) == (sight == Pictures::Sight::Soon))
                pictures.drawAhead(*mapComponent->backs[std::size_t(location)], density, sight);
}

void MapInit::destroyed() {
    if (auto* graphics = world().root().get<Graphics>()) graphics->releaseUnused();
}

}  // namespace ui
