#pragma once

#include <cstdint>

#include "tools/soak/signatures/Signature.h"

namespace tools {

struct SeedSearchRun {
    Signature signature;  // over how far the target was in each position
    std::int64_t positions = 0;
};

// Judges so many seeds of each of two levels of its own. seedgen_bench times it, and a test holds its signature.
SeedSearchRun runSeedSearch(int seeds);

}  // namespace tools
