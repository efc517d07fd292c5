#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "tools/seedgen/bot/SGStepMatch.h"
#include "tools/seedgen/search/GResult.h"

// The statistics of a search that describes each of its steps.
namespace tools {

struct SGItem {
    std::int32_t total = 0;
    std::int32_t count = 0;

    void incAll() { ++total, ++count; }
    void incTotal() { ++total; }
    void incCount() { ++count; }
    std::string toString() const;
    bool operator==(const SGItem&) const = default;
};

// One step.
struct SGStatisticItem {
    engine::TypeStepMemento typeStep = engine::TypeStepMemento::NO_TYPE;
    engine::TypeSGDirection direction = engine::TypeSGDirection::NONE;
    double progress = 0;
    bool isHaveBoosterStep = false;
    bool isHaveTargetStep = false;
    bool isHaveBlondeStep = false;
    bool isHaveTopDirection = false;
    bool isHaveDownDirection = false;

    std::string toString() const;
};

// One play. In its counters `count` is of the steps of a kind, `total` also of those that could have been.
struct SGStatisticTree {
    engine::TypeSid typeTree = engine::TypeSid::N;
    engine::LevelState finalState = engine::LevelState::NO_STATE;
    std::int32_t numberStep = 0;
    SGItem toBlonde, toTarget, toBooster;
    std::int32_t toForced = 0;
    SGItem topSteps, downSteps;
    std::int32_t toForcedTop = 0;
    std::int32_t toForcedDown = 0;
    std::vector<SGStatisticItem> dynamic;

    void addStatisticItem(const SGAddInfoSteps& additionInfo, double progress);  // keeps of the step its progress only
    void updateStrategy(engine::TypeStepMemento typeStep, const SGStatisticItem& item);
    void updateDirection(engine::TypeSGDirection direction, const SGStatisticItem& item);
    std::string toString() const;
};

// Where such a search stands.
struct SGState {
    std::string keyCurrentMemento;
    std::vector<SGStatisticTree> statistics;
};

// What became of a seed, from the trees of its plays.
struct SGResult : GResult {
    // Writes the class into the seed too. An absent tree ends the list.
    void grabResult(bool hasExtraStep, std::span<const std::optional<SGStatisticTree>> statistics,
                    engine::SeedConfig& seed);

    std::string toString() const { return toStringSimple() + convertGraphicsToCSVString(); }
    std::string toStringSimple() const { return GResult::toStringSimple("TypeSeed = "); }
    static float getAvrg(std::span<const float> values);  // NaN without any
};

std::string generalForm(double number);  // up to 15 digits

}  // namespace tools
