/*
 * Picks the next swap for a simulated player by trying out swaps on the game itself and undoing
 * them. look() plays each accepted swap as far as its own match, scores the result with worth()
 * and puts the saved state back. choose() hands that list to best() or tempted(), which blur it
 * with the oversights of a person. Core and loop belong to the caller, so a trial must leave the
 * board as it found it. The first cell of the chosen swap is kept from call to call and steers
 * tempted().
 */
#include "engine/bots/Person.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

// What shows of a move before it is made.
struct Person::Seen {
    std::array<PVector2, 2> cells;
    double value = 0;  // to the goal; a jewel of thirty is worth one
    bool usesBooster = false;
    bool makesBooster = false;
};

namespace {

double worthOf(TypePower power) {
    switch (power) {
        case TypePower::NO_POWER: return 0;
        case TypePower::BOOSTER_SUPER: return 2;
        case TypePower::BOOSTER_BOMB_3x3: return 1.1;
        default: return 0.9;
    }
}

bool isPlague(TypeElement kind) { return kind == TypeElement::PLAGUE || kind == TypeElement::PLAGUE_BASE; }

bool isInTheWay(TypeElement kind) {
    return kind != TypeElement::JEWEL && kind != TypeElement::MOSSBEARDS && !isCollectable(kind);
}

// How far a collectable has to go. It falls through what was just taken by itself.
double wayOut(const Board& board, const BoardLayout& layout, int cell) {
    double way = 0;
    // The count of steps is capped by the board's size, so links that lead in a circle can't hold
    // the loop forever. A collectable already on an OUTPUT tile costs 0; one with two falling
    // elements and a fixed one below it costs 1 + 1 + 2 = 4.
    for (int step = 0; step < board.size() && layout[cell].typeTile != TypeTile::OUTPUT; ++step) {
        cell = layout[cell].fallsTo();
        if (cell < 0) return way + 3;  // a ledge, from which it has to slide
        if (board[cell].hasElement()) way += board[cell].element.has(canFall) ? 1 : 2;
    }
    return way;
}

// What a person makes of a board that hasn't filled up again yet.
double worth(const PlayState& state, const BoardLayout& layout) {
    const Target& target = state.target;
    double value = 0;
    for (const TrSetting& goal : target.configuration) {
        if (goal.optional) continue;
        // What lags behind matters more.
        const double left = double(goal.leftOfCollected()) / std::max(goal.needToCollected, 1);
        // The loss grows faster than what is left. With a goal of 30, the first jewel lifts the
        // value by about 1.34 and the last by about 0.66, which makes one each on average.
        value -= 30 * left * (0.65 + 0.35 * left);
    }
    const auto isWanted = [&](int color, TypeElement kind) {
        const TrSetting* goal = target.findSettingByArgs(color, kind);
        return goal && !goal->complete;
    };
    const TrSetting* floors = target.findSetting(TypeTrSetting::FLOOR);
    const bool areFloorsWanted = floors && !floors->complete;
    // With six or more left of the limit a booster counts in full, with three left by half.
    const double hope = std::min(target.limitation.howMuchLeft() / 6.0, 1.0);  // a booster kept too long is lost

    for (int cell = 0; cell < state.board.size(); ++cell) {
        const Box& box = state.board[cell];
        if (!box.hasElement()) continue;
        const Element& element = box.element;
        value += hope * worthOf(element.power);
        int hits = 0;
        for (const Layer& layer : element.layers) {
            if (!isInTheWay(layer.typeElement)) continue;
            // A layer with a count of 0 still takes one hit. An urgent layer of two costs 1.6,
            // another one 0.4.
            const int hitsOfLayer = std::max<int>(layer.numberLayer, 1);
            hits += hitsOfLayer;
            const bool isUrgent = isPlague(layer.typeElement) || isWanted(element.color, layer.typeElement);
            value -= (isUrgent ? 0.8 : 0.2) * hitsOfLayer;
        }
        if (areFloorsWanted && box.floor.numberLayer > 0) value -= 0.9 * hits;
        if (isWanted(element.color, TypeElement::JEWEL)) value -= 0.3 * hits;
        if (element.has(canGrab)) value -= wayOut(state.board, layout, cell);
    }
    return value;
}

int countBoosters(const Board& board) {
    return int(std::ranges::count_if(board, [](const Box& box) { return box.element.power != TypePower::NO_POWER; }));
}

// The boosters that were on one board and are gone from the next.
int countUsed(const Board& before, const Board& after) {
    // Goes by id, not by cell, so a booster that the swap merely moved doesn't count as used.
    return int(std::ranges::count_if(before, [&](const Box& box) {
        return box.element.power != TypePower::NO_POWER && after.findId(box.element.id) < 0;
    }));
}

}  // namespace

std::array<PVector2, 2> Person::choose(platform::Rng& rng) {
    // The pointers that best() and tempted() return lead into this list, so it has to live until
    // the cells are copied out.
    const std::vector<Seen> moves = look();
    if (moves.empty()) throw std::runtime_error("the board has no move");
    const Seen* chosen = _who == Bot::Regular ? best(moves, rng) : tempted(moves, rng);
    if (!chosen) chosen = &moves[std::size_t(rng.below(int(moves.size())))];  // the game's hint
    _last = chosen->cells[0];
    return chosen->cells;
}

// Every swap that does something, with what the match itself takes.
std::vector<Person::Seen> Person::look() {
    std::vector<Seen> moves;
    // A copy rather than a reference: it is what each trial is compared with and what is restored
    // after it.
    const PlayState before = _core.state();
    const BoardLayout& layout = _core.layout();
    const double worthBefore = worth(before, layout);
    const int boostersBefore = countBoosters(before.board);
    for (int cell = 0; cell < layout.size(); ++cell) {
        const PVector2 from = layout.cellOf(cell);
        // Two of the four neighbours are enough, as the other two swaps come up from the other
        // cell.
        for (const PVector2 to : {PVector2{from.i, from.j + 1}, PVector2{from.i + 1, from.j}}) {
            const std::array cells{from, to};
            if (_loop.input(cells) != TypeInputResult::CORRECT) continue;
            _loop.activateMatches();
            const Board& after = _core.field();
            const int used = countUsed(before.board, after);
            // The boosters used are added back before comparing: with two before, one used and one
            // made, two remain, and 2 + 1 > 2 shows the new one.
            moves.push_back({.cells = cells,
                             .value = worth(_core.state(), layout) - worthBefore,
                             .usesBooster = used > 0,
                             .makesBooster = countBoosters(after) + used > boostersBefore});
            // Must come last, since `after` refers to the live field and would show the old board
            // again.
            _core.restore(before);
        }
    }
    return moves;
}

// Null when nothing has caught his eye.
const Person::Seen* Person::tempted(const std::vector<Seen>& moves, platform::Rng& rng) const {
    const Seen* chosen = nullptr;
    double sum = 0;
    for (const Seen& move : moves) {
        // Two cells straight on are near, and so is (2, 1) at 2.24; (2, 2) at 2.83 isn't. Before
        // the first move nothing is near.
        const bool isNear = _last && std::hypot(move.cells[0].i - _last->i, move.cells[0].j - _last->j) < 2.5;
        if (rng.fraction() > (isNear ? 0.6 : 0.2)) continue;
        double weight = move.usesBooster ? 3 : move.makesBooster ? 2.5 : 1;
        if (_who == Bot::Learner && move.value > 0.5) weight *= 4;
        sum += weight;
        // Keeps one move in a single pass, with a chance in proportion to its weight: after
        // weights 1 and 3, the second has replaced the first with a chance of 3 in 4.
        if (rng.fraction() * sum < weight) chosen = &move;  // reservoir sampling
    }
    return chosen;
}

const Person::Seen* Person::best(const std::vector<Seen>& moves, platform::Rng& rng) const {
    const Seen* chosen = nullptr;
    double most = 0;
    for (const Seen& move : moves) {
        if (rng.below(4) == 0) continue;
        // The sum of two draws favours small errors. The error stays within 0.8 either way, so a
        // move that is better by more than 1.6 loses only when it is overlooked.
        const double value = move.value + 0.8 * (rng.fraction() + rng.fraction() - 1);  // he doesn't count
        // The first move seen is taken even if its value is negative; `most` means nothing before
        // that.
        if (chosen && value <= most) continue;
        chosen = &move;
        most = value;
    }
    return chosen;
}

}  // namespace engine
