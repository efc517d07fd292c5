#include <gtest/gtest.h>
#include <limits>

#include "framework/text/RandomUtils.h"

using framework::RandomUtils::randomInt;

namespace {

TEST(RandomUtils, StayWithinTheirBounds) {
    constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    platform::Rng random(1);
    bool seen[3] = {};
    for (int i = 0; i < 1000; ++i) {
        seen[randomInt(random, 5, 7, false) - 5] = true;
        EXPECT_EQ(randomInt(random, 3, 3, false), 3);
        EXPECT_EQ(randomInt(random, 3, 4, true), 3);
        EXPECT_GE(randomInt(random, highest - 1, highest, false), highest - 1);
        randomInt(random, lowest, highest, false);
        EXPECT_NE(randomInt(random, lowest, highest, true), highest);
    }
    EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
    EXPECT_THROW(randomInt(random, 4, 3, true), std::invalid_argument);
}

}  // namespace
