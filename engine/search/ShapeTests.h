#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/config/RuleSet.h"
#include "engine/model/Board.h"

// The tests of a match shape at one cell, cell by cell. They say what a match is; the search of a whole board finds
// the same on bitboards (FigureSearch.h).
namespace engine {

using ShapeCells = platform::FixedList<std::int16_t, maxShapeCells>;

// Whether the shape fits with one of its cells on the given one, and where it lies then. Its cells are tried in their
// order. With `empty` an element of colour -1 fits any colour.
std::optional<ShapeCells> isFindShape(const MShape& shape, const Board& board, int cell, bool empty = false);

// The same for blank elements too.
std::optional<ShapeCells> isFindShapeHalfValid(const MShape& shape, const Board& board, int cell);
// The same around given cells, whose own colours don't matter beside that of the first; blanks fit too.
std::optional<ShapeCells> isFindShapeByHooks(const MShape& shape, const Board& board, std::span<const int> hooks);
// The cells under a shape laid with its own origin on a cell; -1 where there is no element, or only a busy one.
std::vector<int> grabElementsByMask(const MShape& shape, const Board& board, PVector2 position, bool withBusy);

}  // namespace engine
