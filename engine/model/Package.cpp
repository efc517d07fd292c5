/*
 * Answers questions about a package: its points, its chained packages and its units by cell or
 * area. The queries stay with the package's own units and do not descend into chains or impact
 * items, so a caller that wants the whole tree follows findChainPackages itself. Returned pointers
 * refer to objects that the package owns and must not outlive them.
 */
#include "engine/model/Package.h"

#include <algorithm>

namespace engine {

std::optional<PVector2> ActionUnit::getPosition() const {
    if (element) return element->position;
    if (actionSubstrate && actionSubstrate->substrate) return actionSubstrate->substrate->position;
    return std::nullopt;
}

std::int32_t Package::score() const {
    std::int32_t sum = numberPoints * iteration();
    for (const ActionUnit& unit : packageUnits) sum += unit.getSubstratePoint();
    return sum;
}

// Package points take precedence over unit points: 30 points at iteration 2 with one substrate
// worth 10 give 70, whatever the units hold. With 0 package points the units' own scores are
// summed, and a negative value gets no unit or substrate points.
std::int32_t Package::totalScore() const {
    if (numberPoints > 0) return score();
    std::int32_t sum = numberPoints * iteration();
    if (numberPoints == 0)
        for (const ActionUnit& unit : packageUnits) sum += unit.score();
    return sum;
}

std::vector<const Package*> Package::findChainPackages() const {
    std::vector<const Package*> chains;
    for (const ActionUnit& unit : packageUnits)
        if (unit.chain) chains.push_back(unit.chain.get());
    return chains;
}

const ActionUnit* Package::findUnitByPosition(PVector2 position) const {
    for (const ActionUnit& unit : packageUnits) {
        if (unit.element && unit.element->position == position) return &unit;
        if (unit.actionSubstrate && unit.actionSubstrate->substrate &&
            unit.actionSubstrate->substrate->position == position)
            return &unit;
    }
    return nullptr;
}

std::array<std::vector<const ActionUnit*>, Package::numberParts> Package::glimmerdewParts() const {
    std::array<std::vector<const ActionUnit*>, numberParts> parts;
    // Clamping keeps an index out of range from leaving the array: 5 goes to part 2, -1 to part 0.
    for (const ActionUnit& unit : packageUnits)
        parts[std::size_t(std::clamp(unit.idx, 0, numberParts - 1))].push_back(&unit);
    return parts;
}

std::string ShuffleUnit::text() const {
    return "[ start = " + startPos.text() + " , finish = " + finishPos.text() +
           " gelement = " + (gElementA.position ? gElementA.position->text() : "") + "  ]";
}

TypeActionPackage typePackage(const PhasePackage& package) {
    const Package* plain = std::get_if<Package>(&package);
    return plain ? plain->typePackage : TypeActionPackage::POWER_UP;
}

TypePower typePower(const PhasePackage& package) {
    const Package* plain = std::get_if<Package>(&package);
    return plain ? plain->typePower : TypePower::POWER_UP_SHUFFLE;
}

}  // namespace engine
