#include "platform/ui/Image.h"

#include <algorithm>

#include "platform/scene/Fields.h"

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
            Vec2 size = picture->size();
            const float wide = area.width / size.x, high = area.height / size.y;
            size *= shape == ImageShape::Whole ? std::min(wide, high) : std::max(wide, high);
            Vec2 corner = area.centre() - size / 2;
            return painter.picture(*picture, {corner.x, corner.y, size.x, size.y}, colour);
        }
    }
}

}  // namespace platform
