#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/model/Board.h"

namespace engine {

// Finds every place where figures of cells fit on a board, all of them at once, on bitboards: a row of the board is 16
// bits, the whole board is a vector of rows, and a figure fits where the shifted vectors of its cells agree. Both
// searches are orders in which to walk through what it finds.
class FigureSearch {
public:
    static constexpr int maxFigureCells = 8;

    // What a cell asks of its element, colours aside.
    struct Condition {
        std::uint16_t flags = 0;                  // LayerFlags that the element's top layer needs
        TypePower power = TypePower::NO_POWER;    // NO_POWER: any
        TypeElement type = TypeElement::NO_TYPE;  // NO_TYPE: any
        bool acceptsBusy = false;
        bool operator==(const Condition&) const = default;
    };
    struct Cell {
        PVector2 offset;
        Condition condition;
        bool isSide = false;        // needed for the figure to fit, but no part of it
        bool isCheckColor = false;  // has the colour of the others
    };
    // A figure at a place. `origin` is the cell of its first cell.
    struct Placement {
        int figure = 0;
        PVector2 origin;
    };
    // A placement that covers a cell with its `anchor`-th cell, side cells not counted.
    struct Entry {
        std::uint32_t placement = 0;
        std::uint32_t next = 0;  // the next entry of the same cell; 0 is none
        int anchor = 0;
    };

    // Figures are numbered as they come. The first cell is never a side cell; a figure whose cells don't all agree
    // about colours can't be searched like this: false, and then it isn't added.
    bool addFigure(const std::vector<Cell>& cells);

    // Reads a board and finds the placements of the figures from `first` to before `last`.
    void search(const Board& board, int first, int last);

    // Calls visit(cell index) for every cell that some placement covers, row by row.
    template <class Visit>
    void forEachCell(Visit visit) const {
        for (int i = 0; i < maxSide; ++i)
            for (unsigned row = _covered[std::size_t(i)]; row; row &= row - 1) visit(i * _cols + __builtin_ctz(row));
    }
    // The entries of a covered cell, by figure ascending: follow `next`.
    const Entry& first(int cell) const { return _entries[_heads[std::size_t(cell)]]; }
    const Entry* next(const Entry& entry) const { return entry.next ? &_entries[entry.next] : nullptr; }

    const Placement& placement(const Entry& entry) const { return _placements[entry.placement]; }
    // Whether all cells of a placement pass a test, side cells aside.
    template <class Test>
    bool all(const Placement& placement, Test test) const {
        for (PVector2 offset : _figures[std::size_t(placement.figure)].cells)
            if (!test(placement.origin + offset)) return false;
        return true;
    }
    // The same cells.
    platform::FixedList<PVector2, maxFigureCells> cells(const Placement& placement) const;

private:
    // A bitboard: 16 bits for each row of the board, with empty ones above and below, so that a set of cells can be
    // read shifted by any offset.
    struct alignas(32) CellSet {
        std::array<std::uint16_t, 3 * maxSide> rows{};
    };
    struct Fit {
        std::array<std::uint16_t, maxSide> rows{};
        bool any = false;
    };
    struct Term {
        std::uint8_t condition = 0;
        bool isCheckColor = false;
        std::int8_t i = 0;
        std::int8_t j = 0;
        bool operator==(const Term&) const = default;
    };
    struct Figure {
        platform::FixedList<std::uint16_t, maxFigureCells> terms;
        platform::FixedList<PVector2, maxFigureCells> cells;  // offsets from the first
    };
    // Elements that are alike for every condition; most boards have a few kinds.
    struct Kind {
        std::uint64_t key = 0;
        std::uint32_t conditions = 0;
        std::array<std::uint16_t, maxSide> rows{};
    };

    void read(const Board& board);
    Kind& kindOf(std::uint64_t key, const Element& element);

    std::vector<Condition> _conditions;
    std::vector<Term> _terms;
    std::vector<Figure> _figures;

    // Of the last search.
    int _cols = 0;
    std::vector<Kind> _kinds;
    std::vector<CellSet> _sets;        // one per condition
    std::array<CellSet, 3> _colors{};  // the bits of the colours
    std::vector<Fit> _fits;            // one per term: where the first cell can be
    std::vector<Placement> _placements;
    std::vector<Entry> _entries;
    std::array<std::uint16_t, maxSide> _covered{};
    std::array<std::uint32_t, maxCells> _heads{};
};

}  // namespace engine
