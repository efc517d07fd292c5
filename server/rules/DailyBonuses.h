#pragma once

#include "server/rules/Request.h"

// One bonus for each day on which the player claims, once the hard tutorial is complete. A day begins at the machine's
// local midnight; a missed day loses nothing.
namespace server {

std::int64_t today(const Visit& visit);  // local days since 1970, with the player's offset

DailyBonusesResponse dailyBonuses(const Visit& visit);
PingResponse showDailyBonus(const Visit& visit);
ClaimDailyBonusResponse claimDailyBonus(const Visit& visit);

}  // namespace server
