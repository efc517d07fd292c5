#pragma once

#include "server/rules/Request.h"

// Rewarded videos: for a life, for moves and for a power-up. Each has a cooldown that begins with its reward.
namespace server {

// With the power-up that was named last.
UserVadsExtraPowerUpData powerUpVideo(const Visit& visit);

VadsExtraliveCheckResponse checkLifeVideo(const Visit& visit);
VadsExtraliveAcceptResponse acceptLifeVideo(const Visit& visit);
VadsExtraMovesCheckResponse checkMovesVideo(const Visit& visit);
VadsExtraMovesAcceptResponse acceptMovesVideo(const Visit& visit);
VadsExtraPowerUpActivateResponse activatePowerUpVideo(const Visit& visit);
VadsExtraPowerUpAcceptResponse acceptPowerUpVideo(const Visit& visit);

}  // namespace server
