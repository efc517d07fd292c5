#pragma once

#include "server/rules/Request.h"

// Offers exist once the hard tutorial is complete, and end when they are bought, closed or out of time.
namespace server {

std::vector<UserOfferData> activeOffers(const Visit& visit);
// The offer that this event brings, if it brings one. `level` is the one that was lost.
std::optional<UserOfferData> triggerOffer(const Visit& visit, OfferTrigger trigger, std::int32_t level = 0);
// Gives what an offer holds that was paid in the store, even if it has run out meanwhile.
void deliverOffer(const Visit& visit, const Offer& offer);

LoadOffersResponse loadOffers(const Visit& visit);
ShowOffersResponse showOffers(const Visit& visit);
CloseOfferResponse closeOffer(const Visit& visit);
BuyOfferWithPremiumCurrencyResponse acceptOffer(const Visit& visit);

}  // namespace server
