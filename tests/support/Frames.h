#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "tests/support/Allocations.h"

// Steps frames and puts their triangles together, and keeps what that cost.
struct Frames {
    std::vector<double> times;
    std::size_t allocations = 0;  // in the worst of them

    void measure(platform::World& world) {
        const std::size_t before = ::allocations;
        const auto start = std::chrono::steady_clock::now();
        world.step(1 / 60.f);
        world.get<platform::Graphics>().paint();
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        allocations = std::max(allocations, ::allocations - before);
        times.push_back(time.count());
    }
    void print(const char* what) {
        std::ranges::sort(times);
        std::printf("%s: %zu frames, median %.2f ms, worst %.2f ms, up to %zu allocations\n", what, times.size(),
                    times[times.size() / 2], times.back(), allocations);
    }
};
