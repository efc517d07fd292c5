#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/config/LevelConfig.h"

namespace platform {
struct JsonOptions;
}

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
// A level, a target or a seed, told apart by their fields. Throws platform::DataError for a text that can't be read.
std::vector<Fault> checkDocument(std::string_view text, const platform::JsonOptions& options);

// Throws platform::DataError for the first fault that is more than a warning.
void refuseFaults(const std::vector<Fault>& faults, const std::string& source);

}  // namespace engine
