#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tools/seedgen/bot/SGStepMatch.h"

namespace tools {

// A position between two moves, with the moves still to be tried from there.
struct GMemento {
    engine::PlayState state;
    std::vector<SGStepMatch> steps;  // tried in this order
    std::size_t idxStep = 0;         // the next one
    bool addingExtraStep = false;    // this branch has had its extra moves
    float progress = 0;              // of the target
    SGStepMatch parentStep;          // the move that led here

    // What is written about it on every branch that passes through it. Each text is made once.
    struct Texts {
        std::vector<std::string> chain;  // snapshots of what the move that led here set off
        std::string packHead, packTail;  // its own snapshot; between the two fits the move made from here
        std::string board;               // target and field for the trace
    } texts;

    bool hasStep() const { return idxStep < steps.size(); }
    platform::OrderedMap<engine::TypePower, std::int32_t> numberPowers() const;

    std::string getTargetStr() const;
    std::string getStepsInfog() const;  // with the index as it is now
    std::string getFieldStr() const;
};

// Colours, kinds, boosters and floors, one table below the other.
std::string fieldText(const engine::Board& board);

}  // namespace tools
