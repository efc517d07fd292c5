#pragma once

#include <algorithm>
#include <vector>

namespace platform {

// Gives every value of a picture the mean of the square around it. Done twice it looks like soft light.
inline void blur(std::vector<float>& values, int width, int height, int radius) {
    std::vector<float> line(std::size_t(std::max(width, height)));
    auto along = [&](float* first, int count, int step) {
        for (int i = 0; i < count; ++i) line[std::size_t(i)] = first[i * step];
        float sum = 0;
        for (int i = -radius; i < count; ++i) {
            if (i + radius < count) sum += line[std::size_t(i + radius)];
            if (i > radius) sum -= line[std::size_t(i - radius - 1)];
            if (i >= 0) first[i * step] = sum / float(2 * radius + 1);
        }
    };
    for (int y = 0; y < height; ++y) along(values.data() + y * width, width, 1);
    for (int x = 0; x < width; ++x) along(values.data() + x, height, width);
}

}  // namespace platform
