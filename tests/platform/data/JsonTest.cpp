/*
 * Tests how records become JSON and come back, with a purse of coins as the example.
 * Boost.Describe lists the members of a type, and a typeOf overload, whose pointer argument only
 * selects the type, adds its name and marks such as Secret. toJson and fromJson work from that,
 * and the tests pin the order of members, the defaults, the ranges of numbers and the exact
 * wording of faults.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/data/Json.h"

namespace {

// The value 7 fits into the byte but belongs to no enumerator, which the fault tests rely on.
enum class Metal : std::int8_t { NONE = -1, IRON, GOLD };

struct Coin {
    Metal metal = Metal::IRON;
    int worth = 1;
    bool operator==(const Coin&) const = default;
};

// Gathers the kinds of value a document may hold: text, list, optional, map with named keys, fixed
// array, numbers, a secret and a computed value.
struct Purse {
    std::string owner = "nobody";
    std::vector<Coin> coins;
    std::optional<Coin> lucky;
    platform::OrderedMap<Metal, int> count;
    std::array<bool, 3> open{};
    float weight = 0;
    std::int64_t number = 0;
    std::string pin;
    // Described like a member, so toJson writes the sum; when a document is read, its "total" is
    // passed over, as there is nothing to store it in.
    int total() const {
        int sum = 0;
        for (const Coin& coin : coins) sum += coin.worth;
        return sum;
    }
};

// The empty parentheses in the two struct descriptions below are their lists of bases.
BOOST_DESCRIBE_ENUM(Metal, NONE, IRON, GOLD)
BOOST_DESCRIBE_STRUCT(Coin, (), (metal, worth))
BOOST_DESCRIBE_STRUCT(Purse, (), (owner, coins, lucky, count, open, weight, number, pin, total))
const platform::Type& typeOf(const Metal*) { return platform::enumeration<Metal>("Metal"); }
const platform::Type& typeOf(const Coin*) { return platform::record<Coin>("Coin"); }
// The mark goes by the member's name as text, so it must be spelt like the member.
const platform::Type& typeOf(const Purse*) { return platform::record<Purse>("Purse", {{"pin", platform::Secret}}); }

TEST(Json, WritesARecordInTheOrderOfItsDescription) {
    // The weight has to come out as 0.1, not as the 0.100000001 that the float really holds.
    Purse purse{.owner = "Ann \"A\"", .coins = {{Metal::GOLD, 5}, {Metal::IRON, 2}}, .weight = 0.1f};
    purse.count[Metal::GOLD] = 1;
    // This is 2^53 + 1, the first whole number a double cannot hold; going through one would end
    // in 2.
    purse.number = 9007199254740993;
    purse.pin = "1234";
    std::string text =
        R"({"owner":"Ann \"A\"","coins":[{"metal":1,"worth":5},{"metal":0,"worth":2}],"lucky":null,)"
        R"("count":{"GOLD":1},"open":[false,false,false],"weight":0.1,"number":9007199254740993,"pin":"1234","total":7})";
    EXPECT_EQ(platform::toJson(purse), text);
    EXPECT_TRUE(platform::same(platform::fromJson<Purse>(text), purse));
    // Only Shown::Openly puts stars in place of the pin; the plain call above writes it out, or it
    // could not be read back.
    EXPECT_THAT(platform::toJson(purse, platform::Shown::Openly), testing::HasSubstr(R"("pin":"***")"));
}

TEST(Json, KeepsEveryDigitOfAWholeNumber) {
    for (const char* text : {"-9223372036854775808", "9223372036854775807"})
        EXPECT_EQ(platform::toJson(platform::fromJson<std::int64_t>(text)), text);
    EXPECT_EQ(platform::toJson(platform::fromJson<std::uint64_t>("18446744073709551615")), "18446744073709551615");
    EXPECT_EQ(platform::fromJson<std::uint64_t>("3.0"), 3u);  // some tools write a point
    EXPECT_THROW(platform::fromJson<std::uint64_t>("-1"), platform::DataError);
}

TEST(Json, KeepsWhatTheTextDoesNotMention) {
    // The unknown member and the total are skipped, the short list fills only the first place of
    // open, and null leaves coins empty.
    Purse purse = platform::fromJson<Purse>(
        "{\r\n\t\"unknown\": [{}],\r\n\t\"total\": 99, \"open\" :[true], \"coins\":null\r\n}\r\n");
    EXPECT_EQ(purse.owner, "nobody");
    EXPECT_EQ(purse.total(), 0);
    EXPECT_EQ(purse.open, (std::array{true, false, false}));
}

TEST(Json, NamesThePlaceOfAFault) {
    struct Case {
        const char* text;
        const char* message;
    };
    for (auto [text, message] : {
             Case{"{\"coins\":[{},\n{\"worth\":\"x\"}]}", "purse.json:2: coins[1].worth: this is no number"},
             Case{R"({"coins":[{"metal":7}]})", "purse.json:1: coins[0].metal: Metal has no value 7"},
             Case{R"({"lucky":{"worth":3000000000}})", "purse.json:1: lucky.worth: the number is out of range"},
             Case{R"({"number":9223372036854775808})", "purse.json:1: number: the number is out of range"},
             Case{R"({"number":0.5})", "purse.json:1: number: this must be a whole number"},
             Case{R"({"open":[true,true,true,true]})", "purse.json:1: open[3]: the list has more than 3 entries"},
             Case{R"({"owner":"x)", "purse.json:1: owner: a text has no end"},
             Case{R"({"owner":"x"} 1)", "purse.json:1: something follows the end of the document"},
             Case{R"({"lucky":{"worth":3,}})", "purse.json:1: lucky: no comma may stand before }"},
             Case{"", "purse.json:1: the text ends where a value should stand"},
         }) {
        try {
            platform::fromJson<Purse>(text, {.source = "purse.json"});
            // Reached only if nothing was thrown; the loop then still goes on to the other cases.
            ADD_FAILURE() << text;
        } catch (const platform::DataError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(Json, NamesEveryFaultWhenAsked) {
    std::vector<std::string> faults;
    // With a list to write to, a value that doesn't fit is noted and reading goes on, so the coin
    // after the bad one and the number at the end still arrive.
    auto purse = platform::fromJson<Purse>(R"({"owner":5,"coins":[{"metal":7},{"worth":2},{"worth":[1]}],"number":9})",
                                           {.faults = &faults});
    EXPECT_THAT(faults, testing::ElementsAre("line 1: owner: this must be a text in quotation marks",
                                             "line 1: coins[0].metal: Metal has no value 7",
                                             "line 1: coins[2].worth: this is no number"));
    EXPECT_EQ(purse.coins[1].worth, 2);
    EXPECT_EQ(purse.number, 9);
    // Broken syntax throws even when faults are being collected.
    EXPECT_THROW(platform::fromJson<Purse>(R"({"coins":[{"worth":}]})", {.faults = &faults}), platform::DataError);
}

}  // namespace
