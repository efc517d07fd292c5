#pragma once

#include <span>
#include <string_view>

#include "engine/config/CellConfig.h"

namespace tools {

struct ESProperty {
    engine::TypeElement type = engine::TypeElement::NO_TYPE;
    int numberLayer = 0;
    bool operator==(const ESProperty&) const = default;
};

// An element as a designer thinks of it: what it is, and what covers it. Without a base it is nothing: the eraser.
struct ElementSlot {
    bool preset = false;
    int color = 0;
    engine::TypePower typePower = engine::TypePower::NO_POWER;
    ESProperty base;
    ESProperty cover;

    // The first layer is the base and the last the cover. The design has at least one.
    static ElementSlot of(const engine::ElementConfig& design);
    bool isEmpty() const { return base.type == engine::TypeElement::NO_TYPE; }
    bool operator==(const ElementSlot&) const = default;
};

// The designs that a designer starts from.
struct PaletteEntry {
    std::string_view name;
    ElementSlot slot;
};
std::span<const PaletteEntry> elementPalette();

}  // namespace tools
