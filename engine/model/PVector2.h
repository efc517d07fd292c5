#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <iosfwd>
#include <string>

#include "engine/model/Types.h"

namespace platform {
struct Type;
}

namespace engine {

// A cell of the board: row `i`, counted from the top, and column `j`, counted from the left. Where a
// cell may be absent, std::optional says so; (-1, -1) is "no position" inside documents.
struct PVector2 {
    std::int32_t i = 0;
    std::int32_t j = 0;

    static constexpr PVector2 nan() { return {-1, -1}; }

    constexpr bool operator==(const PVector2&) const = default;
    constexpr PVector2 operator+(PVector2 other) const { return {i + other.i, j + other.j}; }
    constexpr PVector2 operator-(PVector2 other) const { return {i - other.i, j - other.j}; }

    // True if either component compares so. These are no ordering: (0, 5) and (3, 1) are each above the other.
    constexpr bool anyAbove(PVector2 other) const { return i > other.i || j > other.j; }
    constexpr bool anyBelow(PVector2 other) const { return i < other.i || j < other.j; }

    std::string text() const;  // "PVector2 (2, 3)"
};

const platform::Type& typeOf(const PVector2*);
void PrintTo(PVector2 cell, std::ostream* out);  // for GoogleTest

// The cells of a rectangle, row by row: by position, or by their index, `i * cols + j`.
class Grid {
public:
    constexpr Grid() = default;
    constexpr Grid(int rows, int cols) : _rows(std::uint8_t(rows)), _cols(std::uint8_t(cols)) {}

    constexpr int rows() const { return _rows; }
    constexpr int cols() const { return _cols; }
    constexpr int size() const { return _rows * _cols; }

    constexpr bool isInside(PVector2 cell) const {
        return std::uint32_t(cell.i) < std::uint32_t(_rows) && std::uint32_t(cell.j) < std::uint32_t(_cols);
    }
    constexpr int indexOf(PVector2 cell) const { return cell.i * _cols + cell.j; }
    constexpr PVector2 cellOf(int index) const { return {index / _cols, index % _cols}; }

private:
    std::uint8_t _rows = 0;
    std::uint8_t _cols = 0;
};

// The offsets of the eight directions, by their numbers.
inline constexpr std::array<PVector2, 8> directionOffsets{
    {{0, -1}, {-1, 0}, {0, 1}, {1, 0}, {-1, -1}, {-1, 1}, {1, 1}, {1, -1}}};

constexpr bool isDirection(Direction direction) { return std::uint8_t(direction) < 8; }

constexpr PVector2 offset(Direction direction) {
    return isDirection(direction) ? directionOffsets[std::size_t(direction)] : PVector2{};
}

// The opposite direction; what is no direction stays as it is.
constexpr Direction reverse(Direction direction) {
    constexpr std::array<Direction, 8> reversed{Direction::DIR_2, Direction::DIR_3, Direction::DIR_0, Direction::DIR_1,
                                                Direction::DIR_6, Direction::DIR_7, Direction::DIR_4, Direction::DIR_5};
    return isDirection(direction) ? reversed[std::size_t(direction)] : direction;
}

// A quarter turn of an offset, as masks and patterns are turned.
constexpr PVector2 quarterTurn(PVector2 offset) { return {-offset.j, offset.i}; }

}  // namespace engine

template <>
struct std::hash<engine::PVector2> {
    std::size_t operator()(engine::PVector2 cell) const noexcept {
        return std::size_t(std::uint32_t(cell.i)) * 0x9E3779B97F4A7C15ull ^ std::uint32_t(cell.j);
    }
};
