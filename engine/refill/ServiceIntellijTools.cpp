#include <algorithm>
#include <array>

#include "engine/refill/ServiceIntellij.h"

// Ways to place a plan that no refill takes.
namespace engine {

namespace {

constexpr int SIZE_MATCH3 = 3;

// Where any colour will do, the most frequent one of the plan pays for it.
void decAnyColors(ServiceIntellij::Counts& plan) {
    if (auto largest = std::max_element(plan.begin(), plan.end()); *largest != 0) --*largest;
}

}  // namespace

void ServiceIntellij::layoutElementsWithoutMatchesRecolors(Counts& plan, const Cells& blanks) {
    for (int cell : blanks) {
        for (int trial = 1; trial <= maxColors; ++trial) {
            color(cell) = std::int8_t(trial);
            if (!isFindStepMatch(cell) && !isFindMatchMask(cell)) {
                decAnyColors(plan);
                break;
            }
            color(cell) = 0;
        }
    }
}

int ServiceIntellij::layoutElementsWithStepMatchesRecolors(int numberMatches, Counts& plan, const Cells& blanks) {
    for (int cell : blanks) {
        if (numberMatches <= 0) break;
        for (int trial : getColorsAround(cell)) {
            color(cell) = std::int8_t(trial);
            if (isFindStepMatch(cell) && !isFindMatchMask(cell)) {
                decAnyColors(plan);
                --numberMatches;
                break;
            }
            color(cell) = 0;
        }
    }
    return numberMatches;
}

int ServiceIntellij::layoutElementsWithStepMatchesRecolorsByHooks(int numberMatches, Counts& plan,
                                                                  const Cells& blanks) {
    for (int cell : blanks) {
        if (numberMatches <= 0) break;
        if (color(cell) != 0) continue;
        for (int trial : getColorsAround(cell)) {
            color(cell) = std::int8_t(trial);
            if (std::optional<StepMatch> half = findHalfShapeByHooks(cell)) {
                decAnyColors(plan);
                for (PVector2 other : half->elements) {
                    if (board()[other].element.color != 0) continue;
                    board()[other].element.color = std::int8_t(trial);
                    decAnyColors(plan);
                }
                --numberMatches;
                break;
            }
            color(cell) = 0;
        }
    }
    return numberMatches;
}

bool ServiceIntellij::tryPositionColorsWithStepMatchHook(int trial, Counts& plan, const Cells& blanks) {
    for (int cell : blanks) {
        if (color(cell) != 0) continue;
        color(cell) = std::int8_t(trial);
        if (!isFindMatchMask(cell))
            if (std::optional<StepMatch> half = findHalfShapeByHooks(cell)) {
                auto isWhite = [&](PVector2 other) { return board()[other].element.color == 0; };
                const int needed = int(std::count_if(half->elements.begin(), half->elements.end(), isWhite)) + 1;
                if (plan[std::size_t(trial - 1)] >= needed) {
                    for (PVector2 other : half->elements) board()[other].element.color = std::int8_t(trial);
                    plan[std::size_t(trial - 1)] -= needed;
                    return true;
                }
            }
        color(cell) = 0;
    }
    return false;
}

void ServiceIntellij::tryToPositionColors(int trial, Counts& plan, const Cells& blanks) {
    std::int32_t& planned = plan[std::size_t(trial - 1)];
    for (int k = 0; k < planned; ++k) {
        const int cell = findWhiteElement(blanks);
        if (cell < 0) return;
        color(cell) = std::int8_t(trial);
        if (isFindStepMatch(cell) || isHaveColorAround(cell) >= 2) {
            color(cell) = 0;
            return;  // the same blank would come again
        }
        --planned;
    }
}

bool ServiceIntellij::tryPositionColorsWithoutMatch(int colorId, Counts& plan, const Cells& blanks) {
    for (int id = 0; id < maxColors; ++id) {
        if (id == colorId || plan[std::size_t(id)] <= 0) continue;
        for (int cell : blanks) {
            if (color(cell) != 0) continue;
            color(cell) = std::int8_t(id + 1);
            if (!isFindMatchMask(cell)) {
                --plan[std::size_t(id)];
                return true;
            }
            color(cell) = 0;
        }
        return false;
    }
    return false;
}

Cells ServiceIntellij::findMatchForColor(int trial, const Cells& blanks) {
    Cells matching;
    for (int cell : blanks) {
        const std::int8_t before = color(cell);
        color(cell) = std::int8_t(trial);
        if (isFindMatchMask(cell)) matching.push_back(std::int16_t(cell));
        color(cell) = before;
    }
    return matching;
}

std::optional<StepMatch> ServiceIntellij::findHalfShapeByHooks(int cell) {
    return _searchSteps.findHalfShapeByHooks(board(), color(cell), std::array{cell}, TypePriority::LOW);
}

platform::FixedList<std::int8_t, 8> ServiceIntellij::getColorsAround(int cell) const {
    platform::FixedList<std::int8_t, 8> colors;
    for (const TileLink& link : (*_play.layout)[cell].links)
        if (link.present && link.tile >= 0 && board()[link.tile].element.color > 0) colors.push_back(color(link.tile));
    return colors;
}

int ServiceIntellij::calculationCostOfOneElement() const {
    switch (_play.state.target.type) {
        case TypeTarget::HIGHT_SCORE: return _play.rules->connector.findPointsPreProperty(TypeElement::JEWEL);
        case TypeTarget::RECIPE:
        case TypeTarget::RECIPE_SPECIAL:
        case TypeTarget::CLEAR_FLOOR: return 1;
        default: return 0;
    }
}

int ServiceIntellij::calcNumMatch(int value) const {
    const TypeTarget type = _play.state.target.type;
    if (type == TypeTarget::CLEAR_FLOOR) return value;
    const int cost = calculationCostOfOneElement();
    return (type == TypeTarget::HIGHT_SCORE || type == TypeTarget::RECIPE) && cost > 0 ? value / (SIZE_MATCH3 * cost)
                                                                                       : 0;
}

std::string ServiceIntellij::debugField(const std::string& title) const {
    std::string text =
        title + "\nField [" + std::to_string(board().rows()) + ", " + std::to_string(board().cols()) + "] \n";
    for (int i = 0; i < board().rows(); ++i, text += "\n")
        for (int j = 0; j < board().cols(); ++j) {
            const Element* element = board().findElement({i, j});
            text += element ? "[" + std::to_string(element->color) + "] " : "[ ] ";
        }
    return text;
}

}  // namespace engine
