#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Decimal.h"

// The prices of a store. It writes them in the player's own way: "$1,234.56", "1 234,56 €", "1.234 ₫".
namespace framework {

namespace PriceUtils {

// The store's text with another amount in it; absent when the text holds no number.
std::optional<std::string> tryReplacePriceValueInFormattedPrice(std::string_view formatedPrice,
                                                                const platform::Decimal& priceValue);

std::string createPriceWithCurrencyCode(std::string_view price, std::string_view currencyCode);

}  // namespace PriceUtils

namespace ProductUtils {

struct Price {
    std::string currency;
    std::string amount;  // "1234.56"; empty when the text holds no number
};

Price parsePrice(std::string_view priceFromGoogle);

// An amount with a decimal point and nothing else between its digits. The decimal sign is the one before
// the last one or two digits: "1.234,5" is 1234.5 and "1,234" is 1234.
std::string currencyToDecimalFormat(std::string_view value);

}  // namespace ProductUtils

}  // namespace framework
