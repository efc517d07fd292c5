/*
 * Chooses a move by fixed rules that depend on the kind of target. findOptimalStepMatch passes the
 * moves to the analysis for that target, which sorts them into tiers and returns from the first
 * tier that is not empty. Most tiers prefer moves that hold a booster already on the board, and
 * among these one whose booster would reach another. The board is read as it is before the move
 * and never changed; only the random generator advances. All lists hold pointers into the caller's
 * steps, so the returned reference is valid as long as these are.
 */
#include "tools/seedgen/bot/StepHeuristics.h"

#include <algorithm>

#include "engine/powers/Boosters.h"
#include "tools/seedgen/bot/StepMatchInfo.h"

namespace tools {

using namespace engine;

namespace {

bool isHindrance(TypeElement type) {
    return type == TypeElement::STONE || type == TypeElement::FREEZE || type == TypeElement::PLAGUE;
}

// Keeps the order of the steps, on which the later choices of a first match rely. The steps are
// pointed to, not copied.
template <class Steps, class Test>
std::vector<const StepMatch*> those(const Steps& steps, Test test) {
    std::vector<const StepMatch*> found;
    for (const StepMatch& step : steps)
        if (test(step)) found.push_back(&step);
    return found;
}

constexpr auto isBooster = [](const StepMatch& step) { return step.isBooster; };

}  // namespace

const StepMatch& StepHeuristics::findOptimalStepMatch(Steps steps) const {
    const Chosen all = those(steps, [](const Step&) { return true; });
    switch (_play.state.target.type) {
        case TypeTarget::HIGHT_SCORE: return analyzeStepInHightScore(all, true);
        case TypeTarget::RECIPE: return analyzeStepInRecipe(steps);
        case TypeTarget::RECIPE_SPECIAL: return analyzeStepInBoots(steps);
        case TypeTarget::CLEAR_FLOOR: return analyzeStepInFloor(steps);
        default: return random(all);
    }
}

// steps must not be empty. In the loop, withBooster gathers moves that hold a booster, and
// boosters those of them that also make one.
const StepMatch& StepHeuristics::analyzeStepInHightScore(const Chosen& steps, bool isLargestLast) const {
    Chosen withBooster, boosters;
    for (const Step* step : steps) {
        if (!isHaveBooster(*step)) continue;
        withBooster.push_back(step);
        if (!step->isBooster) continue;
        // Ends the search at once, even if earlier moves have already been gathered.
        if (step->elements.size() == 2) return *step;
        boosters.push_back(step);
    }
    if (!boosters.empty()) return findStepMatchWithChain(boosters);
    if (!withBooster.empty()) return findStepMatchWithChain(withBooster);

    const auto first = std::ranges::find_if(steps, [](const Step* step) { return step->isBooster; });
    if (first != steps.end()) return **first;
    // Reached only when no move holds or makes a booster. Of equally large moves the first is
    // taken: sizes 3, 4, 4 give the second move, while sizes 3, 3 lead to a random one.
    const Step& largest = **std::ranges::max_element(steps, {}, [](const Step* step) { return step->elements.size(); });
    return isLargestLast && largest.elements.size() > 3 ? largest : random(steps);
}

const StepMatch& StepHeuristics::analyzeStepInRecipe(Steps steps) const {
    const Chosen wanted = those(steps, [&](const Step& step) { return isHaveColor(step); });
    // With a wanted colour the choice is limited to those moves, even if another one holds a
    // booster. Without any, size is no argument, so the last resort is random.
    if (!wanted.empty()) return analyzeStepInHightScore(wanted, true);
    return analyzeStepInHightScore(those(steps, [](const Step&) { return true; }), false);
}

// Floor outweighs boosters: a move that holds no booster but lies on floor comes before one that
// holds a booster away from it.
const StepMatch& StepHeuristics::analyzeStepInFloor(Steps steps) const {
    const Chosen withBooster = those(steps, [&](const Step& step) { return isHaveBooster(step); });
    const auto among = [](const Chosen& chosen, auto test) {
        Chosen found;
        std::ranges::copy_if(chosen, std::back_inserter(found), [&](const Step* step) { return test(*step); });
        return found;
    };
    const Chosen onFloor = among(withBooster, [&](const Step& step) { return countNumberFloorInStep(step) > 0; });
    if (const Chosen boosters = among(onFloor, isBooster); !boosters.empty()) return findStepMatchWithChain(boosters);
    if (!onFloor.empty()) return findStepMatchWithChain(onFloor);

    const Step& most =
        *std::ranges::max_element(steps, {}, [&](const Step& step) { return countNumberFloorInStep(step); });
    // Zero for the largest count means that no move touches floor, so from here on it plays no
    // part.
    if (countNumberFloorInStep(most) > 0) return most;
    if (const Chosen boosters = among(withBooster, isBooster); !boosters.empty())
        return findStepMatchWithChain(boosters);
    if (!withBooster.empty()) return findStepMatchWithChain(withBooster);
    const auto first = std::ranges::find_if(steps, isBooster);
    return first != steps.end() ? *first : steps[std::size_t(_rng.below(int(steps.size())))];
}

// A cascade over three questions: does the move make a booster, does it hit what stands beside it, and does it bring a
// collectable down? The first answer with moves that hold a booster counts.
const StepMatch& StepHeuristics::analyzeStepInBoots(Steps steps) const {
    constexpr unsigned makes = 1, hits = 2, moves = 4;
    std::vector<unsigned> answers;
    // One mask per move, at the same index as in steps, so the costly looks at the board are made
    // once and not for every stage.
    for (const Step& step : steps)
        answers.push_back((step.isBooster ? makes : 0) | (isHaveBlockerAroundStep(step) ? hits : 0) |
                          (isStepMatchCanMoveBoost(step) ? moves : 0));
    // Moves that hold a booster win in every stage; without only settles what happens if the stage
    // has fitting moves but none of these.
    struct Stage {
        unsigned questions;
        enum { All, First, None } without;  // what counts when no such move holds a booster
    };
    // The stages must run from strict to loose, as a loose one also fits all moves of a stricter
    // one. The last asks nothing and so finds any move that holds a booster.
    for (const Stage& stage :
         {Stage{makes | hits | moves, Stage::All}, Stage{makes | hits, Stage::First},
          Stage{makes | moves, Stage::First}, Stage{hits | moves, Stage::None}, Stage{hits, Stage::None},
          Stage{moves, Stage::None}, Stage{makes, Stage::None}, Stage{0, Stage::None}}) {
        Chosen fitting, withBooster;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            // Skips a move that lacks one of the stage's answers. A move with makes and moves has
            // 5: the stage 7 leaves 7 & ~5 = 2 and skips it, the stage 3 leaves 2 as well, and the
            // stage 5 leaves 0 and takes it.
            if (stage.questions & ~answers[i]) continue;
            fitting.push_back(&steps[i]);
            if (isHaveBooster(steps[i])) withBooster.push_back(&steps[i]);
        }
        if (!withBooster.empty()) return findStepMatchWithChain(withBooster);
        if (fitting.empty() || stage.without == Stage::None) continue;
        return stage.without == Stage::All ? findStepMatchWithChain(fitting) : *fitting.front();
    }
    const auto first = std::ranges::find_if(steps, isBooster);
    return first != steps.end() ? *first : steps[std::size_t(_rng.below(int(steps.size())))];
}

// Takes the first move with a chain and otherwise draws one, so steps must not be empty; the
// callers check this first.
const StepMatch& StepHeuristics::findStepMatchWithChain(const Chosen& steps) const {
    const auto chain = std::ranges::find_if(steps, [&](const Step* step) { return isHaveChainBoosterReaction(*step); });
    return chain != steps.end() ? **chain : random(steps);
}

bool StepHeuristics::isHaveBooster(const Step& step) const {
    return std::ranges::any_of(
        step.elements, [&](PVector2 cell) { return _play.state.board[cell].element.power != TypePower::NO_POWER; });
}

// Goals that are complete, are not of type ELEMENT or have no component are passed over. So is a
// colorCmp of 0 or less, which would otherwise match elements carrying that same value.
bool StepHeuristics::isHaveColor(const Step& step) const {
    return std::ranges::any_of(_play.state.target.configuration, [&](const TrSetting& goal) {
        return goal.type == TypeTrSetting::ELEMENT && !goal.complete && goal.component &&
               goal.component->colorCmp > 0 && std::ranges::any_of(step.elements, [&](PVector2 cell) {
                   return _play.state.board[cell].element.color == goal.component->colorCmp;
               });
    });
}

// The partner cell is counted on top of the move's own cells: two of four cells with floor and a
// partner with floor give 3. A partner outside the board adds nothing.
int StepHeuristics::countNumberFloorInStep(const Step& step) const {
    const Board& board = _play.state.board;
    const Box* partner = board.find(step.partner());
    return int(std::ranges::count_if(step.elements, [&](PVector2 cell) { return board[cell].floor.numberLayer > 0; })) +
           (partner && partner->floor.numberLayer > 0);
}

bool StepHeuristics::isHaveBlockerAroundStep(const Step& step) const {
    auto isBeside = [&](PVector2 cell) {
        const Tile* tile = _play.layout->find(cell);
        // Only the first four links of a tile are looked at, and those that lead nowhere are
        // skipped before their tile is used as an index.
        return tile && std::any_of(tile->links.begin(), tile->links.begin() + 4, [&](const TileLink& link) {
                   if (!link.present || link.tile < 0) return false;
                   const Box& box = _play.state.board[link.tile];
                   return box.hasElement() && isHindrance(box.element.type());
               });
    };
    // The first cell is the one that is moved, so the partner cell, where it lands, is examined in
    // its place. The move must have at least one element, or begin() + 1 would pass the end.
    return isBeside(step.partner()) || std::any_of(step.elements.begin() + 1, step.elements.end(), isBeside);
}

bool StepHeuristics::isStepMatchCanMoveBoost(const Step& step) const {
    return std::any_of(step.elements.begin() + 1, step.elements.end(),
                       [&](PVector2 cell) { return isFindBootsByMainLink(cell); }) ||
           isFindBootsByMainLink(step.partner());
}

// Upwards against the way on which elements fall, until something holds them.
bool StepHeuristics::isFindBootsByMainLink(PVector2 from) const {
    const BoardLayout& layout = *_play.layout;
    for (int steps = 0; steps < layout.size(); ++steps) {  // the way may run in a circle
        const Tile* tile = layout.find(from);
        if (!tile || tile->isHidden()) return false;
        if (const Element* element = _play.state.board.findElement(from)) {
            // This test comes before the one for hindrances, so an element that can be grabbed
            // counts whatever its type.
            if (element->has(canGrab)) return true;
            if (isHindrance(element->type()) || element->type() == TypeElement::LOCKED) return false;
        }
        // A portal is followed only where the tile has no main link. Without either the way ends.
        Direction down = tile->findMainLink();
        if (!isDirection(down)) down = tile->findPortalLink();
        if (!isDirection(down)) return false;
        from = from + offset(reverse(down));
    }
    return false;
}

bool StepHeuristics::isHaveChainBoosterReaction(const Step& step) const {
    const Board& board = _play.state.board;
    return std::ranges::any_of(step.elements, [&](PVector2 at) {
        const BoosterMask* mask = _play.rules->findBooster(board[at].element.power);
        if (!mask) return false;
        const Cells cells = selected(*mask, _play, board.indexOf(at));
        // The first selected cell is left out, and min keeps the start within the list when
        // nothing is selected. Only a booster in the remaining cells makes a chain.
        return std::any_of(cells.begin() + std::min<std::size_t>(1, cells.size()), cells.end(),
                           [&](int cell) { return board[cell].element.power != TypePower::NO_POWER; });
    });
}

}  // namespace tools
