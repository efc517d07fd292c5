#include "tools/leveltool/editors/DesignConstructor.h"

#include "tools/leveltool/editors/Cells.h"

namespace tools {

using namespace engine;

namespace {

std::size_t removeAt(std::vector<ElementConfig>& designs, PVector2 cell) {
    return std::erase_if(designs, [&](const ElementConfig& design) { return design.position == cell; });
}

}  // namespace

Outcome DesignConstructor::recreateField() {
    const std::size_t dropped =
        dropFromHoles(*_level, _level->levelDesign) + dropFromHoles(*_level, _level->seedConfig.primaryField);
    return dropped ? "Dropped " + countText(dropped, "element") + " from holes" : "";
}

Outcome DesignConstructor::setElementSlot(PVector2 cell, const ElementSlot& slot) {
    if (slot.isEmpty()) return deleteElementSlot(cell);
    if (isHole(*_level, cell)) throw Refusal(cellText(cell) + " is a hole");
    ElementConfig design = createDesign(cell, slot);

    removeAt(_level->seedConfig.primaryField, cell);
    if (ElementConfig* old = entryAt(_level->levelDesign, cell))
        *old = std::move(design);
    else if (slot.color == 0 && slot.preset && slot.base.type == TypeElement::JEWEL)
        _level->seedConfig.primaryField.push_back(std::move(design));
    else
        _level->levelDesign.push_back(std::move(design));
    return "Placed on " + cellText(cell);
}

Outcome DesignConstructor::deleteElementSlot(PVector2 cell) {
    const std::size_t removed = removeAt(_level->seedConfig.primaryField, cell) + removeAt(_level->levelDesign, cell);
    return (removed ? "Cleared " : "Nothing is on ") + cellText(cell);
}

std::optional<ElementSlot> DesignConstructor::elementAt(PVector2 cell) const {
    std::optional<ElementSlot> shown;
    for (const auto* designs : {&_level->levelDesign, &_level->seedConfig.primaryField})
        for (const ElementConfig& design : *designs)
            if (design.position == cell && !design.properties.empty()) shown = ElementSlot::of(design);
    return shown;
}

// The factory puts a jewel below a cover by itself, and a mossy stone is a jewel by another name.
ElementConfig DesignConstructor::createDesign(PVector2 cell, const ElementSlot& slot) {
    const bool isMossy = slot.base.type == TypeElement::MOSSBEARDS;
    const TypeElement base = isMossy ? TypeElement::JEWEL : slot.base.type;
    const TypeElement kind = slot.cover.type != TypeElement::NO_TYPE ? slot.cover.type : base;
    const std::optional<Element> element = createElement(*_rules, kind, _nextId);
    if (!element) throw Refusal("The rules have no template for " + std::string(platform::nameOf(kind)));

    ElementConfig design = ElementConfig::convertToConfig(*element, cell);
    design.preset = slot.preset;
    design.color = slot.color;
    design.power = slot.typePower;
    if (isMossy) design.properties.front().typeElement = TypeElement::MOSSBEARDS;
    EProperty& top = design.properties.back();
    if (isCanSetFirstLayer(base)) top.numberLayer = slot.base.numberLayer;
    if (kind == TypeElement::FREEZE && slot.cover.numberLayer > 1) top.numberLayer = slot.cover.numberLayer;
    design.afterRead();  // as it will be when the level is opened again
    return design;
}

}  // namespace tools
