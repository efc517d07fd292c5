#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/CoreLogic.h"
#include "tools/seedgen/bot/StepMatchInfo.h"

namespace tools {

// What a search that keeps statistics of its steps notes about a move.
struct SGAddInfoSteps {
    engine::TypeSGDirection direction = engine::TypeSGDirection::NONE;
    engine::TypeStepMemento typeStep = engine::TypeStepMemento::NO_TYPE;
    bool isHaveBoosters = false;
    bool isHaveTarget = false;
    bool isHaveBlonde = false;
    bool isHaveTopDirection = false;
    bool isHaveDownDirection = false;
};

// A move that a search may try from a position.
struct SGStepMatch {
    engine::TypePriority priority = engine::TypePriority::HIGH;
    engine::TypeMatchShape typeMatch = engine::TypeMatchShape::NONE;
    bool isCombo = false;
    bool isBooster = false;
    engine::PVector2 posA;  // the two cells that are swapped
    engine::PVector2 posB;
    platform::FixedList<engine::PVector2, engine::maxShapeCells> elements;  // the cells of all that take part
    std::optional<SGAddInfoSteps> additionInfo;
    double progress = 0;  // by which whoever fills it orders the moves

    // Absent when there is nothing to swap with in the move's direction nor in the opposite one.
    static std::optional<SGStepMatch> of(const engine::StepMatch& step, const engine::Board& board);

    // The more progress, the earlier: below 0, 0 or above. A difference of less than 1 counts as none, so this is no
    // order to sort by.
    int compareTo(const SGStepMatch& other) const { return int(other.progress - progress); }
    std::string getInfo() const;
};

// The search for moves reports one swap many times: for every pattern that fits, at every cell. These leave the moves
// that differ; what differs means something else to each of those who ask.
namespace Candidates {

// For a search that tries them all. The first move of the list decides about those that lie on its cells: of them every
// direction stays once. Joined boosters and super boosters always stay, and one of them at the head of the list keeps
// everything, itself twice.
std::vector<engine::StepMatch> ofNode(std::span<const engine::StepMatch> steps, const engine::Board& board);
// For the history of a play: the same, but a super booster is a move like any other.
std::vector<engine::StepMatch> ofHistory(std::span<const engine::StepMatch> steps);
// For a memento: of moves on the cells of another one those with a new direction come first, then all that were never
// on another's cells.
std::vector<engine::StepMatch> ofMemento(std::span<const engine::StepMatch> steps);

}  // namespace Candidates

}  // namespace tools
