#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/model/Snapshots.h"

// What a phase of the engine did, for those who show it. A package is one effect (a match, a booster going
// off, a power-up) with one unit per cell that it changed. A unit that set off another booster carries that
// booster's package, so the effects of one move form a tree, which is owned from the root down.
namespace engine {

struct Package;

struct ActionUnitSub {
    TypeModified typeModified = TypeModified::NO_MODIFIED;  // UPDATE, DELETE, or NO_MODIFIED: only reached
    std::int32_t numberPoint = 0;
    std::optional<GSubstrate> substrate;  // after the change
};

struct ActionUnit {
    bool isChangeRecipeTarget = false;  // counted for a goal
    bool isImpactAction = false;        // a neighbour that felt another unit's removal
    std::int32_t idx = 0;               // order in a blast; the area (0 to 2) of the 3x3 power-up
    std::int32_t numberPoints = 0;
    std::int32_t numberIteration = 0;
    std::int32_t color = 0;
    TypeModified typeModified = TypeModified::NO_MODIFIED;
    std::optional<PVector2> offsetPosition;  // from the package's own cell
    std::optional<GElement> element;         // after the change; for a removal as it was removed
    std::optional<GElement> lastState;       // before the change
    std::optional<ActionUnitSub> actionSubstrate;
    std::vector<ActionUnit> impactItems;
    std::unique_ptr<Package> chain;

    bool hasImpactAction() const { return !impactItems.empty(); }
    std::int32_t getSubstratePoint() const { return actionSubstrate ? actionSubstrate->numberPoint : 0; }
    std::int32_t score() const { return numberPoints * (numberIteration ? numberIteration : 1) + getSubstratePoint(); }
    std::optional<PVector2> getPosition() const;
};

struct CursorUnit {
    TypeCursorUnit type = TypeCursorUnit::CURSOR_CREATE;
    std::optional<GElement> element;
    std::int32_t packageUnit = -1;  // index among the package's units; -1 when there is none
};

struct Package {
    std::int32_t numberIteration = 0;
    std::int32_t packageIndex = 0;  // place among the PASSIVE packages of a move
    std::int32_t numberPoints = 0;
    std::int32_t colorMatch = 0;
    TypeActionPackage typePackage = TypeActionPackage::NO_ACTION;
    TypeMatchShape typeMatch = TypeMatchShape::NONE;
    TypePower typePower = TypePower::NO_POWER;
    PackageState packageState = PackageState::NO;
    std::vector<ActionUnit> packageUnits;
    std::vector<CursorUnit> cursorsUnits;
    std::unique_ptr<Package> preModification;

    std::int32_t iteration() const { return numberIteration ? numberIteration : 1; }
    std::int32_t score() const;
    std::int32_t totalScore() const;  // the points that are shown
    std::vector<const Package*> findChainPackages() const;
    const ActionUnit* findUnitByPosition(PVector2 position) const;

    // The units of the 3x3 power-up by their area, in order; some may be empty.
    static constexpr int numberParts = 3;
    std::array<std::vector<const ActionUnit*>, numberParts> glimmerdewParts() const;
};

struct ShuffleUnit {
    PVector2 startPos;
    PVector2 finishPos;
    GElement gElementA;  // before the exchange

    std::string text() const;
};

// What the shuffle power-up did.
struct PackagePowerUpShuffle {
    PackageState packageState = PackageState::NO;
    std::vector<ShuffleUnit> units;
};

// A root of what a phase hands out.
using PhasePackage = std::variant<Package, PackagePowerUpShuffle>;

TypeActionPackage typePackage(const PhasePackage& package);
TypePower typePower(const PhasePackage& package);

// What a start of a level put on the board.
struct PackageInit {
    std::vector<GElement> presetElements;
    std::vector<GSubstrate> presetSubstrates;
    std::vector<TrafficInstruction> trafficInstructions;  // empty when the start did not fill the field
};

}  // namespace engine
