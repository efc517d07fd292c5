/*
 * Puts the field on screen through the presentation: one task makes the backdrop and the tiles,
 * the other the preset floors and elements.
 */
#include "level/tasks/FieldTasks.h"

namespace level {

void PrepareFieldTask::execute() {
    _context.presentation.createBackdrop();
    // Output tiles are marked only when the loop's target is a special recipe.
    const bool isBottomRowTarget = _context.core.loop().target().type == engine::TypeTarget::RECIPE_SPECIAL;
    for (const engine::GTile& tile : _context.models.field.tiles)
        if (!tile.isEmpty())
            _context.presentation.createTile(tile, isBottomRowTarget && tile.type() == engine::TypeTile::OUTPUT);
}

void PresetFieldTask::execute() {
    const engine::PackageInit& preset = _context.models.gameCache.preset;
    // A floor without a position, or with no tile under it, is skipped.
    for (const engine::GSubstrate& floor : preset.presetSubstrates)
        if (floor.position && _context.models.field.tile(*floor.position)) _context.presentation.setFloor(floor);
    for (const engine::GElement& element : preset.presetElements) _context.presentation.createElement(element, true);
}

}  // namespace level
