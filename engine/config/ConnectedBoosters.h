/*
 * Holds small lookup tables that tell which booster a match or a pair of boosters gives, and how
 * many points a match or an element is worth. The booster tables are searched from the front, the
 * points by key. A lookup that finds nothing gives NO_POWER or 0 instead of failing.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/model/Types.h"
#include "platform/data/OrderedMap.h"

// Tables for the makers' tools; no caller yet. The game takes its boosters and points from ServiceConnectorDesigns.
namespace engine {

struct MatchTiedBooster {
    TypeMatchMask typeMatch = TypeMatchMask::NO_MASK;
    TypePower booster = TypePower::NO_POWER;

    // Compares for equality, so a horizontal and a vertical line need entries of their own.
    bool isMatch(TypeMatchMask type) const { return typeMatch == type; }
};

struct ComboBoosters {
    TypePower boosterA = TypePower::NO_POWER;
    TypePower boosterB = TypePower::NO_POWER;
    TypePower combo = TypePower::NO_POWER;

    // The order of the two doesn't matter, so one entry serves a swap from either side.
    bool isCombo(TypePower a, TypePower b) const {
        return (boosterA == a && boosterB == b) || (boosterA == b && boosterB == a);
    }
};

// The booster of a match and of two boosters, as lists: the first entry that fits counts.
struct ConnectedBoosters {
    std::vector<MatchTiedBooster> tiedBoosters;
    std::vector<ComboBoosters> combosBoosters;

    // Entries aren't checked for duplicates; a second one for the same match is kept but never
    // found.
    void addTiedBooster(TypeMatchMask typeMatch, TypePower booster) { tiedBoosters.push_back({typeMatch, booster}); }
    void addCombo(TypePower boosterA, TypePower boosterB, TypePower combo) {
        combosBoosters.push_back({boosterA, boosterB, combo});
    }
    // NO_POWER can mean that no entry fits or that the entry itself holds NO_POWER.
    TypePower findTiedBooster(TypeMatchMask typeMatch) const {
        auto fits = [&](const MatchTiedBooster& tied) { return tied.isMatch(typeMatch); };
        auto found = std::find_if(tiedBoosters.begin(), tiedBoosters.end(), fits);
        return found == tiedBoosters.end() ? TypePower::NO_POWER : found->booster;
    }
    TypePower findComboBooster(TypePower boosterA, TypePower boosterB) const {
        auto fits = [&](const ComboBoosters& combo) { return combo.isCombo(boosterA, boosterB); };
        auto found = std::find_if(combosBoosters.begin(), combosBoosters.end(), fits);
        return found == combosBoosters.end() ? TypePower::NO_POWER : found->combo;
    }
};

// Points by match and by kind of element.
struct Scoresheet {
    platform::OrderedMap<TypeMatchMask, std::int32_t> ssMatch;
    platform::OrderedMap<TypeElement, std::int32_t> ssElements;

    // A match without an entry is worth 0 points, and asking for it is no error.
    int getPointForMatch(TypeMatchMask typeMatch) const { return ssMatch.valueOr(typeMatch, 0); }
    int getPointForElement(TypeElement typeElement) const { return ssElements.valueOr(typeElement, 0); }
};

const platform::Type& typeOf(const MatchTiedBooster*);
const platform::Type& typeOf(const ComboBoosters*);
const platform::Type& typeOf(const ConnectedBoosters*);

}  // namespace engine
