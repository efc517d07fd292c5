/*
 * Hits one cell and reports the outcome as an ActionUnit. activationElement takes a snapshot, lets
 * the box take the hit and then branches. An element that goes is handed to `departed`, scored and
 * counted by the target, its floor is hit or shielded, and its neighbours may feel it. One that
 * stays reports what changed. Neighbours are hit through activationElement again, and the marks on
 * the board decide who can still be hit and whether a removal spreads.
 */
#include "engine/powers/ServiceDeleteItems.h"

#include "engine/powers/Boosters.h"

namespace engine::ServiceDeleteItems {
namespace {

// In a match without a power, the elements of a MASK_MATCH3 earn points one by one. Other shapes
// get 0 here and live off the points of the match itself. A neighbour's hit carries matchType
// NONE, so its removal earns 0 too.
int getNumberPointForElement(const Play& play, const ActionUnit& unit, const ActivationFeature& feature) {
    const ServiceConnectorDesigns& points = play.rules->connector;
    if (feature.packageType == TypeActionPackage::MATCH && feature.powerType == TypePower::NO_POWER)
        return feature.matchType == TypeMatchShape::MASK_MATCH3 ? points.findPointsPreProperty(unit.element->type())
                                                                : 0;
    // A lone super booster also ends up here: its packageType is MATCH, but its powerType is set.
    return isObstacle(unit.element->type()) ? 0 : points.findPointsPreBoosterItem(feature.powerType);
}

// `element` is null for a bare cell: nothing shields the floor then, and the unit reports
// SUBSTRATE as its change.
void activationSubstrate(Play& play, int cell, const Element* element, ActionUnit& unit) {
    Floor& floor = play.state.board[cell].floor;
    if (!floor.present) return;
    if (element && !element->has(impactFloor)) {
        floor.busy = true;  // kept safe for this step
        return;
    }
    ActionUnitSub& sub = unit.actionSubstrate.emplace();
    if (floor.action()) {
        sub.numberPoint = play.rules->connector.findPointsPreProperty(TypeElement::SUBSTRATE);
        // The layers are read after the hit: with 1 left it is an UPDATE, with 0 a DELETE, and the
        // floor's id goes to `departed`.
        sub.typeModified = floor.numberLayer > 0 ? TypeModified::UPDATE : TypeModified::DELETE;
        play.state.target.incValue(TypeTrSetting::FLOOR, 1);
        if (floor.numberLayer == 0 && play.departed.isUsingCache) play.departed.floors.push_back(floor.id);
    }
    if (!element) unit.typeModified = TypeModified::SUBSTRATE;
    sub.substrate = GSubstrate::of(floor, play.state.board.cellOf(cell));
}

}  // namespace

ActionUnit activationElement(Play& play, int cell, const ActivationFeature& feature) {
    Box& box = play.state.board[cell];
    Target& target = play.state.target;
    const PVector2 position = play.state.board.cellOf(cell);
    ActionUnit unit;
    unit.numberIteration = feature.numberIteration;
    if (!box.hasElement()) {
        activationSubstrate(play, cell, nullptr, unit);
        return unit;
    }

    unit.lastState = GElement::of(box.element, position, play.rotation);
    unit.color = unit.lastState->color;
    // What nobody marked was matched, and its removal is felt beside it.
    if (!box.element.has(markRemove)) box.element.mark(markRemoveImpact);
    // A copy, because action() can empty the box while the report, the target and the floor still
    // need the element as it was.
    Element element = box.element;
    if (box.action()) {
        element.property().numberLayer = 0;
        unit.element = GElement::of(element, position, play.rotation);
        play.departed.add(element, play.rotation);
        unit.typeModified = TypeModified::DELETE;
        unit.numberPoints = getNumberPointForElement(play, unit, feature);
        // Before the floor is hit: its points count with the package.
        if (feature.recordScore) target.incValue(TypeTrSetting::USER_SCORE, unit.score());
        unit.isChangeRecipeTarget = target.incValue(element.color, element.type());
        activationSubstrate(play, cell, &element, unit);
        if (element.has(markRemoveImpact)) activationImpactElements(play, cell, unit, feature);
        return unit;
    }

    // The copy dates from before the hit, so a survivor is read from the box again. If its type
    // has changed, the points are those of the old type.
    element = box.element;
    unit.element = GElement::of(element, position, play.rotation);
    const TypeElement before = unit.lastState->type();
    if (element.type() == before) {
        unit.typeModified = TypeModified::UPDATE_PROPERTY_LAYER;
        if (before == TypeElement::FREEZE) unit.numberPoints = play.rules->connector.findPointsPreProperty(before);
    } else {
        unit.typeModified = TypeModified::UPDATE_PROPERTY;
        unit.numberPoints = play.rules->connector.findPointsPreProperty(before);
    }
    target.incValue(TypeTrSetting::USER_SCORE, unit.score());
    // A bomb stays after its first blast, but the floor below it feels that one too.
    if (element.power == TypePower::BOOSTER_BOMB_3x3 && element.multiplier == 1)
        activationSubstrate(play, cell, &element, unit);
    return unit;
}

void activationImpactElements(Play& play, int cell, ActionUnit& unit, const ActivationFeature& feature) {
    const LayerFlag impact = feature.packageType == TypeActionPackage::MATCH ? impactMatch : impactBooster;
    const ActivationFeature felt{
        .recordScore = true, .numberIteration = feature.numberIteration, .packageType = TypeActionPackage::MATCH};
    for (std::size_t direction = 0; direction < 8; ++direction) {
        const TileLink& link = (*play.layout)[cell].links[direction];
        if (!link.present || !link.affect || link.type == TypeLink::PORTAL_IN) continue;
        // Behind a portal's exit lies the cell beside it, not the one before its entrance.
        const int next =
            link.type == TypeLink::PORTAL_OUT ? play.layout->neighbour(cell, Direction(direction)) : link.tile;
        if (next < 0) continue;
        Box& box = play.state.board[next];
        // Marked elements are already being dealt with or were just created; a hit from here would
        // come on top of that.
        if (!box.hasElement() || !box.element.has(impact) ||
            box.element.marks & (markBusy | markCreate | markRemove | markRemoveImpact))
            continue;
        // markRemove keeps activationElement from adding markRemoveImpact, and without that mark a
        // removed neighbour spreads nothing. So the effect ends one cell away from the removal
        // that caused it.
        box.element.marks |= markBusy | markRemove;
        ActionUnit& hit = unit.impactItems.emplace_back(activationElement(play, next, felt));
        hit.isImpactAction = true;
        // No package counts the floor of a neighbour.
        play.state.target.incValue(TypeTrSetting::USER_SCORE, hit.getSubstratePoint());
    }
}

}  // namespace engine::ServiceDeleteItems
