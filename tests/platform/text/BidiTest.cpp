#include <gtest/gtest.h>

#include "platform/data/Utf8.h"
#include "platform/text/Bidi.h"

namespace {

// What stands on the screen from left to right: every run's letters, turned where it reads from the right.
std::string seen(std::string_view text, const platform::Bidi& bidi, std::uint32_t begin, std::uint32_t end) {
    std::vector<platform::TextRun> runs;
    bidi.line(begin, end, runs);
    std::string out;
    for (const platform::TextRun& run : runs) {
        if (!run.rightToLeft) out += text.substr(run.begin, run.end - run.begin);
        for (std::size_t at = run.end; run.rightToLeft && at > run.begin;) {
            std::size_t letter = platform::characterBefore(text, at);
            out += text.substr(letter, at - letter);
            at = letter;
        }
    }
    return out;
}

TEST(Bidi, PutsEveryScriptInItsOrder) {
    struct Case {
        const char* text;
        const char* seen;
        bool rightToLeft;
    };
    for (auto [text, expected, rightToLeft] : {
             Case{"Level 12 - Уровень…", "Level 12 - Уровень…", false},
             Case{"שלום", "םולש", true},
             Case{"Say שלום now", "Say םולש now", false},
             Case{"שלב 12 מתוך 300", "300 ךותמ 12 בלש", true},            // numbers keep their own order
             Case{"קנה Gold Pack עכשיו!", "!וישכע Gold Pack הנק", true},  // and so do the words of another script
             Case{"x (אב) y", "x (בא) y", false},
             Case{"", "", false},
         }) {
        platform::Bidi bidi(text);
        EXPECT_EQ(bidi.rightToLeft(), rightToLeft) << text;
        EXPECT_EQ(seen(text, bidi, 0, std::uint32_t(strlen(text))), expected) << text;
    }
}

TEST(Bidi, OrdersEachLineByItself) {
    std::string_view text = "אב גד הו";
    platform::Bidi bidi(text);
    EXPECT_EQ(seen(text, bidi, 0, 10), " דג בא");  // the blank at its end stands at the left
    EXPECT_EQ(seen(text, bidi, 10, 14), "וה");

    std::string_view mixed = "ab אב cd";
    EXPECT_EQ(seen(mixed, platform::Bidi(mixed), 0, 8), "ab בא ");
}

}  // namespace
