#pragma once

#include <string>
#include <vector>

#include "engine/config/LevelConfig.h"

// Documents are checked once, where they enter: what passes is played without a further look.
namespace engine {

struct Fault {
    std::string field;  // "maskMoveField[12].linksConfig[3].direction"
    std::string text;
    bool isWarning = false;  // the level can be played, though hardly as it was meant
};

std::vector<Fault> checkTarget(const Target& target);
std::vector<Fault> checkSeed(const SeedConfig& seed);
std::vector<Fault> checkLevel(const LevelConfig& level);  // with its target and its seed

// Throws platform::DataError for the first fault that is more than a warning.
void refuseFaults(const std::vector<Fault>& faults, const std::string& source);

}  // namespace engine
