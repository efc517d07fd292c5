#pragma once

#include <algorithm>

#include "platform/scene/Geometry.h"

namespace ui {

// Where the map is seen, in parts of the screen: all of an upright one, and a centred column of 3:4 of a wider one.
inline platform::Rect mapColumn(platform::Vec2 screen) {
    const float width = std::min(1.0f, 0.75f * screen.y / screen.x);
    return {(1 - width) / 2, 0, width, 1};
}

}  // namespace ui
