#include "platform/render/SpriteRenderer.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(SpriteRenderer, (Visible), (picture, colour, size, mirrored))
const Type& typeOf(const SpriteRenderer*) { return record<SpriteRenderer>("SpriteRenderer"); }

Rect SpriteRenderer::area() const {
    Vec2 whole = size == Vec2() && picture ? picture->size() / pictureUnits : size;
    return {-whole.x / 2, -whole.y / 2, whole.x, whole.y};
}

void SpriteRenderer::draw(Painter& painter) {
    if (!picture) return;
    Rect area = this->area();
    if (mirrored) area = {area.right(), area.y, -area.width, area.height};
    painter.picture(*picture, area, colour);
}

}  // namespace platform
