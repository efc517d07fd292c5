/*
 * Describes materials and their enums to the record system, so that documents can hold them, and
 * finds single settings by name while the game runs.
 */
#include "platform/render/Material.h"

namespace platform {

BOOST_DESCRIBE_ENUM(Blend, Normal, Additive)
BOOST_DESCRIBE_ENUM(Mask, None, Shape, Inside, Outside)
const Type& typeOf(const Blend*) { return enumeration<Blend>("Blend"); }
const Type& typeOf(const Mask*) { return enumeration<Mask>("Mask"); }

BOOST_DESCRIBE_STRUCT(Material, (),
                      (blend, colour, opacity, mainColour, rimColour, underlay, mask, reference, shineScale,
                       shineOffset))
const Type& typeOf(const Material*) { return record<Material>("Material"); }

// The pointer leads into this material, so writing through it changes the look for all who share
// it, and it lasts only as long as the material does.
float* Material::number(std::string_view name) {
    if (name == "_Alpha") return &opacity;
    if (name == "_Ref") return &reference;
    return nullptr;
}

Colour* Material::colourNamed(std::string_view name) {
    if (name == "_Color") return &colour;
    if (name == "_MainColor") return &mainColour;
    if (name == "_RimColor") return &rimColour;
    if (name == "_UnderlayColor") return &underlay;
    return nullptr;
}

}  // namespace platform
