#pragma once

#include <cstdint>

namespace platform {

// A random number generator: PCG32 (XSH RR), with 64 bits of state. It is a value: a copy goes on with the same
// numbers.
class Rng {
public:
    explicit Rng(std::uint64_t seed = 0) { reseed(seed); }

    // Seeded by the system's entropy, so that nobody can repeat it.
    static Rng unseeded();

    void reseed(std::uint64_t seed) {
        _state = seed + increment;
        next();
    }

    std::uint32_t next() {
        std::uint64_t old = _state;
        _state = old * 6364136223846793005ull + increment;
        auto mixed = std::uint32_t((old >> 18 ^ old) >> 27);
        auto turn = std::uint32_t(old >> 59);
        return mixed >> turn | mixed << (-turn & 31);
    }

    // A uniform number from 0 to count - 1, by Lemire's bounded method (multiply and reject). A count below 1 gives 0.
    int below(int count) {
        if (count < 1) return 0;
        auto range = std::uint32_t(count);
        std::uint64_t product = std::uint64_t(next()) * range;
        if (std::uint32_t(product) < range)
            for (std::uint32_t unfair = -range % range; std::uint32_t(product) < unfair;)
                product = std::uint64_t(next()) * range;
        return int(product >> 32);
    }

    // From 0 up to, but not including, 1.
    double fraction() { return next() * 0x1p-32; }

    bool operator==(const Rng&) const = default;

private:
    static constexpr std::uint64_t increment = 1442695040888963407ull;
    std::uint64_t _state;
};

}  // namespace platform
