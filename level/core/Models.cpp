#include "level/core/Models.h"

#include <algorithm>

namespace level {

bool InputSelectionModel::isSelected(engine::PVector2 cell) const {
    return std::find(selection.begin(), selection.end(), cell) != selection.end();
}

const engine::GTile* FieldModel::tile(engine::PVector2 cell) const {
    if (!grid.isCoordsInBounds(cell)) return nullptr;
    const engine::GTile& tile = tiles[std::size_t(cell.i * grid.colsCount() + cell.j)];
    return tile.isEmpty() ? nullptr : &tile;
}

}  // namespace level
