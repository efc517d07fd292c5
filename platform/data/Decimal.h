#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Record.h"

namespace platform {

// An exact decimal number, for money: up to 2^96 - 1 in digits, of which up to 28 stand behind the
// point. It keeps the places that it was written with, so that 4.90 stays 4.90. A result that has
// more digits is rounded half to even (banker's rounding); one that is too large throws std::overflow_error.
class Decimal {
public:
    constexpr Decimal() = default;
    template <std::integral T>
    constexpr Decimal(T whole) : _digits(whole < 0 ? -Digits(whole) : Digits(whole)), _negative(whole < 0) {}

    // "-12.50", also "1.5e3"; absent for anything else.
    static std::optional<Decimal> parse(std::string_view text);
    // The shortest decimal that reads back as the same float: 4.99f is 4.99.
    static Decimal of(float number);

    std::string text() const;
    double real() const;
    std::int64_t whole() const;             // truncated towards zero
    Decimal rounded(int places = 0) const;  // half to even

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }  // 4.9 is 4.90

private:
    using Digits = unsigned __int128;
    struct Exact;  // a result before it is rounded
    static Decimal fit(const Exact& exact, int mostPlaces = 28);

    Digits _digits = 0;
    std::int8_t _places = 0;
    bool _negative = false;
};

// In documents it is a plain number. A text is taken too, since some writers don't trust numbers.
const Type& typeOf(const Decimal*);

}  // namespace platform
