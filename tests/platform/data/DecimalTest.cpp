/*
 * Holds platform::Decimal to exact decimal arithmetic: which texts parse, which digits survive,
 * how results are rounded and compared, and how values pass through floats and JSON. Most checks
 * compare text() and not the value, because equal numbers such as 4.9 and 4.90 differ there.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/data/Decimal.h"
#include "platform/data/Json.h"

namespace {

using platform::Decimal;

Decimal decimal(std::string_view text) { return Decimal::parse(text).value(); }

TEST(Decimal, KeepsATextAsItWasWritten) {
    for (const char* text : {"0", "4.90", "-12.5", "0.05", "-0.0000000000000000000000000001",
                             "79228162514264337593543950335", "7.9228162514264337593543950335"})
        EXPECT_EQ(decimal(text).text(), text);
    // From here on the text is put into plain form: 25E-3 moves the point three places to 0.025,
    // and a zero loses its minus.
    EXPECT_EQ(decimal("+.5").text(), "0.5");
    EXPECT_EQ(decimal("1.5e3").text(), "1500");
    EXPECT_EQ(decimal("25E-3").text(), "0.025");
    EXPECT_EQ(decimal("-0").text(), "0");
    // 79228162514264337593543950335 is 2^96 - 1 and the largest value, so one more is refused. The
    // exponent -2147483648 is the one int whose negation overflows.
    for (const char* text : {"", "-", ".", "1,5", "1.2.3", " 1", "1e", "1e999999999", "1e-2147483648", "NaN",
                             "79228162514264337593543950336", "1e29"})
        EXPECT_FALSE(Decimal::parse(text)) << text;
}

TEST(Decimal, CountsMoneyExactly) {
    EXPECT_EQ((decimal("0.1") + decimal("0.2")).text(), "0.3");
    // 9.98 is rounded to 10 before the cent is taken off.
    EXPECT_EQ((decimal("4.99") * 2).rounded() - decimal("0.01"), decimal("9.99"));
    EXPECT_EQ((decimal("5") * decimal("-2.5")).text(), "-12.5");
    EXPECT_EQ((decimal("1.10") - 2).text(), "-0.90");
    // The digits of a product that are too many are rounded once, not one after the other.
    EXPECT_EQ((decimal("79228162514264337593543950335") * decimal("0.1")).text(), "7922816251426433759354395033.5");
    // The exact product is 0.49 of the last place kept, so it becomes zero, yet its places stay.
    EXPECT_EQ((decimal("0.0000000000000000000000000049") * decimal("0.01")).text(), "0.0000000000000000000000000000");
    EXPECT_THROW(decimal("79228162514264337593543950335") * 10, std::overflow_error);
}

TEST(Decimal, RoundsAHalfToTheEvenNeighbour) {
    for (auto [text, rounded] :
         {std::pair{"12.5", 12}, {"13.5", 14}, {"-12.5", -12}, {"12.51", 13}, {"0.5", 0}, {"7", 7}})
        EXPECT_EQ(decimal(text).rounded(), rounded) << text;
    // As a decimal this is a true half, and 8 is the even neighbour.
    EXPECT_EQ(decimal("2.675").rounded(2).text(), "2.68");
    EXPECT_EQ(decimal("33.7").whole(), 33);
    // whole() cuts towards zero; rounding down would give -34.
    EXPECT_EQ(decimal("-33.7").whole(), -33);
}

TEST(Decimal, ComparesByValue) {
    EXPECT_EQ(decimal("4.9"), decimal("4.90"));
    EXPECT_LT(decimal("-3"), decimal("-2.99"));
    EXPECT_GT(decimal("0.01"), 0);
}

TEST(Decimal, MeetsTheStoresFloats) {
    // The float nearest to 4.99 is about 4.98999977, so of() has to find the short decimal meant
    // by it.
    EXPECT_EQ(Decimal::of(4.99f).text(), "4.99");
    EXPECT_EQ(Decimal::of(16777216.0f).text(), "16777216");
    EXPECT_EQ(float(decimal("0.99").real()), 0.99f);
}

TEST(Decimal, IsANumberInDocuments) {
    EXPECT_EQ(platform::toJson(decimal("4.90")), "4.90");
    // These 20 digits would lose their end on the way through a double.
    EXPECT_EQ(platform::fromJson<Decimal>("123456789012345678.01").text(), "123456789012345678.01");
    EXPECT_EQ(platform::fromJson<Decimal>("\"9.90\"").text(), "9.90");
    EXPECT_EQ(platform::fromJson<Decimal>("null"), 0);
    EXPECT_THROW(platform::fromJson<Decimal>("\"free\""), platform::DataError);
    EXPECT_THROW(platform::fromJson<Decimal>("{}"), platform::DataError);
}

}  // namespace
