#include "framework/view/CanvasResizer.h"

namespace framework::CanvasResizer {

static bool isHigh(platform::Vec2 screen) { return screen.y >= 2 * screen.x; }

void resize(platform::Vec2 screen, std::span<const platform::Handle<platform::CanvasScaler>> canvases) {
    for (const auto& canvas : canvases) canvas->match = isHigh(screen) ? std::optional(0.55f) : std::nullopt;
}

void scale(platform::Vec2 screen, std::span<const platform::Handle<platform::Object>> objects) {
    const float scale = isHigh(screen) ? 0.9f : 1;
    for (const auto& object : objects) object->setScale({scale, scale, 1});
}

}  // namespace framework::CanvasResizer
