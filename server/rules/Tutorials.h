#pragma once

#include "server/rules/Request.h"

namespace server {

// Notes that a tutorial is done: its power-up becomes available. It gives no units and no reward.
UserTutorialData& completeTutorial(const Visit& visit, const TutorialData& tutorial);
bool isHardTutorialComplete(const Account& account);
std::vector<UserTutorialReward> waitingTutorialRewards(const Account& account);

TutorialResponse recordTutorial(const Visit& visit);
TutorialResponse payTutorialReward(const Visit& visit);

}  // namespace server
