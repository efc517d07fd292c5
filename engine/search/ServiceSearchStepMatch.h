#pragma once

#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/search/FigureSearch.h"
#include "engine/search/MovePattern.h"

namespace engine {

// Finds the moves that the player could make on a board.
//
// A pattern is tried as it lay when it last fitted, then after one, two and three quarter turns. So what a search
// finds first depends on the searches before it, and each core has a search of its own.
class ServiceSearchStepMatch {
public:
    explicit ServiceSearchStepMatch(std::shared_ptr<const RuleSet> rules);

    // The move of the first pattern that fits with one of its elements on the cell. `busy` marks the elements of the
    // move, so that no other move can take them; whoever asks for that clears the marks.
    std::optional<StepMatch> findStepMatch(Board& board, int cell, bool busy, TypePriority priority);
    // The first pattern that would fit if all colours were equal.
    std::optional<StepMatch> findStepMatchWithoutColor(const Board& board, int cell, TypePriority priority);
    // Whether a move of a class runs through a cell.
    bool isFindShapeStep(const Board& board, int cell, TypePriority priority = TypePriority::ALL);
    // The first pattern that would fit if its blank cells (colour 0) had `color` and the hooks too. The first hook's
    // cell may also be the one swapped into.
    std::optional<StepMatch> findHalfShapeByHooks(const Board& board, int color, std::span<const int> hooks,
                                                  TypePriority priority);

    // The moves of the whole board, row by row. With `busy` no two of them share an element; without it each cell
    // gives a move for every pattern that fits there, so that a swap may be listed several times.
    // The lists live until the next search.
    const std::vector<StepMatch>& findAllStepMatch(Board& board, bool busy, TypePriority priority) &;
    // Every placement of every pattern at every cell.
    const std::vector<StepMatch>& findAllStepMatchOnField(const Board& board, TypePriority priority) &;
    // The same, cell by cell: the reference implementation. It serves patterns that the bitboards can't express, and
    // tests compare the bitboard search with it.
    const std::vector<StepMatch>& findAllStepMatchByCells(Board& board, bool busy, TypePriority priority) &;
    const std::vector<StepMatch>& findAllStepMatchOnFieldByCells(const Board& board, TypePriority priority) &;

    bool isHaveOneStepMatch(const Board& board);

    void resetPatterns();  // all lie as they are drawn again

private:
    // The patterns of a class lie side by side.
    struct Range {
        std::size_t first = 0;
        std::size_t last = 0;
    };
    Range rangeOf(TypePriority priority) const;
    int rankOf(const FigureSearch::Entry& entry) const;

    std::shared_ptr<const RuleSet> _rules;
    std::vector<MovePattern> _patterns;
    FigureSearch _figures;  // four for each pattern, one a turn
    bool _areFiguresWhole = true;
    std::vector<StepMatch> _found;
};

}  // namespace engine
