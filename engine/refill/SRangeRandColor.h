#pragma once

#include <span>
#include <vector>

#include "platform/data/Rng.h"

// Weighted random colours. No caller yet: the refill draws none.
namespace engine::SRangeRandColor {

struct Weight {
    int color;
    float weight;
};

// The colours with a weight, without one of them; entry c-1 of `balance` is the weight of colour c.
std::vector<Weight> getWorkBalance(int matchColor, std::span<const float> balance);
float getSum(std::span<const Weight> workBalance);
// A colour of a table that is not empty.
int getRandomColor(std::span<const Weight> workBalance, platform::Rng& rng);
// How often each colour came in so many draws, in the form of `balance`.
std::vector<int> getRandColorFromBalance(int needElements, int matchColor, std::span<const float> balance,
                                         platform::Rng& rng);

}  // namespace engine::SRangeRandColor
