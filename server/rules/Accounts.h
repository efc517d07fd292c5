#pragma once

#include "server/rules/Request.h"

// The greeting, registration, logins and consent.
namespace server {

void checkSecurityKey(const Request& request);
// The visit of the player whom "user_id" names.
Visit visitOf(const Request& request);
// Checks "auth_key". From then on no older key is valid.
void checkAuthKey(const Visit& visit);

// The whole state, as the client begins with it.
UserData enterGame(const Visit& visit);

PingResponse ping(const Request&);
HiResponse hi(const Request& request);
LogResponse requestLog(const Request& request);
GeoResponse geo(const Visit&);

RegisterResponse registerPlayer(const Request& request);
LoginResponse login(const Visit& visit);
LoginResponse loginSocial(const Visit& visit);
ProfileResponse logoutSocial(const Visit& visit);
ProfileResponse setName(const Visit& visit);

AcceptGdprResponse acceptConsent(const Visit& visit);
ProfileResponse withdrawConsent(const Visit& visit);
ProfileResponse setRateAnswer(const Visit& visit);

}  // namespace server
