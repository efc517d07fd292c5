/*
 * Sets how many layers of floor a cell has: setSubstrate picks the cell and updateValue writes the
 * number into its entry. The pick stays until another cell is picked or recreateField finds it in
 * a hole.
 */
#include "tools/leveltool/editors/SubstrateConstructor.h"

#include "tools/leveltool/editors/Cells.h"

namespace tools {

using namespace engine;

Outcome SubstrateConstructor::recreateField() {
    if (isHole(*_level, _position)) _position.reset();
    const std::size_t dropped = dropFromHoles(*_level, _level->substrateDesign);
    return dropped ? "Dropped " + countText(dropped, "floor") + " from holes" : "";
}

Outcome SubstrateConstructor::setSubstrate(PVector2 cell) {
    if (isHole(*_level, cell)) throw Refusal(cellText(cell) + " is a hole");
    // A new entry has 0 layers, for which numberLayer gives the same answer as for no entry.
    if (!entryAt(_level->substrateDesign, cell)) _level->substrateDesign.push_back({0, cell});
    _position = cell;
    return "Floor " + cellText(cell);
}

Outcome SubstrateConstructor::updateValue(std::string_view text) {
    // Looked up anew, as the entry may have gone since the pick.
    SubstrateConfig* floor = _position ? entryAt(_level->substrateDesign, *_position) : nullptr;
    if (!floor) throw Refusal("No cell is picked");
    floor->number = parseCount(text, 0, mostLayers);
    return "Floor " + cellText(*_position) + ": " + countText(std::size_t(floor->number), "layer");
}

int SubstrateConstructor::numberLayer(PVector2 cell) const {
    const SubstrateConfig* floor = entryAt(_level->substrateDesign, cell);
    return floor ? floor->number : 0;
}

}  // namespace tools
