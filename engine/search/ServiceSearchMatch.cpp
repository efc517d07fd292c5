/*
 * Finds matches, either at one cell or on the whole board. The constructor prepares each shape
 * twice: as a figure for the bitboard search and as colour masks for the tests by cell.
 * findAllMatches() uses the bitboards if every shape could be added as a figure, and otherwise
 * goes through the cells with findMatch(). Both ways mark the elements of a match as busy on the
 * board and fill the same list, which the next full search overwrites.
 */
#include "engine/search/ServiceSearchMatch.h"

#include <cstdint>

namespace engine {
namespace {

void markAll(Board& board, const ShapeCells& cells) {
    for (int cell : cells) board[cell].element.mark(markBusy);
}

}  // namespace

ServiceSearchMatch::ServiceSearchMatch(std::shared_ptr<const RuleSet> rules) : _rules(std::move(rules)) {
    for (const MShape& shape : _rules->shapes) {
        std::vector<FigureSearch::Cell> cells;
        for (PVector2 offset : shape.mask)
            cells.push_back({.offset = offset, .condition = {.flags = canMatch | canRemove}, .isCheckColor = true});
        // findAllMatches() uses a figure's number as the index of its shape, so the two must stay
        // in step. Once a shape is refused, no more are added and full searches go cell by cell.
        _areFiguresWhole = _areFiguresWhole && _figures.addFigure(cells);

        std::vector<ColorSet>& colors = _colors.emplace_back();
        // The tested cell can be any cell of the shape, so each of them gets a mask as seen from
        // there.
        for (PVector2 anchor : shape.mask) {
            ColorSet& needed = colors.emplace_back();
            for (PVector2 offset : shape.mask) needed |= bitAround(offset - anchor);
        }
    }
}

std::optional<MShapeContainer> ServiceSearchMatch::findMatch(Board& board, int cell, bool busy) const {
    const ColorSet colors = colorsAround(board, cell);
    for (std::size_t i = 0; i < _colors.size(); ++i) {
        // The masks can only rule a shape out; isFindShape() decides. The order of the rules
        // settles which shape wins.
        if (!mayFit(_colors[i], colors)) continue;
        const MShape& shape = _rules->shapes[i];
        if (auto cells = engine::isFindShape(shape, board, cell)) {
            if (busy) markAll(board, *cells);
            return MShapeContainer{&shape, *cells};
        }
    }
    return {};
}

const std::vector<MShapeContainer>& ServiceSearchMatch::findAllMatches(Board& board) & {
    if (!_areFiguresWhole) return findAllMatchesByCells(board);
    _found.clear();
    // The bitboards show the board before the walk. Marks set by matches found on the way aren't
    // in them, so the walk asks for the busy mark again, for the cell and for all cells of a
    // placement.
    _figures.search(board, 0, int(_rules->shapes.size()));
    _figures.forEachCell([&](int cell) {
        if (board[cell].element.has(markBusy)) return;
        // The first shape counts; within a shape the first of its cells that can lie here.
        const FigureSearch::Entry* best = nullptr;
        for (const FigureSearch::Entry* entry = &_figures.first(cell); entry; entry = _figures.next(*entry)) {
            const FigureSearch::Placement& placement = _figures.placement(*entry);
            if (best && _figures.placement(*best).figure != placement.figure) break;
            // Entries of one figure don't come sorted by anchor: if the usable ones have anchors
            // 2, 0 and 1, the one with 0 has to win.
            if (best && best->anchor < entry->anchor) continue;
            // The figure search makes sure that the colours are equal, not which colour it is. A
            // shape with colour 0 takes any.
            const int color = _rules->shapes[std::size_t(placement.figure)].color;
            if (color != 0 && color != board[cell].element.color) continue;
            if (_figures.all(placement, [&](PVector2 at) { return !board[at].element.has(markBusy); })) best = entry;
        }
        if (!best) return;
        const FigureSearch::Placement& placement = _figures.placement(*best);
        MShapeContainer& match = _found.emplace_back();
        match.mask = &_rules->shapes[std::size_t(placement.figure)];
        for (PVector2 at : _figures.cells(placement)) match.elements.push_back(std::int16_t(board.indexOf(at)));
        // Has to happen before the next cell is visited, or an element could end up in two
        // matches. The marks are still on the board when the search returns.
        markAll(board, match.elements);
    });
    return _found;
}

const std::vector<MShapeContainer>& ServiceSearchMatch::findAllMatchesByCells(Board& board) & {
    _found.clear();
    for (int cell = 0; cell < board.size(); ++cell)
        if (auto match = findMatch(board, cell, true)) _found.push_back(*match);
    return _found;
}

bool ServiceSearchMatch::isFindShape(const Board& board, int cell, TypePriority priority) const {
    const ColorSet colors = colorsAround(board, cell);
    for (std::size_t i = 0; i < _colors.size(); ++i) {
        const MShape& shape = _rules->shapes[i];
        // The cheap tests come first, so the shape is laid on the board only if priority and
        // colours allow it. Nothing is marked here.
        if ((priority == TypePriority::ALL || shape.priority == priority) && mayFit(_colors[i], colors) &&
            engine::isFindShape(shape, board, cell))
            return true;
    }
    return false;
}

}  // namespace engine
