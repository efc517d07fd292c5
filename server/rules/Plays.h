#pragma once

#include <span>

#include "server/rules/Request.h"

// Levels, from their start to their record.
namespace server {

// The player's boosters. Those of an open play are among them: if it gets no record they come back.
std::vector<UserBoosterData> boostersOf(const Visit& visit);
// Spends those of the boosters that the player can use. A play that is still open gives its own back first.
const Play& openPlay(const Visit& visit, std::int32_t level, std::span<const std::int32_t> boosters);

StartLevelResponse startLevel(const Visit& visit);
LevelCheckResponse checkLevel(const Visit& visit);
LevelRecordResponse recordLevel(const Visit& visit);
PowerUpDataResponse consumePowerUp(const Visit& visit);

}  // namespace server
