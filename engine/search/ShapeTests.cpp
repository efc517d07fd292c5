#include "engine/search/ShapeTests.h"

#include <algorithm>

namespace engine {
namespace {

bool isValidBoxHalf(const Element* element) {
    return element && !(element->marks & (markBusy | markActive | markRemove | markRemoveImpact)) &&
           element->has(canMatch) && element->has(canRemove);
}

bool isValidBox(const Element* element) { return isValidBoxHalf(element) && element->color != 0; }

// The first of the shape's cells that can lie on `cell` with every other one passing the test.
template <class Test>
std::optional<ShapeCells> lay(const MShape& shape, const Board& board, int cell, Test test) {
    const PVector2 start = board.cellOf(cell);
    for (PVector2 cursor : shape.mask) {
        ShapeCells cells;
        for (PVector2 offset : shape.mask) {
            const PVector2 position = start + offset - cursor;
            const Element* element = board.findElement(position);
            if (!element || !test(*element, board.indexOf(position))) break;
            cells.push_back(std::int16_t(board.indexOf(position)));
        }
        if (cells.size() == shape.mask.size()) return cells;
    }
    return {};
}

const Element* elementAt(const Board& board, int cell) {
    return board[cell].hasElement() ? &board[cell].element : nullptr;
}

}  // namespace

std::optional<ShapeCells> isFindShape(const MShape& shape, const Board& board, int cell, bool empty) {
    const Element* start = elementAt(board, cell);
    if (!isValidBox(start) || (shape.color != 0 && shape.color != start->color)) return {};
    return lay(shape, board, cell, [&](const Element& element, int) {
        return isValidBox(&element) && (element.color == start->color || (empty && element.color == -1));
    });
}

std::optional<ShapeCells> isFindShapeHalfValid(const MShape& shape, const Board& board, int cell) {
    const Element* start = elementAt(board, cell);
    if (!isValidBoxHalf(start) || (shape.color != 0 && shape.color != start->color)) return {};
    return lay(shape, board, cell,
               [&](const Element& element, int) { return isValidBoxHalf(&element) && element.color == start->color; });
}

std::optional<ShapeCells> isFindShapeByHooks(const MShape& shape, const Board& board, std::span<const int> hooks) {
    for (int hook : hooks)
        if (!isValidBoxHalf(elementAt(board, hook))) return {};
    if (hooks.empty()) return {};
    const int color = board[hooks.front()].element.color;
    return lay(shape, board, hooks.front(), [&](const Element& element, int cell) {
        return isValidBoxHalf(&element) && (element.color == color || element.color == 0 ||
                                            std::find(hooks.begin(), hooks.end(), cell) != hooks.end());
    });
}

std::vector<int> grabElementsByMask(const MShape& shape, const Board& board, PVector2 position, bool withBusy) {
    std::vector<int> cells;
    for (PVector2 offset : shape.mask) {
        const Element* element = board.findElement(position + offset);
        cells.push_back(element && (withBusy || !element->has(markBusy)) ? board.indexOf(position + offset) : -1);
    }
    return cells;
}

}  // namespace engine
