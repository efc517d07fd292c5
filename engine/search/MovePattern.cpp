/*
 * Tests cell by cell whether a move pattern lies on a board and describes the move if it does. The
 * constructor prepares the four turns of the pattern and the colour masks for mayFit(). The
 * searches differ mainly in the colours they let pass: each hands its own test to lay(), directly
 * or through layInAnyTurn(), and lay() checks one placement and has step() build the move.
 * layInAnyTurn() remembers the turn of a hit, so earlier hits change the order in which later
 * calls try the turns.
 */
#include "engine/search/MovePattern.h"

#include <algorithm>

#include "platform/data/Record.h"

namespace engine {
namespace {

// The direction goes 0, 3, 2, 1 and back to 0. It has to keep pace with quarterTurn(), or a turned
// pattern would name the wrong cell to swap into.
Direction turned(Direction direction) {
    switch (direction) {
        case Direction::DIR_0: return Direction::DIR_3;
        case Direction::DIR_1: return Direction::DIR_0;
        case Direction::DIR_2: return Direction::DIR_1;
        case Direction::DIR_3: return Direction::DIR_2;
        default: return direction;
    }
}

bool isValidBox(const Element* element) {
    // Accepts null, so lay() can pass on a lookup that found nothing. Busy elements get through
    // here; lay() refuses them except on side cells.
    return element && !(element->marks & (markActive | markRemove | markRemoveImpact));
}

bool isValidItem(const MShapeItem& item, const Element& element) {
    const Layer& layer = element.property();
    return (item.checkPower == TypePower::NO_POWER || item.checkPower == element.power) &&
           (item.checkType == TypeElement::NO_TYPE || item.checkType == layer.typeElement) &&
           (!item.isCheckSwap || layer.has(canSwap)) && (!item.isCheckMatch || layer.has(canMatch));
}

// The colour of a move is that of the first element that has to have one, for the whole of a test.
class BaseColor {
public:
    explicit BaseColor(bool checkColor) : _checkColor(checkColor) {}
    bool fits(const MShapeItem& item, const Element& element) {
        if (!_checkColor || !item.isCheckColor) return true;
        // A blank leaves the colour at 0 and fails, and the next element asked may still set it.
        if (_color == 0) _color = element.color;
        return _color != 0 && _color == element.color;  // blanks and super boosters match nobody
    }

private:
    bool _checkColor;
    int _color = 0;
};

}  // namespace

bool StepMatch::hasPoint(PVector2 point) const {
    return std::find(elements.begin(), elements.end(), point) != elements.end();
}

std::string StepMatch::text(const Board& board) const {
    std::string text = "StepMatch \npriority = " + std::string(platform::nameOf(priority)) +
                       "\nnum elements = " + std::to_string(elements.size()) + "\n";
    // The colours are those of the board passed in, which may have changed since the move was
    // found.
    for (PVector2 cell : elements)
        text += "  " + cell.text() + " " + std::to_string(int(board[cell].element.color)) + " \n";
    return text;
}

// Only a pointer to the mask is kept, so the mask has to outlive the pattern.
MovePattern::MovePattern(const MShapeStep& mask) : _mask(&mask) {
    Direction direction = mask.startDirection;
    for (std::size_t turn = 0; turn < 4; ++turn) {
        for (std::size_t item = 0; item < mask.mask.size(); ++item)
            _positions[turn][item] = turn == 0 ? mask.mask[item].position : quarterTurn(_positions[turn - 1][item]);
        _directions[turn] = direction;
        direction = turned(direction);
    }
    // The elements of a move leave out side items, so the start is counted without them: a mask of
    // side, element, start gives 1.
    for (const MShapeItem& item : mask.mask) {
        if (item.isStartPoint) break;
        if (!item.isSide) ++_start;
    }

    const bool isOneColor =
        !mask.mask.empty() && !mask.mask[0].isSide &&
        std::ranges::all_of(mask.mask, [](const MShapeItem& item) { return item.isSide || item.isCheckColor; });
    // With no masks mayFit() lets every cell through, as colour alone can't rule out a pattern
    // that leaves some of its cells free.
    if (!isOneColor) return;
    for (int turn = 0; turn < turns(); ++turn)
        for (std::size_t anchor = 0; anchor < mask.mask.size(); ++anchor) {
            if (mask.mask[anchor].isSide) continue;
            ColorSet& colors = _colors.emplace_back();
            // The offsets are seen from the anchor, because the tested cell can be any element of
            // the pattern. Three in a row around their middle one need bits 23, 24 and 25.
            for (std::size_t item = 0; item < mask.mask.size(); ++item)
                if (!mask.mask[item].isSide) colors |= bitAround(position(item, turn) - position(anchor, turn));
        }
}

// The elements must come in the mask's order without side cells, since _start is an index into
// them.
StepMatch MovePattern::step(int turn, const platform::FixedList<PVector2, maxShapeCells>& elements) const {
    return {.priority = _mask->priority,
            .typeMatch = _mask->typeMatch,
            .actionDirection = _directions[std::size_t(turn)],
            .isCombo = _mask->isCombo,
            .isBooster = _mask->isBooster,
            .actionElements = elements[_start],
            .elements = elements};
}

template <class Test>
std::optional<StepMatch> MovePattern::lay(const Board& board, PVector2 start, std::size_t anchor, int turn,
                                          Test test) const {
    platform::FixedList<PVector2, maxShapeCells> elements;
    for (std::size_t i = 0; i < _mask->mask.size(); ++i) {
        const MShapeItem& item = _mask->mask[i];
        // Moves the pattern so that its anchor lies on `start`: with start (4, 4), the anchor at
        // (0, 1) and the item at (0, 3) this gives (4, 6).
        const PVector2 position = start + this->position(i, turn) - this->position(anchor, turn);
        const Element* element = board.findElement(position);
        // The test first: it notes the colour of the move even from an element that then doesn't do.
        if (!isValidBox(element) || (!item.isSide && element->has(markBusy)) || !test(item, *element, position) ||
            !isValidItem(item, *element))
            return {};
        if (!item.isSide) elements.push_back(position);
    }
    return step(turn, elements);
}

template <class Test>
std::optional<StepMatch> MovePattern::layInAnyTurn(const Board& board, int cell, bool onSide, Test test) {
    for (int i = 0; i < turns(); ++i) {
        // Begins with the turn of the last hit and wraps round: from 3 the order is 3, 0, 1, 2. A
        // pattern that can't rotate is tried only as it lies.
        const int turn = (_turn + i) % 4;
        for (std::size_t anchor = 0; anchor < _mask->mask.size(); ++anchor) {
            if (_mask->mask[anchor].isSide && !onSide) continue;
            if (auto step = lay(board, board.cellOf(cell), anchor, turn, test)) {
                _turn = std::uint8_t(turn);
                return step;
            }
        }
    }
    return {};
}

std::optional<StepMatch> MovePattern::isFindShape(const Board& board, int cell, bool checkColor) {
    if (!board[cell].hasElement() || !isValidBox(&board[cell].element)) return {};
    // One object for all placements tried: a colour noted in a placement that failed also binds
    // the ones after it.
    BaseColor base(checkColor);
    return layInAnyTurn(board, cell, false, [&](const MShapeItem& item, const Element& element, PVector2) {
        return base.fits(item, element);
    });
}

void MovePattern::findShape(const Board& board, int cell, std::vector<StepMatch>& found) const {
    if (!board[cell].hasElement() || !isValidBox(&board[cell].element)) return;
    BaseColor base(true);
    // Starts from the remembered turn but doesn't change it, and goes on after a hit to collect
    // the rest.
    for (int i = 0; i < turns(); ++i)
        for (std::size_t anchor = 0; anchor < _mask->mask.size(); ++anchor)
            if (!_mask->mask[anchor].isSide)
                if (auto step = lay(board, board.cellOf(cell), anchor, (_turn + i) % 4,
                                    [&](const MShapeItem& item, const Element& element, PVector2) {
                                        return base.fits(item, element);
                                    }))
                    found.push_back(*step);
}

std::optional<StepMatch> MovePattern::isFindHalfShapeByHooks(int color, const Board& board,
                                                             std::span<const int> hooks) {
    // A single unusable hook ends the test, even one that the pattern wouldn't cover.
    for (int hook : hooks)
        if (!board[hook].hasElement() || !isValidBox(&board[hook].element)) return {};
    if (hooks.empty()) return {};
    // Only the first hook is sure to lie under the pattern. The others are not required to, they
    // merely pass with any colour where the pattern reaches them.
    return layInAnyTurn(board, hooks.front(), true,
                        [&](const MShapeItem& item, const Element& element, PVector2 position) {
                            return item.isSide || element.color == color || element.color == 0 ||
                                   std::find(hooks.begin(), hooks.end(), board.indexOf(position)) != hooks.end();
                        });
}

std::optional<StepMatch> MovePattern::isFindHalfShape(const Board& board, int cell, int baseColor) {
    if (!board[cell].hasElement() || !isValidBox(&board[cell].element)) return {};
    // Every item but the side ones is held to the colour, whether or not it asks for a colour
    // check. That includes the tested cell itself, unless it is the one swapped into.
    return layInAnyTurn(board, cell, true, [&](const MShapeItem& item, const Element& element, PVector2) {
        return item.isSide || element.color == baseColor || element.color == -1;
    });
}

}  // namespace engine
