#pragma once

#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"

namespace platform {

// The part of an object that a finger can hit: a rectangle around the object's origin.
class TouchBox : public Component {
public:
    Vec2 size{1, 1};

    bool contains(Vec2 worldPoint) const;

protected:
    void enabled() override;
    void disabled() override;
};
const Type& typeOf(const TouchBox*);

// What lies at a point of the world, the nearest first. Among equally near ones the latest comes first.
TouchBox* boxAt(const World& world, Vec2 point);
std::vector<TouchBox*> boxesAt(const World& world, Vec2 point);

}  // namespace platform
