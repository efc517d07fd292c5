#include "engine/search/ServiceSearchMatch.h"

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
        _areFiguresWhole = _areFiguresWhole && _figures.addFigure(cells);

        std::vector<ColorSet>& colors = _colors.emplace_back();
        for (PVector2 anchor : shape.mask) {
            ColorSet& needed = colors.emplace_back();
            for (PVector2 offset : shape.mask) needed |= bitAround(offset - anchor);
        }
    }
}

std::optional<MShapeContainer> ServiceSearchMatch::findMatch(Board& board, int cell, bool busy) const {
    const ColorSet colors = colorsAround(board, cell);
    for (std::size_t i = 0; i < _colors.size(); ++i) {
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
    _figures.search(board, 0, int(_rules->shapes.size()));
    _figures.forEachCell([&](int cell) {
        if (board[cell].element.has(markBusy)) return;
        // The first shape counts; within a shape the first of its cells that can lie here.
        const FigureSearch::Entry* best = nullptr;
        const MShape* mask = nullptr;
        ShapeCells elements;
        for (const FigureSearch::Entry* entry = &_figures.first(cell); entry; entry = _figures.next(*entry)) {
            const FigureSearch::Placement& placement = _figures.placement(*entry);
            const MShape& shape = _rules->shapes[std::size_t(placement.figure)];
            if (best && mask != &shape) break;
            if ((best && best->anchor < entry->anchor) || (shape.color != 0 && shape.color != board[cell].element.color))
                continue;
            ShapeCells cells;
            for (PVector2 position : _figures.cells(placement)) {
                if (board[position].element.has(markBusy)) break;
                cells.push_back(std::int16_t(board.indexOf(position)));
            }
            if (cells.size() != shape.mask.size()) continue;
            best = entry;
            mask = &shape;
            elements = cells;
        }
        if (!best) return;
        markAll(board, elements);
        _found.push_back({mask, elements});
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
        if ((priority == TypePriority::ALL || shape.priority == priority) && mayFit(_colors[i], colors) &&
            engine::isFindShape(shape, board, cell))
            return true;
    }
    return false;
}

}  // namespace engine
