/*
 * Works out the texts for an offer's current price, its crossed-out old price and its discount.
 * The old price is the current one times the offer's profit, rounded; a result of 0 means that
 * none is shown.
 */
#include "ui/shop/OfferPrice.h"

#include <stdexcept>

#include "framework/text/PriceUtils.h"

namespace ui {

using platform::Decimal;

namespace {

// By its digits, since the server's numbers need not fit an integer.
std::string wholeText(const Decimal& number) {
    const std::string text = number.text();
    // "12.9" gives "12"; without a point, find returns npos and the whole text is kept.
    return text.substr(0, text.find('.'));
}

// What the bundle is worth, in whole units; 0 for more than can be counted.
Decimal worth(const Decimal& price, const Decimal& profit) {
    try {
        return (price * profit).rounded();
    } catch (const std::overflow_error&) {
        return 0;
    }
}

std::string inTheStoresWay(const app::StoreProduct& product, const Decimal& amount) {
    using namespace framework::PriceUtils;
    // Keeps the store's own formatting where the number can be replaced in it, and otherwise
    // builds the price from the currency code.
    return tryReplacePriceValueInFormattedPrice(product.formattedPrice, amount)
        .value_or(createPriceWithCurrencyCode(amount.text(), product.currencyCode));
}

OfferPrice priceInMoney(const app::StoreProduct& product, const Decimal& profit) {
    // One cent is taken off below: 4.99 times 3 is 14.97, rounded to 15 and shown as 14.99.
    const Decimal price = Decimal::of(product.price), old = worth(price, profit), cent = Decimal::of(0.01f);
    return {true, product.formattedPrice, old > 0 ? inTheStoresWay(product, old - cent) : ""};
}

OfferPrice priceInCoins(const Decimal& cost, const Decimal& profit) {
    const std::string coins = wholeText(cost);
    // Starts from the whole coins shown: a cost of 99.5 with a profit of 2 gives 198, not 199.
    const Decimal old = worth(Decimal::parse(coins).value(), profit);
    return {false, coins, old > 0 ? wholeText(old) : ""};
}

}  // namespace

OfferPrice priceOf(const app::Offer& offer, const app::StoreProduct* inStore) {
    if (offer.costType == app::OfferCostType::Premium) return priceInCoins(offer.cost, offer.costProfit);
    if (offer.costType != app::OfferCostType::IAP) return {};
    // Still marked as money while the store's product is absent, so no coins appear beside the
    // empty texts.
    return inStore ? priceInMoney(*inStore, offer.costProfit) : OfferPrice{true, "", ""};
}

std::string discountText(const Decimal& percent) { return '-' + wholeText(percent) + '%'; }

}  // namespace ui
