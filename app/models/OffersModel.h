#pragma once

#include <memory>
#include <string_view>

#include "app/models/AppSignalScope.h"
#include "app/protocol/UserData.h"
#include "platform/scene/World.h"

namespace app {

// The player's offers and their countdown.
class OffersModel {
public:
    static constexpr int maxIconsInLobby = 3;  // more are gathered in a folder

    OffersModel(AppSignalScope& signals, const platform::World& world) : _signals(signals), _world(world) {}

    std::shared_ptr<Offer> offerToShow;  // it may have left the list meanwhile

    bool hasOfferToShow() const { return offerToShow != nullptr; }
    bool hasFailLevelOfferToShow() const { return showsOfferOf(OfferTriggerType::FailLevelFiveTimes); }
    bool hasOutOfCoinsOffer() const { return showsOfferOf(OfferTriggerType::OutOfCoins); }
    void setOfferToShowById(int offerId) { offerToShow = getOfferById(offerId); }

    const Offers& allOffers() const { return _offers; }
    Offers getActiveOffers(OfferDisplayType displayType) const;  // whose pictures are there; the newest first
    std::shared_ptr<Offer> getOfferById(int offerId) const;
    bool isOfferProduct(std::string_view productId) const;

    // Replaces the list. Pictures that the old offers have downloaded are kept.
    void applyOfferData(const protocol::List<protocol::UserOfferData>& offerData);
    void forgetOffers();
    // Absent, and nothing changes, for an offer that is listed already.
    std::shared_ptr<Offer> addNewOfferToShow(const protocol::UserOfferData& offerData);
    static std::shared_ptr<Offer> createOffer(const protocol::UserOfferData& offerData);  // absent without a bundle

    TimeSpan getOfferLeftTime(const Offer& offer) const;
    void updateTimer();  // once a second, by whoever shows offers
    void changeOfferStatus(const std::shared_ptr<Offer>& offer, OfferStatus status);

private:
    bool showsOfferOf(OfferTriggerType trigger) const { return offerToShow && offerToShow->triggerType == trigger; }
    void takeOverPictures(Offer& offer) const;

    AppSignalScope& _signals;
    const platform::World& _world;
    Offers _offers;
};

}  // namespace app
