/*
 * Tests how a tool reads its command line. A Usage describes the options and arguments, Options
 * sorts the words by it, and runMain wraps the tool's own function, turning help, bad input and
 * exceptions into a message and an exit status. The last test covers the number parsing.
 */
#include <gmock/gmock.h>

#include "platform/data/Number.h"
#include "platform/data/Options.h"

using namespace platform;
using testing::ElementsAre;

namespace {

// An option with an empty second entry takes no value, and an argument in brackets may be left
// out; the complaints below follow from this.
const Usage soak{.name = "soak",
                 .arguments = "FOLDER [PLAYS]",
                 .purpose = "Plays.",
                 .options = {{"--seed", "N", "a number"}, {"--quiet", "", "says nothing"}}};

TEST(Options, OptionsAndArgumentsMayStandInAnyOrder) {
    const Options options(soak, {"--seed", "1", "here", "--quiet", "12", "--seed", "7"});
    EXPECT_THAT(options.arguments(), ElementsAre("here", "12"));
    EXPECT_TRUE(options.has("--quiet"));
    // Of a repeated option number() takes the last, while texts() returns them all in order.
    EXPECT_EQ(options.number("--seed"), 7);
    EXPECT_THAT(options.texts("--seed"), ElementsAre("1", "7"));
    EXPECT_EQ(options.numberAt(1), 12);
    EXPECT_EQ(options.numberAt(2), std::nullopt);
}

TEST(Options, AProgramRunsOnlyOnACommandLineThatMakesSense) {
    // Status 2 is for a command line that makes no sense, 1 for an exception out of the tool, 0
    // for help; otherwise the tool's result is passed on.
    const struct {
        std::vector<std::string> words;
        int status;
        std::string said;
    } cases[] = {
        {{"here", "5"}, 5, ""},
        {{"--help"}, 0, "usage: soak [OPTIONS] FOLDER [PLAYS]\nPlays.\n  --seed N  a number\n  --quiet   says"},
        {{}, 2, "soak: FOLDER is missing"},
        {{"here", "5", "6"}, 2, "6 is too much"},
        {{"here", "many"}, 2, "many is no number"},
        {{"here", "0"}, 2, "0 is less than 1"},
        {{"here", "3000000000"}, 2, "is more than"},
        {{"here", "-h"}, 2, "there is no option -h"},
        {{"here", "--seed"}, 2, "--seed needs a value"},
        {{"here", "--seed", ""}, 2, "--seed needs a value"},
        {{"here"}, 1, "soak: bad optional access"},
    };
    // Taken by copy, because the cases are const and argv needs char pointers that may be written
    // through.
    for (auto [words, status, said] : cases) {
        // The program's own name is left null, so "soak:" in the messages has to come from the
        // Usage.
        std::vector<char*> argv{nullptr};
        for (std::string& word : words) argv.push_back(word.data());
        testing::internal::CaptureStdout();
        testing::internal::CaptureStderr();
        // The second 1 is the least value allowed. With "here" alone there is no number, so
        // value() throws and the status is 1.
        const int result = runMain(soak, int(argv.size()), argv.data(),
                                   [](const Options& options) { return options.numberAt(1, 1).value(); });
        EXPECT_THAT(testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr(),
                    testing::HasSubstr(said));
        EXPECT_EQ(result, status) << said;
    }
}

TEST(Number, ARealIsPlainDecimalAndFinite) {
    EXPECT_EQ(parseNumber<double>("-1.5e3"), -1500);
    EXPECT_EQ(parseNumber<float>(".1"), 0.1f);
    // 1e99 is well formed but too large for a float.
    for (const char* text : {"", "-", ".", " 1", "+1", "1,5", "0x10", "nan", "inf", "1e", "1e99"})
        EXPECT_EQ(parseNumber<float>(text), std::nullopt) << text;

    std::string_view length = "2em";
    // The number is cut off the front of the view. The e belongs to the unit, since no digits
    // follow it.
    EXPECT_EQ(takeReal<float>(length), 2);
    EXPECT_EQ(length, "em");
}

}  // namespace
