#pragma once

#include <cstdint>

#include "platform/ui/Element.h"

namespace platform {

enum class ImageShape : std::uint8_t {
    Simple,  // stretched over the element
    Whole,   // as large as it fits without being distorted
    Cover,   // as small as it can be while it covers the element, over which it juts out on two sides
    Sliced,  // nine-slice: its border keeps its size
    Filled,  // only `part` of it is seen
};

// A picture in an element: a packed one, or one that was downloaded and put among the `Pictures`.
class Image : public Element {
public:
    const Picture* picture = nullptr;  // none: one colour all over
    Colour colour;
    ImageShape shape = ImageShape::Simple;
    Fill fill = Fill::Rightwards;
    float part = 1;

    Image() { takesTouches = true; }

    void setNativeSize();  // takes the size of the picture

protected:
    void draw(Painter& painter) override;
};

const Type& typeOf(const ImageShape*);
const Type& typeOf(const Image*);

}  // namespace platform
