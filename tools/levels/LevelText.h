#pragma once

#include <string>
#include <string_view>

#include "engine/config/LevelConfig.h"

// Levels as their designers draw them (docs/levels.md).
namespace tools {

// The level document of a drawing. Throws platform::DataError naming the line.
engine::LevelConfig readLevelText(std::string_view text, int numberLevel, const std::string& source);

}  // namespace tools
