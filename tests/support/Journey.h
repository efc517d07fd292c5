#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/data/Resources.h"

// The options with which the game plays a day of the journey, a new player's way from an empty data folder to the end
// of the map. Each day is one start and one script of tests/game/journey, and goes on from the days before it.
inline std::vector<std::string> journeyDay(int day, const std::filesystem::path& dataFolder) {
    const std::string number = std::to_string(day);
    const std::filesystem::path scripts = platform::assetsFolder().parent_path() / "tests/game/journey";
    return {"--input", scripts / ("day" + number + ".txt"), "--data", dataFolder, "--seed", number,
            "--date",  "2026-05-0" + number + "T09:00"};
}
