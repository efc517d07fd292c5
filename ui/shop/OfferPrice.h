#pragma once

#include <string>

#include "app/models/Records.h"

namespace ui {

// What an offer costs, as the player reads it.
struct OfferPrice {
    bool isReal = false;  // money; coins otherwise
    std::string current;  // empty for an offer that nobody sells
    std::string old;      // crossed out; empty for none
};

// `inStore` is the store's product of an offer for money, and may be absent.
OfferPrice priceOf(const app::Offer& offer, const app::StoreProduct* inStore);

std::string discountText(const platform::Decimal& percent);  // 33.7 is "-33%"

}  // namespace ui
