/*
 * Rearranges a board by exchanging elements in pairs, in two phases: planting gathers three
 * elements of one colour into a place named by the step search, then mixing exchanges mirrored
 * cells as long as this makes no match or move. Both phases end in replaceElements(int, int),
 * which marks the two elements active. As isValidElement refuses marked ones, an element changes
 * its place at most once between two calls of resetActive. While _units holds a list, each
 * exchange is written there too. Planting has to come first, because mixing would use up elements
 * and places that it needs.
 */
#include "engine/refill/ServiceShufflingField.h"

#include <algorithm>
#include <bitset>
#include <cstdint>

namespace engine {

namespace {

constexpr std::size_t MATCH_KITTEN = 3;  // elements of one colour for each planting

}  // namespace

// Asks for no matches. The cells come back in ascending order and include those whose element
// stayed.
std::vector<int> ServiceShufflingField::shufflingFieldByTarget(int stepMatchesCount) {
    shuffleElements(0, stepMatchesCount);
    return addElements();
}

std::vector<ShuffleUnit> ServiceShufflingField::shuffleFieldWithInfo(int matchesCount) {
    // The list has to exist before the shuffle, since replaceElements records an exchange only
    // while _units holds one.
    _units.emplace();
    // A count below 1 asks for one match and three moves. From 1 on it is the count itself and one
    // move more, so 2 asks for 2 matches and 3 moves.
    if (matchesCount < 1)
        shuffleElements(1, 3);
    else
        shuffleElements(matchesCount, matchesCount + 1);

    // Taken out and reset at once, so that a later shuffle without info records nothing.
    std::vector<ShuffleUnit> units = std::move(*_units);
    _units.reset();
    std::bitset<maxCells> moved;
    // An exchange writes a unit for each of its two start cells, so the start cells alone tell
    // which elements have moved.
    for (const ShuffleUnit& unit : units) moved.set(std::size_t(board().indexOf(unit.startPos)));
    for (int cell : addElements()) {
        if (moved[std::size_t(cell)]) continue;
        const PVector2 position = board().cellOf(cell);
        units.push_back({position, position, GElement::of(board()[cell].element, position, _play.rotation)});
    }
    return units;
}

void ServiceShufflingField::shuffleElements(int matchesCount, int stepMatchesCount) {
    // Marks that are still set would keep their elements out of this shuffle.
    resetActive();
    plantByTarget(Plant::MATCH, matchesCount);
    // Missing matches are dropped, but missing moves are tried again anywhere: if 3 are asked for
    // and the target's places take 1, plantAnywhere gets the other 2.
    plantAnywhere(Plant::MOVE, plantByTarget(Plant::MOVE, stepMatchesCount));
    shuffleByRows();
    shuffleByColumn();
    resetActive();
}

// Heeds marks that are set already and leaves its own behind; the two methods below clear them
// afterwards.
void ServiceShufflingField::shuffle(int matchesCount, int stepMatchesCount) {
    plantAnywhere(Plant::MATCH, matchesCount);
    plantAnywhere(Plant::MOVE, stepMatchesCount);
    shuffleByRows();
    shuffleByColumn();
}

std::vector<int> ServiceShufflingField::shuffleWithMatches(int matchesCount) {
    shuffle(matchesCount, 0);
    resetActive();
    return addElements();
}

std::vector<int> ServiceShufflingField::shuffleWithMatchStep(int stepMatchesCount) {
    shuffle(0, stepMatchesCount);
    resetActive();
    return addElements();
}

// Whether a shuffle may still move the element of a cell.
bool ServiceShufflingField::isValidElement(int cell) const {
    const Box& box = board()[cell];
    return box.hasElement() && box.element.has(canShuffle) && !box.element.has(markActive) &&
           box.element.power == TypePower::NO_POWER;
}

// Unlike isValidElement this ignores the active mark, so the result is the same before and after
// resetActive.
std::vector<int> ServiceShufflingField::addElements() const {
    std::vector<int> cells;
    for (int cell = 0; cell < board().size(); ++cell) {
        const Box& box = board()[cell];
        if (box.hasElement() && box.element.has(canShuffle) && box.element.power == TypePower::NO_POWER)
            cells.push_back(cell);
    }
    return cells;
}

void ServiceShufflingField::resetActive() {
    for (Box& box : board()) box.element.unmark(markActive);
}

// The order of the tests decides: 12 can be divided by 4, 3 and 2 and gives the right bottom.
// Counting from 0, the corners are right bottom, left top, right top, left bottom, then right
// bottom again.
ShufflePlaceType ServiceShufflingField::getTypePlace(int count) {
    if (count % 4 == 0) return ShufflePlaceType::PLACE_RIGHT_BOTTOM;
    if (count % 3 == 0) return ShufflePlaceType::PLACE_LEFT_BOTTOM;
    return count % 2 == 0 ? ShufflePlaceType::PLACE_RIGHT_TOP : ShufflePlaceType::PLACE_LEFT_TOP;
}

// Plants from the corners in turn; gives how many plantings are missing.
int ServiceShufflingField::plantAnywhere(Plant plant, int count) {
    int missing = count;
    // Elements and place are searched anew each time, because a planting marks its cells. A failed
    // try doesn't end the loop, as the next one starts from another corner.
    for (int k = 0; k < count; ++k)
        missing -= replaceElements(plant, getElementsByAnyColor(), getPlaceStepMatch(getTypePlace(k)));
    return missing;
}

// Takes the first three in index order, wherever they lie; with fewer than three there is no
// result.
std::optional<ShapeCells> ServiceShufflingField::getElementsByColor(int color) const {
    ShapeCells cells;
    for (int cell = 0; cell < board().size(); ++cell) {
        if (board()[cell].element.color != color || !isValidElement(cell)) continue;
        cells.push_back(std::int16_t(cell));
        if (cells.size() == MATCH_KITTEN) return cells;
    }
    return std::nullopt;
}

std::optional<ShapeCells> ServiceShufflingField::getElementsByAnyColor() const {
    for (int color = 1; color <= maxColors; ++color)
        if (auto cells = getElementsByColor(color)) return cells;
    return std::nullopt;
}

// The first place from a corner that would be a move if its elements had one colour.
std::optional<StepMatch> ServiceShufflingField::getPlaceStepMatch(ShufflePlaceType type) {
    const bool fromBottom = type == ShufflePlaceType::PLACE_LEFT_BOTTOM || type == ShufflePlaceType::PLACE_RIGHT_BOTTOM;
    const bool fromRight = type == ShufflePlaceType::PLACE_RIGHT_TOP || type == ShufflePlaceType::PLACE_RIGHT_BOTTOM;
    const int rows = board().rows(), cols = board().cols();
    for (int i = 0; i < rows; ++i)
        for (int j = 0; j < cols; ++j) {
            // The scan runs along the rows away from the corner: with 9 rows and 9 columns the
            // right bottom starts at {8, 8} and goes on to {8, 7}.
            const int cell = board().indexOf({fromBottom ? rows - 1 - i : i, fromRight ? cols - 1 - j : j});
            if (!isValidElement(cell)) continue;
            std::optional<StepMatch> place = _searchSteps.findStepMatchWithoutColor(board(), cell, TypePriority::LOW);
            if (place && std::all_of(place->elements.begin(), place->elements.end(),
                                     [&](PVector2 element) { return isValidElement(board().indexOf(element)); }))
                return place;
        }
    return std::nullopt;
}

// Brings three elements of a colour into the cells of a place. For a match the cell that the move would swap into
// takes the part of the one that would be swapped.
bool ServiceShufflingField::replaceElements(Plant plant, const std::optional<ShapeCells>& elements,
                                            const std::optional<StepMatch>& place) {
    if (!elements || !place) return false;
    ShapeCells cells;
    for (PVector2 cell : place->elements)
        if (plant == Plant::MOVE || cell != place->actionElements) cells.push_back(std::int16_t(board().indexOf(cell)));
    if (plant == Plant::MATCH) {
        const PVector2 swapped = place->partner();
        if (!board().isInside(swapped)) return false;
        cells.push_back(std::int16_t(board().indexOf(swapped)));
    }
    // Nothing has changed up to here, so a refusal leaves board and marks as they were. The
    // partner cell of a match is tested here for the first time.
    if (!std::all_of(cells.begin(), cells.end(), [&](int cell) { return isValidElement(cell); })) return false;

    const int color = board()[(*elements)[0]].element.color;
    auto isPlace = [&](int cell) { return std::find(cells.begin(), cells.end(), cell) != cells.end(); };
    ShapeCells outside;
    // Gathered elements that already lie in the place need no exchange.
    for (std::int16_t cell : *elements)
        if (!isPlace(cell)) outside.push_back(cell);
    for (std::size_t k = 0; k < std::min(cells.size(), elements->size()); ++k) {
        if (board()[cells[k]].element.color == color) continue;
        // A cell that makes a move already is left as it is.
        for (std::int16_t& from : outside) {
            // An exchange marks both cells, so an entry that has served is refused for the next
            // cell of the place, and the entry after it can get its turn.
            if (replaceElements(cells[k], from)) {
                from = cells[k];
                break;
            }
            if (_intellij.isFindStepMatch(cells[k])) break;
        }
    }
    // Cells that had the colour from the start were not exchanged and so are not marked yet;
    // mixing could take them away again.
    for (int cell : cells) board()[cell].element.mark(markActive);
    for (int cell : outside) board()[cell].element.mark(markActive);
    return true;
}

// Exchanges two elements, which then have their places.
bool ServiceShufflingField::replaceElements(int a, int b) {
    if (!isValidElement(a) || !isValidElement(b)) return false;
    Element &elementA = board()[a].element, &elementB = board()[b].element;
    // Written before the swap, while each element still stands in its start cell.
    if (_units) {
        const PVector2 cellA = board().cellOf(a), cellB = board().cellOf(b);
        _units->push_back({cellA, cellB, GElement::of(elementA, cellA, _play.rotation)});
        _units->push_back({cellB, cellA, GElement::of(elementB, cellB, _play.rotation)});
    }
    std::swap(elementA, elementB);
    elementA.mark(markActive);
    elementB.mark(markActive);
    return true;
}

// Pairs each cell with its mirror image in the row: with 9 columns 0 goes with 8 and 3 with 5,
// while column 4 has no partner.
void ServiceShufflingField::shuffleByRows() {
    for (int i = 0; i < board().rows(); ++i)
        for (int j = 0; j < board().cols() / 2; ++j)
            checkReplaceBoxes(board().indexOf({i, j}), board().indexOf({i, board().cols() - 1 - j}));
}

// Gives a second chance to elements that the row pass left alone; those it exchanged are marked
// and refused.
void ServiceShufflingField::shuffleByColumn() {
    for (int i = 0; i < board().rows() / 2; ++i)
        for (int j = 0; j < board().cols(); ++j)
            checkReplaceBoxes(board().indexOf({i, j}), board().indexOf({board().rows() - 1 - i, j}));
}

// A pair off the diagonal comes up twice, but once exchanged it is marked, so the second visit
// can't undo it. On the diagonal a cell meets itself and is refused for its equal colour.
void ServiceShufflingField::shuffleByRowColumn() {
    for (int i = 0; i < board().rows(); ++i)
        for (int j = 0; j < board().cols(); ++j)
            if (board().isInside({j, i})) checkReplaceBoxes(board().indexOf({i, j}), board().indexOf({j, i}));
}

// Exchanges two elements only if that makes neither a match nor a move, so the planted ones stay the only ones.
bool ServiceShufflingField::checkReplaceBoxes(int a, int b) {
    if (!isValidElement(a) || !isValidElement(b)) return false;
    std::int8_t &colorA = board()[a].element.color, &colorB = board()[b].element.color;
    if (colorA == colorB) return false;
    // Refuses a colour that already lies next to its new cell, before the searches are asked. Two
    // cells linked to each other this way are never exchanged, since each sees the other's colour.
    auto isHaveColorAround = [&](int cell, int color) {
        const auto& links = (*_play.layout)[cell].links;
        return std::any_of(links.begin(), links.begin() + 4, [&](const TileLink& link) {
            if (!link.present || link.tile < 0) return false;
            const Box& box = board()[link.tile];
            return box.hasElement() && box.element.color == color;
        });
    };
    if (isHaveColorAround(a, colorB) || isHaveColorAround(b, colorA)) return false;

    // Only the colours change places for the trial. They have to go back before replaceElements,
    // which swaps the whole elements and would otherwise undo the exchange of colours.
    std::swap(colorA, colorB);
    // All four are asked: the search remembers how its patterns lay.
    const bool isMatch = int(_intellij.isFindMatchMask(a)) + int(_intellij.isFindMatchMask(b)) > 0;
    const bool isMove = int(isMatchStepBox(a)) + int(isMatchStepBox(b)) > 0;
    std::swap(colorA, colorB);
    return !isMatch && !isMove && replaceElements(a, b);
}

// Without a link in the step's direction, or with one that leads to no tile, nothing changes and
// the result is false.
bool ServiceShufflingField::setMatchFromStep(const StepMatch& step) {
    const int cell = board().indexOf(step.actionElements);
    const TileLink* link = (*_play.layout)[cell].link(step.actionDirection);
    return link && link->tile >= 0 && replaceElements(cell, link->tile);
}

}  // namespace engine
