#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/search/ColorsAround.h"
#include "engine/search/FigureSearch.h"
#include "engine/search/ShapeTests.h"

namespace engine {

// A match on the board: its shape, and its cells by index in the shape's order.
struct MShapeContainer {
    const MShape* mask = nullptr;  // of the rules that the search was made with
    ShapeCells elements;
    bool operator==(const MShapeContainer&) const = default;
};

// Finds the matches that stand on a board. The order of the shapes decides which shape a cell belongs to.
class ServiceSearchMatch {
public:
    explicit ServiceSearchMatch(std::shared_ptr<const RuleSet> rules);

    // The match through a cell. With `busy` its elements are marked, so that no other match can take them; whoever
    // asks for that clears the marks.
    std::optional<MShapeContainer> findMatch(Board& board, int cell, bool busy) const;
    // Every match on the board, found row by row and marked busy: each element belongs to one match at most.
    // The list lives until the next search.
    const std::vector<MShapeContainer>& findAllMatches(Board& board) &;
    // The same, cell by cell: the reference implementation. It serves shapes that the bitboards can't express, and
    // tests compare the bitboard search with it.
    const std::vector<MShapeContainer>& findAllMatchesByCells(Board& board) &;

    // Whether a match of a class runs through a cell.
    bool isFindShape(const Board& board, int cell, TypePriority priority = TypePriority::ALL) const;

private:
    std::shared_ptr<const RuleSet> _rules;
    std::vector<std::vector<ColorSet>> _colors;  // by shape: for each way to lie on a cell
    FigureSearch _figures;                       // one for each shape
    bool _areFiguresWhole = true;
    std::vector<MShapeContainer> _found;
};

}  // namespace engine
