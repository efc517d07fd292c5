#include "platform/data/Decimal.h"

#include <algorithm>
#include <boost/multiprecision/cpp_int.hpp>
#include <charconv>
#include <limits>
#include <stdexcept>

#include "platform/data/Json.h"
#include "platform/data/Number.h"

namespace platform {

namespace {

using Wide = boost::multiprecision::uint256_t;  // holds any product, and any sum at the same places

const Wide largest = (Wide(1) << 96) - 1;

Wide tens(int places) { return boost::multiprecision::pow(Wide(10), unsigned(places)); }

}  // namespace

struct Decimal::Exact {
    Wide digits;
    int places;
    bool negative;
};

// Drops places until the digits fit, and rounds once.
Decimal Decimal::fit(const Exact& exact, int mostPlaces) {
    for (int drop = std::max(0, exact.places - mostPlaces); drop <= exact.places; ++drop) {
        Wide unit = tens(std::min(drop, 76));  // beyond that nothing is left
        Wide kept = exact.digits / unit;
        Wide rest = (exact.digits % unit) * 2;
        if (rest > unit || (rest == unit && kept % 2 == 1)) ++kept;
        if (kept > largest) continue;
        Decimal result;
        result._digits = static_cast<Digits>(kept);
        result._places = std::int8_t(exact.places - drop);
        result._negative = exact.negative && kept != 0;
        return result;
    }
    throw std::overflow_error("the decimal number is too large");
}

std::optional<Decimal> Decimal::parse(std::string_view text) {
    bool negative = text.starts_with('-');
    if (negative || text.starts_with('+')) text.remove_prefix(1);

    int exponent = 0;
    if (std::size_t e = text.find_first_of("eE"); e != text.npos) {
        std::string_view power = text.substr(e + 1);
        if (power.starts_with('+')) power.remove_prefix(1);
        const auto number = parseNumber<int>(power);
        if (!number || *number < -60 || *number > 60) return std::nullopt;
        exponent = *number;
        text = text.substr(0, e);
    }

    Wide digits = 0;
    int places = 0;
    bool behindPoint = false, any = false;
    for (char c : text) {
        if (c == '.' && !behindPoint) {
            behindPoint = true;
            continue;
        }
        if (c < '0' || c > '9') return std::nullopt;
        any = true;
        if (digits > tens(60)) return std::nullopt;
        digits = digits * 10 + unsigned(c - '0');
        places += behindPoint;
    }
    if (!any) return std::nullopt;
    places -= exponent;
    if (places < 0) {
        if (digits > largest) return std::nullopt;
        digits *= tens(std::min(-places, 30));
        places = 0;
    }
    try {
        return fit({digits, places, negative});
    } catch (const std::overflow_error&) {
        return std::nullopt;
    }
}

Decimal Decimal::of(float number) {
    char text[48];
    auto end = std::to_chars(text, std::end(text), number).ptr;
    std::optional<Decimal> result = parse({text, std::size_t(end - text)});
    if (!result) throw std::overflow_error("the number has no decimal form");
    return *result;
}

std::string Decimal::text() const {
    std::string text = Wide(_digits).str();
    if (std::size_t places = std::size_t(_places); places > 0) {
        if (text.size() <= places) text.insert(0, places + 1 - text.size(), '0');
        text.insert(text.size() - places, 1, '.');
    }
    return _negative ? '-' + text : text;
}

double Decimal::real() const { return *parseNumber<double>(text()); }

std::int64_t Decimal::whole() const {
    Wide digits = Wide(_digits) / tens(_places);
    if (digits > Wide(std::numeric_limits<std::int64_t>::max()))
        throw std::overflow_error("no whole number is so large");
    auto number = static_cast<std::int64_t>(digits);
    return _negative ? -number : number;
}

Decimal Decimal::rounded(int places) const { return fit({Wide(_digits), _places, _negative}, places); }

Decimal Decimal::operator-() const {
    Decimal result = *this;
    result._negative = !_negative && _digits != 0;
    return result;
}

Decimal operator+(const Decimal& a, const Decimal& b) {
    int places = std::max(a._places, b._places);
    Wide left = Wide(a._digits) * tens(places - a._places);
    Wide right = Wide(b._digits) * tens(places - b._places);
    if (a._negative == b._negative) return Decimal::fit({left + right, places, a._negative});
    return left >= right ? Decimal::fit({left - right, places, a._negative})
                         : Decimal::fit({right - left, places, b._negative});
}

Decimal operator*(const Decimal& a, const Decimal& b) {
    return Decimal::fit({Wide(a._digits) * b._digits, a._places + b._places, a._negative != b._negative});
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    if (a._negative != b._negative) return a._negative ? std::strong_ordering::less : std::strong_ordering::greater;
    int places = std::max(a._places, b._places);
    Wide left = Wide(a._digits) * tens(places - a._places);
    Wide right = Wide(b._digits) * tens(places - b._places);
    if (left == right) return std::strong_ordering::equal;
    return (left < right) != a._negative ? std::strong_ordering::less : std::strong_ordering::greater;
}

const Type& typeOf(const Decimal*) {
    static constexpr CustomKind kind{
        .read =
            [](JsonReader& reader, void* value) {
                if (reader.readNull()) return;
                JsonReader at = reader;
                bool isText = reader.next() == JsonReader::Token::Text;
                std::optional<Decimal> number = Decimal::parse(isText ? reader.readText() : std::string(reader.skip()));
                if (!number) at.fail("this is no decimal number");
                *static_cast<Decimal*>(value) = *number;
            },
        .write = [](std::string& out, const void* value) { out += static_cast<const Decimal*>(value)->text(); }};
    return custom<Decimal>("decimal", kind);
}

}  // namespace platform
