#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "platform/data/Record.h"
#include "platform/render/DrawList.h"
#include "platform/scene/Geometry.h"

namespace platform {

// How a material takes part in masking, which works like a stencil but clips polygons on the processor.
enum class Mask : std::uint8_t {
    None,
    Shape,    // is not seen itself, but shows or hides what comes after it
    Inside,   // is drawn only where shapes of the same reference lie
    Outside,  // is drawn everywhere else
};

// How things are drawn, as settings instead of shader code. Those that others change while the game runs
// have names.
struct Material {
    Blend blend = Blend::Normal;
    Colour colour;                 // "_Color"
    float opacity = 1;             // "_Alpha"
    Colour mainColour;             // "_MainColor"
    Colour rimColour{1, 1, 1, 0};  // "_RimColor": the light on a picture's edge
    Colour underlay{0, 0, 0, 0};   // "_UnderlayColor": that of texts, unless it is clear

    Mask mask = Mask::None;
    float reference = 0;  // "_Ref"

    // "_Mask": a slanting band of light across a picture, which travels with the offset. With x and y from 0 to 1 over
    // the picture, its middle lies where offset.x + scale.x * x = offset.y + scale.y * y. Without a scale there is
    // none.
    Vec2 shineScale, shineOffset;

    // A setting under its name; absent when there is none.
    float* number(std::string_view name);
    Colour* colourNamed(std::string_view name);
};
const Type& typeOf(const Blend*);
const Type& typeOf(const Mask*);
const Type& typeOf(const Material*);
// In documents: the name of a file in the folder "materials". All who name it share it.
const Type& typeOf(const std::shared_ptr<Material>*);

}  // namespace platform
