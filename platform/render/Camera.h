#pragma once

#include <optional>

#include "platform/data/Record.h"
#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Handle.h"

namespace platform {

// An orthographic camera. Shows a part of the world on the screen, as seen from the camera's object straight ahead. It
// sees what lies below its object's parent; another camera further down takes its own part out of that.
//
// Points on the screen are pixels from the lower left corner, like those of touches.
class Camera : public Component {
public:
    float size = 5;                    // half the height of what it shows, in units of the world
    Rect viewport{0, 0, 1, 1};         // where on the screen, in parts of it
    int order = 0;                     // a camera with a larger one draws over the others
    std::optional<Colour> background;  // fills the viewport

    Vec2 toScreen(Vec3 world) const { return toScreen()(world).flat(); }
    Vec3 toWorld(Vec2 screen, float z = 0) const { return Vec3(toScreen().inverse()(screen), z); }
    Vec3 viewportToWorld(Vec2 part, float z = 0) const;  // (0, 0) is the viewport's lower left corner
    Rect view() const;                                   // what it shows of the world
    float pixelsPerUnit() const;

    Affine toScreen() const;

protected:
    void enabled() override;
    void disabled() override;
};

const Type& typeOf(const Camera*);

}  // namespace platform
