#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace platform {

// Adds up the channels in floating point, where nothing clips, and brings the sum under the ceiling with a look-ahead
// limiter. What is quiet enough passes unchanged, 1.5 ms late. Audio owns it; it is used on the mixer's thread alone.
// Samples are left and right in turn.
class MasterBus {
public:
    static constexpr std::size_t blockSize = 1024;
    static constexpr std::size_t lookAhead = 128;
    static constexpr float ceiling = 0.9f * INT16_MAX;  // with room for a device that resamples

    explicit MasterBus(std::size_t channels) : _filled(channels) {}

    // The channel's next samples in this block. A loop that begins anew within it comes in two pieces.
    void add(std::size_t channel, std::span<const std::int16_t> samples, float volume);
    // Hands out the block and begins the next.
    void finish(std::span<std::int16_t, blockSize> output);

private:
    float gainAfter(std::size_t from) const;

    std::array<float, lookAhead + blockSize> _sum{};  // the end of the last block, then this one
    std::vector<std::size_t> _filled;                 // for each channel
    float _gain = 1;
};

}  // namespace platform
