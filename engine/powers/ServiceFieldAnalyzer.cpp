/*
 * Runs what the board does by itself after a move: analyze() first lets plague take over one more
 * cell, then takes collectables off the output tiles. Both steps change the play directly, and the
 * packages they give describe what has changed. Plague growth depends on two fields of PlayState,
 * numberSporeInField and isMakeStep, which firstAnalyze() sets, so that has to run before the
 * first analyze(). Apart from this pass, addedLowerRowElement() picks the next collectable to
 * enter from the goals.
 */
#include "engine/powers/ServiceFieldAnalyzer.h"

#include <algorithm>
#include <optional>

namespace engine::ServiceFieldAnalyzer {
namespace {

bool isPlague(const Box& box) {
    return box.hasElement() &&
           (box.element.type() == TypeElement::PLAGUE || box.element.type() == TypeElement::PLAGUE_BASE);
}

std::vector<int> findSpore(const Board& board) {
    std::vector<int> cells;
    for (int cell = 0; cell < board.size(); ++cell)
        if (isPlague(board[cell])) cells.push_back(cell);
    return cells;
}

// The jewels beside the plague; one between two plagues is listed twice.
std::vector<int> sporesCanGrow(const Play& play, const std::vector<int>& spores, bool adding) {
    std::vector<int> candidates;
    for (int spore : spores)
        for (Direction direction : {Direction::DIR_0, Direction::DIR_1, Direction::DIR_2, Direction::DIR_3}) {
            const int cell = play.layout->neighbour(spore, direction);
            if (cell < 0 || (*play.layout)[cell].isHidden()) continue;
            const Box& box = play.state.board[cell];
            if (box.hasElement() && box.element.has(canRemove) && box.element.type() == TypeElement::JEWEL &&
                (adding || box.element.power == TypePower::NO_POWER))
                candidates.push_back(cell);
        }
    return candidates;
}

// Plague grows only when its count is the same as the one stored. The count found now is stored
// even if nothing grows, so destroying plague holds it back for one step: with 4 stored and 3
// found, 3 is stored and growth is skipped; if the next step finds 3 again, it grows to 4. When
// the last plague has gone, -1 makes later calls return at once.
std::optional<Package> tryGrowPlague(Play& play) {
    PlayState& state = play.state;
    if (state.numberSporeInField == -1 || !state.isMakeStep) return {};
    // Used up before the other early returns, so one step allows one attempt at most, even if that
    // attempt ends without growth.
    state.isMakeStep = false;
    const std::vector<int> spores = findSpore(state.board);
    const int previous = std::exchange(state.numberSporeInField, int(spores.size()));
    if (int(spores.size()) != previous) {
        if (spores.empty()) state.numberSporeInField = -1;
        return {};
    }
    // Jewels that carry a booster are taken only when no plain jewel borders the plague.
    std::vector<int> candidates = sporesCanGrow(play, spores, false);
    if (candidates.empty()) candidates = sporesCanGrow(play, spores, true);
    if (candidates.empty()) return {};
    const std::optional<Layer> plague = getProperty(*play.rules, TypeElement::PLAGUE, state.nextId);
    if (!plague) return {};
    // Includes the cell that is about to turn; otherwise the next step would find one more than
    // stored and skip its growth.
    ++state.numberSporeInField;

    // The first candidate stands unless another has the colour that getMaximumColor() gives.
    int cell = candidates.front();
    const int color = state.board.getMaximumColor();
    for (int candidate : candidates)
        if (state.board[candidate].element.color == color) {
            cell = candidate;
            break;
        }

    Element& element = state.board[cell].element;
    const PVector2 position = state.board.cellOf(cell);
    Package package;
    package.typePackage = TypeActionPackage::PLAGUE_GROW;
    ActionUnit& unit = package.packageUnits.emplace_back();
    unit.typeModified = TypeModified::UPDATE;
    // Taken before the element is overwritten, as the package needs the jewel that was there as
    // well as the plague that replaces it.
    unit.lastState = GElement::of(element, position, play.rotation);
    element.power = TypePower::NO_POWER;
    element.color = 0;
    element.layers = {*plague};
    unit.element = GElement::of(element, position, play.rotation);
    return package;
}

std::optional<Package> grabLowerRows(Play& play) {
    Board& board = play.state.board;
    Target& target = play.state.target;
    Package package;
    package.typePackage = TypeActionPackage::GRAB_BOOTS;
    for (int cell = 0; cell < board.size(); ++cell) {
        Box& box = board[cell];
        if ((*play.layout)[cell].typeTile != TypeTile::OUTPUT || !box.hasElement() || !box.element.has(canGrab))
            continue;
        ActionUnit& unit = package.packageUnits.emplace_back();
        unit.numberPoints = play.rules->connector.findPointsPreProperty(TypeElement::GRAB);
        unit.typeModified = TypeModified::DELETE;
        unit.element = unit.lastState = GElement::of(box.element, board.cellOf(cell), play.rotation);
        box.element.mark(markRemove);
        // A copy, because the goal and the departed list need the element as it was before
        // action() works on the box.
        const Element element = box.element;
        if (box.action()) {
            play.departed.add(element, play.rotation);
            target.incValue(element.color, element.type());
        }
        // The points count whatever action() returned, while the goal for the element moves on
        // only if it returned true.
        target.incValue(TypeTrSetting::USER_SCORE, unit.numberPoints);
        target.checkTarget();
    }
    if (package.packageUnits.empty()) return {};
    return package;
}

}  // namespace

void firstAnalyze(PlayState& state) {
    state.isMakeStep = false;
    state.numberSporeInField = int(findSpore(state.board).size());
}

std::vector<PhasePackage> analyze(Play& play) {
    std::vector<PhasePackage> packages;
    if (auto plague = tryGrowPlague(play)) packages.emplace_back(std::move(*plague));
    if (auto grabbed = grabLowerRows(play)) packages.emplace_back(std::move(*grabbed));
    return packages;
}

TypeElement addedLowerRowElement(PlayState& state) {
    const bool isNoneThere = std::none_of(state.board.begin(), state.board.end(),
                                          [](const Box& box) { return box.hasElement() && box.element.has(canGrab); });
    // A goal whose time has come goes first; on a field without collectables any will do.
    TrSetting* next = nullptr;
    // The first open goal that is due wins and ends the search: with a step of 5, it is due while
    // howMuchTake() gives 5 or more. A step of 0 is never due, so such a goal can only be the
    // fallback.
    for (TrSetting& setting : state.target.configuration) {
        if (setting.type != TypeTrSetting::ELEMENT || !setting.component || setting.complete ||
            !isCollectable(setting.component->typeElement))
            continue;
        const int step = setting.component->getStepsEnjection();
        if (step > 0 && step <= state.target.limitation.howMuchTake()) {
            next = &setting;
            break;
        }
        if (isNoneThere && !next) next = &setting;
    }
    if (!next) return TypeElement::NO_TYPE;
    // Only the chosen goal's schedule advances, so a call that gives a type is no mere query and
    // should be made once for each element that enters.
    next->component->enjection();
    return next->component->typeElement;
}

}  // namespace engine::ServiceFieldAnalyzer
