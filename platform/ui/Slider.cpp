#include "platform/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Slider, (Control), (value, least, most, isWhole, fill, handle, changed))
const Type& typeOf(const Slider*) { return record<Slider>("Slider"); }

void Slider::setValue(float next) {
    if (isWhole) next = std::round(next);
    next = std::clamp(next, least, std::max(least, most));
    if (next == value) return;
    value = next;
    changed.raise(value);
}

void Slider::show() {
    float part = most > least ? std::clamp((value - least) / (most - least), 0.0f, 1.0f) : 0;
    if (fill) fill->anchorMax.x = part;
    if (handle) handle->anchorMin.x = handle->anchorMax.x = part;
}

bool Slider::takesDrag(Vec2 way) const { return std::abs(way.x) > std::abs(way.y); }

void Slider::follow(Vec2 point) {
    Rect area = element().rect();
    setValue(mix(least, most, (point.x - area.x) / area.width));
}

}  // namespace platform
