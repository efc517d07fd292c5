#include "framework/view/CanvasResizer.h"

#include <algorithm>
#include <cmath>

namespace framework::CanvasResizer {

static bool isHigh(platform::Vec2 screen) { return screen.y >= 2 * screen.x; }

void resize(platform::Vec2 screen, std::span<const platform::Handle<platform::CanvasScaler>> canvases) {
    constexpr float smallestWidth = 940;  // a popup, with its close button on the corner
    for (const auto& canvas : canvases) {
        canvas->match.reset();
        if (!isHigh(screen)) continue;
        const platform::Vec2 reference = canvas->reference;
        const float narrowing = std::log(screen.y / reference.y * reference.x / screen.x);
        canvas->match = std::min(0.55f, std::log(reference.x / smallestWidth) / narrowing);
    }
}

void scale(platform::Vec2 screen, std::span<const platform::Handle<platform::Object>> objects) {
    const float scale = isHigh(screen) ? 0.9f : 1;
    for (const auto& object : objects) object->setScale({scale, scale, 1});
}

}  // namespace framework::CanvasResizer
