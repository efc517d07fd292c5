#include "engine/search/ServiceSearchStepMatch.h"

#include <algorithm>
#include <cstdint>

namespace engine {
namespace {

constexpr int turns = 4;

void markAll(Board& board, const StepMatch& step) {
    for (PVector2 cell : step.elements) board[cell].element.mark(markBusy);
}

}  // namespace

ServiceSearchStepMatch::ServiceSearchStepMatch(std::shared_ptr<const RuleSet> rules) : _rules(std::move(rules)) {
    for (const MShapeStep& mask : _rules->patterns) {
        const MovePattern& pattern = _patterns.emplace_back(mask);
        for (int turn = 0; turn < turns; ++turn) {
            std::vector<FigureSearch::Cell> cells;
            for (std::size_t i = 0; i < mask.mask.size(); ++i) {
                const MShapeItem& item = mask.mask[i];
                cells.push_back({.offset = pattern.position(i, turn),
                                 .condition = {.flags = std::uint16_t((item.isCheckSwap ? canSwap : 0) |
                                                                      (item.isCheckMatch ? canMatch : 0)),
                                               .power = item.checkPower,
                                               .type = item.checkType,
                                               .acceptsBusy = item.isSide},
                                 .isSide = item.isSide,
                                 .isCheckColor = item.isCheckColor});
            }
            _areFiguresWhole = _areFiguresWhole && mask.isCanRotate && _figures.addFigure(cells);
        }
    }
}

ServiceSearchStepMatch::Range ServiceSearchStepMatch::rangeOf(TypePriority priority) const {
    if (priority == TypePriority::ALL) return {0, _patterns.size()};
    Range range;
    while (range.first < _patterns.size() && _patterns[range.first].mask().priority != priority) ++range.first;
    range.last = range.first;
    while (range.last < _patterns.size() && _patterns[range.last].mask().priority == priority) ++range.last;
    return range;
}

std::optional<StepMatch> ServiceSearchStepMatch::findStepMatch(Board& board, int cell, bool busy,
                                                               TypePriority priority) {
    const Range range = rangeOf(priority);
    const ColorSet colors = colorsAround(board, cell);
    for (std::size_t i = range.first; i < range.last; ++i) {
        if (!_patterns[i].mayFit(colors)) continue;
        if (auto step = _patterns[i].isFindShape(board, cell, true)) {
            if (busy) markAll(board, *step);
            return step;
        }
    }
    return {};
}

std::optional<StepMatch> ServiceSearchStepMatch::findStepMatchWithoutColor(const Board& board, int cell,
                                                                           TypePriority priority) {
    const Range range = rangeOf(priority);
    for (std::size_t i = range.first; i < range.last; ++i)
        if (auto step = _patterns[i].isFindShape(board, cell, false)) return step;
    return {};
}

bool ServiceSearchStepMatch::isFindShapeStep(const Board& board, int cell, TypePriority priority) {
    const Range range = rangeOf(priority);
    const ColorSet colors = colorsAround(board, cell);
    for (std::size_t i = range.first; i < range.last; ++i)
        if (_patterns[i].mayFit(colors) && _patterns[i].isFindShape(board, cell, true)) return true;
    return false;
}

std::optional<StepMatch> ServiceSearchStepMatch::findHalfShapeByHooks(const Board& board, int color,
                                                                      std::span<const int> hooks,
                                                                      TypePriority priority) {
    const Range range = rangeOf(priority);
    for (std::size_t i = range.first; i < range.last; ++i)
        if (auto step = _patterns[i].isFindHalfShapeByHooks(color, board, hooks)) return step;
    return {};
}

// The order in which a pattern is tried at a cell: turn by turn from the one it lies in, then item by item.
int ServiceSearchStepMatch::rankOf(const FigureSearch::Entry& entry) const {
    const int figure = _figures.placement(entry).figure;
    const int turn = (figure % turns - _patterns[std::size_t(figure / turns)].turn() + turns) % turns;
    return turn * maxShapeCells + entry.anchor;
}

const std::vector<StepMatch>& ServiceSearchStepMatch::findAllStepMatch(Board& board, bool busy,
                                                                       TypePriority priority) & {
    if (!_areFiguresWhole) return findAllStepMatchByCells(board, busy, priority);
    const Range range = rangeOf(priority);
    _found.clear();
    _figures.search(board, int(range.first) * turns, int(range.last) * turns);
    _figures.forEachCell([&](int cell) {
        if (busy && board[cell].element.has(markBusy)) return;
        const FigureSearch::Entry* entry = &_figures.first(cell);
        while (entry) {
            // The entries of one pattern stand together; the one that is tried first counts.
            const int pattern = _figures.placement(*entry).figure / turns;
            const FigureSearch::Entry* best = nullptr;
            for (; entry && _figures.placement(*entry).figure / turns == pattern; entry = _figures.next(*entry)) {
                if (best && rankOf(*best) < rankOf(*entry)) continue;
                if (busy && !_figures.all(_figures.placement(*entry),
                                          [&](PVector2 at) { return !board[at].element.has(markBusy); }))
                    continue;
                best = entry;
            }
            if (!best) continue;
            const FigureSearch::Placement& placement = _figures.placement(*best);
            MovePattern& found = _patterns[std::size_t(pattern)];
            found.setTurn(placement.figure % turns);
            _found.push_back(found.step(found.turn(), _figures.cells(placement)));
            if (!busy) continue;
            markAll(board, _found.back());
            return;
        }
    });
    return _found;
}

const std::vector<StepMatch>& ServiceSearchStepMatch::findAllStepMatchOnField(const Board& board,
                                                                              TypePriority priority) & {
    if (!_areFiguresWhole) return findAllStepMatchOnFieldByCells(board, priority);
    const Range range = rangeOf(priority);
    _found.clear();
    _figures.search(board, int(range.first) * turns, int(range.last) * turns);
    std::vector<const FigureSearch::Entry*> entries;
    _figures.forEachCell([&](int cell) {
        entries.clear();
        for (const FigureSearch::Entry* entry = &_figures.first(cell); entry; entry = _figures.next(*entry))
            entries.push_back(entry);
        std::ranges::sort(entries, {}, [&](const FigureSearch::Entry* entry) {
            return std::pair(_figures.placement(*entry).figure / turns, rankOf(*entry));
        });
        for (const FigureSearch::Entry* entry : entries) {
            const FigureSearch::Placement& placement = _figures.placement(*entry);
            _found.push_back(_patterns[std::size_t(placement.figure / turns)].step(placement.figure % turns,
                                                                                   _figures.cells(placement)));
        }
    });
    return _found;
}

const std::vector<StepMatch>& ServiceSearchStepMatch::findAllStepMatchByCells(Board& board, bool busy,
                                                                              TypePriority priority) & {
    const Range range = rangeOf(priority);
    _found.clear();
    for (int cell = 0; cell < board.size(); ++cell)
        for (std::size_t i = range.first; i < range.last; ++i)
            if (auto step = _patterns[i].isFindShape(board, cell, true)) {
                _found.push_back(*step);
                if (!busy) continue;
                markAll(board, *step);
                break;
            }
    return _found;
}

const std::vector<StepMatch>& ServiceSearchStepMatch::findAllStepMatchOnFieldByCells(const Board& board,
                                                                                     TypePriority priority) & {
    const Range range = rangeOf(priority);
    _found.clear();
    for (int cell = 0; cell < board.size(); ++cell)
        for (std::size_t i = range.first; i < range.last; ++i) _patterns[i].findShape(board, cell, _found);
    return _found;
}

void ServiceSearchStepMatch::resetPatterns() {
    for (MovePattern& pattern : _patterns) pattern.setTurn(0);
}

bool ServiceSearchStepMatch::isHaveOneStepMatch(const Board& board) {
    for (int cell = 0; cell < board.size(); ++cell)
        if (isFindShapeStep(board, cell)) return true;
    return false;
}

}  // namespace engine
