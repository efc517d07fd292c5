#pragma once

#include <span>
#include <vector>

#include "engine/config/Play.h"
#include "engine/search/ServiceSearchStepMatch.h"
#include "platform/data/Rng.h"

namespace tools {

// A simpler bot than BotConfiguration, with a fixed taste for each kind of target: boosters first, and what the target
// is about. No search follows it; it is for tools that want a sensible move without a strategy. No caller yet.
class StepHeuristics {
public:
    StepHeuristics(const engine::Play& play, platform::Rng& rng) : _play(play), _rng(rng) {}

    // There is at least one step.
    const engine::StepMatch& findOptimalStepMatch(std::span<const engine::StepMatch> steps) const;

private:
    using Step = engine::StepMatch;
    using Steps = std::span<const Step>;
    using Chosen = std::vector<const Step*>;

    const Step& analyzeStepInHightScore(const Chosen& steps, bool isLargestLast) const;
    const Step& analyzeStepInRecipe(Steps steps) const;
    const Step& analyzeStepInFloor(Steps steps) const;
    const Step& analyzeStepInBoots(Steps steps) const;
    const Step& findStepMatchWithChain(const Chosen& steps) const;
    const Step& random(const Chosen& steps) const { return *steps[std::size_t(_rng.below(int(steps.size())))]; }

    bool isHaveBooster(const Step& step) const;
    bool isHaveColor(const Step& step) const;  // that an open goal asks for
    int countNumberFloorInStep(const Step& step) const;
    bool isHaveBlockerAroundStep(const Step& step) const;
    bool isStepMatchCanMoveBoost(const Step& step) const;  // whether a collectable above it would come down
    bool isFindBootsByMainLink(engine::PVector2 from) const;
    bool isHaveChainBoosterReaction(const Step& step) const;

    const engine::Play& _play;
    platform::Rng& _rng;
};

}  // namespace tools
