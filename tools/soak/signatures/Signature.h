#pragma once

#include <cstdint>

namespace tools {

// A hash over every result of a fixed run: FNV-1a, a word at a time. Seeds, stars and tutorials rely on the engine
// giving the same game for the same calls, and another signature is another game.
struct Signature {
    std::uint64_t value = 14695981039346656037ull;

    void add(std::uint64_t word) { value = (value ^ word) * 1099511628211ull; }
};

}  // namespace tools
