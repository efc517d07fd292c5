#include "platform/render/TextMesh.h"

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(TextMesh, (Visible), (text, style, colour, width))
const Type& typeOf(const TextMesh*) { return record<TextMesh>("TextMesh"); }

void TextMesh::draw(Painter& painter) {
    _layout.set(painter.fonts(), text, style, width);
    Vec2 size = _layout.size();
    painter.text(_layout, {-size.x / 2, size.y / 2}, style, colour);
}

}  // namespace platform
