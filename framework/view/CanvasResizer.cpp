#include "framework/view/CanvasResizer.h"

namespace framework::CanvasResizer {

static bool isHigh(platform::Vec2 screen) { return screen.y >= 2 * screen.x; }

void resize(platform::Vec2 screen, std::span<const platform::Handle<platform::CanvasScaler>> canvases) {
    if (isHigh(screen))
        for (const auto& canvas : canvases) canvas->match = 0.55f;
}

void scale(platform::Vec2 screen, std::span<const platform::Handle<platform::Object>> objects) {
    if (isHigh(screen))
        for (const auto& object : objects) object->setScale({0.9f, 0.9f, 1});
}

}  // namespace framework::CanvasResizer
