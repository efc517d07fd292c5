#include <gtest/gtest.h>

#include "framework/text/PriceUtils.h"

#define NB "\u00A0"
#define NARROW "\u202F"

namespace {

TEST(PriceUtils, ReadPricesInEveryForm) {
    struct Case {
        const char* text;
        const char* currency;
        const char* amount;
        const char* replaced;  // with 99.5
    };
    for (auto [text, currency, amount, replaced] : {
             Case{"$1,234.56", "$", "1234.56", "$99.5"},
             Case{"1" NB "234,56 €", "€", "1234.56", "99.5 €"},
             Case{"1" NARROW "234,50" NB "RUB", "RUB", "1234.50", "99.5" NB "RUB"},
             Case{"1.234,56 €", "€", "1234.56", "99.5 €"},
             Case{"$5", "$", "5", "$99.5"},
             Case{"12,5 zł", "zł", "12.5", "99.5 zł"},
             Case{"₫ 23.000", "₫", "23000", "₫ 99.5"},
             Case{"CHF 1’234.50", "CHF", "1234.50", "CHF 99.5"},
             Case{"₹12,34,567.00", "₹", "1234567.00", "₹99.5"},
             Case{"\u200F١٬٢٣٤٫٥٠ ر.س.\u200F", "ر.س.", "1234.50", "\u200F99.5 ر.س.\u200F"},
             Case{"4.99 € (4.99 €, was 5.99)", "€ (4.99 €, was 5.99)", "4.99", "99.5 € (99.5 €, was 5.99)"},
             Case{"free", "free", "", nullptr},
             Case{"", "", "", nullptr},
         }) {
        SCOPED_TRACE(text);
        auto price = framework::ProductUtils::parsePrice(text);
        EXPECT_EQ(price.currency, currency);
        EXPECT_EQ(price.amount, amount);
        auto final =
            framework::PriceUtils::tryReplacePriceValueInFormattedPrice(text, *platform::Decimal::parse("99.5"));
        EXPECT_EQ(final, replaced ? std::optional<std::string>(replaced) : std::nullopt);
    }
}

}  // namespace
