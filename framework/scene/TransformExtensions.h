#pragma once

#include <cmath>

#include "platform/scene/Object.h"

// Changes along single axes; the others keep what they have: setPosition(gem, XY, {1, 2}).
namespace framework::TransformExtensions {

enum Axes { X = 1, Y = 2, Z = 4, XY = X | Y, XZ = X | Z, YZ = Y | Z, XYZ = X | Y | Z };

inline platform::Vec3 pick(Axes axes, platform::Vec3 changed, platform::Vec3 kept) {
    return {axes & X ? changed.x : kept.x, axes & Y ? changed.y : kept.y, axes & Z ? changed.z : kept.z};
}

// In the world, and in the parent.
inline void setPosition(platform::Object& object, Axes axes, platform::Vec3 position) {
    object.setWorldPosition(pick(axes, position, object.worldPosition()));
}
inline void translate(platform::Object& object, platform::Vec3 way) {
    object.setWorldPosition(object.worldPosition() + way);
}
inline void setLocalPosition(platform::Object& object, Axes axes, platform::Vec3 position) {
    object.setPosition(pick(axes, position, object.position()));
}

inline void setScale(platform::Object& object, Axes axes, platform::Vec3 scale) {
    object.setScale(pick(axes, scale, object.scale()));
}
inline void scaleBy(platform::Object& object, platform::Vec3 factors) {
    platform::Vec3 scale = object.scale();
    object.setScale({scale.x * factors.x, scale.y * factors.y, scale.z * factors.z});
}
inline void flip(platform::Object& object, Axes axes) { scaleBy(object, pick(axes, {-1, -1, -1}, {1, 1, 1})); }
inline void flipPostive(platform::Object& object) {
    platform::Vec3 scale = object.scale();
    object.setScale({std::abs(scale.x), std::abs(scale.y), scale.z});
}

inline void resetLocal(platform::Object& object) {
    object.setRotation(0);
    object.setPosition(platform::Vec3());
    object.setScale(1);
}
inline void reset(platform::Object& object) {
    object.setWorldRotation(0);
    object.setWorldPosition({});
    object.setScale(1);
}

}  // namespace framework::TransformExtensions
