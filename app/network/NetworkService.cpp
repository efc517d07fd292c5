/*
 * Builds the game's requests as HTTP forms, sends them, and turns the replies into typed records
 * for the caller's handler. A public method starts a `Request` with `named` or `at`, chains its
 * fields and ends with `post`, which logs, sends, reads the reply and checks that it holds enough.
 * The two document downloads go to the transport without a `Request`. `initialize` must run first,
 * as it sets the addresses and keys. A successful login replaces the auth key that later requests
 * carry.
 */
#include "app/network/NetworkService.h"

#include <optional>
#include <utility>

#include "app/models/DomainTypeConverter.h"
#include "app/protocol/NetworkRequests.h"
#include "app/protocol/ResponseStatus.h"
#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"
#include "platform/data/Base64.h"
#include "platform/data/Json.h"

namespace app {

using namespace protocol;
using framework::format;
namespace Route = NetworkRequests;

namespace {

// What a reply must hold to be of use.
constexpr auto anything = [](const auto&) { return true; };
// For calls whose caller needs the player's new state: a reply without it counts as a failure.
constexpr auto profile = [](const auto& reply) { return reply.user_model.has_value(); };
// A refused purchase needs no profile. It passes as complete, so that the caller sees its status
// and not a bad connection.
constexpr auto profileIfBought = [](const auto& reply) {
    return reply.status != PurchaseStatus::Success || profile(reply);
};
// Without a user id the stored player would be replaced by nobody.
constexpr auto gameState = [](const auto& reply) {
    // The order matters: each part is tested before the next one looks inside it. A user id of 0
    // fails here even when all the rest is present.
    return reply.gamestate && profile(*reply.gamestate) && reply.gamestate->user_model->id > 0;
};

// Absent, and logged, for a text that is no such record. The log gets the record, for {0} of the reply line, and never
// the text: a secret may stand at any depth of it.
template <class Reply>
std::optional<Reply> read(const std::string& label, const std::string& replyLine, const std::string& text) {
    // Only a `DataError` is turned into an absent result, another exception would pass through to
    // the caller.
    try {
        Reply reply = platform::fromJson<Reply>(text, {.source = label});
        // The record is turned back into text only while logging is on.
        if (framework::DebugUtils::logEnabled) logServer(format(replyLine, {toJson(reply, platform::Shown::Openly)}));
        return reply;
    } catch (const platform::DataError& error) {
        logServer(std::string("The reply can't be read: ") + error.what());
        return std::nullopt;
    }
}

// The same handler, with a line in the log before each failure.
template <class... Reply>
ReplyHandler<Reply...> loggingFailure(std::string label, ReplyHandler<Reply...> handler) {
    // The caller's `onFail` moves into the new one, which then takes its place. It may be empty:
    // the failure is then just logged. The handlers for completion and maintenance stay as they
    // were.
    handler.onFail = [label = std::move(label), onFail = std::move(handler.onFail)](int code) {
        logServer(format("{0} result: fail\nerrorCode: {1}", {label, code}));
        if (onFail) onFail(code);
    };
    return handler;
}

template <class Items, class ToText>
std::string join(const Items& items, std::string_view separator, ToText toText) {
    std::string text;
    // The separator goes before each item but the first, which is known by its address. The items
    // must therefore lie side by side, as in a span or vector. The ids 3, 5 and 8 with a comma
    // give 3,5,8, one item gives no separator, and no items give an empty text.
    for (const auto& item : items) (text += &item == items.data() ? "" : separator) += toText(item);
    return text;
}

// The cheats' lists travel in Base64.
template <class Items, class ToText>
std::string encodeAndLog(const Items& items, ToText toText) {
    // The items are joined first and encoded as one text, not one by one. The log gets the encoded
    // form, just as it travels.
    std::string encoded = platform::base64Encode(join(items, ",", toText));
    logServer(encoded);
    return encoded;
}

// Nothing is put between the two parts, so the text must bring its own slash or space. It serves
// for paths and for log lines alike.
std::string withId(std::string_view path, int id) { return std::string(path) + std::to_string(id); }

}  // namespace

// A request in the making: its fields in the order in which they travel, and at last what it expects back.
class NetworkService::Request {
public:
    // Keeps a reference to the service, whose keys and transport the later steps use.
    Request(NetworkService& service, std::string label, std::string url)
        : _service(service), _label(std::move(label)), _url(std::move(url)) {}

    // Appends a field and returns the same object, so that calls chain. A name that is added twice
    // is handed to the form twice, which `addEach` relies on.
    template <class Value>
    Request& add(std::string name, Value value) {
        _form.add(std::move(name), std::move(value));
        return *this;
    }
    // One field for each value, all under the same name: the ids 4 and 9 make two fields. An empty
    // span adds none.
    Request& addEach(const std::string& name, std::span<const int> values) {
        for (int value : values) add(name, value);
        return *this;
    }
    // The key is read when the field is added and not when the request is sent. A request that is
    // already built keeps the key it was given.
    Request& withAuthKey() { return add("auth_key", _service._authKey); }
    // Used by requests that can't count on an auth key from a login, such as the greeting,
    // registration and login.
    Request& withSecurityKey() { return add("security_key", _service._server.securityKey); }
    // The usual start of a request by a known player: his id, then the auth key.
    Request& from(int userId) { return add("user_id", userId).withAuthKey(); }
    Request& onClient(int platform, Text version) { return add("platform", platform).add("client_version", version); }

    // What the log says in place of the label.
    Request& announced(std::string sendLine) {
        // Replaces the whole line, so the last call wins. `buyShopItem` uses this after `toStore`.
        _sendLine = std::move(sendLine);
        return *this;
    }
    // The line should keep the place {0}, into which the reply's record goes.
    Request& answered(std::string replyLine) {
        _replyLine = std::move(replyLine);
        return *this;
    }
    // Leaves out the log line of a failure. The caller's `onFail` is still called.
    Request& failingQuietly() {
        _isFailureLogged = false;
        return *this;
    }

    // `isOfUse` decides whether a readable reply is complete enough. Left out, it accepts every
    // record that could be read. The default works because a lambda without captures can be made
    // from its type alone.
    template <class Reply, class Needs = decltype(anything)>
    void post(On<Reply> caller, Needs isOfUse = {}) {
        // The failure handler is wrapped once, here. Failures from the transport and those found
        // in the reply below both pass through it and are logged alike.
        const On<Reply> handler = _isFailureLogged ? loggingFailure(_label, std::move(caller)) : std::move(caller);
        // The callback holds copies of what it needs and not `this`: the request is often a
        // temporary that ends with the statement, while the reply may come later.
        send(handler, [label = _label, replyLine = _replyLine, handler, isOfUse](Text text) {
            const std::optional<Reply> reply = read<Reply>(label, replyLine, text);
            // The handler runs either `complete` or `fail` for a reply. An unreadable text and an
            // incomplete record end in the same code, and the log tells them apart.
            if (reply && isOfUse(*reply)) return handler.complete(*reply);
            if (reply) logServer(label + ": the reply is incomplete");
            handler.fail(ResponseStatus::BadConnection);
        });
    }

    // For a reply that nobody reads.
    void post(On<> caller) {
        // Any text that arrives completes the call, even one that is no valid record. Failures are
        // logged here whatever `failingQuietly` has set.
        const On<> handler = loggingFailure(_label, std::move(caller));
        send(handler, [handler](Text) { handler.complete(); });
    }

private:
    void send(const auto& handler, std::function<void(Text)> onText) {
        // The line is written before the transport is called, so it stands in the log even when
        // the request fails at once.
        logServer(_sendLine);
        // Failure and maintenance go to the caller's handlers directly, just the text takes the
        // way through `onText`.
        _service._transport.sendRequest(_url, _form, {std::move(onText), handler.onFail, handler.onMaintenance});
    }

    // The order of these fields counts. Members are initialized as they are declared, and the two
    // default lines below read `_label`, so it must stay above them.
    NetworkService& _service;
    std::string _label;
    std::string _url;
    std::string _sendLine = "Send : " + _label;
    std::string _replyLine = _label + " \n{0}";
    bool _isFailureLogged = true;
    platform::HttpForm _form;
};

NetworkService::NetworkService(platform::Network& network, const ConstantsData& constants,
                               framework::Signal<bool>& serverOnMaintenanceSignal)
    : _transport(network, serverOnMaintenanceSignal), _constants(constants) {}

// Must come before the first request, since the addresses, the security key and the client version
// are taken from here. A second call also puts the auth key back to the default, so the player has
// to log in again to get his own.
void NetworkService::initialize(const ServerConfiguration& serverConfiguration,
                                const ClientConfiguration& clientConfiguration) {
    _server = serverConfiguration;
    _clientVersion = clientConfiguration.getFullVersion();
    _authKey = defaultAuthKey;
}

// For the commands that share one address: the server tells them apart by `cmd_id`, which is added
// first. The result is a copy, as `add` returns a reference to the temporary.
NetworkService::Request NetworkService::named(std::string label, std::string_view cmdId) {
    return Request(*this, std::move(label), _server.requestURL).add("cmd_id", std::string(cmdId));
}

// For the newer routes: the command is part of the address, and no `cmd_id` is sent.
NetworkService::Request NetworkService::at(std::string label, std::string_view path) {
    return {*this, std::move(label), _server.newApiRequestURL + std::string(path)};
}

// Documents ---------------------------------------------------------------------------------------------------------

void NetworkService::downloadStatic(Text url, On<StaticData, std::string> handler) {
    logServer("Download Static " + url + "\n");
    // Wrapped before the callback below copies the handler, so that an unreadable document is
    // logged as a failure too.
    handler = loggingFailure("DownloadStatic", std::move(handler));
    const auto onText = [handler](Text text) {
        const std::optional<StaticData> data = read<StaticData>("DownloadStatic", "{0}\n\n", text);
        // The caller gets the record together with the text it was read from.
        data ? handler.complete(*data, text) : handler.fail(ResponseStatus::BadConnection);
    };
    // A download has no maintenance handler: only text and failure are passed on.
    _transport.download(url, {onText, handler.onFail});
}

void NetworkService::downloadLocalization(Text url, On<std::string> handler) {
    logServer("Download Localization " + url + "\n");
    handler = loggingFailure("DownloadLocalization", std::move(handler));
    // The text is handed on as it came, without a check of its form. Only its size goes into the
    // log, and an empty text completes as well.
    const auto onText = [handler](Text text) {
        logServer("Localization loaded - " + std::to_string(text.size()));
        handler.complete(text);
    };
    _transport.download(url, {onText, handler.onFail});
}

// Greeting, login and consent ---------------------------------------------------------------------------------------

void NetworkService::hi(int staticVersion, On<HiResponse> handler) {
    // Carries neither user id nor auth key, so it can be sent before there is a player. Only the
    // static version comes from the caller; the client version was fixed by `initialize`.
    named("GreetingServer", Route::Hi)
        .announced("SEND : GreetingServer\n")
        .add("cmd_index", 1)
        .add("api_version", _server.apiVersion)
        .add("static_version", staticVersion)
        .add("locale_version", 1)  // whatever is stored
        .withSecurityKey()
        .add("client_version_android", _clientVersion)
        .post(handler);
}

void NetworkService::registerPlayer(Text hwid, int age, int gdprStatus, int platform, Text version,
                                    On<RegisterResponse> handler) {
    // There is no user id to send yet. The reply must bring one above 0, or the registration
    // counts as failed.
    named("Register", Route::Register)
        .withSecurityKey()
        .add("hwid", hwid)
        .add("age", age)
        .add("gdpr_status", gdprStatus)
        .onClient(platform, version)
        .post(handler, [](const RegisterResponse& reply) { return reply.user_id > 0; });
}

void NetworkService::login(int userId, int platform, Text version, On<LoginResponse> handler) {
    // The request is only built here. `logIn` sends it, so that both kinds of login handle their
    // replies in the same way.
    logIn(userId, named("Login", Route::Login).withSecurityKey().add("user_id", userId).onClient(platform, version),
          handler);
}

void NetworkService::loginFacebook(int userId, Text socialId, Text socialName, int platform, Text version,
                                   On<LoginResponse> handler) {
    Request request = named("LoginFacebook", Route::LoginFacebook).withSecurityKey();
    // The result of the chain can be dropped, because each call changes `request` itself.
    request.add("facebook_id", socialId).add("user_id", userId).add("name", socialName).onClient(platform, version);
    logIn(userId, request, handler);
}

// Shared end of both logins. An id of 0 fails at once: nothing is sent, and no failure is logged,
// as the handler is not wrapped yet.
void NetworkService::logIn(int userId, Request request, On<LoginResponse> handler) {
    if (userId == 0) return handler.fail(ResponseStatus::CantFindUserWithSuchId);
    // The caller's handler is copied into the new callback before its own `onCompleted` is
    // replaced, so the two don't call each other in a circle. The service must live until the
    // reply is there, since the callback writes to it.
    handler.onCompleted = [this, caller = handler](const LoginResponse& reply) {
        // The key is stored before the caller hears of the login, so that requests he sends from
        // his handler already carry it. A reply that fails `gameState` does not get here, and the
        // old key stays.
        _authKey = reply.auth_key;
        caller.complete(reply);
    };
    request.post(handler, gameState);
}

void NetworkService::logoutFacebook(int userId, On<LogoutResponse> handler) {
    // Here the auth key travels before the user id, the reverse of `from`, which is why the fields
    // are added singly.
    named("LogoutFacebook", Route::LogoutFacebook).withAuthKey().add("user_id", userId).post(handler, profile);
}

void NetworkService::ping(int userId, On<std::int64_t> handler) {
    // Narrows the reply to its time stamp. Failure and maintenance are passed on unchanged in the
    // next line.
    const auto onReply = [handler](const PingResponse& reply) { handler.complete(reply.timestamp); };
    named("Ping", Route::Ping).from(userId).post(On<PingResponse>{onReply, handler.onFail, handler.onMaintenance});
}

void NetworkService::acceptGdpr(int userId, int age, int gdprStatus, int platform, On<AcceptGdprResponse> handler) {
    // Consent is sent with the security key, while `withdrawGdpr` sends the auth key through
    // `from`. Both need a profile in the reply.
    named("AcceptGdpr", Route::GdprAccept)
        .add("user_id", userId)
        .withSecurityKey()
        .add("age", age)
        .add("gdpr_status", gdprStatus)
        .add("platform", platform)
        .post(handler, profile);
}

void NetworkService::withdrawGdpr(int userId, On<WithdrawGdprResponse> handler) {
    named("WithdrawGdpr", Route::GdprDelete).from(userId).post(handler, profile);
}

void NetworkService::requestLog(Text hwid, Text logText, On<LogResponse> handler) {
    // A failure to deliver the log adds no failure line to the log itself.
    named("RequestLog", Route::RequestLog)
        .announced("Send: RequestLog")
        .failingQuietly()
        .add("hwid", hwid)
        .add("log_text", logText)
        .withSecurityKey()
        .post(handler);
}

void NetworkService::getCountryCode(int userId, On<GeoResponse> handler) {
    // Any readable reply is accepted, so the caller must check for himself what it holds.
    named("GetCountryCode", Route::GetCountryCode)
        .announced("Send: GetCountryCode")
        .add("user_id", userId)
        .withSecurityKey()
        .post(handler);
}

void NetworkService::setUserName(int userId, Text userName, On<> handler) {
    // Ends in the `post` without a record: the caller learns that an answer came, but not what it
    // said.
    named("SetUserName", Route::SetUserName)
        .announced("Send : SetUserName ~ " + userName)
        .from(userId)
        .add("name", userName)
        .post(handler);
}

// Levels and tutorials ----------------------------------------------------------------------------------------------

void NetworkService::startLevel(int userId, int levelNumber, std::span<const int> boostersIds,
                                On<StartLevelResponse> handler) {
    // The level is part of the address, and each booster is a field of its own. Without boosters
    // the form holds just the user and his key.
    at("StartLevel", withId(Route::StartLevel, levelNumber))
        .from(userId)
        .addEach("user_booster[]", boostersIds)
        .post(handler, profile);
}

void NetworkService::checkLevel(int userId, int levelNumber, On<LevelCheckResponse> handler) {
    // In contrast to `startLevel` the level is a form field here, and the reply needs no profile.
    named("CheckLevel", Route::LevelCheck)
        .announced("Send: CheckLevel")
        .failingQuietly()
        .from(userId)
        .add("level_id", levelNumber)
        .post(handler);
}

void NetworkService::levelRecord(const LevelArgs& args, On<LevelRecordResponse> handler) {
    // The places {0} to {5} are filled by position, so the list of values must keep the order of
    // the words. The form below repeats the same values and has to be changed along with it.
    at("LevelRecord", Route::LevelRecord)
        .announced(format("Send : LevelRecord \n user_id: {0}\nlevel_id: {1}\nstars: {2}\nscore: {3}\nmoves: {4}\n"
                          "completion_state: {5}",
                          {args.userId, args.levelid, args.stars, args.score, args.moves, args.completionState}))
        .from(args.userId)
        .add("level_id", args.levelid)
        .add("stars", args.stars)
        .add("score", args.score)
        .add("moves", args.moves)
        .add("completion_state", args.completionState)
        .post(handler, profile);
}

void NetworkService::levelConsumePowerUp(int userId, int powerUpId, int levelId, On<PowerUpDataResponse> handler) {
    // The level comes first in the form although it is the last of the two parameters; both are
    // plain numbers, so a swap would compile without a word.
    named("LevelConsumePowerUp", Route::LevelConsumePowerUp)
        .from(userId)
        .add("level_id", levelId)
        .add("powerup_id", powerUpId)
        .post(handler, profile);
}

void NetworkService::tutorialRecord(const TutorialArgs& args, On<TutorialResponse> handler) {
    // A reply without a profile is accepted here, whereas `tutorialReward` insists on one.
    at("TutorialRecord", Route::TutorialRecord)
        .from(args.userId)
        .add("tutorial_id", args.tutorialId)
        .add("completion_state", args.completionState)
        .add("powerup_id", args.powerUpId)
        .add("powerup_count", args.powerUpCount)
        .post(handler);
}

void NetworkService::tutorialReward(int userId, int rewardId, On<TutorialResponse> handler) {
    // `rewardId` is the server's id of the earned reward, not the id of the tutorial.
    named("TutorialReward", Route::TutorialReward)
        .announced(withId("Send : TutorialReward ", rewardId))
        .from(userId)
        .add("tutorial_reward_id", rewardId)
        .post(handler, profile);
}

// Purchases for coins -----------------------------------------------------------------------------------------------

void NetworkService::purchasePowerUp(int userId, int powerUpId, Text number, On<PowerUpDataResponse> handler) {
    // The slash is written here, unlike in the calls that use `withId`: an id of 12 gives the
    // route followed by /12.
    at("PurchasePowerUps", format("{0}/{1}", {Route::PurchasePowerUp, powerUpId}))
        .announced("Send : PurchasePowerUp")
        .from(userId)
        .add("purchase_number", number)
        .post(handler, profileIfBought);
}

void NetworkService::buyBooster(int userId, int boosterId, Text number, On<BuyBoosterResponse> handler) {
    // The purchase number is chosen by the caller and passed on as it is. A refusal completes with
    // its status, as for power-ups.
    at("BuyBooster", withId(Route::BuyBooster, boosterId))
        .from(userId)
        .add("purchase_number", number)
        .post(handler, profileIfBought);
}

void NetworkService::internalPurchase(int userId, VirtualResourceType resourceType, Text number,
                                      On<InternalPurchaseResponse> handler) {
    const std::string url = getInternalPurchaseRequestURL(resourceType);
    const std::string_view resource = platform::nameOf(resourceType);
    // A resource that has no route fails before anything is sent. The line is logged here because
    // the handler has not been wrapped yet.
    if (url.empty()) {
        logServer(format("InternalPurchase - {0}: incorrect requestUrl", {resource}));
        return handler.fail(noRoute);
    }
    // Built directly and not through `at`, since the address is already whole and `at` would put
    // the base before it again.
    Request(*this, format("InternalPurchase ({0})", {resource}), url)
        .answered("InternalPurchase - " + std::string(resource) + " (response):\n{0}\n\n")
        .from(userId)
        .add("purchase_number", number)
        .post(handler, profileIfBought);
}

// Gives a full address, or an empty text for a resource that can't be bought this way. A new kind
// of resource needs a case here, otherwise `internalPurchase` refuses it.
std::string NetworkService::getInternalPurchaseRequestURL(VirtualResourceType resourceType) const {
    switch (resourceType) {
        case VirtualResourceType::LifesRefill: return _server.newApiRequestURL + std::string(Route::PurchaseLifes);
        case VirtualResourceType::Moves: return _server.newApiRequestURL + std::string(Route::PurchaseMoves);
        default: return {};
    }
}

// What was paid in a store ------------------------------------------------------------------------------------------

NetworkService::Request NetworkService::toStore(std::string label, std::string_view path, Store store,
                                                const InAppArgs& args) {
    // Common form of the store calls. The fields travel as platform, shop, user, auth key, then
    // the signed data for Android alone, and at last the receipt and the test mark. The route and
    // the label are what differ between the callers.
    Request request = at(std::move(label), path).add("platform", args.platform).add("shop_id", 0).from(args.userId);
    if (store == Store::Android)
        request.add("signed_data", args.signedData);
    else
        request.announced("Request inapp_ios\n");
    return request.add("receipt", args.receipt).add("is_test_inapp", args.isTestInAppValue());
}

void NetworkService::buyShopItem(const InAppArgs& args, On<BuyShopItemAndroidResponse> handler) {
    // This `announced` comes after `toStore` and so decides the line that is logged.
    toStore("InappAndroid", Route::ShopNewApiKey, Store::Android, args)
        .announced("Request inapp_android\n")
        .post(handler, profile);
}

void NetworkService::buyShopItemIOS(const InAppArgs& args, On<InAppIOSResponse> handler) {
    toStore("InappIos", Route::ShopNewApiKey, Store::IOS, args).post(handler, profile);
}

void NetworkService::consumePendingPurchaseAndroid(const InAppArgs& args, On<StorePurchaseResponse> handler) {
    // Sends the same fields as a new purchase, receipt included; only the route tells the server
    // that the purchase was still pending.
    toStore("ConsumePendingPurchaseAndroid", Route::ConsumePendingPurchase, Store::Android, args)
        .post(handler, profile);
}

void NetworkService::consumePendingPurchaseIOS(const InAppArgs& args, On<StorePurchaseResponse> handler) {
    toStore("InappIos", Route::ConsumePendingPurchase, Store::IOS, args).post(handler, profile);
}

void NetworkService::buyOfferWithRealCurrencyAndroid(const InAppArgs& args, On<StorePurchaseResponse> handler) {
    // The offer is not named in a field of its own: the request holds nothing but what `toStore`
    // adds.
    toStore("BuyOfferWithRealCurrencyAndroid", Route::BuyOfferWithRealCurrencyApiKey, Store::Android, args)
        .post(handler, profile);
}

void NetworkService::buyOfferWithRealCurrencyIOS(const InAppArgs& args, On<StorePurchaseResponse> handler) {
    toStore("InappIos", Route::BuyOfferWithRealCurrencyApiKey, Store::IOS, args).post(handler, profile);
}

// Offers ------------------------------------------------------------------------------------------------------------

void NetworkService::loadOffers(int userId, On<LoadOffersResponse> handler) {
    at("LoadOffers", Route::GetOffersApiKey).from(userId).post(handler);
}

void NetworkService::showOffers(int userId, std::span<const int> offersIds, On<ShowOffersResponse> handler) {
    // The ids 7 and 9 give two fields with the name `offers[]`. The brackets are part of the name.
    at("ShowOffers", Route::ShowOffersApiKey).from(userId).addEach("offers[]", offersIds).post(handler);
}

void NetworkService::closeOffer(int userId, int offerId, On<CloseOfferResponse> handler) {
    // The id goes into the address, in contrast to `showOffers`, which takes several and needs
    // fields for them.
    at("CloseOffer", withId(Route::CloseOfferApiKey, offerId)).from(userId).post(handler);
}

void NetworkService::buyOfferWithPremiumCurrency(int userId, int offerId,
                                                 On<BuyOfferWithPremiumCurrencyResponse> handler) {
    // This changes what the player owns, so unlike the other calls for offers it needs a profile
    // in the reply.
    at("BuyOfferWithPremiumCurrency", withId(Route::BuyOfferWithPremiumCurrencyApiKey, offerId))
        .from(userId)
        .post(handler, profile);
}

// The daily bonus and the rating ------------------------------------------------------------------------------------

void NetworkService::getDailyBonuses(int userId, int offsetTime, On<DailyBonusesResponse> handler) {
    // The offset is passed on as the caller gives it, without a conversion or a check of its
    // range.
    at("GetDailyBonus", Route::DailyBonuses).from(userId).add("offset_time", offsetTime).post(handler);
}

void NetworkService::showDailyBonus(int userId, int dailyBonusId, On<> handler) {
    // The field has the name of a list but holds one id. The reply is not read, whereas a claim
    // must bring back the player's profile.
    at("ShowDailyBonus", Route::ShowDailyBonus).from(userId).add("user_daily_bonus[]", dailyBonusId).post(handler);
}

void NetworkService::claimDailyBonus(int userId, int dailyBonusId, On<ClaimDailyBonusResponse> handler) {
    at("ClaimDailyBonus", withId(Route::ClaimDailyBonus, dailyBonusId)).from(userId).post(handler, profile);
}

void NetworkService::setRateUs(int userId, RateUsChoice rateUsChoice, On<SetRateUsResponse> handler) {
    // The choice is translated into the server's code with the constants, so these must be loaded
    // before the call. A failure reaches the caller without a line in the log.
    named("SetRateUs", Route::SetRateUs)
        .announced("Send: SetRateUs")
        .failingQuietly()
        .from(userId)
        .add("rate_accept", DomainTypeConverter::getRateUsChoiceCode(_constants, rateUsChoice))
        .post(handler, profile);
}

// Rewarded videos ---------------------------------------------------------------------------------------------------

void NetworkService::vadsExtraliveCheck(int userId, On<VadsExtraliveCheckResponse> handler) {
    // The check only asks whether there is a video, so its data is all that the reply must hold.
    const auto video = [](const auto& reply) { return reply.vads_extralive_data.has_value(); };
    named("VadsExtraliveCheck", Route::VadsExtraliveCheck).from(userId).post(handler, video);
}

void NetworkService::vadsExtraliveAccept(int userId, On<VadsExtraliveAcceptResponse> handler) {
    // Accepting needs three parts: the video's data, the reward and the profile. The calls for
    // moves and power-ups below do without the profile, so their callers can't rely on one.
    const auto all = [](const auto& reply) { return reply.vads_extralive_data && reply.reward && profile(reply); };
    named("VadsExtraliveAccept", Route::VadsExtraliveAccept).from(userId).post(handler, all);
}

void NetworkService::vadsExtraMovesCheck(int userId, On<VadsExtraMovesCheckResponse> handler) {
    const auto video = [](const auto& reply) { return reply.vads_moves_data.has_value(); };
    named("VadsExtraMovesCheck", Route::VadsExtraMovesCheck).from(userId).post(handler, video);
}

void NetworkService::vadsExtraMovesAccept(int userId, On<VadsExtraMovesAcceptResponse> handler) {
    // A reply with the reward but without the video's data counts as incomplete, and the other way
    // round.
    const auto all = [](const auto& reply) { return reply.vads_moves_data && reply.reward; };
    named("VadsExtraMovesAccept", Route::VadsExtraMovesAccept).from(userId).post(handler, all);
}

void NetworkService::vadsExtraPowerUpActivate(int userId, On<VadsExtraPowerUpActivateResponse> handler) {
    // Though it is named an activation, it asks as little of the reply as the two checks above.
    const auto video = [](const auto& reply) { return reply.vads_power_up_data.has_value(); };
    named("VadsExtraPowerUpActivate", Route::VadsExtraPowerUpActivate).from(userId).post(handler, video);
}

void NetworkService::vadsExtraPowerUpAccept(int userId, On<VadsExtraPowerUpAcceptResponse> handler) {
    const auto all = [](const auto& reply) { return reply.vads_power_up_data && reply.reward; };
    named("VadsExtraPowerUpAccept", Route::VadsExtraPowerUpAccept).from(userId).post(handler, all);
}

// Friends -----------------------------------------------------------------------------------------------------------

void NetworkService::registerSocialFriends(int userId, std::span<const std::string> friendsId,
                                           On<FriendsRegisterResponse> handler) {
    // The ids travel as one field: a, b and c become a|b|c. An id must not contain the bar itself,
    // as nothing is escaped. Without friends the field is still sent, but empty.
    const std::string friends = join(friendsId, "|", std::identity());
    logServer("friends \n" + join(friendsId, "\n", std::identity()));
    logServer(friends);
    named("RegisterSocialFriends", Route::RegisterSocialFriends).from(userId).add("friends", friends).post(handler);
}

void NetworkService::socialRatingProgress(int userId, On<SocialRatingResponse> handler) {
    // Both ratings return the same kind of reply, and neither is checked for content. A level's
    // rating differs by the added level id.
    named("SocialRatingProgress", Route::SocialRatingProgress).from(userId).post(handler);
}

void NetworkService::socialRatingLevel(int userId, int levelId, On<SocialRatingResponse> handler) {
    named("SocialRatingLevel", Route::SocialRatingLevel).from(userId).add("level_id", levelId).post(handler);
}

void NetworkService::socialGiftSend(int userId, int friendServerId, On<SocialCommonResponse> handler) {
    // The friend is given by his number on the server, while `socialInvite` takes a text for the
    // same field.
    named("SocialGiftSend", Route::SocialGiftSend)
        .from(userId)
        .add("user_friend_id", friendServerId)
        .post(handler, profile);
}

void NetworkService::socialGiftAccept(int userId, int giftId, On<SocialCommonResponse> handler) {
    // The id is that of the gift, not of the friend who sent it.
    named("SocialGiftAccept", Route::SocialGiftAccept)
        .from(userId)
        .add("social_gift_id", giftId)
        .post(handler, profile);
}

void NetworkService::socialRewardClaim(int userId, int rewardId, On<SocialCommonResponse> handler) {
    named("SocialRewardClaim", Route::SocialRewardClaim)
        .from(userId)
        .add("social_reward_id", rewardId)
        .post(handler, profile);
}

void NetworkService::getSocialGiftList(int userId, On<SocialGiftsResponse> handler) {
    named("GetSocialGiftList", Route::GetSocialGiftList).from(userId).post(handler);
}

void NetworkService::getSocialData(int userId, On<SocialDataResponse> handler) {
    named("SocialData", Route::GetSocialData).from(userId).post(handler);
}

void NetworkService::socialInvite(int userId, Text friendServerId, On<SocialCommonResponse> handler) {
    // Shares its reply type with the gift calls but does not ask for a profile, so the caller must
    // be ready for its absence.
    named("SocialInvite", Route::SocialInvite).from(userId).add("user_friend_id", friendServerId).post(handler);
}

// Cheats ------------------------------------------------------------------------------------------------------------

void NetworkService::cheatSetCoins(int userId, int coinsAmount, On<CheatResourceResponse> handler) {
    // The amount is sent as the new value under the name `gold` and not as a difference. The range
    // is not checked here.
    named("Cheat_SetCoins", Route::CheatGold)
        .announced(withId("Send: Cheat_SetCoins: ", coinsAmount))
        .from(userId)
        .add("gold", coinsAmount)
        .post(handler, profile);
}

void NetworkService::cheatSetLifes(int userId, int lifesAmount, On<CheatResourceResponse> handler) {
    named("Cheat_SetLifes", Route::CheatLifes)
        .announced(withId("Send: Cheat_SetLifes: ", lifesAmount))
        .from(userId)
        .add("lives", lifesAmount)
        .post(handler, profile);
}

void NetworkService::cheatSetPowerups(int userId, std::span<const UserPowerUpData> powerUps,
                                      On<PowerUpDataResponse> handler) {
    // Power-up 3 with a count of 10 becomes 3:10, and a second entry follows after a comma. The
    // whole list is then encoded.
    const auto entry = [](const UserPowerUpData& item) { return format("{0}:{1}", {item.powerup_id, item.count}); };
    named("Cheat_SetPowerups", Route::CheatPowerups)
        .announced("Send: CheatPowerups")
        .from(userId)
        .add("powerups", encodeAndLog(powerUps, entry))
        .post(handler);
}

void NetworkService::cheatSetLevelsProgress(int userId, std::span<const UserLevelData> levels,
                                            On<LevelsProgressResponse> handler) {
    // Five numbers in a fixed order: level 12 with 3 stars, a score of 4500, 7 moves and state 1
    // becomes 12:3:4500:7:1. The server can tell them apart by position alone, so the order must
    // not change.
    const auto entry = [](const UserLevelData& item) {
        return format("{0}:{1}:{2}:{3}:{4}",
                      {item.level_id, item.stars, item.score, item.moves, item.completion_state});
    };
    named("Cheat_SetLevelProgress", Route::CheatSetLevelsProgress)
        .announced("Send: CheatLevelsProgress")
        .answered("SET LEVEL PROGRESS RESPONSE:\n{0}")
        .from(userId)
        .add("levels", encodeAndLog(levels, entry))
        .post(handler);
}

void NetworkService::cheatSetSocialStats(int userId, int socialExp, int socialLevel, int socialSublevel,
                                         On<CheatResourceResponse> handler) {
    // The log line and the form list the same three values separately; a change to one does not
    // reach the other.
    named("Cheat_SetSocialStats", Route::CheatSocial)
        .announced(format("Send: Cheat_SetSocialStats:\nSocial exp: {0}\nSocial level: {1}\nSocial sublevel: {2}",
                          {socialExp, socialLevel, socialSublevel}))
        .from(userId)
        .add("social_exp", socialExp)
        .add("social_level", socialLevel)
        .add("social_sublevel", socialSublevel)
        .post(handler);
}

void NetworkService::cheatResetProgress(int userId, On<ResetProgressResponse> handler) {
    // Sends just the player and his key. The reply needs no profile, so a completed call alone
    // doesn't prove that new player data came with it.
    named("Cheat_ResetProgress", Route::CheatResetProgress)
        .announced("Send: CheatResetProgress")
        .from(userId)
        .post(handler);
}

}  // namespace app
