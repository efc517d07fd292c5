#include "server/rules/Operations.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "app/protocol/NetworkRequests.h"
#include "platform/data/Json.h"
#include "server/rules/Accounts.h"
#include "server/rules/Cheats.h"
#include "server/rules/DailyBonuses.h"
#include "server/rules/Friends.h"
#include "server/rules/Offers.h"
#include "server/rules/Plays.h"
#include "server/rules/Purchases.h"
#include "server/rules/Tutorials.h"
#include "server/rules/Videos.h"

namespace server {
namespace {

namespace Name = NetworkRequests;

template <class Reply>
std::string written(Reply reply, const Request& request) {
    if constexpr (requires { reply.timestamp; }) reply.timestamp = request.now;
    return platform::toJson(reply);
}

// These lists are always whole: the client takes what is missing for locked and empty.
template <class Reply>
std::string written(Reply reply, const Visit& visit) {
    if constexpr (requires { reply.user_model; }) reply.user_model = visit.account.profile;
    if constexpr (requires { reply.user_powerup; }) reply.user_powerup = visit.account.powerUps;
    if constexpr (requires { reply.user_powerups; }) reply.user_powerups = visit.account.powerUps;
    if constexpr (requires { reply.user_booster; }) reply.user_booster = boostersOf(visit);
    return written(std::move(reply), static_cast<const Request&>(visit));
}

// Who may ask. Each of these checks that, and returns what the rule works with.

Request anybody(const Request& request) { return request; }

Request game(const Request& request) {
    checkSecurityKey(request);
    return request;
}

Visit gameForPlayer(const Request& request) { return visitOf(game(request)); }

Visit player(const Request& request) {
    const Visit visit = visitOf(request);
    checkAuthKey(visit);
    return visit;
}

Visit cheater(const Request& request) {
    const Visit visit = player(request);
    require(request.settings.environment.allowsCheats, ResponseStatus::UserAuthorization, "cheats are not allowed");
    return visit;
}

template <auto admit, auto rule>
std::string run(const Request& request) {
    const auto admitted = admit(request);
    return written(rule(admitted), admitted);
}

struct Operation {
    std::string_view name;
    std::string (*run)(const Request&);
};

constexpr Operation commands[] = {
    {Name::Ping, run<anybody, ping>},
    {Name::Hi, run<game, hi>},
    {Name::RequestLog, run<game, requestLog>},
    {Name::Register, run<game, registerPlayer>},
    {Name::GetCountryCode, run<gameForPlayer, geo>},
    {Name::Login, run<gameForPlayer, login>},
    {Name::LoginFacebook, run<gameForPlayer, loginSocial>},
    {Name::GdprAccept, run<gameForPlayer, acceptConsent>},
    {Name::GdprDelete, run<player, withdrawConsent>},
    {Name::LogoutFacebook, run<player, logoutSocial>},
    {Name::SetUserName, run<player, setName>},
    {Name::SetRateUs, run<player, setRateAnswer>},
    {Name::LevelCheck, run<player, checkLevel>},
    {Name::LevelConsumePowerUp, run<player, consumePowerUp>},
    {Name::TutorialReward, run<player, payTutorialReward>},
    {Name::VadsExtraliveCheck, run<player, checkLifeVideo>},
    {Name::VadsExtraliveAccept, run<player, acceptLifeVideo>},
    {Name::VadsExtraMovesCheck, run<player, checkMovesVideo>},
    {Name::VadsExtraMovesAccept, run<player, acceptMovesVideo>},
    {Name::VadsExtraPowerUpActivate, run<player, activatePowerUpVideo>},
    {Name::VadsExtraPowerUpAccept, run<player, acceptPowerUpVideo>},
    {Name::RegisterSocialFriends, run<player, registerFriends>},
    {Name::GetSocialData, run<player, socialData>},
    {Name::SocialRatingProgress, run<player, friendsProgress>},
    {Name::SocialRatingLevel, run<player, friendsOnLevel>},
    {Name::GetSocialGiftList, run<player, listGifts>},
    {Name::SocialGiftSend, run<player, sendGift>},
    {Name::SocialGiftAccept, run<player, acceptGift>},
    {Name::SocialInvite, run<player, invite>},
    {Name::SocialRewardClaim, run<player, claimSocialReward>},
    {Name::CheatGold, run<cheater, cheatCoins>},
    {Name::CheatLifes, run<cheater, cheatLives>},
    {Name::CheatSocial, run<cheater, cheatSocial>},
    {Name::CheatPowerups, run<cheater, cheatPowerUps>},
    {Name::CheatSetLevelsProgress, run<cheater, cheatLevels>},
    {Name::CheatResetProgress, run<cheater, cheatReset>},
};

constexpr Operation paths[] = {
    {Name::LevelRecord, run<player, recordLevel>},
    {Name::TutorialRecord, run<player, recordTutorial>},
    {Name::PurchaseLifes, run<player, buyLives>},
    {Name::PurchaseMoves, run<player, buyMoves>},
    {Name::ShopNewApiKey, run<player, creditPack>},
    {Name::ConsumePendingPurchase, run<player, creditOrder>},
    {Name::BuyOfferWithRealCurrencyApiKey, run<player, creditOrder>},
    {Name::GetOffersApiKey, run<player, loadOffers>},
    {Name::ShowOffersApiKey, run<player, showOffers>},
    {Name::DailyBonuses, run<player, dailyBonuses>},
    {Name::ShowDailyBonus, run<player, showDailyBonus>},
};

constexpr Operation pathsWithId[] = {
    {Name::StartLevel, run<player, startLevel>},
    {Name::PurchasePowerUp, run<player, buyPowerUp>},
    {Name::BuyBooster, run<player, buyBooster>},
    {Name::CloseOfferApiKey, run<player, closeOffer>},
    {Name::BuyOfferWithPremiumCurrencyApiKey, run<player, acceptOffer>},
    {Name::ClaimDailyBonus, run<player, claimDailyBonus>},
};

std::string_view withoutSlash(const Operation& operation) {
    return operation.name.substr(0, operation.name.size() - operation.name.ends_with('/'));
}

}  // namespace

std::vector<std::string_view> operationNames() {
    std::vector<std::string_view> names;
    for (const auto table : std::initializer_list<std::span<const Operation>>{commands, paths, pathsWithId})
        std::ranges::transform(table, std::back_inserter(names), withoutSlash);
    return names;
}

std::string perform(std::string_view path, Request request) {
    const Operation* operation = path.empty() ? findBy(commands, &Operation::name, request.form.text("cmd_id"))
                                              : findBy(paths, &Operation::name, path);
    if (const std::size_t slash = path.rfind('/'); !operation && slash != path.npos) {
        operation = findBy(pathsWithId, withoutSlash, path.substr(0, slash));
        if (operation) request.pathId = numberOf(path.substr(slash + 1), "the path's id");
    }
    requireSense(operation, "there is no such operation");
    return operation->run(request);
}

}  // namespace server
