#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "app/models/AppSettings.h"
#include "app/models/AppTypes.h"
#include "app/network/Transport.h"
#include "app/protocol/Args.h"
#include "app/protocol/ConstantsData.h"
#include "app/protocol/Responses.h"

namespace app {

// The game server's client: one operation for each of its requests. The context owns it, and only commands call it.
// Main thread only.
//
// A reply that reaches its handler has the profile, the reward and the video data that belong to it. One that lacks
// them or can't be read fails with `BadConnection`: as after a lost connection, nobody knows what the server did.
class NetworkService {
public:
    template <class... Reply>
    using On = ReplyHandler<Reply...>;
    using Text = const std::string&;

    static constexpr std::string_view defaultAuthKey = "empty";
    static constexpr int uniqueTransactionCheck = 1;
    static constexpr int noRoute = -1;  // how a purchase fails that the server doesn't sell

    NetworkService(platform::Network& network, const protocol::ConstantsData& constants,
                   framework::Signal<bool>& serverOnMaintenanceSignal);

    void initialize(const ServerConfiguration& serverConfiguration, const ClientConfiguration& clientConfiguration);
    void release() { _transport.cancelAll(); }

    bool hasAuth() const { return !_authKey.empty() && _authKey != defaultAuthKey; }
    const std::string& authKey() const { return _authKey; }
    const std::string& requestURL() const { return _server.requestURL; }

    void downloadStatic(Text url, On<protocol::StaticData, std::string> handler);  // the record and its text
    void downloadLocalization(Text url, On<std::string> handler);

    // Greeting, login and consent. A login's reply brings the auth key; without a user id it fails inside the call.
    void hi(int staticVersion, On<protocol::HiResponse> handler);
    void registerPlayer(Text hwid, int age, int gdprStatus, int platform, Text version,
                        On<protocol::RegisterResponse> handler);
    void login(int userId, int platform, Text version, On<protocol::LoginResponse> handler);
    void loginFacebook(int userId, Text socialId, Text socialName, int platform, Text version,
                       On<protocol::LoginResponse> handler);
    void logoutFacebook(int userId, On<protocol::LogoutResponse> handler);
    void ping(int userId, On<std::int64_t> handler);  // the server's time
    void acceptGdpr(int userId, int age, int gdprStatus, int platform, On<protocol::AcceptGdprResponse> handler);
    void withdrawGdpr(int userId, On<protocol::WithdrawGdprResponse> handler);
    void requestLog(Text hwid, Text logText, On<protocol::LogResponse> handler);
    void getCountryCode(int userId, On<protocol::GeoResponse> handler);
    void setUserName(int userId, Text userName, On<> handler);

    // Levels and tutorials.
    void startLevel(int userId, int levelNumber, std::span<const int> boostersIds,
                    On<protocol::StartLevelResponse> handler);
    void checkLevel(int userId, int levelNumber, On<protocol::LevelCheckResponse> handler);
    void levelRecord(const protocol::LevelArgs& args, On<protocol::LevelRecordResponse> handler);
    void levelConsumePowerUp(int userId, int powerUpId, int levelId, On<protocol::PowerUpDataResponse> handler);
    void tutorialRecord(const protocol::TutorialArgs& args, On<protocol::TutorialResponse> handler);
    void tutorialReward(int userId, int rewardId, On<protocol::TutorialResponse> handler);

    // Purchases for coins. The server charges a number once. Only a successful one has a profile.
    void purchasePowerUp(int userId, int powerUpId, Text number, On<protocol::PowerUpDataResponse> handler);
    void buyBooster(int userId, int boosterId, Text number, On<protocol::BuyBoosterResponse> handler);
    // Moves or the refill; any other resource fails inside the call, and its address is empty.
    void internalPurchase(int userId, VirtualResourceType resourceType, Text number,
                          On<protocol::InternalPurchaseResponse> handler);
    std::string getInternalPurchaseRequestURL(VirtualResourceType resourceType) const;

    // What was paid in a store.
    void buyShopItem(const protocol::InAppArgs& args, On<protocol::BuyShopItemAndroidResponse> handler);
    void buyShopItemIOS(const protocol::InAppArgs& args, On<protocol::InAppIOSResponse> handler);
    void consumePendingPurchaseAndroid(const protocol::InAppArgs& args, On<protocol::StorePurchaseResponse> handler);
    void consumePendingPurchaseIOS(const protocol::InAppArgs& args, On<protocol::StorePurchaseResponse> handler);
    void buyOfferWithRealCurrencyAndroid(const protocol::InAppArgs& args, On<protocol::StorePurchaseResponse> handler);
    void buyOfferWithRealCurrencyIOS(const protocol::InAppArgs& args, On<protocol::StorePurchaseResponse> handler);

    // Offers.
    void loadOffers(int userId, On<protocol::LoadOffersResponse> handler);
    void showOffers(int userId, std::span<const int> offersIds, On<protocol::ShowOffersResponse> handler);
    void closeOffer(int userId, int offerId, On<protocol::CloseOfferResponse> handler);
    void buyOfferWithPremiumCurrency(int userId, int offerId,
                                     On<protocol::BuyOfferWithPremiumCurrencyResponse> handler);

    // The daily bonus and the rating.
    void getDailyBonuses(int userId, int offsetTime, On<protocol::DailyBonusesResponse> handler);
    void showDailyBonus(int userId, int dailyBonusId, On<> handler);
    void claimDailyBonus(int userId, int dailyBonusId, On<protocol::ClaimDailyBonusResponse> handler);
    void setRateUs(int userId, RateUsChoice rateUsChoice, On<protocol::SetRateUsResponse> handler);

    // Rewarded videos.
    void vadsExtraliveCheck(int userId, On<protocol::VadsExtraliveCheckResponse> handler);
    void vadsExtraliveAccept(int userId, On<protocol::VadsExtraliveAcceptResponse> handler);
    void vadsExtraMovesCheck(int userId, On<protocol::VadsExtraMovesCheckResponse> handler);
    void vadsExtraMovesAccept(int userId, On<protocol::VadsExtraMovesAcceptResponse> handler);
    void vadsExtraPowerUpActivate(int userId, On<protocol::VadsExtraPowerUpActivateResponse> handler);
    void vadsExtraPowerUpAccept(int userId, On<protocol::VadsExtraPowerUpAcceptResponse> handler);

    // Friends. A friend's server id is that of the friendship.
    void registerSocialFriends(int userId, std::span<const std::string> friendsId,
                               On<protocol::FriendsRegisterResponse> handler);
    void socialRatingProgress(int userId, On<protocol::SocialRatingResponse> handler);
    void socialRatingLevel(int userId, int levelId, On<protocol::SocialRatingResponse> handler);
    void socialGiftSend(int userId, int friendServerId, On<protocol::SocialCommonResponse> handler);
    void socialGiftAccept(int userId, int giftId, On<protocol::SocialCommonResponse> handler);
    void socialRewardClaim(int userId, int rewardId, On<protocol::SocialCommonResponse> handler);
    void getSocialGiftList(int userId, On<protocol::SocialGiftsResponse> handler);
    void getSocialData(int userId, On<protocol::SocialDataResponse> handler);
    void socialInvite(int userId, Text friendServerId, On<protocol::SocialCommonResponse> handler);

    // Cheats. Amounts are the new totals.
    void cheatSetCoins(int userId, int coinsAmount, On<protocol::CheatResourceResponse> handler);
    void cheatSetLifes(int userId, int lifesAmount, On<protocol::CheatResourceResponse> handler);
    void cheatSetPowerups(int userId, std::span<const protocol::UserPowerUpData> powerUps,
                          On<protocol::PowerUpDataResponse> handler);
    void cheatSetLevelsProgress(int userId, std::span<const protocol::UserLevelData> levels,
                                On<protocol::LevelsProgressResponse> handler);
    void cheatSetSocialStats(int userId, int socialExp, int socialLevel, int socialSublevel,
                             On<protocol::CheatResourceResponse> handler);
    void cheatResetProgress(int userId, On<protocol::ResetProgressResponse> handler);

private:
    class Request;
    enum class Store { Android, IOS };

    Request named(std::string label, std::string_view cmdId);  // to the one address, with a field that names it
    Request at(std::string label, std::string_view path);      // to an address of its own
    Request toStore(std::string label, std::string_view path, Store store, const protocol::InAppArgs& args);
    void logIn(int userId, Request request, On<protocol::LoginResponse> handler);

    Transport _transport;
    const protocol::ConstantsData& _constants;
    ServerConfiguration _server;
    std::string _clientVersion;
    std::string _authKey{defaultAuthKey};
};

}  // namespace app
