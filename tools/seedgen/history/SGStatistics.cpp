#include "tools/seedgen/history/SGStatistics.h"

#include <cstdio>
#include <numeric>

#include "platform/data/Record.h"

namespace tools {

using namespace engine;

std::string generalForm(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.15g", number);
    return text;
}

std::string SGItem::toString() const { return "[ " + std::to_string(count) + " / " + std::to_string(total) + " ]"; }

std::string SGStatisticItem::toString() const {
    std::string text = "[ " + std::string(platform::nameOf(typeStep)) + " | " +
                       std::string(platform::nameOf(direction)) + " | " + generalForm(progress) + " |";
    for (auto [name, flag] : {std::pair{"isBooster", isHaveBoosterStep},
                              {"isTarget", isHaveTargetStep},
                              {"isBlonde", isHaveBlondeStep},
                              {"isTop", isHaveTopDirection},
                              {"isDown", isHaveDownDirection}})
        text += std::string(text.ends_with(')') ? " | " : " ") + name + (flag ? "(True)" : "(False)");
    return text + "]";
}

void SGStatisticTree::addStatisticItem(const SGAddInfoSteps&, double progress) {
    ++numberStep;
    dynamic.push_back({.progress = progress});
}

void SGStatisticTree::updateStrategy(TypeStepMemento typeStep, const SGStatisticItem& item) {
    const bool isEmpty = typeStep == TypeStepMemento::EMPTY_STEP;
    const bool isBoth = typeStep == TypeStepMemento::BOOSTER_TARGET_STEP;
    const bool isBooster = typeStep == TypeStepMemento::BOOSTER_STEP || isBoth;
    const bool isTarget = typeStep == TypeStepMemento::TARGET_STEP || isBoth;
    if (typeStep == TypeStepMemento::FORCED_STEP) ++toForced;
    if (!isEmpty && !isBooster && !isTarget) return;
    auto count = [](SGItem& counter, bool isOne, bool couldBe) {
        if (isOne)
            counter.incAll();
        else if (couldBe)
            counter.incTotal();
    };
    count(toBlonde, isEmpty, item.isHaveBlondeStep);
    count(toBooster, isBooster, item.isHaveBoosterStep);
    count(toTarget, isTarget, item.isHaveTargetStep);
}

void SGStatisticTree::updateDirection(TypeSGDirection direction, const SGStatisticItem& item) {
    switch (direction) {
        case TypeSGDirection::FORCED_TOP:
            ++toForcedTop;
            topSteps.incAll();
            break;
        case TypeSGDirection::FORCED_DOWN:
            ++toForcedDown;
            downSteps.incAll();
            break;
        case TypeSGDirection::TOP:
            topSteps.incAll();
            if (item.isHaveDownDirection) downSteps.incTotal();
            break;
        case TypeSGDirection::DOWN:
            downSteps.incAll();
            if (item.isHaveTopDirection) topSteps.incTotal();
            break;
        case TypeSGDirection::NONE: break;
    }
}

std::string SGStatisticTree::toString() const {
    std::string text = "SGStatisticTree \ntypeTree = " + std::string(platform::nameOf(typeTree)) +
                       "\nfinalState = " + std::string(platform::nameOf(finalState)) +
                       "\nnumberStep = " + std::to_string(numberStep) + "\n";
    for (const SGStatisticItem& item : dynamic) text += "  " + item.toString() + "\n";
    return text + "\n";
}

void SGResult::grabResult(bool hasExtraStep, std::span<const std::optional<SGStatisticTree>> trees, SeedConfig& seed) {
    std::vector<GStatistic> statistics;
    std::vector<std::string> lines;
    for (const std::optional<SGStatisticTree>& tree : trees) {
        if (!tree) break;
        statistics.push_back({.type = tree->typeTree, .dynamic = {}});
        std::string& line = lines.emplace_back();
        for (const SGStatisticItem& item : tree->dynamic) line += threePlaces(item.progress) + ",";
    }
    static_cast<GResult&>(*this) = GResult(hasExtraStep, seed, statistics);
    graphic = std::move(lines);
}

float SGResult::getAvrg(std::span<const float> values) {
    return std::accumulate(values.begin(), values.end(), 0.0f) / float(values.size());
}

}  // namespace tools
