#pragma once

#include "platform/data/Rng.h"

// Random choices. The source is the caller's, so that a seed repeats them. No caller yet.
namespace framework::RandomUtils {

// Uniform from `min` to `max`; `max` itself is left out when it is exclusive.
int randomInt(platform::Rng& random, int min, int max, bool maxExclusive);

inline double randomDouble(platform::Rng& random) { return random.fraction(); }  // below 1
inline bool randomBool(platform::Rng& random) { return randomInt(random, 0, 1, false) != 0; }

}  // namespace framework::RandomUtils
