#include "tools/leveltool/editors/ElementConstructor.h"

namespace tools {

using namespace engine;

Outcome ElementConstructor::setElementSlot(const PaletteEntry& entry) {
    _entry = entry;
    return std::string(entry.name) + ": click the cells that it is for";
}

Outcome ElementConstructor::presetChange(bool value) {
    _entry.slot.preset = value;
    return value ? "The design is placed before anything falls" : "The design takes the place of what fell there";
}

Outcome ElementConstructor::changePower(TypePower power) {
    _entry.slot.typePower = power;
    _entry.slot.base.numberLayer = power == TypePower::BOOSTER_BOMB_3x3 ? 2 : 1;  // a bomb goes off twice
    return "The design's booster: " + std::string(platform::nameOf(power));
}

Outcome ElementConstructor::changeLayer1(std::string_view text) {
    _entry.slot.base.numberLayer = parseCount(text, 1, mostLayers);
    return "The design takes " + countText(std::size_t(_entry.slot.base.numberLayer), "hit");
}

Outcome ElementConstructor::changeLayer2(std::string_view text) {
    _entry.slot.cover.numberLayer = parseCount(text, 1, mostLayers);
    return "The ice has " + countText(std::size_t(_entry.slot.cover.numberLayer), "layer");
}

Outcome ElementConstructor::changeCover(TypeElement cover, bool value) {
    ElementSlot& slot = _entry.slot;
    slot.preset = value;  // what is covered doesn't fall
    slot.cover = value ? ESProperty{cover, 1} : ESProperty();
    return !value                         ? "The design has no cover"
           : cover == TypeElement::LOCKED ? "The design is locked"
                                          : "The design is frozen";
}

ElementConstructor::Controls ElementConstructor::controls() const {
    const ElementSlot& slot = _entry.slot;
    const bool isCovered = slot.cover.type != TypeElement::NO_TYPE;
    const bool isFrozen = slot.cover.type == TypeElement::FREEZE;  // a lock has one layer
    switch (slot.base.type) {
        case TypeElement::JEWEL:
            if (slot.color == 0) return {.preset = slot.typePower == TypePower::BOOSTER_SUPER};
            return {.preset = !isCovered, .boosters = true, .covers = true, .coverCount = isFrozen};
        case TypeElement::MOSSBEARDS: return {.preset = !isCovered, .covers = true, .coverCount = isFrozen};
        case TypeElement::STONE: return {.baseCount = true};
        case TypeElement::STOPPER: return {.preset = true, .baseCount = true};
        case TypeElement::GRAB: return {.preset = true};
        default: return {};
    }
}

}  // namespace tools
