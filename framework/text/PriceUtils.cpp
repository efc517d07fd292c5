#include "framework/text/PriceUtils.h"

#include <algorithm>

#include "platform/data/Utf8.h"

namespace framework {

namespace {

enum class Sign {
    Digit,
    Mark,   // a point or a comma: may separate decimals
    Blank,  // between groups of digits, and around the number
    Other,
};

struct Character {
    Sign sign;
    char digit = 0;
};

Character classify(char32_t character) {
    for (char32_t zero : {U'0', U'\u0660', U'\u06F0', U'\u0966', U'\u09E6'})  // Latin, Arabic, Persian, Hindi, Bengali
        if (character >= zero && character < zero + 10) return {Sign::Digit, char('0' + (character - zero))};
    switch (character) {
        case U'.':
        case U',':
        case U'\u066B':  // Arabic
        case U'\u066C': return {Sign::Mark};
        case U' ':
        case U'\t':
        case U'\n':
        case U'\r':
        case U'\u00A0':  // no-break spaces, the usual sign between groups
        case U'\u202F':
        case U'\u2009':
        case U'\u200E':  // marks of the direction, which nobody sees
        case U'\u200F':
        case U'\u061C': return {Sign::Blank};
        case U'\'':  // Swiss
        case U'\u2019': return {Sign::Blank};
        default: return {Sign::Other};
    }
}

// The next number from `at` on, from its first to its last digit. Empty when there is none.
std::string_view findNumber(std::string_view text, std::size_t at = 0) {
    std::size_t begin = text.npos, end = 0;
    while (at < text.size()) {
        std::size_t from = at;
        Sign sign = classify(platform::nextCharacter(text, at)).sign;
        if (sign == Sign::Digit) {
            begin = std::min(begin, from);
            end = at;
        } else if (sign == Sign::Other && begin != text.npos) {
            break;
        }
    }
    return begin == text.npos ? std::string_view() : text.substr(begin, end - begin);
}

std::string_view trim(std::string_view text) {
    auto isBlank = [&](std::size_t at) { return classify(platform::nextCharacter(text, at)).sign == Sign::Blank; };
    while (!text.empty() && isBlank(0)) {
        std::size_t next = 0;
        platform::nextCharacter(text, next);
        text.remove_prefix(next);
    }
    while (!text.empty() && isBlank(platform::characterBefore(text, text.size())))
        text = text.substr(0, platform::characterBefore(text, text.size()));
    return text;
}

}  // namespace

std::optional<std::string> PriceUtils::tryReplacePriceValueInFormattedPrice(std::string_view formatedPrice,
                                                                            const platform::Decimal& priceValue) {
    std::string_view price = findNumber(formatedPrice);
    if (price.empty()) return std::nullopt;
    std::string finalPrice;
    std::size_t at = 0;
    for (std::string_view number = price; !number.empty(); number = findNumber(formatedPrice, at)) {
        std::size_t begin = std::size_t(number.data() - formatedPrice.data());
        finalPrice += formatedPrice.substr(at, begin - at);
        finalPrice += number == price ? priceValue.text() : std::string(number);
        at = begin + number.size();
    }
    return finalPrice += formatedPrice.substr(at);
}

std::string PriceUtils::createPriceWithCurrencyCode(std::string_view price, std::string_view currencyCode) {
    return std::string(price) + " " + std::string(currencyCode);
}

ProductUtils::Price ProductUtils::parsePrice(std::string_view priceFromGoogle) {
    std::string_view text = trim(priceFromGoogle);
    std::string_view number = findNumber(text);
    if (number.empty()) return {std::string(text), ""};
    std::size_t begin = std::size_t(number.data() - text.data());
    std::string_view currency = begin > 0 ? text.substr(0, begin) : text.substr(number.size());
    return {std::string(trim(currency)), currencyToDecimalFormat(number)};
}

std::string ProductUtils::currencyToDecimalFormat(std::string_view value) {
    std::string amount;
    std::size_t decimals = 0;  // where they begin, if the last mark turns out to be the decimal sign
    for (std::size_t at = 0; at < value.size();) {
        Character character = classify(platform::nextCharacter(value, at));
        if (character.sign == Sign::Digit) amount += character.digit;
        if (character.sign == Sign::Mark) decimals = amount.size();
    }
    std::size_t places = amount.size() - decimals;
    if (decimals > 0 && (places == 1 || places == 2)) amount.insert(decimals, 1, '.');
    return amount;
}

}  // namespace framework
