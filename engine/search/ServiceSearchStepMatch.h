#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/config/RuleSet.h"
#include "engine/model/Board.h"

namespace engine {

// A move that the player could make: a swap that completes a match or joins two boosters.
struct StepMatch {
    TypePriority priority = TypePriority::HIGH;
    TypeMatchShape typeMatch = TypeMatchShape::NONE;
    Direction actionDirection = Direction::DIR_0;  // in which the element is swapped
    bool isCombo = false;
    bool isBooster = false;
    PVector2 actionElements;                               // the cell of the element that is swapped
    platform::FixedList<PVector2, maxShapeCells> elements; // the cells of all that take part, without the one swapped into

    bool hasPoint(PVector2 point) const;
    bool operator==(const StepMatch&) const = default;
};

// Finds the moves that the player could make on a board.
//
// A pattern is tried as it lay when it last fitted, then after one, two and three quarter turns. So what a search
// finds first depends on the searches before it, and each core has a search of its own.
class ServiceSearchStepMatch {
public:
    explicit ServiceSearchStepMatch(std::shared_ptr<const RuleSet> rules);

    // The move of the first pattern that fits with one of its elements on the cell. `busy` marks the elements of the
    // move, so that no other move can take them; without it their marks are cleared.
    std::optional<StepMatch> findStepMatch(Board& board, int cell, bool busy, TypePriority priority);
    // The first pattern that would fit if all colours were equal.
    std::optional<StepMatch> findStepMatchWithoutColor(Board& board, int cell, TypePriority priority);
    // Whether a move of a class runs through a cell.
    bool isFindShapeStep(const Board& board, int cell, TypePriority priority = TypePriority::ALL);

    // The moves of the whole board, row by row. With `busy` no two of them share an element; without it each cell
    // gives a move for every pattern that fits there, so that a swap may be listed several times.
    // The lists live until the next search.
    const std::vector<StepMatch>& findAllStepMatch(Board& board, bool busy, TypePriority priority);
    // The same, but without `busy` every placement of every pattern at every cell.
    const std::vector<StepMatch>& findAllStepMatchOnField(Board& board, bool busy, TypePriority priority);
    bool isHaveOneStepMatch(Board& board);

    // The move of the first pattern that fits around the cells `hooks` if its blank cells (colour 0) had `color` and
    // the hooks too. The first hook's cell may also be the one swapped into.
    std::optional<StepMatch> findHalfShapeByHooks(Board& board, int color, std::span<const int> hooks, TypePriority priority);

private:
    std::shared_ptr<const RuleSet> _rules;
    std::vector<std::uint8_t> _turns;  // how each pattern lies, in quarter turns
    std::vector<StepMatch> _found;
};

}  // namespace engine
