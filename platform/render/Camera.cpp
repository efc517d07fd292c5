#include "platform/render/Camera.h"

#include "platform/data/Record.h"
#include "platform/render/Graphics.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Camera, (), (size, viewport, order, background))
const Type& typeOf(const Camera*) { return record<Camera>("Camera"); }

void Camera::enabled() {
    if (auto* graphics = world().root().get<Graphics>()) graphics->_cameras.push_back(this);
}

void Camera::disabled() {
    if (auto* graphics = world().root().get<Graphics>()) std::erase(graphics->_cameras, this);
}

float Camera::pixelsPerUnit() const { return viewport.height * world().screen.y / (2 * size); }

Affine Camera::toScreen() const {
    Vec2 middle = viewport.centre() * world().screen;
    float scale = pixelsPerUnit();
    Vec3 at = object().worldPosition();
    return {{scale, 0}, {0, scale}, {middle.x - at.x * scale, middle.y - at.y * scale, -at.z}};
}

Vec3 Camera::viewportToWorld(Vec2 part, float z) const {
    return toWorld((Vec2{viewport.x, viewport.y} + part * viewport.size()) * world().screen, z);
}

Rect Camera::view() const {
    Vec2 half{size * viewport.width * world().screen.x / (viewport.height * world().screen.y), size};
    Vec2 at = object().worldPosition().flat();
    return {at.x - half.x, at.y - half.y, 2 * half.x, 2 * half.y};
}

}  // namespace platform
