#pragma once

#include <array>
#include <cstdint>
#include <cstring>

#include "engine/model/PVector2.h"
#include "platform/data/FixedList.h"

// What stands on the cells. The board is flat memory: a swap or a fall moves the bytes of an element,
// a copy of the board is a snapshot, and nothing is ever allocated.
namespace engine {

// What a level may ask for. Whoever reads a document refuses more.
inline constexpr int maxSide = 16;
inline constexpr int maxCells = maxSide * maxSide;
inline constexpr int maxLayers = 4;

using Cells = platform::FixedList<std::int16_t, maxCells>;  // by their index

// What a layer allows. EProperty, the form of a layer in documents, says what each flag means.
enum LayerFlag : std::uint16_t {
    canGrab = 1 << 0,
    canSwap = 1 << 1,
    canMatch = 1 << 2,
    canRemove = 1 << 3,
    canFall = 1 << 4,
    canShuffle = 1 << 5,
    impactMatch = 1 << 6,
    impactBooster = 1 << 7,
    impactFloor = 1 << 8,
    stopsBooster = 1 << 9,
    usingPower = 1 << 10,
    additionProperty = 1 << 11,
};

// One layer of an element: the jewel itself, or the ice and locks over it.
struct Layer {
    std::int32_t id = 0;
    std::uint16_t flags = 0;
    TypeElement typeElement = TypeElement::NO_TYPE;
    std::uint8_t numberLayer = 0;  // hits that it takes; 0 and 1 both mean one

    bool has(LayerFlag flag) const { return flags & flag; }
    bool operator==(const Layer&) const = default;
};

// What the rules noted about an element during one step.
enum Mark : std::uint8_t {
    markBusy = 1 << 0,          // taken already
    markActive = 1 << 1,        // its booster is about to go off
    markCreate = 1 << 2,        // made in this step
    markRemove = 1 << 3,        // hit, and its neighbours feel nothing
    markRemoveImpact = 1 << 4,  // hit, and its neighbours feel it
};

struct Element {
    std::int32_t id = 0;
    std::int8_t color = 0;
    TypePower power = TypePower::NO_POWER;
    TypePower lastPower = TypePower::NO_POWER;
    std::uint8_t multiplier = 0;  // blasts of a bomb so far
    std::uint8_t number = 0;      // how far from the booster's own cell it was hit
    std::uint8_t marks = 0;
    platform::FixedList<Layer, maxLayers> layers;  // from the bottom up; an element has at least one

    const Layer& property() const { return layers.back(); }
    Layer& property() { return layers.back(); }
    TypeElement type() const { return layers.back().typeElement; }
    bool has(LayerFlag flag) const { return layers.back().has(flag); }
    bool has(Mark mark) const { return marks & mark; }
    void mark(Mark mark) { marks |= mark; }
    void unmark(Mark mark) { marks &= std::uint8_t(~mark); }

    bool operator==(const Element&) const = default;
};

// The floor of a cell. One that is cleared stays, with no layers left.
struct Floor {
    std::int32_t id = 0;
    std::uint8_t numberLayer = 0;
    std::uint8_t number = 0;
    bool present = false;
    bool busy = false;

    // One hit; false when there was nothing left to take.
    bool action() {
        if (numberLayer == 0) return false;
        --numberLayer;
        return busy = true;
    }
    bool operator==(const Floor&) const = default;
};

struct Box {
    Element element;
    Floor floor;

    bool hasElement() const { return !element.layers.empty(); }
    void clearElement() { element = {}; }
    void resetElementMarks() {
        element.marks = 0;
        floor.busy = false;
    }

    // One hit on the element: it loses a hit of its top layer, then the layer, and with the last layer it
    // is removed from the box. True when it was removed.
    bool action();

    bool operator==(const Box&) const = default;
};

// The boxes of all cells.
class Board : public Grid {
public:
    Board() = default;
    Board(int rows, int cols) : Grid(rows, cols) {}
    Board(const Board& other) : Grid(other) { *this = other; }
    Board& operator=(const Board& other) {
        Grid::operator=(other);
        // The boxes beyond the board's size hold nothing and aren't copied.
        std::memcpy(static_cast<void*>(_boxes.data()), other._boxes.data(), sizeof(Box) * std::size_t(other.size()));
        return *this;
    }

    Box& operator[](int index) { return _boxes[std::size_t(index)]; }
    const Box& operator[](int index) const { return _boxes[std::size_t(index)]; }
    Box& operator[](PVector2 cell) { return _boxes[std::size_t(indexOf(cell))]; }
    const Box& operator[](PVector2 cell) const { return _boxes[std::size_t(indexOf(cell))]; }

    // The box of a cell that may lie outside: null there.
    Box* find(PVector2 cell) { return isInside(cell) ? &(*this)[cell] : nullptr; }
    const Box* find(PVector2 cell) const { return isInside(cell) ? &(*this)[cell] : nullptr; }
    // The element of a cell that may lie outside or be empty: null there.
    Element* findElement(PVector2 cell);
    const Element* findElement(PVector2 cell) const { return const_cast<Board*>(this)->findElement(cell); }
    // The index of the cell whose element has an id; -1 when none has.
    int findId(std::int32_t id) const;

    void resetBoxes();
    void resetElementMarks();

    // The colours row by row, -1 for a cell without an element.
    std::array<std::int8_t, maxCells> colorsState() const;
    // The colour that most elements have; among equals the highest.
    int getMaximumColor() const;

    Box* begin() { return _boxes.data(); }
    Box* end() { return _boxes.data() + size(); }
    const Box* begin() const { return _boxes.data(); }
    const Box* end() const { return _boxes.data() + size(); }

private:
    std::array<Box, maxCells> _boxes;
};

}  // namespace engine
