#pragma once

#include "server/rules/Request.h"

// How far a player has come: his best result of each level.
namespace server {

constexpr std::int32_t mostStars = 3;

bool isWon(const Account& account, std::int32_t level);
// The first level that isn't won, or else the last.
std::int32_t unlockedLevel(const Account& account, const Content& content);
// Refuses a level that isn't handed out.
void checkLevelExists(const Content& content, std::int32_t level);

// The player's row for a level, made when he has none.
UserLevelData& resultOf(const Visit& visit, std::int32_t level);
// Keeps a win if it is the best so far.
void keepWin(const Visit& visit, const UserLevelData& win);

}  // namespace server
