#pragma once

#include "server/rules/Request.h"

// Cheats set what they name.
namespace server {

ProfileResponse cheatCoins(const Visit& visit);
ProfileResponse cheatLives(const Visit& visit);
ProfileResponse cheatSocial(const Visit& visit);
PowerUpDataResponse cheatPowerUps(const Visit& visit);
// Replaces all results. Tutorials, and what is available of power-ups and boosters, follow from them.
LevelsProgressResponse cheatLevels(const Visit& visit);
ResetProgressResponse cheatReset(const Visit& visit);

}  // namespace server
