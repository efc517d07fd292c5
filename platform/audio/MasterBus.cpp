#include "platform/audio/MasterBus.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr float release = 0.002f;  // gain won back in each look-ahead: from a half to the whole in a third of a second

}  // namespace

void MasterBus::add(std::size_t channel, std::span<const std::int16_t> samples, float volume) {
    std::size_t& filled = _filled[channel];
    for (std::int16_t sample : samples.first(std::min(samples.size(), blockSize - filled)))
        _sum[lookAhead + filled++] += float(sample) * volume;
}

void MasterBus::finish(std::span<std::int16_t, blockSize> output) {
    for (std::size_t from = 0; from < blockSize; from += lookAhead) {
        const float goal = gainAfter(from);
        for (std::size_t i = 0; i < lookAhead; ++i)
            output[from + i] = std::int16_t(_sum[from + i] * std::lerp(_gain, goal, float(i) / lookAhead));
        _gain = goal;
    }
    std::fill(std::copy(_sum.begin() + blockSize, _sum.end(), _sum.begin()), _sum.end(), 0.0f);
    std::ranges::fill(_filled, 0);
}

// It suits this stretch and the next, so the gain glides between two values that are both low enough.
float MasterBus::gainAfter(std::size_t from) const {
    float peak = ceiling;
    for (float sample : std::span(_sum).subspan(from, 2 * lookAhead)) peak = std::max(peak, std::abs(sample));
    return std::min(_gain + release, ceiling / peak);
}

}  // namespace platform
