#include "framework/text/RandomUtils.h"

#include <cstdint>
#include <limits>
#include <stdexcept>

namespace framework::RandomUtils {

int randomInt(platform::Rng& random, int min, int max, bool maxExclusive) {
    std::int64_t count = std::int64_t(max) - min + !maxExclusive;
    if (count < 0) throw std::invalid_argument("the lowest number lies above the highest");
    if (count <= std::numeric_limits<int>::max()) return min + random.below(int(count));
    // More numbers than an int can count: at least every second draw fits.
    std::int64_t drawn = random.next();
    while (drawn >= count) drawn = random.next();
    return int(min + drawn);
}

}  // namespace framework::RandomUtils
