#include "app/models/OffersModel.h"

#include <algorithm>
#include <functional>
#include <string>
#include <utility>

#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"

namespace app {

namespace {

OfferBundle bundleOf(const protocol::BundleData& data) {
    OfferBundle bundle{data.id, data.name, data.content_count};
    for (const protocol::BundleContentData& item : data.bundle_content) {
        const VirtualResourceType type = DomainTypeConverter::convertServerToClientResource(item.resource_type);
        bundle.bundleContent.push_back({item.id, item.static_bundle_id, {float(item.count), type}});
    }
    return bundle;
}

bool hasItsPictures(const Offer& offer) {
    return (offer.iconUrl.empty() || offer.iconTexture) && (offer.previewUrl.empty() || offer.previewTexture);
}

}  // namespace

Offers OffersModel::getActiveOffers(OfferDisplayType displayType) const {
    Offers active = _offers;
    std::erase_if(active, [&](const auto& offer) {
        return offer->displayType != displayType || offer->status != OfferStatus::Active || !hasItsPictures(*offer);
    });
    std::ranges::stable_sort(active, std::greater(), &Offer::activationTime);
    return active;
}

std::shared_ptr<Offer> OffersModel::getOfferById(int offerId) const { return findShared(_offers, &Offer::id, offerId); }

bool OffersModel::isOfferProduct(std::string_view productId) const {
    return std::ranges::any_of(
        _offers, [&](const auto& offer) { return offer->product && offer->product->storePackageId == productId; });
}

void OffersModel::applyOfferData(const protocol::List<protocol::UserOfferData>& offerData) {
    if (!offerData || offerData->empty()) {
        logOther("ApplyOfferData. No Offers");
        return _offers.clear();
    }
    logOther("ApplyOfferData. Offers count - " + std::to_string(offerData->size()));
    Offers offers;
    for (const protocol::UserOfferData& data : *offerData)
        if (auto offer = createOffer(data)) takeOverPictures(*offers.emplace_back(std::move(offer)));
    _offers = std::move(offers);
}

void OffersModel::forgetOffers() {
    _offers.clear();
    offerToShow = nullptr;
}

void OffersModel::takeOverPictures(Offer& offer) const {
    for (const auto& old : _offers) {
        if (!offer.iconTexture && old->iconUrl == offer.iconUrl) offer.iconTexture = old->iconTexture;
        if (!offer.previewTexture && old->previewUrl == offer.previewUrl) offer.previewTexture = old->previewTexture;
    }
}

std::shared_ptr<Offer> OffersModel::addNewOfferToShow(const protocol::UserOfferData& offerData) {
    std::shared_ptr<Offer> offer = getOfferById(offerData.id) ? nullptr : createOffer(offerData);
    if (offer) offerToShow = _offers.emplace_back(offer);
    return offer;
}

std::shared_ptr<Offer> OffersModel::createOffer(const protocol::UserOfferData& offerData) {
    const protocol::OfferData& data = offerData.offer;
    if (platform::same(data.bundle, {})) {
        logSkipped("an offer without a bundle", offerData.id);
        return nullptr;
    }
    auto offer = std::make_shared<Offer>(Offer{
        .id = offerData.id,
        .userId = offerData.user_id,
        .activationTime = offerData.activation_time,
        .staticOfferId = data.id,
        .name = data.name,
        .titleKey = data.title_key,
        .previewUrl = data.preview_url,
        .iconUrl = data.icon_url,
        .levelProgressMin = data.level_progress_min,
        .levelProgressMax = data.level_progress_max,
        .duration = data.duration,
        .startTime = data.start_time,
        .endTime = data.end_time,
        .cost = data.cost,
        .costProfit = data.cost_profit,
        .costDiscount = data.cost_discount,
        .type = OfferType(data.type),
        .status = OfferStatus(offerData.status),
        .displayTimer = OfferTimerDisplay(data.display_timer),
        .durationType = OfferDurationType(data.duration_type),
        .costType = OfferCostType(data.cost_type),
        .displayType = OfferDisplayType(data.display_type),
        .triggerType = OfferTriggerType(data.trigger_type),
        .bundle = bundleOf(data.bundle),
    });
    if (data.product) offer->product = StaticProduct{data.product->id, data.product->store_package_id};
    return offer;
}

TimeSpan OffersModel::getOfferLeftTime(const Offer& offer) const {
    const framework::DateTime now = framework::DateTimeUtils::getCurrentDateTime(_world);
    switch (offer.type) {
        case OfferType::Float:
        case OfferType::Trigger: return momentOf(offer.activationTime) + std::chrono::seconds(offer.duration) - now;
        case OfferType::Fixed: return momentOf(offer.endTime) - now;
        default: return {};
    }
}

void OffersModel::updateTimer() {
    for (const auto& offer : Offers(_offers)) {  // a copy: a listener may load the offers anew
        if (offer->status != OfferStatus::Active || !offer->isTickable()) continue;
        if (const TimeSpan left = getOfferLeftTime(*offer); left > TimeSpan::zero())
            _signals.offerTimerTickedSignal.dispatch(offer, left);
        else
            changeOfferStatus(offer, OfferStatus::Expired);
    }
}

void OffersModel::changeOfferStatus(const std::shared_ptr<Offer>& offer, OfferStatus status) {
    if (std::exchange(offer->status, status) != status) _signals.offerStatusChangedSignal.dispatch(offer);
}

}  // namespace app
