#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/config/LevelConfig.h"

// Levels as their designers draw them (docs/levels.md).
namespace tools {

// A plain tile: jewels fall down from it, slide to both sides, and are swapped with its four neighbours.
engine::TileConfig createTileConfigTemplate(engine::PVector2 cell);

// The level of a drawing, or of a document of the level tool, which begins with "{". Throws platform::DataError naming
// the line or the field.
engine::LevelConfig readLevelText(std::string_view text, int numberLevel, const std::string& source);

// Writes the documents that the game reads into the level's folder. Start positions that were found for another board
// are removed; then the answer is false.
bool writeLevel(const engine::LevelConfig& level, const std::filesystem::path& folder);

}  // namespace tools
