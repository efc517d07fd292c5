#pragma once

#include "platform/data/Rng.h"

// Choices by chance. The source is the caller's, so that a seed repeats them.
namespace framework::RandomUtils {

// Each number from `min` to `max` as likely as the others; `max` itself is left out when it is exclusive.
int randomInt(platform::Rng& random, int min, int max, bool maxExclusive);

inline double randomDouble(platform::Rng& random) { return random.fraction(); }  // below 1
inline bool randomBool(platform::Rng& random) { return randomInt(random, 0, 1, false) != 0; }

}  // namespace framework::RandomUtils
