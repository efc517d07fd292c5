#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/config/RuleSet.h"
#include "engine/model/Board.h"
#include "engine/search/ColorsAround.h"

namespace engine {

// A move that the player could make: a swap that completes a match or joins two boosters.
struct StepMatch {
    TypePriority priority = TypePriority::HIGH;
    TypeMatchShape typeMatch = TypeMatchShape::NONE;
    Direction actionDirection = Direction::DIR_0;  // in which the element is swapped
    bool isCombo = false;
    bool isBooster = false;
    PVector2 actionElements;  // the cell of the element that is swapped
    // The cells of all that take part, in the pattern's order; the one that is swapped into does not.
    platform::FixedList<PVector2, maxShapeCells> elements;

    PVector2 partner() const { return actionElements + offset(actionDirection); }  // the cell that it is swapped into
    std::array<PVector2, 2> cells() const { return {actionElements, partner()}; }  // as an input takes them
    bool hasPoint(PVector2 point) const;
    std::string text(const Board& board) const;
    bool operator==(const StepMatch&) const = default;
};

// A move pattern and how it lies: after a hit it stays as it was turned, and the next test starts from there. The
// tests here go cell by cell and say what a possible move is; the search of a whole board finds the same on bitboards.
class MovePattern {
public:
    explicit MovePattern(const MShapeStep& mask);

    // False when the pattern can't fit on a cell because of the colours around it.
    bool mayFit(ColorSet colorsAround) const { return _colors.empty() || engine::mayFit(_colors, colorsAround); }

    // Whether the pattern fits with one of its elements on the cell, as it lies or after up to three quarter turns.
    std::optional<StepMatch> isFindShape(const Board& board, int cell, bool checkColor);
    // Every placement on the cell, in every turn. Symmetric patterns give the same cells more than once.
    void findShape(const Board& board, int cell, std::vector<StepMatch>& found) const;

    // Whether the pattern fits around the hooks, when these and all blanks had the colour. The first hook may also be
    // the cell that is swapped into.
    std::optional<StepMatch> isFindHalfShapeByHooks(int color, const Board& board, std::span<const int> hooks);
    std::optional<StepMatch> isFindHalfShape(const Board& board, int cell, int baseColor);

    const MShapeStep& mask() const { return *_mask; }
    PVector2 position(std::size_t item, int turn) const { return _positions[std::size_t(turn)][item]; }
    int turn() const { return _turn; }
    void setTurn(int turn) { _turn = std::uint8_t(turn); }
    int turns() const { return _mask->isCanRotate ? 4 : 1; }

    // The move of a placement; `elements` are its cells without the one that is swapped into.
    StepMatch step(int turn, const platform::FixedList<PVector2, maxShapeCells>& elements) const;

private:
    template <class Test>
    std::optional<StepMatch> lay(const Board& board, PVector2 start, std::size_t anchor, int turn, Test test) const;
    template <class Test>
    std::optional<StepMatch> layInAnyTurn(const Board& board, int cell, bool onSide, Test test);

    const MShapeStep* _mask;
    std::array<std::array<PVector2, maxShapeCells>, 4> _positions{};  // by turn and item
    std::array<Direction, 4> _directions{};
    std::vector<ColorSet> _colors;  // for each way to lie on a cell; empty when not all need one colour
    std::uint8_t _start = 0;        // the start element among the elements of a move
    std::uint8_t _turn = 0;
};

}  // namespace engine
