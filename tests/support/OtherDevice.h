#pragma once

#include <string>

// What the player does on another device, which speaks to the same server. `url` is that of the commands.

// Gives the reply. The first device's key holds until the new one is used.
std::string logInElsewhere(const std::string& url, const std::string& securityKey, int userId);
// Logs in and wins the level. The first device's key is refused from now on.
void winElsewhere(const std::string& url, const std::string& securityKey, int userId, int level);
