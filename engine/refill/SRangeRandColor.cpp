#include "engine/refill/SRangeRandColor.h"

namespace engine::SRangeRandColor {

std::vector<Weight> getWorkBalance(int matchColor, std::span<const float> balance) {
    std::vector<Weight> table;
    for (int color = 1; color <= int(balance.size()); ++color)
        if (float weight = balance[std::size_t(color - 1)]; color != matchColor && weight > 0)
            table.push_back({color, weight});
    return table;
}

float getSum(std::span<const Weight> workBalance) {
    float sum = 0;
    for (const Weight& row : workBalance) sum += row.weight;
    return sum;
}

int getRandomColor(std::span<const Weight> workBalance, platform::Rng& rng) {
    float draw = float(rng.fraction()) * getSum(workBalance);
    for (const Weight& row : workBalance) {
        if (draw <= row.weight) return row.color;
        draw -= row.weight;
    }
    return workBalance.back().color;  // rounding may leave a rest
}

std::vector<int> getRandColorFromBalance(int needElements, int matchColor, std::span<const float> balance,
                                         platform::Rng& rng) {
    std::vector<int> counts(balance.size());
    std::vector<Weight> table = getWorkBalance(matchColor, balance);
    if (table.empty()) return counts;
    for (; needElements > 0; --needElements) ++counts[std::size_t(getRandomColor(table, rng) - 1)];
    return counts;
}

}  // namespace engine::SRangeRandColor
