#pragma once

#include <span>

#include "platform/ui/Canvas.h"

// Very high screens: the interface gets a little smaller, so that its sides stay on the screen.
namespace framework::CanvasResizer {

// On a screen that is less than twice as high as wide both take back what they did.
void resize(platform::Vec2 screen, std::span<const platform::Handle<platform::CanvasScaler>> canvases);
void scale(platform::Vec2 screen, std::span<const platform::Handle<platform::Object>> objects);

}  // namespace framework::CanvasResizer
