#include "server/rules/Accounts.h"

#include <algorithm>
#include <utility>

#include "server/rules/Belongings.h"
#include "server/rules/DailyBonuses.h"
#include "server/rules/Friends.h"
#include "server/rules/Plays.h"
#include "server/rules/Results.h"
#include "server/rules/Tutorials.h"
#include "server/storage/Keys.h"

namespace server {
namespace {

constexpr std::size_t mostKeys = 8;
constexpr std::int32_t oldestAge = 999;  // whatever three digits say

// A clock that was ahead once holds nothing back: what lies in the future has happened now.
void forgetTheFuture(const Visit& visit) {
    Account& account = visit.account;
    const auto bringBack = [&](std::int64_t& moment) { moment = std::min(moment, visit.now); };
    for (const auto moment : {&UserProfileData::lives_timestamp, &UserProfileData::vads_life_timestamp,
                              &UserProfileData::vads_moves_timestamp, &UserProfileData::vads_powerup_timestamp,
                              &UserProfileData::rate_accept_timestamp})
        bringBack(account.profile.*moment);
    for (Friendship& friendship : account.friendships) {
        bringBack(friendship.giftTime);
        bringBack(friendship.inviteTime);
    }
    for (HeldOffer& held : account.offers) bringBack(held.began);
    account.calendar.dayOfLastClaim = std::min(account.calendar.dayOfLastClaim, today(visit));
}

Visit visitOf(const Request& request, Account& account) {
    const Visit visit{request, account};
    forgetTheFuture(visit);
    regenerateLives(visit);
    account.profile.last_action_timestamp = request.now;
    return visit;
}

// The key in use stays valid beside the new one, since this reply may be lost.
std::string issueKey(Account& account) {
    if (account.keys.size() == mostKeys) account.keys.erase(account.keys.begin() + 1);
    std::string key = newKey();
    account.keys.push_back(hashOf(key));
    return key;
}

}  // namespace

void checkSecurityKey(const Request& request) {
    // Hashes are compared, so that the time it takes tells nothing about the key.
    require(hashOf(request.form.text("security_key")) == hashOf(request.settings.environment.securityKey),
            ResponseStatus::IncorrectServerSecurityKey, "the security key is wrong");
}

Visit visitOf(const Request& request) {
    Account* account = request.ledger.find(request.form.number("user_id"));
    require(account, ResponseStatus::CantFindUserWithSuchId, "there is no such user");
    return visitOf(request, *account);
}

void checkAuthKey(const Visit& visit) {
    std::vector<std::string>& keys = visit.account.keys;
    const auto key = std::ranges::find(keys, hashOf(visit.form.text("auth_key")));
    require(key != keys.end(), ResponseStatus::UserAuthorization, "the auth key is wrong");
    keys.erase(keys.begin(), key);
}

UserData enterGame(const Visit& visit) {
    const Account& account = visit.account;
    if (!isWon(account, 1)) openPlay(visit, 1, {});  // the client goes straight into it, without a start
    return {.user_model = account.profile,
            .user_tutorial = account.tutorials,
            .user_tutorial_rewards = waitingTutorialRewards(account),
            .user_powerup = account.powerUps,
            .user_level = account.levels,
            .user_friends = friendshipsOf(visit),
            .social_gifts = inboxOf(visit),
            .social_rewards = waitingSocialRewards(account),
            .user_booster = boostersOf(visit)};
}

PingResponse ping(const Request&) { return {}; }

HiResponse hi(const Request& request) {
    const Environment& environment = request.settings.environment;
    return {.cmd_index = 1,
            .status = "ok",
            .gdpr = request.settings.asksConsent ? request.constants().gdprCheckNeed : 0,
            .client_version_ios = environment.clientVersion,
            .client_version_android = environment.clientVersion,
            .static_version = request.addresses.staticVersion,
            .static_url = request.addresses.staticData,
            .locale_version = request.addresses.textsVersion,
            .locale_url = request.addresses.texts,
            .api_version = environment.apiVersion};
}

LogResponse requestLog(const Request& request) {
    return {.log = LogData{.hwid = request.form.text("hwid"), .request_timestamp = request.now}};
}

GeoResponse geo(const Visit&) { return {}; }

RegisterResponse registerPlayer(const Request& request) {
    const std::string& device = request.form.nonEmpty("hwid");
    Account* account = request.ledger.findByDevice(device);
    if (!account) {
        account = &request.ledger.create();
        account->device = device;
        beginAfresh({request, *account});
    }
    acceptConsent({request, *account});
    return {.user_id = account->profile.id};
}

LoginResponse login(const Visit& visit) {
    visit.profile().last_login_timestamp = visit.now;
    return {.auth_key = issueKey(visit.account), .gamestate = enterGame(visit)};
}

LoginResponse loginSocial(const Visit& visit) {
    const std::string& socialId = visit.form.nonEmpty("facebook_id");
    Account* his = visit.ledger.findBySocialId(socialId);
    // The game that he has logged out of is still his, unless he has come farther on this device.
    const auto progress = [&](const Account& account) { return unlockedLevel(account, visit.content); };
    if (his && !his->leftBy.empty() && progress(visit.account) > progress(*his)) {
        his->leftBy.clear();
        his = nullptr;
    }
    Account& account = his ? *his : visit.account;
    account.leftBy.clear();
    account.profile.facebook_id = socialId;
    account.profile.name = visit.form.text("name");
    return login(visitOf(visit, account));
}

ProfileResponse logoutSocial(const Visit& visit) {
    std::string& socialId = visit.profile().facebook_id;
    if (!socialId.empty()) visit.account.leftBy = std::exchange(socialId, {});  // the request may come twice
    visit.profile().name.clear();
    return {};
}

ProfileResponse setName(const Visit& visit) {
    visit.profile().name = visit.form.text("name");
    return {};
}

AcceptGdprResponse acceptConsent(const Visit& visit) {
    const ConstantsData& c = visit.constants();
    UserProfileData& profile = visit.profile();
    profile.age = visit.form.number("age", 0, oldestAge);
    profile.gdpr_status = visit.form.oneOf(
        "gdpr_status", {c.gdprAccept, c.gdprNotNeeded, c.gdprCheckNeed, c.gdprCheckNone, c.gdprWithdraw});
    profile.gdpr_timestamp = visit.now;
    return {};
}

ProfileResponse withdrawConsent(const Visit& visit) {
    UserProfileData& profile = visit.profile();
    profile.age = 0;
    profile.gdpr_status = visit.constants().gdprWithdraw;
    profile.gdpr_timestamp = visit.now;
    forgetFriends(visit);
    profile.name = profile.facebook_id = visit.account.leftBy = "";
    return {};
}

ProfileResponse setRateAnswer(const Visit& visit) {
    const ConstantsData& c = visit.constants();
    visit.profile().rate_accept =
        visit.form.oneOf("rate_accept", {c.rateUsNoDecision, c.rateUsAccepted, c.rateUsRejected, c.rateUsLater});
    visit.profile().rate_accept_timestamp = visit.now;
    return {};
}

}  // namespace server
