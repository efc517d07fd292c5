#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/data/Resources.h"

// The journey is a new player's way from an empty data folder to the end of the map. Each day is one start and one
// script of tests/game/journey, and goes on from the days before it.
namespace game {

inline constexpr int journeyDays[] = {1, 2, 3, 4, 6, 7, 8};  // on the fifth he doesn't play

// The options with which the game plays one.
inline std::vector<std::string> journeyDay(int day, const std::filesystem::path& dataFolder) {
    const std::string number = std::to_string(day);
    const std::filesystem::path scripts = platform::assetsFolder().parent_path() / "tests/game/journey";
    return {"--input", scripts / ("day" + number + ".txt"), "--data", dataFolder, "--seed", number,
            "--date",  "2026-05-0" + number + "T09:00"};
}

}  // namespace game
