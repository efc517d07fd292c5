/*
 * Hit-tests points of the world against rectangles. A box joins the list in the world's Input when
 * it is enabled and leaves it when disabled, so both searches see the enabled boxes, in the order
 * in which they joined. A smaller z counts as nearer.
 */
#include "platform/input/TouchBox.h"

#include <algorithm>
#include <cmath>

#include "platform/data/Record.h"
#include "platform/input/Input.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(TouchBox, (), (size))
const Type& typeOf(const TouchBox*) { return record<TouchBox>("TouchBox"); }

namespace {

float depth(const TouchBox* box) { return box->object().worldPosition().z; }

}  // namespace

bool TouchBox::contains(Vec2 worldPoint) const {
    // Measured in the object's own space, edges included: a width of 1 reaches from -0.5 to 0.5.
    Vec3 point = object().toLocal(Vec3(worldPoint));
    return std::abs(point.x) <= size.x / 2 && std::abs(point.y) <= size.y / 2;
}

void TouchBox::enabled() { world().get<Input>()._boxes.push_back(this); }

void TouchBox::disabled() { std::erase(world().get<Input>()._boxes, this); }

TouchBox* boxAt(const World& world, Vec2 point) {
    TouchBox* nearest = nullptr;
    for (TouchBox* box : world.get<Input>()._boxes)
        if (box->contains(point) && (!nearest || depth(box) <= depth(nearest))) nearest = box;
    return nearest;
}

std::vector<TouchBox*> boxesAt(const World& world, Vec2 point) {
    std::vector<TouchBox*> found;
    const auto& boxes = world.get<Input>()._boxes;
    // Copied back to front, so that the stable sort leaves the latest first among equal depths.
    // The first entry is then the box that boxAt finds.
    std::copy_if(boxes.rbegin(), boxes.rend(), std::back_inserter(found),
                 [&](const TouchBox* box) { return box->contains(point); });
    std::stable_sort(found.begin(), found.end(),
                     [](const TouchBox* a, const TouchBox* b) { return depth(a) < depth(b); });
    return found;
}

}  // namespace platform
