#pragma once

#include "platform/render/Visible.h"

namespace platform {

// So many units of a picture's own size make one unit of the world.
constexpr float pictureUnits = 100;

// A picture in the field, around its object's origin.
class SpriteRenderer : public Visible {
public:
    const Picture* picture = nullptr;
    Colour colour;
    Vec2 size;              // in units of the world; 0: as large as the picture itself
    bool mirrored = false;  // left and right changed

    Rect area() const;

    void draw(Painter& painter) override;
};
const Type& typeOf(const SpriteRenderer*);

}  // namespace platform
