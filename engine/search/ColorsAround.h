#pragma once

#include <cstdint>
#include <span>

#include "engine/model/Board.h"

// The cells near a cell that have its colour, as a bitmask: a prefilter. Few places on a board have enough of one
// colour for a match or a move, so this rules out most shapes and patterns before any test.
namespace engine {

using ColorSet = std::uint64_t;  // the square of 7x7 cells with the cell in its middle

ColorSet colorsAround(const Board& board, int cell);  // empty for a blank
ColorSet bitAround(PVector2 offset);                  // empty beyond the square: what lies there rules out nothing

// Whether all cells of one of the sets are there.
bool mayFit(std::span<const ColorSet> needed, ColorSet colors);

}  // namespace engine
