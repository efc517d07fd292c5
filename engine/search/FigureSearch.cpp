/*
 * Finds figures on a board by shifting and intersecting bitboards. addFigure() breaks a figure
 * into terms, each a condition at an offset from the first cell, and equal terms are shared
 * between figures. search() has read() turn the board into one bitboard per condition and three
 * for the colours, works out for each term where a first cell could be, and intersects these
 * results figure by figure. Each hit becomes a placement, and linked entries lead from every
 * covered cell to its placements. The results last until the next search.
 */
#include "engine/search/FigureSearch.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {
namespace {

// A bit for every cell. Two halves, because vectors of 16 bytes stay in the registers of every processor.
struct Rows {
    using Half = std::uint16_t __attribute__((vector_size(maxSide)));
    Half top{};
    Half bottom{};

    static Rows of(const std::uint16_t* rows) {
        Rows read;
        std::memcpy(&read.top, rows, sizeof read.top);
        // The second half starts eight rows down, as 16 bytes hold eight rows of 16 bits.
        std::memcpy(&read.bottom, rows + maxSide / 2, sizeof read.bottom);
        return read;
    }
    void to(std::uint16_t* rows) const {
        std::memcpy(rows, &top, sizeof top);
        std::memcpy(rows + maxSide / 2, &bottom, sizeof bottom);
    }
    Rows operator&(Rows other) const { return {top & other.top, bottom & other.bottom}; }
    Rows operator|(Rows other) const { return {top | other.top, bottom | other.bottom}; }
    Rows operator^(Rows other) const { return {top ^ other.top, bottom ^ other.bottom}; }
    Rows operator~() const { return {~top, ~bottom}; }
    bool any() const {
        std::array<std::uint64_t, 2> words;
        const Half both = top | bottom;
        std::memcpy(words.data(), &both, sizeof both);
        return words[0] | words[1];
    }
};

// The cells whose neighbour at an offset is in a set.
template <class CellSet>
Rows at(const CellSet& set, int di, int dj) {
    // Bit j of row i in the result is bit j + dj of row i + di in the set. The empty rows above
    // and below take up di. Each row is a lane of its own, so bits shifted past its end vanish
    // instead of wrapping into the next row.
    const Rows rows = Rows::of(set.rows.data() + maxSide + di);
    return dj >= 0 ? Rows{rows.top >> dj, rows.bottom >> dj} : Rows{rows.top << -dj, rows.bottom << -dj};
}

// An element with one of these marks enters no bitboard. Busy ones do enter, because a condition
// may accept them.
constexpr std::uint8_t unusable = markActive | markRemove | markRemoveImpact;

// All that a condition can ask of an element.
std::uint64_t keyOf(const Element& element) {
    const Layer& layer = element.property();
    // Equal keys must mean equal answers from meets(), so whatever a condition asks has to be part
    // of the key. Colour stays out, it has its own bitboards.
    return std::uint64_t(layer.flags) | std::uint64_t(layer.typeElement) << 16 | std::uint64_t(element.power) << 24 |
           std::uint64_t(element.marks & markBusy) << 32;
}

bool meets(const Element& element, const FigureSearch::Condition& condition) {
    const Layer& layer = element.property();
    return (layer.flags & condition.flags) == condition.flags &&
           (condition.power == TypePower::NO_POWER || condition.power == element.power) &&
           (condition.type == TypeElement::NO_TYPE || condition.type == layer.typeElement) &&
           (condition.acceptsBusy || !element.has(markBusy));
}

template <class T>
std::size_t placeIn(std::vector<T>& list, const T& item) {
    // Equal items share one index, which is why search() computes a term only once, however many
    // figures use it.
    const auto found = std::find(list.begin(), list.end(), item);
    if (found != list.end()) return std::size_t(found - list.begin());
    list.push_back(item);
    return list.size() - 1;
}

}  // namespace

bool FigureSearch::addFigure(const std::vector<Cell>& cells) {
    if (cells.empty() || cells.size() > maxFigureCells || cells.front().isSide) return false;
    const PVector2 origin = cells.front().offset;
    // Colours are tested by comparing a cell with the first one, so the figure's own cells must
    // either all take part in that or none.
    for (const Cell& cell : cells)
        if (!cell.isSide && cell.isCheckColor != cells.front().isCheckColor) return false;

    Figure figure;
    for (const Cell& cell : cells) {
        const PVector2 offset = cell.offset - origin;
        if (std::max(std::abs(offset.i), std::abs(offset.j)) >= maxSide) return false;
        const std::size_t condition = placeIn(_conditions, cell.condition);
        // Kind::conditions has 32 bits, one for each condition.
        if (condition >= 32) return false;
        figure.terms.push_back(std::uint16_t(placeIn(
            _terms, Term{std::uint8_t(condition), cell.isCheckColor, std::int8_t(offset.i), std::int8_t(offset.j)})));
        // A side cell adds a term but no cell: it decides whether the figure fits, yet never
        // counts as covered.
        if (!cell.isSide) figure.cells.push_back(offset);
    }
    _figures.push_back(figure);
    _sets.resize(_conditions.size());
    _fits.resize(_terms.size());
    // The kinds kept so far hold answers for the old list of conditions.
    _kinds.clear();
    return true;
}

FigureSearch::Kind& FigureSearch::kindOf(std::uint64_t key, const Element& element) {
    for (Kind& kind : _kinds)
        if (kind.key == key) return kind;
    Kind& kind = _kinds.emplace_back();
    kind.key = key;
    for (std::size_t i = 0; i < _conditions.size(); ++i)
        if (meets(element, _conditions[i])) kind.conditions |= 1u << i;
    return kind;
}

void FigureSearch::read(const Board& board) {
    // Only the rows are emptied. The kinds and their answers serve the next board too.
    for (Kind& kind : _kinds) kind.rows = {};
    std::array<std::array<std::uint16_t, maxSide>, 8> colors{};
    Kind* kind = nullptr;
    const Box* box = board.begin();
    for (std::size_t i = 0; i < std::size_t(board.rows()); ++i)
        for (int j = 0; j < board.cols(); ++j, ++box) {
            const Element& element = box->element;
            if (!box->hasElement() || element.marks & unusable) continue;
            const std::uint64_t key = keyOf(element);
            // Trying the last kind first saves the lookup in a run of like elements. kindOf() may
            // move the list, so only the pointer it gave last may be used.
            if (!kind || kind->key != key) kind = &kindOf(key, element);
            kind->rows[i] |= std::uint16_t(1u << j);
            colors[std::size_t(element.color & 7)][i] |= std::uint16_t(1u << j);
        }

    for (std::size_t i = 0; i < _sets.size(); ++i) {
        Rows set;
        for (const Kind& alike : _kinds)
            if (alike.conditions >> i & 1) set = set | Rows::of(alike.rows.data());
        set.to(_sets[i].rows.data() + maxSide);
    }
    for (std::size_t bit = 0; bit < _colors.size(); ++bit) {
        Rows set;
        // Colour 0 is left out, so blanks have no bit in any of the three boards. Colour 5, binary
        // 101, is in the first and the third.
        for (std::size_t color = 1; color < colors.size(); ++color)
            if (color >> bit & 1) set = set | Rows::of(colors[color].data());
        set.to(_colors[bit].rows.data() + maxSide);
    }
}

void FigureSearch::search(const Board& board, int first, int last) {
    _cols = board.cols();
    _placements.clear();
    // Entry 0 is a dummy, which leaves the index 0 free to mean the end of a list.
    _entries.assign(1, {});
    _covered = {};
    read(board);

    const std::array<Rows, 3> colors{at(_colors[0], 0, 0), at(_colors[1], 0, 0), at(_colors[2], 0, 0)};
    for (std::size_t i = 0; i < _terms.size(); ++i) {
        const Term term = _terms[i];
        Rows fit = at(_sets[term.condition], term.i, term.j);
        if (term.isCheckColor) {
            Rows differs;
            for (std::size_t bit = 0; bit < colors.size(); ++bit)
                differs = differs | (colors[bit] ^ at(_colors[bit], term.i, term.j));
            fit = fit & ~differs;
            // A blank or a super booster has the colour of nobody.
            if (term.i == 0 && term.j == 0) fit = fit & (colors[0] | colors[1] | colors[2]);
        }
        fit.to(_fits[i].rows.data());
        _fits[i].any = fit.any();
    }

    // From the last figure to the first, so that each cell lists the first figure first.
    for (int index = last - 1; index >= first; --index) {
        const Figure& figure = _figures[std::size_t(index)];
        if (!_fits[figure.terms[0]].any) continue;  // no booster on the board, no pair of boosters
        Rows fit = Rows::of(_fits[figure.terms[0]].rows.data());
        for (std::size_t i = 1; i < figure.terms.size(); ++i) fit = fit & Rows::of(_fits[figure.terms[i]].rows.data());
        if (!fit.any()) continue;
        std::array<std::uint64_t, maxCells / 64> words;
        std::memcpy(words.data(), &fit, sizeof words);
        for (int i = 0; i < int(words.size()); ++i)
            for (std::uint64_t word = words[std::size_t(i)]; word; word &= word - 1) {
                // A word holds four rows: bit 18 of word 1 is 64 + 18 = 82, which is row 5, column
                // 2.
                const int bit = 64 * i + __builtin_ctzll(word);
                const PVector2 origin{bit / maxSide, bit % maxSide};
                for (std::size_t anchor = 0; anchor < figure.cells.size(); ++anchor) {
                    const PVector2 cell = origin + figure.cells[anchor];
                    std::uint16_t& covered = _covered[std::size_t(cell.i)];
                    std::uint32_t& head = _heads[std::size_t(board.indexOf(cell))];
                    // _heads isn't cleared between searches. Until the covered bit is set, the
                    // head is left over from an earlier search and must not be linked to.
                    const bool isFirst = !(covered >> cell.j & 1);
                    _entries.push_back({std::uint32_t(_placements.size()), isFirst ? 0 : head, int(anchor)});
                    // New entries go in front. Within one figure the origins ascend, so a cell
                    // lists the last origin first, and the anchors come in no useful order.
                    head = std::uint32_t(_entries.size() - 1);
                    covered |= std::uint16_t(1u << cell.j);
                }
                _placements.push_back({index, origin});
            }
    }
}

platform::FixedList<PVector2, FigureSearch::maxFigureCells> FigureSearch::cells(const Placement& placement) const {
    platform::FixedList<PVector2, maxFigureCells> cells;
    for (PVector2 offset : _figures[std::size_t(placement.figure)].cells) cells.push_back(placement.origin + offset);
    return cells;
}

}  // namespace engine
