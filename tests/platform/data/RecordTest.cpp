/*
 * Tests the guards around record descriptions and the erasing in FixedList. detail::forgetsMember
 * has to notice a member or base that a description leaves out, LeftOut excuses one on purpose,
 * and a Secret mark has to reach derived records.
 */
#include <gmock/gmock.h>

#include "platform/data/Decimal.h"
#include "platform/data/Json.h"

using namespace platform;

namespace {

struct Request {
    std::string key;
};
BOOST_DESCRIBE_STRUCT(Request, (), (key))
const Type& typeOf(const Request*) { return record<Request>("Request", {{"key", Secret}}); }

// Its description omits isSent, which typeOf excuses with LeftOut; without that the check reports
// it.
struct Purchase : Request {
    int coins = 0;
    bool isSent = false;
};
BOOST_DESCRIBE_STRUCT(Purchase, (Request), (coins))
const Type& typeOf(const Purchase*) { return record<Purchase, LeftOut<&Purchase::isSent>>("Purchase"); }

// An empty base that Row's description doesn't list. It must not count as forgotten, or Row would
// be reported even with its member excused.
struct Tag {};

// With or without one member, of any kind, that the description doesn't know.
template <class Forgotten>
struct Row : Tag {
    std::optional<int> first;
    Forgotten forgotten;
    std::vector<std::string> last;
    BOOST_DESCRIBE_CLASS(Row, (), (first, last), (), ())
};

// Asks both ways for each type: reported as it is, silent once the member is excused. A check that
// always said yes would fail the second half.
template <class... Forgotten>
constexpr bool areAllNoticed = ((detail::forgetsMember<Row<Forgotten>> &&
                                 !detail::forgetsMember<Row<Forgotten>, LeftOut<&Row<Forgotten>::forgotten>>) &&
                                ...);

// Its description lists no base, so the inherited key is what gets forgotten.
struct WithoutBase : Request {
    int coins = 0;
};
BOOST_DESCRIBE_STRUCT(WithoutBase, (), (coins))

TEST(Record, AForgottenMemberIsNoticed) {
    EXPECT_TRUE((areAllNoticed<bool, std::string, Decimal, Request, std::array<int, 3>, FixedList<int, 3>,
                               OrderedMap<int, int>, std::optional<std::string>, std::optional<Request>,
                               std::optional<std::vector<int>>, std::unique_ptr<Request>>));
    EXPECT_TRUE(detail::forgetsMember<Purchase>);
    EXPECT_TRUE(detail::forgetsMember<WithoutBase>);
}

TEST(Record, ASecretStaysOneInADerivedRecord) {
    // The mark stands in the description of Request alone and is not repeated for Purchase.
    EXPECT_THAT(toJson(Purchase{{"sesame"}, 5}, Shown::Openly), testing::Not(testing::HasSubstr("sesame")));
}

TEST(Record, AMisspeltMarkIsNamed) {
    // The inherited key is excused, so the misspelt coin is the one thing wrong.
    auto describe = [] { record<WithoutBase, LeftOut<&WithoutBase::key>>("Order", {{"coin", Secret}}); };
    EXPECT_THAT(describe, testing::ThrowsMessage<std::logic_error>(testing::HasSubstr("Order has no field coin")));
}

TEST(FixedList, ErasingKeepsTheOrder) {
    FixedList<int, 5> list{1, 2, 3, 4, 5};
    // erase() returns the place of the element that moved up, here 3.
    EXPECT_EQ(*list.erase(&list[1]), 3);
    list.pop_back();
    EXPECT_THAT(list, testing::ElementsAre(1, 3, 4));
    list.erase(list.begin() + 1, list.end());
    EXPECT_THAT(list, testing::ElementsAre(1));
}

#ifdef _GLIBCXX_ASSERTIONS
// Index 2 is within the capacity of 5 but past the size of 2. Only the library's assertions make
// that abort, hence the condition around this test.
TEST(FixedListDeathTest, ReadingPastTheSizeAborts) {
    FixedList<int, 5> list{1, 2};
    EXPECT_DEATH(list[2], "Assertion");
}
#endif

}  // namespace
