#include <gtest/gtest.h>

#include "ui/shop/OfferPrice.h"

namespace {

using app::OfferCostType;
using platform::Decimal;

TEST(OfferPrice, TheOldPriceIsWhatTheBundleIsWorth) {
    const app::StoreProduct dollars{.price = 4.99f, .formattedPrice = "$4.99"};
    const app::StoreProduct even{.price = 4.9f, .formattedPrice = "$4.90"};
    const app::StoreProduct euros{.price = 4.99f, .formattedPrice = "4,99 €"};
    const app::StoreProduct noNumber{.currencyCode = "EUR", .price = 1.5f, .formattedPrice = "cheap"};
    const struct {
        OfferCostType costType;
        const app::StoreProduct* inStore;
        const char *cost, *profit, *current, *old;
    } cases[] = {
        {OfferCostType::IAP, &dollars, "0", "2", "$4.99", "$9.99"},
        {OfferCostType::IAP, &even, "0", "2", "$4.90", "$9.99"},
        {OfferCostType::IAP, &euros, "0", "2", "4,99 €", "9.99 €"},
        {OfferCostType::IAP, &dollars, "0", "0", "$4.99", ""},
        {OfferCostType::IAP, &dollars, "0", "7e28", "$4.99", ""},
        {OfferCostType::IAP, &noNumber, "0", "2", "cheap", "2.99 EUR"},
        {OfferCostType::IAP, nullptr, "0", "2", "", ""},
        {OfferCostType::Premium, nullptr, "150", "1.5", "150", "225"},
        {OfferCostType::Premium, nullptr, "5.9", "2.5", "5", "12"},
        {OfferCostType::Premium, nullptr, "150", "0", "150", ""},
        {OfferCostType::Premium, nullptr, "1e20", "1e20", "100000000000000000000", ""},
        {OfferCostType::None, nullptr, "150", "2", "", ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.current) + " times " + one.profit);
        const app::Offer offer{
            .cost = *Decimal::parse(one.cost), .costProfit = *Decimal::parse(one.profit), .costType = one.costType};
        const ui::OfferPrice price = ui::priceOf(offer, one.inStore);
        EXPECT_EQ(price.isReal, one.costType == OfferCostType::IAP);
        EXPECT_EQ(price.current, one.current);
        EXPECT_EQ(price.old, one.old);
    }
    EXPECT_EQ(ui::discountText(*Decimal::parse("33.7")), "-33%");
}

}  // namespace
