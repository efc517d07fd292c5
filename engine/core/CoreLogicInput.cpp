// The player's input: the swap, and the power-ups.

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <span>

#include "engine/core/Services.h"
#include "engine/powers/Boosters.h"

namespace engine {
namespace {

constexpr std::array powerUps{TypePower::POWER_UP_REMOVE_ONE, TypePower::POWER_UP_LINE, TypePower::POWER_UP_SWAP,
                              TypePower::POWER_UP_AREA_3, TypePower::POWER_UP_SHUFFLE};

// A tile of the playing field with something on it.
bool isTaken(const Play& play, PVector2 position, bool withFloor) {
    const Box* box = play.state.board.find(position);
    return box && !(*play.layout)[position].isHidden() &&
           (box->hasElement() || (withFloor && box->floor.numberLayer > 0));
}

bool isOnField(const Play& play, PVector2 position) {
    const Tile* tile = play.layout->find(position);
    return tile && !tile->isHidden();
}

struct Line {
    TypePower power;
    int start;  // the whole row or column: from its first cell on
};

// The player draws a line by two cells; the longer side of what they span gives its direction.
Line lineOf(const BoardLayout& layout, PVector2 first, PVector2 last) {
    const bool isVertical = first != last && std::abs(first.i - last.i) >= std::abs(first.j - last.j);
    return isVertical ? Line{TypePower::POWER_UP_LINE_VER, layout.indexOf({0, last.j})}
                      : Line{TypePower::POWER_UP_LINE_HOR, layout.indexOf({last.i, 0})};
}

}  // namespace

TypeInput CoreLogic::typeInput() const {
    switch (_activePowerUp) {
        case TypePower::POWER_UP_REMOVE_ONE: return TypeInput::TAP;
        case TypePower::POWER_UP_AREA_3:
        case TypePower::POWER_UP_SHUFFLE: return TypeInput::NONE;
        default: return TypeInput::SWAP;
    }
}

bool CoreLogic::isInputable(PVector2 position) const {
    if (!isLoaded()) return false;
    if (isTutorialMode()) return isInputableByTutorial(position);
    const Box* box = field().find(position);
    if (!box) return false;
    switch (_activePowerUp) {
        case TypePower::NO_POWER: return box->hasElement() && box->element.has(canSwap);
        case TypePower::POWER_UP_REMOVE_ONE:
            return box->hasElement() ? box->element.has(canRemove) : box->floor.numberLayer > 0;
        case TypePower::POWER_UP_SWAP:
            return box->hasElement() &&
                   (box->element.type() == TypeElement::JEWEL || isCollectable(box->element.type()));
        default: return true;
    }
}

TypeInputResult CoreLogic::valid(std::span<const PVector2> positions) const {
    if (!isLoaded()) return TypeInputResult::ERROR;
    return _activePowerUp == TypePower::NO_POWER ? validSwap(positions) : validPowerUp(positions);
}

TypeInputResult CoreLogic::input(std::span<const PVector2> positions) {
    if (!isLoaded()) return TypeInputResult::ERROR;
    _play.state.detonations = 0;
    _play.state.colouring.fillsInCascade = 0;
    _services->deletionMatches.beginNewRemoveIteration();
    if (_activePowerUp == TypePower::NO_POWER) return inputSwap(positions);
    resetElementsMarksInField();
    return inputPowerUp(positions);
}

// ---------------------------------------------------------------------------------------------------
// The swap.

TypeInputResult CoreLogic::validSwap(std::span<const PVector2> positions) const {
    if (positions.size() != 2 || positions[0] == positions[1]) return TypeInputResult::ERROR;
    if (!_isDebugSwap && isTutorialMode() &&
        !std::ranges::all_of(positions, [&](PVector2 position) { return isInputableByTutorial(position); }))
        return TypeInputResult::ERROR;
    const Element* a = field().findElement(positions[0]);
    const Element* b = field().findElement(positions[1]);
    if (!a || !b) return TypeInputResult::ERROR;
    if (!a->has(canSwap) || !b->has(canSwap)) return TypeInputResult::INCORRECT;
    if (_isDebugSwap) return TypeInputResult::CORRECT;

    auto isLinked = [&](PVector2 from, PVector2 to) {
        const Tile& tile = layout()[from];
        const TileLink* link = tile.link(tile.findLinkByTile(layout().indexOf(to)));
        return link && link->move;
    };
    const bool isMove = isLinked(positions[0], positions[1]) && isLinked(positions[1], positions[0]);
    return isMove ? TypeInputResult::CORRECT : TypeInputResult::ERROR;
}

TypeInputResult CoreLogic::inputSwap(std::span<const PVector2> positions) {
    TrLimitation& limitation = _play.state.target.limitation;
    if (!_isDebugSwap && limitation.currentValue < 1) return TypeInputResult::ERROR;
    if (const TypeInputResult result = validSwap(positions); result != TypeInputResult::CORRECT) return result;

    Board& board = _play.state.board;
    const std::array<int, 2> cells{board.indexOf(positions[0]), board.indexOf(positions[1])};
    Element& a = board[cells[0]].element;
    Element& b = board[cells[1]].element;
    const TypePower combo = getTypeComboBoosterByElemets(a, b);
    if (combo == TypePower::BOOSTER_SUPER) {
        const TypeElement partner = (a.power == TypePower::BOOSTER_SUPER ? b : a).type();
        if (partner != TypeElement::JEWEL && partner != TypeElement::MOSSBEARDS) return TypeInputResult::IDLING;
    }

    std::swap(a, b);
    resetElementsMarksInField();
    auto spendMove = [&] {
        if (limitation.type == TypeLimit::STEP) limitation.decValue();
        _play.state.isMakeStep = true;
        return TypeInputResult::CORRECT;
    };
    ServiceDeletionMatches& deletionMatches = _services->deletionMatches;
    ColouringState& colouring = _play.state.colouring;
    if (combo != TypePower::NO_POWER) {
        colouring.activateInvolvedColor(a.color);
        colouring.activateInvolvedColor(b.color);
        deletionMatches.managerBuildBoosterCombo(cells[0], cells[1]);
        return spendMove();
    }

    // What an earlier input left unresolved describes a board that is no more.
    deletionMatches.shapeContainers.clear();
    deletionMatches.pointsMatches.clear();
    for (int cell : cells)
        if (auto match = _services->searchMatch.findMatch(board, cell, true)) {
            deletionMatches.shapeContainers.push_back(*match);
            deletionMatches.pointsMatches.push_back(board.cellOf(cell));
            colouring.activateInvolvedColor(board[cell].element.color);
        }
    if (_isDebugSwap) return TypeInputResult::CORRECT;
    if (deletionMatches.shapeContainers.empty()) {
        std::swap(a, b);
        return TypeInputResult::IDLING;
    }
    return spendMove();
}

// ---------------------------------------------------------------------------------------------------
// The power-ups.

TypeActivePowerUp CoreLogic::activatePowerUp(TypePower powerUp) {
    if (isTutorialMode()) {
        const SGTutorialConfig* step = getTutorialConfig(_indexTutorial);
        if (!step || step->type != TypeTutorial::POWER_UP_ENABLE || step->activePowerUp != powerUp)
            return TypeActivePowerUp::NO_ACTION;
    }
    const bool isPowerUp = std::ranges::find(powerUps, powerUp) != powerUps.end();
    _activePowerUp = isPowerUp ? powerUp : TypePower::NO_POWER;
    return isPowerUp ? TypeActivePowerUp::ACTIVATE : TypeActivePowerUp::NO_ACTION;
}

TypeActivePowerUp CoreLogic::deactivePowerUp() {
    if (_activePowerUp == TypePower::NO_POWER) return TypeActivePowerUp::NO_ACTION;
    _activePowerUp = TypePower::NO_POWER;
    return TypeActivePowerUp::DEACTIVATE;
}

std::optional<PowerUpAffect> CoreLogic::powerUpSelected(std::span<const PVector2> positions) const {
    if (!isLoaded() || _activePowerUp == TypePower::NO_POWER) return {};
    if (isTutorialMode() && !std::ranges::all_of(positions, [&](PVector2 cell) { return isInputableByTutorial(cell); }))
        return {};
    return affectOf(positions);
}

// Absent for cells that the armed power-up can't be used on.
std::optional<PowerUpAffect> CoreLogic::affectOf(std::span<const PVector2> positions) const {
    auto isTakenCell = [&](PVector2 position) {
        return isTaken(_play, position, _activePowerUp == TypePower::POWER_UP_REMOVE_ONE);
    };
    switch (_activePowerUp) {
        case TypePower::POWER_UP_REMOVE_ONE:
        case TypePower::POWER_UP_SWAP: {
            const std::size_t count = _activePowerUp == TypePower::POWER_UP_SWAP ? 2 : 1;
            if (positions.size() != count || !std::ranges::all_of(positions, isTakenCell)) return {};
            return PowerUpAffect{_activePowerUp, {positions.begin(), positions.end()}};
        }
        case TypePower::POWER_UP_LINE: {
            if (positions.size() != 2 || !isOnField(_play, positions[0]) || !isOnField(_play, positions[1])) return {};
            const Line line = lineOf(layout(), positions[0], positions[1]);
            const BoosterMask* mask = _play.rules->findBooster(line.power);
            if (!mask) return {};
            PowerUpAffect affect{line.power, {}};
            for (int cell : selected(*mask, _play, line.start)) affect.positions.push_back(field().cellOf(cell));
            if (affect.positions.empty()) return {};
            return affect;
        }
        default: return PowerUpAffect{_activePowerUp, {}};  // these choose their cells when they are used
    }
}

TypeInputResult CoreLogic::validPowerUp(std::span<const PVector2> positions) const {
    if (typeInput() == TypeInput::NONE) return TypeInputResult::CORRECT;
    return affectOf(positions) ? TypeInputResult::CORRECT : TypeInputResult::INCORRECT;
}

TypeInputResult CoreLogic::inputPowerUp(std::span<const PVector2> positions) {
    ServiceDeletionMatches& deletionMatches = _services->deletionMatches;
    const Board& board = field();
    switch (_activePowerUp) {
        case TypePower::POWER_UP_REMOVE_ONE: {
            if (positions.size() != 1 || !isTaken(_play, positions[0], true)) return TypeInputResult::ERROR;
            const Box& box = board[positions[0]];
            if (box.hasElement() && !box.element.has(canRemove)) return TypeInputResult::INCORRECT;
            deletionMatches.pointsMatches = {positions[0]};
            deletionMatches.buildPowerUpPackage(_activePowerUp, board.indexOf(positions[0]));
            break;
        }
        case TypePower::POWER_UP_LINE: {
            if (positions.size() != 2 || !isOnField(_play, positions[0]) || !isOnField(_play, positions[1]))
                return TypeInputResult::ERROR;
            const Line line = lineOf(layout(), positions[0], positions[1]);
            deletionMatches.buildPowerUpPackage(line.power, line.start);
            break;
        }
        case TypePower::POWER_UP_SWAP:
            if (validPowerUp(positions) != TypeInputResult::CORRECT) return TypeInputResult::ERROR;
            deletionMatches.pointsMatches = {positions[0], positions[1]};
            deletionMatches.buildSwapPackage(board.indexOf(positions[0]), board.indexOf(positions[1]));
            break;
        case TypePower::POWER_UP_SHUFFLE:
            deletionMatches.setPrepared(
                PackagePowerUpShuffle{.units = _services->shufflingField.shuffleFieldWithInfo(3)});
            break;
        default: deletionMatches.buildPowerUpPackage(_activePowerUp, 0);
    }
    return TypeInputResult::CORRECT;
}

}  // namespace engine
