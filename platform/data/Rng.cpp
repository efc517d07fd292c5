/*
 * Joins two 32-bit draws from the system into one 64-bit seed.
 */
#include "platform/data/Rng.h"

#include <random>

namespace platform {

Rng Rng::unseeded() {
    std::random_device device;
    return Rng(std::uint64_t(device()) << 32 | device());
}

}  // namespace platform
