/*
 * Works out which cells a booster reaches. The selected functions only read the play, while the
 * activation functions also mark and number what they take and may give elements new powers.
 * Ordinary boosters walk a mask outwards from their cell, activateArea3 chooses up to three areas
 * by what the target needs, and the super booster goes through the whole board by colour. The
 * marks on the board are the shared state: an element that an earlier call has marked is not taken
 * again, so the order of calls affects the result.
 */
#include "engine/powers/Boosters.h"

#include <algorithm>
#include <array>
#include <cstdint>

#include "engine/model/MaskArea3.h"

namespace engine {
namespace {

// An element with any one of these marks is already claimed. markActive is not among them, so it
// alone doesn't keep a booster from taking the element.
constexpr std::uint8_t taken = markBusy | markCreate | markRemove | markRemoveImpact;

// Visits the mask's cells that lie on the board, depth first. Where `visit` answers false the branch ends.
template <class Visit>
void walk(const BoosterMask& mask, const BoardLayout& layout, int cell, Visit visit) {
    // Needs no initial values, provided that parents stand before their children in the mask: a
    // parent's place is filled by then, and the children of a cell off the board are skipped.
    std::array<std::int16_t, BoosterMask::mostSteps> reached;  // by step
    for (std::size_t step = 0; step < mask.steps.size();) {
        const BoosterMask::Step& at = mask.steps[step];
        const int tile = step == 0 ? cell : layout.neighbour(reached[at.parent], at.direction);
        reached[step] = std::int16_t(tile);
        // end is the index just behind a step's whole branch. If step 1 has its end at 4 and lies
        // off the board or is refused, steps 2 and 3 are passed over and the walk goes on at 4.
        // visit never sees a negative tile.
        step = tile >= 0 && visit(tile, at.number) ? step + 1 : at.end;
    }
}

}  // namespace

Cells selected(const BoosterMask& mask, const Play& play, int cell) {
    Cells cells;
    walk(mask, *play.layout, cell, [&](int tile, int) {
        const Box& box = play.state.board[tile];
        // Marks play no part here, and no element ends a branch, so cells behind one that stops
        // boosters are listed too. Cells beyond the capacity are dropped.
        if (box.hasElement() && box.element.has(canRemove) && !cells.full()) cells.push_back(std::int16_t(tile));
        return true;
    });
    return cells;
}

Cells activation(const BoosterMask& mask, Play& play, int cell) {
    Cells cells;
    Box& centre = play.state.board[cell];
    // Has to come before the walk: with an old mark from taken, the booster would be passed over
    // at step 0.
    if (centre.hasElement()) centre.resetElementMarks();  // the booster itself is hit like any other cell
    walk(mask, *play.layout, cell, [&](int tile, std::uint8_t number) {
        Box& box = play.state.board[tile];
        if (!box.hasElement()) {
            // A bare floor has no marks, so its busy flag keeps it from being taken twice.
            if (box.floor.numberLayer > 0 && !box.floor.busy) {
                box.floor.busy = true;
                box.floor.number = number;
                cells.push_back(std::int16_t(tile));
            }
            return true;
        }
        Element& element = box.element;
        // Leaves before the stop test below, so an element that cannot be removed doesn't end the
        // branch.
        if (!element.has(canRemove)) return true;
        if (!(element.marks & taken)) {
            element.marks |= markBusy | (mask.impactRemove ? markRemoveImpact : markRemove);
            element.number = number;
            cells.push_back(std::int16_t(tile));
        }
        // The stopping element itself has been taken by now; only the cells behind it in this
        // branch are spared. This also holds if another booster had claimed it first.
        return !(mask.typeBalance == TypeBalancePower::BALANCE && element.has(stopsBooster));
    });
    return cells;
}

// ---------------------------------------------------------------------------------------------------

namespace {

// The elements on the way of a collectable, down to the end of the run.
void findPositionUnderGrabElement(const Play& play, int cell, std::vector<int>& cells) {
    for (int step = 0; step < play.layout->size(); ++step) {  // links that run in a circle end too
        cell = (*play.layout)[cell].fallsTo();
        if (cell < 0) return;
        const Box& box = play.state.board[cell];
        // Holes, empty cells and other collectables are left out, but the way goes on beneath
        // them.
        if ((*play.layout)[cell].isHidden() || !box.hasElement() || box.element.has(canGrab)) continue;
        // Two collectables in one run share the cells below the lower one, which must be listed
        // once.
        if (std::find(cells.begin(), cells.end(), cell) == cells.end()) cells.push_back(cell);
    }
}

// Hands out at most three areas over all calls of take, so the order of the calls is the order of
// preference. It reads busy marks but sets none itself.
class AreaPick {
public:
    explicit AreaPick(Play& play) : _play(play), _board(play.state.board) {}

    void take(const std::vector<int>& points, bool random) {
        // Each pass spends one area, even if the mask found is empty, so the loop ends after three
        // passes at the latest.
        while (_left > 0 && std::any_of(points.begin(), points.end(), [&](int point) { return isFree(point); })) {
            const std::vector<int> area =
                random ? MaskArea3::findRandomMaskWithPoints(_board, points, int(points.size()) / 2, _play.rng)
                       : MaskArea3::findMaskWithPoints(_board, points);
            // Counts up while _left counts down: 3 - 3 gives 0 for the first area, then 1 and 2.
            const auto number = std::uint8_t(numberAreas - _left--);
            for (int cell : area) {
                Box& box = _board[cell];
                (box.hasElement() ? box.element.number : box.floor.number) = number;
                _cells.push_back(std::int16_t(cell));
            }
        }
    }
    const Cells& cells() const { return _cells; }

private:
    static constexpr int numberAreas = 3;

    bool isFree(int cell) const {
        const Box& box = _board[cell];
        return box.hasElement() ? !box.element.has(markBusy) : box.floor.numberLayer > 0 && !box.floor.busy;
    }

    Play& _play;
    Board& _board;
    int _left = numberAreas;
    Cells _cells;
};

}  // namespace

// Sorts the cells into lists first, then spends the three areas on obstacles, boosters, what the
// target needs and at last anything removable. If obstacles use two areas, one is left for the
// boosters. The lists are not renewed between picks; take tests their points afresh.
Cells activateArea3(Play& play) {
    const Board& board = play.state.board;
    const Target& target = play.state.target;
    std::vector<int> obstacles, boosters, goals, underGrabs, all;
    for (int cell = 0; cell < board.size(); ++cell) {
        const Box& box = board[cell];
        if (!box.hasElement()) {
            if (box.floor.numberLayer > 0 && target.type == TypeTarget::CLEAR_FLOOR) goals.push_back(cell);
            continue;
        }
        const Element& element = box.element;
        // Stands before the canRemove test, so a collectable that cannot be removed still adds the
        // cells below it.
        if (target.type == TypeTarget::RECIPE_SPECIAL && element.has(canGrab))
            findPositionUnderGrabElement(play, cell, underGrabs);
        if (!element.has(canRemove)) continue;
        all.push_back(cell);
        // A cell enters only the first list that fits: an obstacle with a power counts as an
        // obstacle, and a booster of a wanted colour as a booster.
        if (isObstacle(element.type()))
            obstacles.push_back(cell);
        else if (element.power != TypePower::NO_POWER)
            boosters.push_back(cell);
        else if ((target.type == TypeTarget::RECIPE && target.isRecipeColor(element.color, element.type())) ||
                 (target.type == TypeTarget::CLEAR_FLOOR && element.has(impactFloor) && box.floor.numberLayer > 0))
            goals.push_back(cell);
    }
    AreaPick pick(play);
    pick.take(obstacles, false);
    pick.take(boosters, false);
    if (target.type == TypeTarget::RECIPE_SPECIAL)
        pick.take(underGrabs, false);
    else
        pick.take(goals, false);
    pick.take(all, true);
    return pick.cells();
}

// ---------------------------------------------------------------------------------------------------

namespace BoosterSuper {
namespace {

// Stricter than the test in AreaPick: any mark at all rules the element out.
bool isFree(const Box& box) { return box.hasElement() && box.element.marks == 0 && box.element.has(canRemove); }

bool isOfColor(const Box& box, int color) {
    return isFree(box) && box.element.has(canMatch) && box.element.color == color;
}

// An element beside the super booster, drawn at random: its colour is the one that goes.
int searchJewel(Play& play, int cell) {
    platform::FixedList<std::int16_t, 8> candidates;
    for (const TileLink& link : (*play.layout)[cell].links) {
        if (!link.present || !link.move) continue;
        const Box& box = play.state.board[link.tile];
        if (!box.hasElement() || box.element.marks || !box.element.has(canMatch)) continue;
        if (box.element.type() == TypeElement::JEWEL || box.element.type() == TypeElement::MOSSBEARDS)
            candidates.push_back(link.tile);
    }
    // Without a candidate no random number is drawn, and activation then takes the booster alone.
    return candidates.empty() ? -1 : candidates[std::size_t(play.rng.below(int(candidates.size())))];
}

}  // namespace

Cells selected(const Play& play, int cell, int partner) {
    const Board& board = play.state.board;
    Cells cells{std::int16_t(cell)};
    if (partner < 0) return cells;
    cells.push_back(std::int16_t(partner));
    const Element& other = board[partner].element;
    const TypePower combo = play.rules->connector.findComboBooster(board[cell].element.power, other.power);
    const bool isColor = combo == TypePower::BOOSTER_SUPER || combo == TypePower::COMBO_SUPER_LINES ||
                         combo == TypePower::COMBO_SUPER_BOMB;
    if (!isColor && combo != TypePower::COMBO_SUPER_DUPER) return cells;
    // The pair is already in the list, and nothing is marked here, so both cells have to be left
    // out by index.
    for (int at = 0; at < board.size(); ++at)
        if (at != cell && at != partner && (isColor ? isOfColor(board[at], other.color) : isFree(board[at])))
            cells.push_back(std::int16_t(at));
    return cells;
}

Cells activation(Play& play, int cell, int partner) {
    Board& board = play.state.board;
    Cells cells;
    auto take = [&](int at, std::uint8_t marks) {
        board[at].element.number = 0;
        board[at].element.marks |= marks;
        cells.push_back(std::int16_t(at));
    };
    // Marking the booster, and later its partner, makes isFree refuse them, so the loop below
    // cannot take either a second time.
    take(cell, markBusy);
    if (partner < 0) partner = searchJewel(play, cell);
    if (partner < 0) return cells;

    Element& centre = board[cell].element;
    Element& other = board[partner].element;
    // Both powers are kept before anything changes them, as the partner's may be cleared below.
    // The combination is found before that too, since it depends on both.
    centre.lastPower = centre.power;
    other.lastPower = other.power;
    take(partner, markBusy);
    const TypePower combo = play.rules->connector.findComboBooster(centre.power, other.power);
    if (combo == TypePower::COMBO_SUPER_DUPER) other.power = TypePower::NO_POWER;

    // Alternates over the jewels that receive a line. If cells 3, 8 and 12 match and 8 already has
    // a power, 3 becomes horizontal, 8 keeps its power and 12 becomes vertical.
    TypePower line = TypePower::BOOSTER_LINE_HOR;
    for (int at = 0; at < board.size(); ++at) {
        Element& element = board[at].element;
        switch (combo) {
            case TypePower::BOOSTER_SUPER:
                if (isOfColor(board[at], other.color)) take(at, markBusy | markRemoveImpact);
                break;
            case TypePower::COMBO_SUPER_DUPER:
                if (isFree(board[at])) take(at, markBusy | markRemoveImpact);
                break;
            case TypePower::COMBO_SUPER_LINES:
                if (!isOfColor(board[at], other.color) || element.type() != TypeElement::JEWEL) break;
                element.lastPower = element.power;
                if (element.power != TypePower::NO_POWER) {
                    take(at, markBusy);
                    break;
                }
                element.power = line;
                line = line == TypePower::BOOSTER_LINE_HOR ? TypePower::BOOSTER_LINE_VER : TypePower::BOOSTER_LINE_HOR;
                take(at, markBusy | markActive);
                break;
            case TypePower::COMBO_SUPER_BOMB:
                if (!isOfColor(board[at], other.color) || element.type() != TypeElement::JEWEL) break;
                if (element.power != TypePower::NO_POWER) {
                    take(at, markBusy);
                    break;
                }
                element.power = TypePower::BOOSTER_BOMB_3x3;
                element.property().numberLayer = 2;
                take(at, markBusy | markActive);
                break;
            // Any other combination adds nothing, so only the booster and its partner are
            // returned.
            default: break;
        }
    }
    return cells;
}

}  // namespace BoosterSuper

}  // namespace engine
