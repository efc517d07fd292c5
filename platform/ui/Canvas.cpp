#include "platform/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "platform/ui/Interface.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Canvas, (), (sorts, sortingOrder, takesTouches))
BOOST_DESCRIBE_STRUCT(CanvasScaler, (), (reference, match))
const Type& typeOf(const Canvas*) { return record<Canvas>("Canvas"); }
const Type& typeOf(const CanvasScaler*) { return record<CanvasScaler>("CanvasScaler"); }

void Canvas::enabled() {
    if (auto* interface = world().root().get<Interface>()) interface->_canvases.push_back(this);
}

void Canvas::disabled() {
    if (auto* interface = world().root().get<Interface>()) std::erase(interface->_canvases, this);
}

const Surroundings& Canvas::surround(const Surroundings& outer) {
    _inner = outer;
    if (!_inner.depth || sorts) _inner.depth = object().worldPosition().z;
    if (sorts) _inner.order = sortingOrder;
    _inner.density = std::sqrt(std::abs((_inner.toPixels * object().place()).area()));
    return _inner;
}

void CanvasScaler::scale() {
    auto* element = object().get<Element>();
    const Camera* camera = world().get<Graphics>().cameraOf(object());
    if (!element || !camera) return;
    Vec2 pixels = world().screen * camera->viewport.size();
    float wide = pixels.x / reference.x, high = pixels.y / reference.y;
    float pixelsPerUnit = match ? std::pow(wide, 1 - *match) * std::pow(high, *match) : std::min(wide, high);
    element->setSize(pixels / pixelsPerUnit);
    object().setScale(pixelsPerUnit / camera->pixelsPerUnit());
    object().setWorldPosition(Vec3(camera->object().worldPosition().flat(), object().worldPosition().z));
}

}  // namespace platform
