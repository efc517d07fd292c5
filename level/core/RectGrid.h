#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "engine/model/PVector2.h"
#include "platform/scene/Geometry.h"

namespace level {

// Directions on the field as they are seen: up is towards row 0.
enum class GridDirection : std::int16_t { None, Left, Up, Right, Down, UpLeft, UpRight, DownRight, DownLeft };

constexpr GridDirection gridDirection(engine::Direction direction) { return GridDirection(int(direction) + 1); }
constexpr engine::Direction engineDirection(GridDirection direction) { return engine::Direction(int(direction) - 1); }
constexpr GridDirection inverted(GridDirection direction) {
    return gridDirection(engine::reverse(engineDirection(direction)));
}

// The direction of a way on the screen. A way between two axes is a diagonal, or, if it is to be straight, goes by the
// nearer axis. No way has no direction.
GridDirection directionOf(platform::Vec2 way, bool isStraight);

// Where the cells of a level lie on its stage, whose origin is the middle of the field.
class RectGrid {
public:
    RectGrid() = default;
    RectGrid(int rows, int cols, platform::Vec2 tileSize, platform::Vec2 tileSpacing);

    int rowsCount() const { return _rows; }
    int colsCount() const { return _cols; }
    int totalCount() const { return _rows * _cols; }
    platform::Vec2 tileSize() const { return _tileSize; }
    platform::Vec2 tileHalfSize() const { return _tileSize * 0.5f; }
    platform::Vec2 tileSpacing() const { return _tileSpacing; }  // between the cells and around them all
    platform::Vec2 tileHalfSpacing() const { return _tileSpacing * 0.5f; }
    platform::Vec2 totalSize() const { return _totalSize; }
    platform::Vec2 totalHalfSize() const { return _totalSize * 0.5f; }

    bool isCoordsInBounds(engine::PVector2 cell) const {
        return cell.i >= 0 && cell.i < _rows && cell.j >= 0 && cell.j < _cols;
    }

    // The centre of a cell. It may lie outside the field.
    platform::Vec2 position(engine::PVector2 cell) const;
    platform::Vec2 position(engine::PVector2 cell, int offset, GridDirection direction) const;
    // The mean of at least one cell.
    platform::Vec2 position(std::span<const engine::PVector2> cells) const;
    // The middle of a cell's border, or its corner.
    platform::Vec2 boundsPosition(engine::PVector2 cell, GridDirection direction) const;

    // The cell that covers a point; the gaps between the cells belong to none.
    std::optional<engine::PVector2> coordsByPosition(platform::Vec2 position) const;

private:
    int _rows = 0;
    int _cols = 0;
    platform::Vec2 _tileSize;
    platform::Vec2 _tileSpacing;
    platform::Vec2 _totalSize;
};

}  // namespace level
