#include "level/core/Models.h"

#include <algorithm>

namespace level {

bool InputSelectionModel::isSelected(engine::PVector2 cell) const {
    return std::find(selection.begin(), selection.end(), cell) != selection.end();
}

CoreInputType PowerUpModel::inputType() const {
    using engine::TypePower;
    switch (activePowerUp) {
        case TypePower::NO_POWER: return CoreInputType::Swap;
        case TypePower::POWER_UP_REMOVE_ONE: return CoreInputType::PowerupRemoveOne;
        case TypePower::POWER_UP_LINE: return CoreInputType::PowerupRemoveLine;
        case TypePower::POWER_UP_AREA_3: return CoreInputType::PowerupRemove3Group3x3;
        case TypePower::POWER_UP_SHUFFLE: return CoreInputType::PowerupShuffle;
        case TypePower::POWER_UP_SWAP: return CoreInputType::PowerupSwapTwo;
        default: return CoreInputType::None;
    }
}

const engine::GTile* FieldModel::tile(engine::PVector2 cell) const {
    if (!grid.isCoordsInBounds(cell)) return nullptr;
    const engine::GTile& tile = tiles[std::size_t(cell.i * grid.colsCount() + cell.j)];
    return tile.isEmpty() ? nullptr : &tile;
}

}  // namespace level
