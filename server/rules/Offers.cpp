#include "server/rules/Offers.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "server/rules/Belongings.h"
#include "server/rules/Results.h"
#include "server/rules/Tutorials.h"

namespace server {
namespace {

// As on the wire.
enum OfferStatus : std::int32_t { Active = 1, Expired };
enum OfferCostType : std::int32_t { ForMoney = 1, ForCoins };

bool isActive(const Visit& visit, const HeldOffer& held) {
    const Offer* offer = findById(visit.content.offers, held.offer);
    return offer && !held.isBought && !held.isClosed &&
           (offer->seconds == 0 || visit.now < held.began + offer->seconds);
}

OfferData describe(const Visit& visit, const Offer& offer) {
    const ProductData* product = visit.content.product(offer.product);
    return {.id = offer.id,
            .type = std::int32_t(offer.type),
            .name = offer.name,
            .status = Active,
            .title_key = offer.title,
            .preview_url = *visit.addresses.pictures.find(offer.previewName()),
            .icon_url = *visit.addresses.pictures.find(offer.iconName()),
            .level_progress_min = offer.fromLevel,
            .level_progress_max = offer.toLevel,
            .display_timer = offer.durationType == OfferDuration::DurationBased,
            .display_type = std::int32_t(offer.display),
            .trigger_type = std::int32_t(offer.trigger),
            .duration = offer.seconds,
            .duration_type = std::int32_t(offer.durationType),
            .cost_type = product ? ForMoney : ForCoins,
            .cost = product ? product->price : offer.coins,
            .cost_profit = offer.worth,
            .cost_discount = std::lround(100 - 100 / offer.worth.real()),
            .bundle = server::describe(offer.holds, offer.id, offer.name),
            .product = product ? std::optional(*product) : std::nullopt};
}

UserOfferData describe(const Visit& visit, const HeldOffer& held) {
    return {.id = held.id,
            .user_id = visit.profile().id,
            .status = isActive(visit, held) ? Active : Expired,
            .activation_time = held.began,
            .offer = describe(visit, *findById(visit.content.offers, held.offer))};
}

// Whether one that the player has had keeps him from having this offer now.
bool standsInTheWay(const Visit& visit, const HeldOffer& held, const Offer& offer, std::int32_t level) {
    if (held.offer != offer.id) return false;
    if (offer.again == OfferAgain::ForEachLevel) return held.level == level;
    if (offer.again == OfferAgain::Never || isActive(visit, held)) return true;
    return offer.again == OfferAgain::AfterPause && visit.now < held.began + offer.pauseSeconds;
}

// Makes the offer active if it is due; null otherwise.
const HeldOffer* begin(const Visit& visit, const Offer& offer, std::int32_t level = 0) {
    std::vector<HeldOffer>& offers = visit.account.offers;
    const std::int32_t unlocked = unlockedLevel(visit.account, visit.content);
    if (!isHardTutorialComplete(visit.account) || unlocked < offer.fromLevel ||
        (offer.toLevel > 0 && unlocked > offer.toLevel))
        return nullptr;
    if (std::ranges::any_of(offers, [&](const HeldOffer& held) { return standsInTheWay(visit, held, offer, level); }))
        return nullptr;
    offers.push_back({.id = visit.ledger.newId(), .offer = offer.id, .level = level, .began = visit.now});
    return &offers.back();
}

HeldOffer* findActive(const Visit& visit, const Offer& offer) {
    for (HeldOffer& held : visit.account.offers)
        if (held.offer == offer.id && isActive(visit, held)) return &held;
    return nullptr;
}

void renew(const Visit& visit, const Offer& offer) {
    if (offer.again == OfferAgain::AtOnce && offer.trigger == OfferTrigger::None) begin(visit, offer);
}

// The one that the path names, and what it is.
std::pair<HeldOffer&, const Offer&> namedOffer(const Visit& visit) {
    HeldOffer* held = findById(visit.account.offers, visit.pathId);
    const Offer* offer = held ? findById(visit.content.offers, held->offer) : nullptr;
    require(offer, ResponseStatus::RewardNotFound, "there is no such offer");
    return {*held, *offer};
}

}  // namespace

std::vector<UserOfferData> activeOffers(const Visit& visit) {
    std::vector<UserOfferData> offers;
    for (const HeldOffer& held : visit.account.offers)
        if (isActive(visit, held)) offers.push_back(describe(visit, held));
    return offers;
}

std::optional<UserOfferData> triggerOffer(const Visit& visit, OfferTrigger trigger, std::int32_t level) {
    for (const Offer& offer : visit.content.offers) {
        if (offer.trigger != trigger) continue;
        const HeldOffer* held = begin(visit, offer, level);
        // A refused purchase may be the repeat of one whose reply was lost.
        if (!held && trigger == OfferTrigger::OutOfCoins) held = findActive(visit, offer);
        if (held) return describe(visit, *held);
    }
    return {};
}

void deliverOffer(const Visit& visit, const Offer& offer) {
    give(visit, offer.holds);
    if (HeldOffer* held = findActive(visit, offer)) held->isBought = true;
    renew(visit, offer);
}

LoadOffersResponse loadOffers(const Visit& visit) {
    for (const Offer& offer : visit.content.offers)
        if (offer.trigger == OfferTrigger::None) begin(visit, offer);
    return {.offers = activeOffers(visit)};
}

ShowOffersResponse showOffers(const Visit& visit) { return {.offers = activeOffers(visit)}; }

CloseOfferResponse closeOffer(const Visit& visit) {
    const auto [held, offer] = namedOffer(visit);
    if (isActive(visit, held)) held.isClosed = true;
    renew(visit, offer);
    return {.offers = activeOffers(visit)};
}

// Short coins are an error and not a status, which the client doesn't read here.
BuyOfferWithPremiumCurrencyResponse acceptOffer(const Visit& visit) {
    const auto [held, offer] = namedOffer(visit);
    if (!held.isBought) {
        require(isActive(visit, held), ResponseStatus::RewardNotFound, "the offer has ended");
        requireSense(offer.product.empty(), "the offer is sold in the store");
        require(pay(visit, offer.coins), ResponseStatus::NotEnoughGold, "coins are short");
        give(visit, offer.holds);
        held.isBought = true;
    }
    const UserOfferData bought = describe(visit, held);
    renew(visit, offer);
    return {.status = "ok", .bought_offer = bought, .offers = activeOffers(visit)};
}

}  // namespace server
