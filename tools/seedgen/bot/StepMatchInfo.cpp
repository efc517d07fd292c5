/*
 * Works out in advance what a move would bring: which boosters it sets off, how many blockers of
 * each kind it hits and how many cells of the target it changes. evaluate copies the move into a
 * fresh StepMatchInfo and lets an Evaluation fill in the rest from the board as it stands. The
 * reading first goes through the move's own cells and collects boosters, then follows what these
 * would hit. Two bit sets, shared by all steps of a reading, keep a cell from being counted twice
 * as a blocker or twice as a target. Nothing is played, so the board stays unchanged.
 */
#include "tools/seedgen/bot/StepMatchInfo.h"

#include <algorithm>

#include "engine/powers/Boosters.h"

namespace tools {

using namespace engine;

namespace {

// A match beside it hits it. A lock is opened by the match it is in.
bool isImpactObstacle(TypeElement type) { return isObstacle(type) && type != TypeElement::LOCKED; }

// Where something has to go for the collectables above to come down.
CellSet cellsUnderTheBoots(const Play& play) {
    CellSet boots, below;
    const Board& board = play.state.board;
    // For other targets the set stays empty, and isPartOfTarget does not ask for it.
    if (play.state.target.type != TypeTarget::RECIPE_SPECIAL) return below;
    for (int cell = 0; cell < board.size(); ++cell)
        if (board[cell].hasElement() && board[cell].element.has(canGrab)) boots.set(std::size_t(cell));
    for (int cell = 0; cell < board.size(); ++cell) {
        if (!boots[std::size_t(cell)]) continue;
        int tile = (*play.layout)[cell].fallsTo();
        // The limit ends a way that runs in a circle; one without a circle cannot have more tiles
        // than the board.
        for (int steps = 0; tile >= 0 && steps < board.size(); ++steps) {
            if (!(*play.layout)[tile].isHidden() && board[tile].hasElement()) below.set(std::size_t(tile));
            tile = (*play.layout)[tile].fallsTo();
        }
    }
    // A collectable below another one is no target itself. A column of collectable, jewel,
    // collectable, jewel leaves the two jewels.
    return below & ~boots;
}

// The reading of one move. The order of its steps decides what counts: a blocker that is met again is looked at as a
// part of the target, and beside what follows a super booster no blockers are looked for.
class Evaluation {
public:
    // _step refers to the copy inside info, so info.stepMatch and the flags taken from the move
    // must be set before run, and info must outlive the reading.
    Evaluation(StepMatchInfo& info, const Play& play, const CellSet& underTheBoots)
        : _info(info), _step(info.stepMatch), _play(play), _board(play.state.board), _underTheBoots(underTheBoots) {}

    // The boosters must be complete before any is activated: one super booster among them turns
    // off the ordinary activation for all, and the last step takes over.
    void run() {
        findBoosterElements();
        for (int cell : _boosters) considerationOfActivationOfTheBooster(cell);
        if (_info.isSuperBooster) considerationOfActivationSuperBooster();
    }

private:
    const Element& element(int cell) const { return _board[cell].element; }
    int first() const { return _board.indexOf(_step.elements[0]); }
    // The other half of the swap: the second cell of the move if it has one, otherwise the partner
    // cell.
    int second() const { return _board.indexOf(_step.elements.size() > 1 ? _step.elements[1] : _step.partner()); }

    void findBoosterElements() {
        const PVector2 partner = _step.partner();
        if (_board.findElement(partner)) {
            const int cell = _board.indexOf(partner);
            // The neighbours are looked at before addBooster, which may set isSuperBooster and so
            // end the search for blockers. Swapping these calls would lose the blockers beside the
            // partner.
            grabBlockerAroundElement(cell);
            tryChangeTarget(cell);
            addBooster(cell);
        }
        // Starts at 1 because the moved element is examined at its partner cell above.
        for (std::size_t i = 1; i < _step.elements.size(); ++i) {
            const int cell = _board.indexOf(_step.elements[i]);
            grabBlockerAroundElement(cell);
            // A booster in the move counts only towards the target, any other element may also
            // count as a blocker.
            if (addBooster(cell))
                tryChangeTarget(cell);
            else
                hit(cell);
        }
        // What is moved counts where it lands. A super booster is always the one that is moved.
        if (element(first()).power == TypePower::BOOSTER_SUPER) addBooster(first());
        _info.isHaveBooster = !_boosters.empty();
        if (!_info.isCombo || !_info.isSuperBooster) return;
        const TypePower a = element(first()).power, b = element(second()).power;
        // Two super boosters set both flags, so a strategy that asks for isSuperBoosterCombo is
        // satisfied by them as well.
        _info.isSuperDuperCombo = a == TypePower::BOOSTER_SUPER && b == TypePower::BOOSTER_SUPER;
        _info.isSuperBoosterCombo = (a == TypePower::BOOSTER_SUPER && b != TypePower::NO_POWER) ||
                                    (b == TypePower::BOOSTER_SUPER && a != TypePower::NO_POWER);
    }

    // The result tells the caller whether the cell holds a booster; if not, findBoosterElements
    // passes it to hit.
    bool addBooster(int cell) {
        const TypePower power = element(cell).power;
        if (power == TypePower::NO_POWER) return false;
        _info.isSuperBooster |= power == TypePower::BOOSTER_SUPER;
        _boosters.push_back(std::int16_t(cell));
        return true;
    }

    void grabBlockerAroundElement(int cell) {
        // Two joined boosters, a super booster and a move without a match shape do not hit what
        // lies beside them.
        if (_info.isCombo || _info.isSuperBooster || _step.typeMatch == TypeMatchShape::NONE) return;
        for (const TileLink& link : (*_play.layout)[cell].links) {
            if (!link.present || link.tile < 0 || (*_play.layout)[link.tile].isHidden()) continue;
            // Locked elements are left out here and counted by hit when they are part of the move.
            if (_board[link.tile].hasElement() && isImpactObstacle(element(link.tile).type())) addBlocker(link.tile);
        }
    }

    // False means that the cell was counted before, which sends hit on to the target. A STONE hit
    // three times with a high score target gives one blocker, then one target cell, then nothing.
    bool addBlocker(int cell) {
        if (_countedBlockers[std::size_t(cell)]) return false;
        _countedBlockers.set(std::size_t(cell));
        _info.isRemoveBlocker = true;
        ++_info.numberBlockers[std::size_t(element(cell).type())];
        return true;
    }

    // A blocker counts as one the first time, everything else towards the target.
    void hit(int cell) {
        if (!isObstacle(element(cell).type()) || !addBlocker(cell)) tryChangeTarget(cell);
    }

    void tryChangeTarget(int cell) {
        if (_countedTargets[std::size_t(cell)] || !isPartOfTarget(cell)) return;
        _countedTargets.set(std::size_t(cell));
        _info.isChangeTarget = true;
        ++_info.numberChangeTarget;
    }

    // Judges the element that lies on the cell before the move.
    bool isPartOfTarget(int cell) const {
        const Element& element = this->element(cell);
        switch (_play.state.target.type) {
            case TypeTarget::HIGHT_SCORE: return true;
            case TypeTarget::RECIPE: return _play.state.target.isRecipeColor(element.color, element.type());
            case TypeTarget::RECIPE_SPECIAL: return _underTheBoots[std::size_t(cell)];
            case TypeTarget::CLEAR_FLOOR:
                return element.type() == TypeElement::JEWEL && _board[cell].floor.numberLayer > 0;
            default: return false;
        }
    }

    void considerationOfActivationOfTheBooster(int cell) {
        if (_info.isSuperBooster) return;
        TypePower power = element(cell).power;
        // Joined boosters act as one: the connector names the resulting power, and it works from
        // the second cell, whichever booster the call was made for.
        if (_info.isCombo) {
            power = _play.rules->connector.findComboBooster(element(first()).power, element(second()).power);
            cell = second();
        }
        const BoosterMask* mask = _play.rules->findBooster(power);
        if (!mask) return;
        const Cells cells = selected(*mask, _play, cell);
        for (std::size_t i = 1; i < cells.size(); ++i) {
            const int at = cells[i];
            // The move's own cells were already counted by findBoosterElements; passing over them
            // also keeps its own boosters from counting as a chain.
            if (_step.hasPoint(_board.cellOf(at)) || !_board[at].hasElement()) continue;
            hit(at);
            _info.isChainBooster |= element(at).power != TypePower::NO_POWER;
        }
    }

    void considerationOfActivationSuperBooster() {
        int super = first(), other = second();
        // Either side of the swap may be the super booster. After this super is that one and other
        // what it is swapped with, which decides the effect.
        if (element(super).power != TypePower::BOOSTER_SUPER) std::swap(super, other);
        if (element(super).power != TypePower::BOOSTER_SUPER) return;
        const TypePower power = element(other).power;
        for (int cell : BoosterSuper::selected(_play, super, other)) {
            if (!_board[cell].hasElement()) continue;
            // With a second super booster, obstacles count as blockers first. With a line or bomb
            // booster they count only towards the target, and both cases are a chain in
            // themselves.
            switch (power) {
                case TypePower::BOOSTER_SUPER:
                    _info.isChainBooster = true;
                    hit(cell);
                    break;
                case TypePower::BOOSTER_LINE_VER:
                case TypePower::BOOSTER_LINE_HOR:
                case TypePower::BOOSTER_BOMB_3x3:
                    _info.isChainBooster = true;
                    tryChangeTarget(cell);
                    break;
                case TypePower::NO_POWER:
                    // The break leaves the switch, so an obstacle counted for the first time adds
                    // neither to the chain nor to the target.
                    if (isObstacle(element(cell).type()) && addBlocker(cell)) break;
                    _info.isChainBooster |= element(cell).power != TypePower::NO_POWER;
                    tryChangeTarget(cell);
                    break;
                default: return;
            }
        }
    }

    StepMatchInfo& _info;
    const StepMatch& _step;
    const Play& _play;
    const Board& _board;
    const CellSet& _underTheBoots;
    CellSet _countedBlockers, _countedTargets;
    // Room for the partner, the cells after the first and the first itself: a move of
    // maxShapeCells cells adds at most maxShapeCells + 1 entries.
    platform::FixedList<std::int16_t, maxShapeCells + 2> _boosters;
};

StepMatchInfo evaluate(const StepMatch& step, const Play& play, const CellSet& underTheBoots) {
    StepMatchInfo info;
    info.stepMatch = step;
    info.isCombo = step.isCombo;
    info.isMatchOfBooster = step.isBooster;
    // Only this shape marks a match that makes a super booster.
    info.isMatchOfSuperBooster = step.typeMatch == TypeMatchShape::MASK_MATCH5_HOR;
    Evaluation(info, play, underTheBoots).run();
    return info;
}

}  // namespace

StepMatchInfo::StepMatchInfo(const StepMatch& step, const Play& play)
    : StepMatchInfo(evaluate(step, play, cellsUnderTheBoots(play))) {}

// The cells under the collectables depend on the board alone, so they are found once here, while
// the constructor finds them anew for each move.
std::vector<StepMatchInfo> StepMatchInfo::createStepMatchData(std::span<const StepMatch> steps, const Play& play) {
    const CellSet underTheBoots = cellsUnderTheBoots(play);
    std::vector<StepMatchInfo> infos;
    infos.reserve(steps.size());
    for (const StepMatch& step : steps) infos.push_back(evaluate(step, play, underTheBoots));
    return infos;
}

// The largest count of one kind, not the sum: 2 STONE and 3 FREEZE give 3. Without blockers the
// result is -1, not 0.
int StepMatchInfo::getMaxBlocker() const {
    const int most = *std::max_element(numberBlockers.begin(), numberBlockers.end());
    return most > 0 ? most : -1;
}

// The two cells may be given in either order, as a swap is the same from both sides.
bool StepMatchInfo::isActivePoint(PVector2 pointA, PVector2 pointB) const {
    const PVector2 from = stepMatch.actionElements, to = stepMatch.partner();
    return (pointA == from && pointB == to) || (pointA == to && pointB == from);
}

}  // namespace tools
