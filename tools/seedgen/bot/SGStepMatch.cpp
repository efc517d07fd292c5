/*
 * Turns the engine's moves into the form a search works with, and thins out lists in which one
 * swap is reported many times. The three list functions first wrap each move as a candidate with
 * its cells as a bit set, then let earlier moves absorb those lying entirely on their cells. Of
 * the absorbed moves only those with a direction not yet seen are kept. The functions differ in
 * which moves are exempt from this and in the order of the result. Candidates point into the
 * caller's steps, while the returned lists hold copies.
 */
#include "tools/seedgen/bot/SGStepMatch.h"

#include "platform/data/Record.h"

namespace tools {

using namespace engine;

// The neighbour on the other side is tried only if the partner cell holds no element. additionInfo
// and progress keep their defaults for the search to fill.
std::optional<SGStepMatch> SGStepMatch::of(const StepMatch& step, const Board& board) {
    PVector2 partner = step.partner();
    if (!board.findElement(partner)) partner = step.actionElements + offset(reverse(step.actionDirection));
    if (!board.findElement(partner)) return {};
    return SGStepMatch{.priority = step.priority,
                       .typeMatch = step.typeMatch,
                       .isCombo = step.isCombo,
                       .isBooster = step.isBooster,
                       .posA = step.actionElements,
                       .posB = partner,
                       .elements = step.elements};
}

std::string SGStepMatch::getInfo() const {
    auto flag = [](bool value) { return value ? "True\n" : "False\n"; };
    auto cell = [](PVector2 at) { return "[ " + std::to_string(at.i) + ", " + std::to_string(at.j) + " ]"; };
    return "[ Step Mathc ]\npriority = " + std::string(platform::nameOf(priority)) + "\nisCombo = " + flag(isCombo) +
           "isBooster = " + flag(isBooster) + "posA = " + cell(posA) + "posB = " + cell(posB);
}

namespace Candidates {
namespace {

// Lives only within one call, as step points into the caller's list. isPresent turns false once
// another move has absorbed this one, whether or not it was kept.
struct Candidate {
    const StepMatch* step;
    CellSet cells;
    bool isPresent = true;
    bool isSpecial = false;  // stays whatever it lies on
};

std::vector<Candidate> candidates(std::span<const StepMatch> steps) {
    std::vector<Candidate> all;
    all.reserve(steps.size());
    for (const StepMatch& step : steps) {
        Candidate& candidate = all.emplace_back(Candidate{.step = &step, .cells = {}});
        // The row stride is maxSide, not the width of the board, so a cell has the same bit on
        // boards of any size.
        for (PVector2 cell : step.elements) candidate.cells.set(std::size_t(cell.i * maxSide + cell.j));
    }
    return all;
}

// True when child has no cell outside parent. Two moves on the same cells are children of each
// other, so the one that comes first in the list absorbs the other. Identity is by address, hence
// both must be references into the same vector.
bool isChildStepmatch(const Candidate& parent, const Candidate& child) {
    return &child != &parent && (child.cells & ~parent.cells).none();
}

// Each direction once.
class Directions {
public:
    // Starts with the parent's own direction, so a child that moves the same way counts as a
    // repetition.
    explicit Directions(const StepMatch& step) { add(step); }
    bool add(const StepMatch& step) {
        const unsigned bit = 1u << unsigned(step.actionDirection);
        const bool isNew = !(_noted & bit);
        _noted |= bit;
        return isNew;
    }

private:
    unsigned _noted = 0;
};

// A parent moving right, followed by moves to the left and to the right on its cells, keeps itself
// and the left one; both others are used up. The first parent also collects all special moves,
// wherever they lie, so a special move is a parent only at the head of the list.
std::vector<StepMatch> withSpecials(std::vector<Candidate>& all) {
    std::vector<StepMatch> kept;
    for (Candidate& parent : all) {
        if (!parent.isPresent) continue;
        Directions directions(*parent.step);
        kept.push_back(*parent.step);
        for (Candidate& other : all) {
            if (!other.isPresent) continue;
            const bool isSpecial = parent.isSpecial || other.isSpecial;
            if (!isSpecial && !isChildStepmatch(parent, other)) continue;
            // The order of this test matters: a special move is kept without noting its direction,
            // so it does not push out an ordinary move with the same one.
            if (isSpecial || directions.add(*other.step)) kept.push_back(*other.step);
            other.isPresent = false;
        }
    }
    return kept;
}

}  // namespace

std::vector<StepMatch> ofNode(std::span<const StepMatch> steps, const Board& board) {
    std::vector<Candidate> all = candidates(steps);
    // The marks must be complete before withSpecials runs, since the first parent already asks for
    // them on every other candidate.
    for (Candidate& candidate : all)
        candidate.isSpecial =
            candidate.step->isCombo || board[candidate.step->actionElements].element.power == TypePower::BOOSTER_SUPER;
    return withSpecials(all);
}

std::vector<StepMatch> ofHistory(std::span<const StepMatch> steps) {
    std::vector<Candidate> all = candidates(steps);
    for (Candidate& candidate : all) candidate.isSpecial = candidate.step->isCombo;
    return withSpecials(all);
}

// Parents are not copied while the loop runs but stay present until the end. A parent that a
// later, larger move absorbs therefore drops out of the closing part of the list.
std::vector<StepMatch> ofMemento(std::span<const StepMatch> steps) {
    std::vector<Candidate> all = candidates(steps);
    std::vector<StepMatch> kept;
    for (Candidate& parent : all) {
        if (!parent.isPresent) continue;
        Directions directions(*parent.step);
        for (Candidate& other : all) {
            if (!other.isPresent || !isChildStepmatch(parent, other)) continue;
            if (directions.add(*other.step)) kept.push_back(*other.step);
            other.isPresent = false;
        }
    }
    for (const Candidate& candidate : all)
        if (candidate.isPresent) kept.push_back(*candidate.step);
    return kept;
}

}  // namespace Candidates

}  // namespace tools
