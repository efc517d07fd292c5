/*
 * Packs the cells that share a cell's colour into a 64-bit mask, so that shapes can be ruled out
 * with bit operations. bitAround() and colorsAround() have to number the square alike for mayFit()
 * to compare their masks.
 */
#include "engine/search/ColorsAround.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int reach = 3;
constexpr int side = 2 * reach + 1;

}  // namespace

// Bits run row by row from the top left: the cell itself is 3 * 7 + 3 = 24, offset (0, 1) is 25.
ColorSet bitAround(PVector2 offset) {
    const bool isNear = std::max(std::abs(offset.i), std::abs(offset.j)) <= reach;
    return isNear ? ColorSet(1) << ((offset.i + reach) * side + offset.j + reach) : 0;
}

ColorSet colorsAround(const Board& board, int cell) {
    const int color = board[cell].element.color;
    if (color == 0) return 0;
    const PVector2 center = board.cellOf(cell);
    const int left = std::max(center.j - reach, 0), right = std::min(center.j + reach, board.cols() - 1);
    ColorSet colors = 0;
    for (int i = std::max(center.i - reach, 0); i <= std::min(center.i + reach, board.rows() - 1); ++i) {
        const Box* row = &board[{i, center.j}];
        ColorSet same = 0;
        // From right to left, so that the leftmost cell ends in bit 0; the shift below then puts
        // the row in place, even where the board's edge cuts it short.
        for (int j = right - center.j; j >= left - center.j; --j) same = same << 1 | (row[j].element.color == color);
        colors |= same << ((i - center.i + reach) * side + left - center.j + reach);
    }
    return colors;
}

bool mayFit(std::span<const ColorSet> needed, ColorSet colors) {
    return std::ranges::any_of(needed, [&](ColorSet set) { return (set & ~colors) == 0; });
}

}  // namespace engine
