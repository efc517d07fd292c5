#include "level/core/RectGrid.h"

#include <cmath>

namespace level {

using engine::PVector2;
using platform::Vec2;

GridDirection directionOf(Vec2 way, bool isStraight) {
    const float length = way.length();
    if (length == 0) return GridDirection::None;
    const Vec2 n = way / length;
    if (n.x > -0.5f && n.x < 0.5f) return n.y > 0 ? GridDirection::Up : GridDirection::Down;
    if (n.y > -0.5f && n.y < 0.5f) return n.x > 0 ? GridDirection::Right : GridDirection::Left;
    if (!isStraight) {
        if (n.x > 0) return n.y > 0 ? GridDirection::UpRight : GridDirection::DownRight;
        return n.y > 0 ? GridDirection::UpLeft : GridDirection::DownLeft;
    }
    // An exact diagonal goes sideways.
    if (std::abs(way.y) > std::abs(way.x)) return n.y > 0 ? GridDirection::Up : GridDirection::Down;
    return n.x > 0 ? GridDirection::Right : GridDirection::Left;
}

RectGrid::RectGrid(int rows, int cols, Vec2 tileSize, Vec2 tileSpacing)
    : _rows(rows),
      _cols(cols),
      _tileSize(tileSize),
      _tileSpacing(tileSpacing),
      _totalSize(Vec2(float(cols), float(rows)) * tileSize + Vec2(float(cols + 1), float(rows + 1)) * tileSpacing) {}

Vec2 RectGrid::position(PVector2 cell) const {
    const Vec2 fromCorner = Vec2(float(cell.j), float(cell.i)) * _tileSize +
                            Vec2(float(cell.j + 1), float(cell.i + 1)) * _tileSpacing + tileHalfSize();
    return {fromCorner.x - _totalSize.x / 2, _totalSize.y / 2 - fromCorner.y};
}

Vec2 RectGrid::position(PVector2 cell, int offset, GridDirection direction) const {
    const PVector2 step = engine::offset(engineDirection(direction));
    return position({cell.i + step.i * offset, cell.j + step.j * offset});
}

Vec2 RectGrid::position(std::span<const PVector2> cells) const {
    Vec2 sum;
    for (PVector2 cell : cells) sum += position(cell);
    return sum / float(cells.size());
}

Vec2 RectGrid::boundsPosition(PVector2 cell, GridDirection direction) const {
    const PVector2 step = engine::offset(engineDirection(direction));
    return position(cell) + Vec2(float(step.j), float(-step.i)) * tileHalfSize();
}

std::optional<PVector2> RectGrid::coordsByPosition(Vec2 position) const {
    const Vec2 pitch = _tileSize + _tileSpacing;
    const Vec2 fromCorner = Vec2(position.x + _totalSize.x / 2, _totalSize.y / 2 - position.y) - _tileSpacing;
    const PVector2 cell{int(std::floor(fromCorner.y / pitch.y)), int(std::floor(fromCorner.x / pitch.x))};
    const Vec2 inCell = fromCorner - Vec2(float(cell.j), float(cell.i)) * pitch;
    if (!isCoordsInBounds(cell) || inCell.x > _tileSize.x || inCell.y > _tileSize.y) return {};
    return cell;
}

}  // namespace level
