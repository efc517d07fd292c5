#include "ui/parts/Placed.h"

#include <utility>

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Layout.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(Spot, (), (anchor, anchorMax, position, rotation, scale, size, columns))
BOOST_DESCRIBE_STRUCT(Placed, (), (high, wide))
static const platform::Type& typeOf(const Spot*) { return platform::record<Spot>("Spot"); }
const platform::Type& typeOf(const Placed*) { return platform::record<Placed>("Placed"); }

bool isWide(const platform::World& world) { return world.screen.x > world.screen.y; }

void Placed::update() {
    const Spot& spot = isWide(world()) ? wide : high;
    if (std::exchange(_taken, &spot) == &spot) return;
    if (auto* scaler = object().get<platform::CanvasScaler>()) {
        scaler->reference = spot.size.value_or(scaler->reference);
        return;
    }
    auto& element = *object().get<platform::Element>();
    element.anchorMin = spot.anchor;
    element.anchorMax = spot.anchorMax.value_or(spot.anchor);
    element.sizeDelta = spot.size.value_or(element.sizeDelta);
    object().setPosition(spot.position);
    object().setRotation(spot.rotation);
    object().setScale(spot.scale);
    if (auto* grid = object().get<platform::GridLayout>(); grid && spot.columns) grid->columns = spot.columns;
}

}  // namespace ui
