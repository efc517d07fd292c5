#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/config/Play.h"
#include "engine/search/ServiceSearchStepMatch.h"

namespace tools {

using CellSet = std::bitset<engine::maxCells>;  // by index

// What a move would achieve, read off the board before it is played. Nothing on the board is changed.
struct StepMatchInfo {
    bool isCombo = false;
    bool isHaveBooster = false;     // something with a power takes part
    bool isMatchOfBooster = false;  // it makes a booster or joins two
    bool isChangeTarget = false;
    bool isSuperBooster = false;         // a super booster takes part
    bool isMatchOfSuperBooster = false;  // it makes one
    bool isSuperBoosterCombo = false;
    bool isSuperDuperCombo = false;
    bool isRemoveBlocker = false;
    bool isChainBooster = false;          // it sets off further boosters
    std::int32_t sizeCluster = 0;         // nothing counts it yet
    std::int32_t numberChangeTarget = 0;  // cells that count towards the target
    std::array<std::uint8_t, std::size_t(engine::TypeElement::GRAB_3) + 1> numberBlockers{};  // by TypeElement
    engine::StepMatch stepMatch;

    StepMatchInfo() = default;
    StepMatchInfo(const engine::StepMatch& stepMatch, const engine::Play& play);

    int blockers(engine::TypeElement type) const { return numberBlockers[std::size_t(type)]; }
    int getMaxBlocker() const;  // of one kind; -1 without any
    bool hasPoint(engine::PVector2 point) const { return stepMatch.hasPoint(point); }
    bool isActivePoint(engine::PVector2 pointA, engine::PVector2 pointB) const;  // whether these are the cells it swaps

    // The same for all moves of one board, in their order.
    static std::vector<StepMatchInfo> createStepMatchData(std::span<const engine::StepMatch> steps,
                                                          const engine::Play& play);
};

}  // namespace tools
