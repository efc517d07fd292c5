#include "platform/ui/Image.h"

#include <algorithm>

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_ENUM(ImageShape, Simple, Whole, Cover, Sliced, Filled)
BOOST_DESCRIBE_STRUCT(Image, (Element), (picture, colour, shape, fill, part))
const Type& typeOf(const ImageShape*) { return enumeration<ImageShape>("ImageShape"); }
const Type& typeOf(const Image*) { return record<Image>("Image"); }

void Image::setNativeSize() {
    if (picture) setSize(picture->size());
}

void Image::draw(Painter& painter) {
    Rect area = rect();
    if (!picture) return painter.rectangle(area, colour);
    switch (shape) {
        case ImageShape::Simple: return painter.picture(*picture, area, colour);
        case ImageShape::Sliced: return painter.sliced(*picture, area, colour);
        case ImageShape::Filled: return painter.filled(*picture, area, fill, part, colour);
        case ImageShape::Whole:
        case ImageShape::Cover: {
            const float wide = area.width / picture->size().x, high = area.height / picture->size().y;
            const bool covers = shape == ImageShape::Cover;
            const Picture& seen =
                covers && wide < high ? world().get<Graphics>().pictures().middleOf(*picture, wide / high) : *picture;
            const Vec2 size = seen.size() * (covers ? std::max(wide, high) : std::min(wide, high));
            const Vec2 corner = area.centre() - size / 2;
            return painter.picture(seen, {corner.x, corner.y, size.x, size.y}, colour);
        }
    }
}

}  // namespace platform
