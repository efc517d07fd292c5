/*
 * Turns matches, boosters and player input into packages that describe what happened, while
 * changing the board as it goes. activation() yields one pass: a package prepared by input, else
 * the second blasts of bombs, else the matches followed by boosters marked active. Each cell goes
 * through activationElement, except that a booster hit by something else gets an empty chain
 * package first, which managerChainBoosterReaction fills through buildBlast, and so on down the
 * chain. Matches are expected in shapeContainers and the cells of the move in pointsMatches before
 * the pass, and the counters in `state` number the packages.
 */
#include "engine/powers/ServiceDeletionMatches.h"

#include <algorithm>
#include <memory>

#include "engine/powers/Boosters.h"

namespace engine {
namespace {

using ServiceDeleteItems::activationElement;
using ServiceDeleteItems::ActivationFeature;
using ServiceDeleteItems::activationImpactElements;

// A booster under a lock or ice is hit like any other element and doesn't go off.
bool isBooster(const Element& element) {
    // Callers use this to choose between waitingBooster and a plain hit; under a lock or ice the
    // hit goes to the cover.
    return element.power != TypePower::NO_POWER && element.type() != TypeElement::LOCKED &&
           element.type() != TypeElement::FREEZE;
}

// The first blast of a bomb leaves it on its cell; it blasts again in the next pass.
void armBomb(Element& element) {
    // Must run before the hit: activationElement looks for multiplier 1 to let the floor below
    // feel the first blast. A multiplier that is already set stays.
    if (element.power == TypePower::BOOSTER_BOMB_3x3 && element.multiplier == 0) element.multiplier = 1;
}

// These powers get their cells from BoosterSuper::activation instead of a mask.
bool isSuper(TypePower power) {
    return power == TypePower::BOOSTER_SUPER || power == TypePower::COMBO_SUPER_LINES ||
           power == TypePower::COMBO_SUPER_BOMB || power == TypePower::COMBO_SUPER_DUPER;
}

// Whether two boosters have joined.
bool isCombo(TypePower power) { return power >= TypePower::COMBO_CROSS_LINE && power <= TypePower::COMBO_SUPER_DUPER; }

// Whoever calls other phases between an input and its pass may have moved the match away.
bool isStanding(const Board& board, const MShapeContainer& match) {
    // The first cell's colour is read before it is known to hold an element. That does no harm, as
    // the check below covers this cell too and fails if it is empty.
    const int color = board[match.elements[0]].element.color;
    return std::all_of(match.elements.begin(), match.elements.end(), [&](int cell) {
        return board[cell].hasElement() && board[cell].element.color == color && board[cell].element.has(canMatch);
    });
}

}  // namespace

// Performers are the cells whose boosters caused the blast: two for a combination, one for a lone
// booster, none for a power-up.
bool ServiceDeletionMatches::BoosterFeatures::isPerformers(int cell) const {
    return std::find(performers.begin(), performers.end(), cell) != performers.end();
}

// Iteration 1 has a meaning: buildMathes lets a match count as the player's move at that number
// alone, so this has to run before the packages of a new move are numbered.
void ServiceDeletionMatches::beginNewRemoveIteration() {
    _play.state.numberIterativeDeletion = 1;
    _play.state.indexPassivePackage = 0;
}

void ServiceDeletionMatches::clear() {
    shapeContainers.clear();
    pointsMatches.clear();
    _prepared.reset();
}

// Take it before the cell is hit, as afterwards the element may be gone. Its colour has passed
// through the rotation and needs stored() before it can go back on the board.
GElement ServiceDeletionMatches::snapshot(int cell) const {
    return GElement::of(_play.state.board[cell].element, _play.state.board.cellOf(cell), _play.rotation);
}

void ServiceDeletionMatches::setState(Package& package, PackageState state) {
    package.packageState = state;
    // Passive packages are numbered from 0 without gaps; an active one takes no index.
    if (state == PackageState::PASSIVE) package.packageIndex = _play.state.indexPassivePackage++;
}

// A booster that was hit: it waits in a package of its own, and its neighbours feel it now.
ActionUnit ServiceDeletionMatches::waitingBooster(int cell, const ActivationFeature& feature) {
    // The element stays on the board untouched. The chain package holds its power, colour and
    // iteration but no units until managerChainBoosterReaction builds the blast from them.
    const Element& element = _play.state.board[cell].element;
    ActionUnit unit;
    unit.numberIteration = feature.numberIteration;
    unit.typeModified = TypeModified::CURSOR;
    unit.element = unit.lastState = snapshot(cell);
    unit.color = unit.element->color;
    unit.chain = std::make_unique<Package>();
    unit.chain->numberIteration = feature.numberIteration;
    unit.chain->typePackage = TypeActionPackage::BOOSTER;
    unit.chain->typePower = element.power;
    unit.chain->colorMatch = unit.color;
    activationImpactElements(_play, cell, unit, feature);
    return unit;
}

// ---------------------------------------------------------------------------------------------------
// A pass.

std::vector<PhasePackage> ServiceDeletionMatches::activation() {
    std::vector<PhasePackage> packages;
    // The board was already changed when the input was prepared; here the package is merely handed
    // over. Matches in shapeContainers are left for a later call.
    if (_prepared) {
        packages.push_back(std::move(*_prepared));
        _prepared.reset();
        return packages;
    }
    actionPhaseOfBooster(packages);
    // Second blasts get a pass to themselves. The matches stay in shapeContainers uncleared, which
    // is one reason why buildMathes checks again that they still stand.
    if (!packages.empty()) return packages;
    buildMathes(packages);
    passiveActivationBoosters(packages);
    return packages;
}

// All boosters in the matches go off before any new one is made, so that none of these is hit.
void ServiceDeletionMatches::buildMathes(std::vector<PhasePackage>& packages) {
    if (shapeContainers.empty()) return;
    packages.reserve(shapeContainers.size());
    for (const MShapeContainer& match : shapeContainers) {
        if (!isStanding(_play.state.board, match)) continue;
        auto& package = std::get<Package>(packages.emplace_back(buildMatchPackage(match)));
        // Say two matches stand after a move and both hold a moved cell: the first has iteration 1
        // and becomes ACTIVE, the second has iteration 2 and becomes PASSIVE with index 0. A match
        // that no longer stands uses up no number.
        const bool isMove = _play.state.numberIterativeDeletion == 1 && isFindPointMatches(package);
        setState(package, isMove ? PackageState::ACTIVE : PackageState::PASSIVE);
        ++_play.state.numberIterativeDeletion;
    }
    // Every match has been hit before the first chain starts, so a blast can't take cells from a
    // match that is still to be built. The list holds nothing but match packages at this point, as
    // std::get requires; passive boosters are added later.
    for (PhasePackage& package : packages) managerChainBoosterReaction(std::get<Package>(package));
    for (PhasePackage& package : packages) tryCreateBoosterByMatch(std::get<Package>(package));
    shapeContainers.clear();
    pointsMatches.clear();
}

Package ServiceDeletionMatches::buildMatchPackage(const MShapeContainer& match) {
    Board& board = _play.state.board;
    const PVector2 anchor = board.cellOf(match.elements[0]);
    // The colour is read now because the hits below may empty the cell.
    const int color = board[match.elements[0]].element.color;
    Package package;
    package.numberIteration = _play.state.numberIterativeDeletion;
    package.numberPoints = _play.rules->connector.findPointsPreMatch(match.mask->type);
    package.typePackage = TypeActionPackage::MATCH;
    package.typeMatch = convertMatchType(match.mask->type);
    package.colorMatch = _play.rotation.shown(color);
    _play.state.colouring.activateInvolvedColor(color);

    const ActivationFeature feature{.numberIteration = package.numberIteration,
                                    .packageType = TypeActionPackage::MATCH,
                                    .matchType = package.typeMatch};
    // In a match of three the points of the elements come on top of those of the shape; other
    // shapes earn the shape's points alone.
    const bool isMatch3 = package.typeMatch == TypeMatchShape::MASK_MATCH3;
    package.packageUnits.reserve(match.elements.size() + 1);
    for (int cell : match.elements) {
        Element& element = board[cell].element;
        // From here on, activationImpactElements passes over this cell when something beside it is
        // removed.
        element.mark(markBusy);
        ActionUnit& unit = package.packageUnits.emplace_back();
        // Any type but JEWEL, such as a locked booster, takes a plain hit even if it has a power.
        if (element.power == TypePower::NO_POWER || element.type() != TypeElement::JEWEL) {
            unit = activationElement(_play, cell, feature);
        } else {
            unit = waitingBooster(cell, feature);
            // waitingBooster sets no points, unlike activationElement, so they are filled in here.
            if (isMatch3) unit.numberPoints = _play.rules->connector.findPointsPreProperty(element.type());
        }
        if (isMatch3) package.numberPoints += unit.numberPoints;
        // Set last, because the assignments above replace the whole unit.
        unit.offsetPosition = board.cellOf(cell) - anchor;
    }
    // The chains are still empty here; each adds its own score to the target when its blast is
    // built.
    _play.state.target.incValue(TypeTrSetting::USER_SCORE, package.score());
    return package;
}

// True if one of the match's cells is a point of the move that no booster has used yet.
bool ServiceDeletionMatches::isFindPointMatches(const Package& package) const {
    return std::any_of(package.packageUnits.begin(), package.packageUnits.end(), [&](const ActionUnit& unit) {
        return std::find(pointsMatches.begin(), pointsMatches.end(), unit.getPosition()) != pointsMatches.end();
    });
}

void ServiceDeletionMatches::tryCreateBoosterByMatch(Package& package) {
    // A match of colorMossbeards never leaves a booster.
    if (package.typePackage != TypeActionPackage::MATCH || package.colorMatch == colorMossbeards) return;
    const TypePower power = _play.rules->connector.findTiedMatchBooster(convertMatchType(package.typeMatch));
    if (power == TypePower::NO_POWER) return;
    const int chosen = findPointMatch(package);
    if (chosen < 0) return;

    // `place` refers into packageUnits, so the position and colour are copied out before a unit is
    // appended below.
    const GElement& place = *package.packageUnits[std::size_t(chosen)].element;
    const PVector2 position = *place.position;
    // A super booster has no colour of its own and gets 0. For the others the snapshot's shown
    // colour is turned back into the stored one.
    const int color = power == TypePower::BOOSTER_SUPER ? 0 : _play.rotation.stored(place.color);
    // Offsets now count from the new booster instead of the first cell. In a row of four listed
    // from one end, with the third chosen, 0, 1, 2, 3 become -2, -1, 0, 1.
    for (ActionUnit& unit : package.packageUnits) unit.offsetPosition = *unit.element->position - position;

    std::optional<Element> booster = createElement(*_play.rules, TypeElement::JEWEL, _play.state.nextId);
    if (!booster) return;
    // This mark keeps the removal of a neighbour from hitting the new booster.
    booster->mark(markCreate);
    booster->power = power;
    booster->color = std::int8_t(color);
    // Two layers mean two blasts: the first hit leaves one, and that is what actionPhaseOfBooster
    // looks for.
    if (power == TypePower::BOOSTER_BOMB_3x3) booster->property().numberLayer = 2;
    Box& box = _play.state.board[position];
    // A piece that only lost its lock gives way without a unit of its own.
    if (box.hasElement() && _play.departed.isUsingCache)
        _play.departed.replaced.push_back(GElement::of(box.element, std::nullopt, _play.rotation));
    box.element = *booster;

    // The CREATE unit comes last, so the cursor can name it by the final index.
    ActionUnit& unit = package.packageUnits.emplace_back();
    unit.typeModified = TypeModified::CREATE;
    unit.element = GElement::of(*booster, position, _play.rotation);
    package.cursorsUnits.push_back({.type = TypeCursorUnit::CURSOR_CREATE,
                                    .element = unit.element,
                                    .packageUnit = std::int32_t(package.packageUnits.size() - 1)});
}

// The unit on whose cell a match makes its booster: the corner of a T or an L, else where the player's move was, else
// any cell that the match has emptied. -1 when there is none. A bomb that was matched stays where it is.
int ServiceDeletionMatches::findPointMatch(const Package& package) {
    // Returns an index into packageUnits, not a cell. It runs after the chains have gone off, so
    // the board shows what is really empty.
    const std::vector<ActionUnit>& units = package.packageUnits;
    // A matched bomb still has its second blast to come and would be lost if a new booster were
    // put on its cell.
    auto isBomb = [](const ActionUnit& unit) { return unit.element->power == TypePower::BOOSTER_BOMB_3x3; };
    const bool isCorner = package.typeMatch == TypeMatchShape::MASK_T || package.typeMatch == TypeMatchShape::MASK_L;
    if (isCorner && !isBomb(units.front())) return 0;

    for (std::size_t i = 0; i < units.size(); ++i)
        for (PVector2& point : pointsMatches)
            if (point == units[i].element->position && !isBomb(units[i])) {
                // Once spent, the point can't attract the booster of another match in the same
                // pass, which then falls back to an emptied cell.
                point = PVector2::nan();  // used
                return int(i);
            }

    platform::FixedList<std::int8_t, maxShapeCells> emptied;
    // Cells that still hold something, such as a piece that lost its lock, are left out of the
    // draw.
    for (std::size_t i = 0; i < units.size(); ++i)
        if (!_play.state.board[*units[i].element->position].hasElement()) emptied.push_back(std::int8_t(i));
    return emptied.empty() ? -1 : emptied[std::size_t(_play.rng.below(int(emptied.size())))];
}

// ---------------------------------------------------------------------------------------------------
// Boosters going off.

void ServiceDeletionMatches::passiveActivationBoosters(std::vector<PhasePackage>& packages) {
    // The conditions are checked cell by cell while the blasts change the board, so a booster that
    // an earlier one removed or marked is skipped. The iteration number moves on even if no
    // package comes out.
    const Board& board = _play.state.board;
    for (int cell = 0; cell < board.size(); ++cell) {
        const Box& box = board[cell];
        if (!box.element.has(markActive) || !box.hasElement() || box.element.power == TypePower::NO_POWER ||
            !box.element.has(usingPower) || box.element.marks & (markBusy | markRemove | markRemoveImpact))
            continue;
        auto package = managerBuildBooster({.numberIteration = _play.state.numberIterativeDeletion,
                                            .centerAction = cell,
                                            .power = box.element.power,
                                            .performers = {std::int16_t(cell)}});
        ++_play.state.numberIterativeDeletion;
        if (package) packages.emplace_back(std::move(*package));
    }
}

// The second blasts of bombs. All of them are marked first, so that none takes another.
void ServiceDeletionMatches::actionPhaseOfBooster(std::vector<PhasePackage>& packages) {
    Board& board = _play.state.board;
    Cells bombs;
    for (int cell = 0; cell < board.size(); ++cell) {
        Element& element = board[cell].element;
        // The two COMBO_BOMB powers sit on a bomb that buildBoosterMaskComboModifier has enlarged.
        const bool isBomb = element.power == TypePower::BOOSTER_BOMB_3x3 ||
                            element.power == TypePower::COMBO_BOMB_5x6 || element.power == TypePower::COMBO_BOMB_6x5;
        // One layer left means that the first blast is over. A fresh bomb has two, and one under a
        // lock isn't a JEWEL and has to wait.
        if (!isBomb || element.type() != TypeElement::JEWEL || element.property().numberLayer != 1) continue;
        element.mark(markBusy);
        bombs.push_back(std::int16_t(cell));
    }
    // The iteration is the bomb's multiplier, set to 1 by armBomb or by the combination, and not
    // the running counter.
    for (int cell : bombs)
        if (auto package = managerBuildBooster({.numberIteration = board[cell].element.multiplier,
                                                .centerAction = cell,
                                                .power = board[cell].element.power,
                                                .performers = {std::int16_t(cell)}}))
            packages.emplace_back(std::move(*package));
}

// `features` is a copy because buildBlast may rewrite the power. If the power has no mask, the
// result is empty and the board is unchanged.
std::optional<Package> ServiceDeletionMatches::managerBuildBooster(BoosterFeatures features) {
    Package package;
    if (!buildBlast(package, features, false)) return {};
    return package;
}

// Builds the blast into its package, with all that it sets off. False for a power that has none.
bool ServiceDeletionMatches::buildBlast(Package& package, BoosterFeatures& features, bool isChain) {
    // Control goes round in a circle: the cells are marked, then hit, and the boosters among them
    // come back here with isChain set. A chain package was begun by waitingBooster, so parts of
    // its heading are kept.
    if (isSuper(features.power)) {
        buildSuperBoosterPackage(package, features, isChain);
    } else if (features.power == TypePower::POWER_UP_AREA_3) {
        const Cells cells = activateArea3(_play);
        buildStandardActivation(package, features, cells, isChain);
    } else {
        const BoosterMask* mask = _play.rules->findBooster(features.power);
        if (!mask) return false;
        // The namespace is spelled out because the member activation() would hide the free
        // function. The marks it sets have to be there before buildStandardActivation hits the
        // cells.
        const Cells cells = engine::activation(*mask, _play, features.centerAction);
        buildBoosterMaskComboModifier(features);
        buildStandardActivation(package, features, cells, isChain);
    }
    managerChainBoosterReaction(package);
    return true;
}

// Boosters that were hit go off one after another, each with its whole chain.
void ServiceDeletionMatches::managerChainBoosterReaction(Package& package) {
    Board& board = _play.state.board;
    // A blast fills the unit's own chain package and adds nothing to this one, so the loop's
    // references stay valid.
    for (ActionUnit& unit : package.packageUnits) {
        if (!unit.chain) continue;
        const int cell = board.indexOf(*unit.element->position);
        board[cell].resetElementMarks();  // so that its own blast can take it
        // The power comes from the waiting package and the iteration from whatever hit the
        // booster, so a whole chain shares one iteration number.
        BoosterFeatures features{.numberIteration = unit.chain->numberIteration,
                                 .centerAction = cell,
                                 .power = unit.chain->typePower,
                                 .performers = {std::int16_t(cell)}};
        buildBlast(*unit.chain, features, true);
    }
}

// What a combination does to the boosters in it, before they are hit.
void ServiceDeletionMatches::buildBoosterMaskComboModifier(const BoosterFeatures& features) {
    // Lone boosters, chains and power-ups have fewer than two performers and need no change.
    if (features.performers.size() < 2) return;
    Element& first = _play.state.board[features.performers[0]].element;
    Element& second = _play.state.board[features.performers[1]].element;
    switch (features.power) {
        case TypePower::COMBO_LINE_3_HOR:
        case TypePower::COMBO_LINE_3_VER:  // the bomb goes with this blast
            for (Element* element : {&first, &second})
                if (element->power == TypePower::BOOSTER_BOMB_3x3) {
                    // Without this the bomb would keep a layer after the hit and go off once more
                    // in the next pass. The break leaves the inner loop, so one bomb at most is
                    // changed.
                    element->property().numberLayer = 0;
                    break;
                }
            break;
        case TypePower::COMBO_BOMB_6x5:
        case TypePower::COMBO_BOMB_5x6:  // its second blast is the big one
            // actionPhaseOfBooster reads the power from the board, so the larger one has to be
            // stored on the element. The multiplier is set by hand, as armBomb knows only the
            // plain bomb.
            first.power = features.power;
            first.multiplier = 1;
            break;
        default: break;
    }
}

void ServiceDeletionMatches::buildStandardActivation(Package& package, const BoosterFeatures& features,
                                                     std::span<const std::int16_t> cells, bool isChain) {
    // Hits the cells in the order given, in one of three ways: a performer is spent without
    // points, another booster is left waiting for its chain, and anything else takes a plain hit.
    Board& board = _play.state.board;
    const PVector2 center = board.cellOf(features.centerAction);
    if (!isChain) {
        package.numberIteration = features.numberIteration;
        package.typePackage = isCombo(features.power) ? TypeActionPackage::BOOSTER_COMBO : TypeActionPackage::BOOSTER;
        package.typePower = features.power;
        package.colorMatch = cells.empty() ? 0 : _play.rotation.shown(board[cells[0]].element.color);
    }
    // Chains pass through here as well, so a passive one takes an index of its own.
    setState(package, features.packageState);

    ActivationFeature feature{.numberIteration = features.numberIteration,
                              .packageType = TypeActionPackage::BOOSTER,
                              .powerType = features.power};
    package.packageUnits.reserve(cells.size() + 1);
    for (int cell : cells) {
        Box& box = board[cell];
        const PVector2 offset = board.cellOf(cell) - center;
        // Read before the hit, which may remove the element that holds it. On a bare cell the
        // floor carries the number.
        const int number = box.hasElement() ? box.element.number : box.floor.number;
        ActionUnit& unit = package.packageUnits.emplace_back();
        armBomb(box.element);
        if (features.isPerformers(cell)) {
            package.cursorsUnits.push_back({.type = TypeCursorUnit::CURSOR_BOOSTER,
                                            .element = snapshot(cell),
                                            .packageUnit = std::int32_t(package.packageUnits.size() - 1)});
            feature.recordScore = false;
            unit = activationElement(_play, cell, feature);
            // A booster earns nothing for its own cell.
            unit.numberPoints = 0;
        } else if (isBooster(box.element)) {
            unit = waitingBooster(cell, feature);
        } else {
            feature.recordScore = true;
            unit = activationElement(_play, cell, feature);
        }
        // These follow the hit because each branch replaces the whole unit.
        unit.offsetPosition = offset;
        unit.idx = number;
        // Cleared so that a later blast over this cell doesn't pick up the distance of this one.
        board[cell].element.number = 0;
        board[cell].floor.number = 0;
    }
    _play.state.target.incValue(TypeTrSetting::USER_SCORE, package.score());
}

// ---------------------------------------------------------------------------------------------------
// The super booster.

namespace {

// What a super booster went off with decides what it is.
TypePower comboOfSuper(TypePower partner, TypePower alone) {
    // A partner without a power, or none at all, falls to the default and leaves the power as it
    // was.
    switch (partner) {
        case TypePower::BOOSTER_LINE_VER:
        case TypePower::BOOSTER_LINE_HOR: return TypePower::COMBO_SUPER_LINES;
        case TypePower::BOOSTER_BOMB_3x3: return TypePower::COMBO_SUPER_BOMB;
        case TypePower::BOOSTER_SUPER: return TypePower::COMBO_SUPER_DUPER;
        default: return alone;
    }
}

}  // namespace

void ServiceDeletionMatches::buildSuperBoosterPackage(Package& package, BoosterFeatures& features, bool isChain) {
    // performers[0] has to be the super booster; managerBuildBoosterCombo orders the two for that
    // reason.
    const Cells cells = BoosterSuper::activation(_play, features.performers[0],
                                                 features.performers.size() > 1 ? features.performers[1] : -1);
    if (!isChain) setState(package, features.packageState);

    // The second cell decides the kind. Next to a line booster the result is COMBO_SUPER_LINES,
    // with a pre-modification; next to a plain jewel it stays BOOSTER_SUPER and takes the branch
    // below. With one cell or none there is nothing to read.
    if (cells.size() > 1) features.power = comboOfSuper(_play.state.board[cells[1]].element.power, features.power);
    package.numberIteration = features.numberIteration;
    package.typePower = features.power;
    if (features.power == TypePower::BOOSTER_SUPER) {
        // It is felt beside like a match.
        package.typePackage = TypeActionPackage::BOOSTER;
        buildElementsForSuperBooster(package, features, TypeActionPackage::MATCH, cells);
        return;
    }
    package.typePackage = TypeActionPackage::BOOSTER_COMBO;
    package.preModification = std::make_unique<Package>(createPreModification(cells));
    // The pre-modification has been built by now, as it needs the elements before they are hit.
    // BOOSTER as the cause makes neighbours answer to impactBooster instead of impactMatch.
    buildElementsForSuperBooster(package, features, TypeActionPackage::BOOSTER, cells);
    for (CursorUnit& cursor : package.cursorsUnits) cursor.type = TypeCursorUnit::CURSOR_PIECE_COMBOB;
}

// The elements that the combination has turned into boosters; they are shown before they go off.
Package ServiceDeletionMatches::createPreModification(std::span<const std::int16_t> cells) {
    Package package;
    package.typePackage = TypeActionPackage::PRE_MODIFIER;
    // The first cell is the super booster itself and is stepped over, so `cells` must not be
    // empty.
    for (int cell : cells.subspan(1)) {
        Element& element = _play.state.board[cell].element;
        if (!element.has(markActive)) continue;
        armBomb(element);
        ActionUnit& unit = package.packageUnits.emplace_back();
        // An element that had this power before has nothing new to show.
        unit.typeModified = element.lastPower == element.power ? TypeModified::NO_MODIFIED : TypeModified::UPDATE_POWER;
        unit.element = snapshot(cell);
        unit.color = unit.element->color;
        // passiveActivationBoosters looks for markActive; if it stayed, the booster could be
        // picked up there as well.
        element.unmark(markActive);
        element.mark(markRemove);
    }
    return package;
}

// Works like buildStandardActivation, but the cause is chosen by the caller, and boosters report
// whether their power has just changed.
void ServiceDeletionMatches::buildElementsForSuperBooster(Package& package, const BoosterFeatures& features,
                                                          TypeActionPackage cause,
                                                          std::span<const std::int16_t> cells) {
    Board& board = _play.state.board;
    const PVector2 center = board.cellOf(features.centerAction);
    ActivationFeature feature{
        .numberIteration = features.numberIteration, .packageType = cause, .powerType = features.power};
    package.packageUnits.reserve(cells.size());
    for (int cell : cells) {
        Element& element = board[cell].element;
        const int number = element.number;
        armBomb(element);
        const auto index = std::int32_t(package.packageUnits.size());
        ActionUnit& unit = package.packageUnits.emplace_back();
        // A plain jewel swapped with the super booster is named as a performer but has no power,
        // so it gets no cursor and takes an ordinary hit.
        const bool isPerformer = features.isPerformers(cell) && element.power != TypePower::NO_POWER;
        if (isPerformer)
            package.cursorsUnits.push_back({.type = element.power == TypePower::BOOSTER_SUPER
                                                        ? TypeCursorUnit::CURSOR_BOOSTER
                                                        : TypeCursorUnit::CURSOR_PIECE_COMBOB,
                                            .element = snapshot(cell),
                                            .packageUnit = index});
        // Just the super booster is spent here. A line or bomb that was its partner falls to the
        // next branch and goes off through its chain.
        if (isPerformer && element.power == TypePower::BOOSTER_SUPER) {
            feature.recordScore = false;
            unit = activationElement(_play, cell, feature);
            unit.numberPoints = 0;
        } else if (isBooster(element)) {
            // Compared before lastPower is overwritten. The result then replaces the CURSOR that
            // waitingBooster has set.
            const bool isChanged = element.lastPower != element.power;
            element.lastPower = element.power;
            unit = waitingBooster(cell, feature);
            unit.typeModified = isChanged ? TypeModified::UPDATE_POWER : TypeModified::NO_MODIFIED;
        } else {
            feature.recordScore = true;
            unit = activationElement(_play, cell, feature);
        }
        unit.idx = number;
        unit.offsetPosition = board.cellOf(cell) - center;
        board[cell].element.number = 0;
    }
    _play.state.target.incValue(TypeTrSetting::USER_SCORE, package.score());
}

// ---------------------------------------------------------------------------------------------------
// What the player's input prepares.

void ServiceDeletionMatches::managerBuildBoosterCombo(int a, int b) {
    // The blast is carried out on the board right away, and the package waits in _prepared for the
    // next activation(). Unless reordered below, `b` comes first and is the centre.
    const Board& board = _play.state.board;
    const TypePower combo = _play.rules->connector.findComboBooster(board[a].element.power, board[b].element.power);
    BoosterFeatures features{.numberIteration = _play.state.numberIterativeDeletion,
                             .packageState = PackageState::ACTIVE,
                             .power = combo,
                             .performers = {std::int16_t(b), std::int16_t(a)}};
    if (isSuper(combo)) {
        // Puts the super booster first, where buildSuperBoosterPackage expects it. If both are
        // super, it is `a`.
        if (board[a].element.power == TypePower::BOOSTER_SUPER)
            features.performers = {std::int16_t(a), std::int16_t(b)};
    } else if (combo == TypePower::COMBO_BIG_BOMB) {
        // The upper or left one of two bombs becomes the big one.
        const Direction direction = (*_play.layout)[a].findLinkByTile(b);
        const bool isFlat = direction == Direction::DIR_0 || direction == Direction::DIR_2;
        features.power = isFlat ? TypePower::COMBO_BOMB_5x6 : TypePower::COMBO_BOMB_6x5;
        const PVector2 cellA = board.cellOf(a), cellB = board.cellOf(b);
        // With `a` at j 4 and `b` at j 5 in one row, 4 < 5 puts `a` first; the other way round the
        // default order already has the left one in front.
        if (isFlat ? cellA.j < cellB.j : cellA.i < cellB.i) features.performers = {std::int16_t(a), std::int16_t(b)};
    }
    // Taken after the ordering, so that the centre is the cell of the first performer.
    features.centerAction = features.performers[0];
    if (auto package = managerBuildBooster(features))
        _prepared = std::move(*package);
    else
        _prepared.reset();
}

void ServiceDeletionMatches::buildPowerUpPackage(TypePower typePowerUp, int cell) {
    // Dropped first, so that a power-up without a blast leaves no older package behind.
    _prepared.reset();
    // No performers are named: a booster at the aimed cell is a target like any other and isn't
    // spent free of points.
    auto package = managerBuildBooster({.numberIteration = _play.state.numberIterativeDeletion,
                                        .packageState = PackageState::ACTIVE,
                                        .centerAction = cell,
                                        .power = typePowerUp});
    if (!package) return;
    package->typePackage = TypeActionPackage::POWER_UP;
    if (const ActionUnit* aimed = package->findUnitByPosition(_play.state.board.cellOf(cell));
        aimed && aimed->element) {
        // The lookup gives a const pointer, so its index is used to reach the unit for writing and
        // to name it in the cursor.
        const auto index = std::size_t(aimed - package->packageUnits.data());
        ActionUnit& unit = package->packageUnits[index];
        // A booster that was aimed at is still waiting and has no points yet. Obstacles get none,
        // STOPPER excepted.
        if (unit.element->power != TypePower::NO_POWER) {
            const TypeElement kind = unit.element->type();
            const bool isWorthPoints = !isObstacle(kind) || kind == TypeElement::STOPPER;
            unit.numberPoints = isWorthPoints ? _play.rules->connector.findPointsPreBoosterItem(typePowerUp) : 0;
            // Added on its own, because buildStandardActivation has already counted the package's
            // score.
            _play.state.target.incValue(TypeTrSetting::USER_SCORE, unit.score());
        }
        package->cursorsUnits.push_back(
            {.type = TypeCursorUnit::CURSOR_POWER_UP, .element = unit.element, .packageUnit = std::int32_t(index)});
    }
    _prepared = std::move(*package);
}

void ServiceDeletionMatches::buildSwapPackage(int a, int b) {
    Board& board = _play.state.board;
    // The elements change places with all they carry, marks included, while the floors stay.
    std::swap(board[a].element, board[b].element);
    Package package;
    package.numberIteration = _play.state.numberIterativeDeletion;
    package.typePackage = TypeActionPackage::POWER_UP;
    package.typePower = TypePower::POWER_UP_SWAP;
    package.packageState = PackageState::ACTIVE;
    // `cell` is where the element is now and `from` is where it was. The unit for `a` gets idx 0
    // and the one for `b` idx 1.
    for (auto [cell, from] : {std::pair(a, b), std::pair(b, a)}) {
        board[cell].element.mark(markBusy);
        ActionUnit& unit = package.packageUnits.emplace_back();
        unit.idx = std::int32_t(package.packageUnits.size() - 1);
        unit.typeModified = TypeModified::UPDATE_POSITION;
        unit.element = unit.lastState = snapshot(cell);
        // The snapshot was taken after the swap, so the old position has to be put in by hand: the
        // unit at `a` says that its element came from `b`.
        unit.lastState->position = board.cellOf(from);
    }
    _prepared = std::move(package);
}

}  // namespace engine
