/*
 * Carries out hits on a cell's element and the searches and counts that run over the whole board.
 */
#include "engine/model/Board.h"

#include "engine/model/ColorRotation.h"

namespace engine {

bool Box::action() {
    // Needs an element in the box, as property() reads the last layer. With ice of two hits over a
    // jewel of one, the first hit leaves the ice at 1, the second takes the ice off, and the third
    // clears the element and returns true.
    Layer& layer = element.property();
    if (layer.numberLayer > 0) --layer.numberLayer;
    if (layer.numberLayer > 0) return false;
    if (element.layers.size() > 1) {
        element.layers.pop_back();
        return false;
    }
    clearElement();
    return true;
}

Element* Board::findElement(PVector2 cell) {
    Box* box = find(cell);
    return box && box->hasElement() ? &box->element : nullptr;
}

int Board::findId(std::int32_t id) const {
    for (int index = 0; index < size(); ++index)
        if ((*this)[index].hasElement() && (*this)[index].element.id == id) return index;
    return -1;
}

void Board::resetBoxes() {
    for (Box& box : *this) box = {};
}

void Board::resetElementMarks() {
    for (Box& box : *this) box.resetElementMarks();
}

std::array<std::int8_t, maxCells> Board::colorsState() const {
    // Entries past size() stay 0, not -1.
    std::array<std::int8_t, maxCells> colors{};
    for (int index = 0; index < size(); ++index)
        colors[std::size_t(index)] = (*this)[index].hasElement() ? (*this)[index].element.color : std::int8_t(-1);
    return colors;
}

int Board::getMaximumColor() const {
    std::array<int, maxColors + 1> counts{};
    for (const Box& box : *this)
        if (box.hasElement()) ++counts[std::size_t(box.element.color)];
    int most = 1;
    // Colour 0 is counted but can't win. Without coloured elements all counts tie and maxColors
    // comes back.
    for (int color = 2; color <= maxColors; ++color)
        if (counts[std::size_t(color)] >= counts[std::size_t(most)]) most = color;
    return most;
}

}  // namespace engine
