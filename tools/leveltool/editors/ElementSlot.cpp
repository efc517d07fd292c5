#include "tools/leveltool/editors/ElementSlot.h"

#include "engine/model/ColorRotation.h"

namespace tools {

using namespace engine;

ElementSlot ElementSlot::of(const ElementConfig& design) {
    auto layerOf = [](const EProperty& layer) { return ESProperty{layer.typeElement, layer.numberLayer}; };
    return {design.preset, design.color, design.power, layerOf(design.properties.front()),
            design.properties.size() > 1 ? layerOf(design.properties.back()) : ESProperty()};
}

std::span<const PaletteEntry> elementPalette() {
    using enum TypeElement;
    // What doesn't fall is preset: it has to stand there before anything else arrives.
    static constexpr PaletteEntry palette[] = {
        {"Blue", {.color = 1, .base = {JEWEL, 1}}},
        {"Green", {.color = 2, .base = {JEWEL, 1}}},
        {"Orange", {.color = 3, .base = {JEWEL, 1}}},
        {"Violet", {.color = 4, .base = {JEWEL, 1}}},
        {"Red", {.color = 5, .base = {JEWEL, 1}}},
        {"Yellow", {.color = 6, .base = {JEWEL, 1}}},
        {"Any jewel", {.preset = true, .base = {JEWEL, 1}}},
        {"Mossy stone", {.color = colorMossbeards, .base = {MOSSBEARDS, 1}}},
        {"Super booster", {.typePower = TypePower::BOOSTER_SUPER, .base = {JEWEL, 1}}},
        {"Stone", {.preset = true, .base = {STONE, 1}}},
        {"Stopper", {.base = {STOPPER, 1}}},
        {"Plague", {.preset = true, .base = {PLAGUE, 1}}},
        {"Collectable 1", {.base = {GRAB, 1}}},
        {"Collectable 2", {.base = {GRAB_1, 1}}},
        {"Collectable 3", {.base = {GRAB_2, 1}}},
        {"Collectable 4", {.base = {GRAB_3, 1}}},
        {"Eraser", {}},
    };
    return palette;
}

}  // namespace tools
