#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/config/SeedConfig.h"

namespace tools {

// One play of a seed. A: won. B: won after extra moves. C: lost. N: given up.
struct GStatistic {
    engine::TypeSid type = engine::TypeSid::N;
    std::vector<float> dynamic;  // how far the target was at the start and after each move
};

// The class of a seed by the classes of its plays; ties go to the later class.
engine::TypeSid classOf(int numberA, int numberB, int numberC, bool hasExtraStep);

// A number with three places behind the point, a half away from zero.
std::string threePlaces(double number);

// What became of a seed.
struct GResult {
    engine::TypeSid type = engine::TypeSid::N;
    int numberRuns = 0;  // of class A, B or C
    int numberA = 0;
    int numberB = 0;
    int numberC = 0;
    std::vector<std::string> graphic;  // a line for each play: its progress values, each with a comma behind it

    GResult() = default;
    // Writes the class into the seed too.
    GResult(bool hasExtraStep, engine::SeedConfig& seed, const std::vector<GStatistic>& statistics);

    std::string convertGraphicsToCSVString() const;
    std::string toString() const;                                                 // the statistics file
    std::string toStringSimple(const char* title = "GResult TypeSeed = ") const;  // without the lines
};

}  // namespace tools
