#include "tools/tests/game/Placed.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Layout.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(Spot, (), (anchor, position, scale, columns))
BOOST_DESCRIBE_STRUCT(Placed, (), (high, wide))
static const platform::Type& typeOf(const Spot*) { return platform::record<Spot>("Spot"); }
const platform::Type& typeOf(const Placed*) { return platform::record<Placed>("Placed"); }

bool isWide(const platform::World& world) { return world.screen.x > world.screen.y; }

void Placed::update() {
    if (_shown == isWide(world())) return;
    _shown = isWide(world());
    const Spot& spot = _shown ? wide : high;
    auto& element = *object().get<platform::Element>();
    element.anchorMin = element.anchorMax = spot.anchor;
    object().setPosition(spot.position);
    object().setScale(spot.scale);
    if (auto* grid = object().get<platform::GridLayout>(); grid && spot.columns) grid->columns = spot.columns;
}

}  // namespace tools
