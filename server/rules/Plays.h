#pragma once

#include <span>

#include "server/rules/Request.h"

// Levels, from their start to their record.
namespace server {

bool isWon(const Account& account, std::int32_t level);
// The first level that isn't won, or else the last.
std::int32_t unlockedLevel(const Account& account, const Content& content);
// Refuses a level that isn't handed out.
void checkLevelExists(const Content& content, std::int32_t level);

// The player's row for a level, made when he has none.
UserLevelData& resultOf(const Visit& visit, std::int32_t level);
// Keeps a win if it is the best so far.
void keepWin(const Visit& visit, const UserLevelData& win);

// The player's boosters. Those of an open play are among them: if it gets no record they come back.
std::vector<UserBoosterData> boostersOf(const Visit& visit);
// Spends those of the boosters that the player can use. A play that is still open gives its own back first.
const Play& openPlay(const Visit& visit, std::int32_t level, std::span<const std::int32_t> boosters);

StartLevelResponse startLevel(const Visit& visit);
LevelCheckResponse checkLevel(const Visit& visit);
LevelRecordResponse recordLevel(const Visit& visit);
PowerUpDataResponse consumePowerUp(const Visit& visit);

constexpr std::int32_t mostStars = 3;

}  // namespace server
