#pragma once

#include "server/rules/Request.h"

// Lives, coins, power-ups and boosters.
namespace server {

// Gives an account what a new player has. Who he is, his consent and his friends stay.
void beginAfresh(const Visit& visit);

// Adds to a count, which stops at its largest value.
void add(std::int32_t& count, std::int32_t more);

// Counts the lives that have come back, and moves lives_timestamp on by their timers.
void regenerateLives(const Visit& visit);
// Never below 0, never above the most. When the first life goes, its timer starts.
void setLives(const Visit& visit, std::int64_t lives);
void addLives(const Visit& visit, std::int32_t more);

// False, and nothing taken, when coins are short.
bool pay(const Visit& visit, std::int32_t coins);
void giveCoins(const Visit& visit, std::int32_t coins);
void give(const Visit& visit, const Bundle& bundle);
BundleData describe(const Bundle& bundle, std::int32_t id, const std::string& name);

// Both refuse an id that is none.
UserPowerUpData& powerUpOf(const Visit& visit, std::int32_t powerUpId);
UserBoosterData& boosterOf(const Visit& visit, std::int32_t boosterId);

bool isAvailable(const UserPowerUpData& powerUp);
bool isAvailable(const UserBoosterData& booster);
void setAvailable(UserPowerUpData& powerUp, bool available);
void setAvailable(UserBoosterData& booster, bool available);

}  // namespace server
