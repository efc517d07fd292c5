#include "tools/seedgen/history/LevelStatistics.h"

#include <algorithm>

namespace tools {

using namespace engine;

namespace {

constexpr int STEP_ROUND = 3;          // moves on each side of a control point
constexpr double PERCENT_ROUND = 0.1;  // on each side of its progress
constexpr int POINT_COUNT = 3;         // points that must be met

}  // namespace

std::string PointDynamic::toString() const {
    return "[ numberSteps = " + std::to_string(numberStep) + " , percentTarget = " + generalForm(percentTarget) + " ]";
}

template <class Use>
void LevelStatistics::forEachTracked(const Target& target, Use use) {
    std::int32_t number = 0;
    for (const TrSetting& setting : target.configuration) {
        if (!setting.component) continue;
        if (target.type == TypeTarget::RECIPE)
            use(setting.component->color, setting.collected);
        else if (target.type == TypeTarget::RECIPE_SPECIAL && isCollectable(setting.component->typeElement))
            use(number++, setting.collected);
    }
}

LevelStatistics::LevelStatistics(const Target& target) : _movesLeft(target.limitation.howMuchLeft()) {
    forEachTracked(target, [&](std::int32_t key, std::int32_t) { _targetsDynamicList[key]; });
}

void LevelStatistics::setStatisticsByStep(const Target& target, const std::vector<PointDynamic>& points) {
    // A move takes one. Whatever is left beyond that was given on top.
    const TrLimitation& limitation = target.limitation;
    _extraMoves += std::max(limitation.howMuchLeft() - (_movesLeft - 1), 0);
    _movesLeft = limitation.howMuchLeft();

    _dynamicLevel.push_back(target.calculateProgress());
    forEachTracked(target,
                   [&](std::int32_t key, std::int32_t collected) { _targetsDynamicList[key].push_back(collected); });
    if (_movesLeft > 0 && !target.complete) return;

    isWin = target.complete;
    totalScore = target.score();
    starsCount = target.getStarsCount();
    stepsCount = limitation.baseValue + _extraMoves - _movesLeft;
    totalPercent = target.calculateProgress();
    typeSid = !isWin ? TypeSid::C : stepsCount > limitation.baseValue ? TypeSid::B : TypeSid::A;
    isLevelSid =
        std::ranges::count_if(points, [&](const PointDynamic& point) { return checkPoint(point); }) >= POINT_COUNT;
}

bool LevelStatistics::checkPoint(const PointDynamic& point) const {
    const int last = std::min(point.numberStep + STEP_ROUND, int(_dynamicLevel.size()) - 1);
    for (int step = std::max(point.numberStep - STEP_ROUND, 0); step <= last; ++step) {
        const double progress = _dynamicLevel[std::size_t(step)];
        if (point.percentTarget - PERCENT_ROUND <= progress && progress < point.percentTarget + PERCENT_ROUND + 0.0001)
            return true;
    }
    return false;
}

std::string LevelStatistics::toString() const {
    std::string text = std::string("LevelStatistics:  isWin = ") + (isWin ? "True" : "False") +
                       "  starsCount = " + std::to_string(starsCount) + "  steps = " + std::to_string(stepsCount) +
                       "  score = " + generalForm(totalScore) + " \n";
    for (std::size_t i = 0; i < _dynamicLevel.size(); ++i)
        text += "  step = " + std::to_string(i) + " percent = " + generalForm(_dynamicLevel[i]) + " \n";
    text += "\n";
    for (const auto& [key, counts] : _targetsDynamicList) {
        text += "target " + std::to_string(key) + " : \n";
        for (std::size_t j = 0; j < counts.size(); ++j)
            text += std::to_string(j) + ": count = " + std::to_string(counts[j]) + " \n";
    }
    return text;
}

ForecastStep::ForecastStep(const StepMatch& stepMatch)
    : posA(stepMatch.actionElements), posB(stepMatch.partner()), dir(stepMatch.actionDirection) {}

}  // namespace tools
