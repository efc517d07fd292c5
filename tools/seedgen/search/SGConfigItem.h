#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/config/SeedConfig.h"

namespace tools {

// A job of the seed generator, as its "config.txt" says.
struct SGConfigItem {
    bool hasExtraStep = false;                // a lost play gets extra moves once; won then, it is of class B
    std::int32_t levelId = 0;                 // the number of the level
    std::int32_t numberSeeds = 0;             // still to be judged
    std::int32_t limitation = 0;              // after so many moves a play follows the bot alone
    std::vector<engine::TuningStep> balance;  // of every seed
    std::vector<std::string> strategyOfBot;   // the best first
};

const platform::Type& typeOf(const SGConfigItem*);

}  // namespace tools
