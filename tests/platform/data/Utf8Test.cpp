/*
 * Checks that nextCharacter turns broken UTF-8 into U+FFFD without running past the end, and that
 * appendCharacter undoes it.
 */
#include <gtest/gtest.h>

#include "platform/data/Utf8.h"

namespace platform {
namespace {

TEST(Utf8, ReadsAnythingWithoutLeavingTheText) {
    // Sequences cut short, impossible bytes, a surrogate, overlong forms and a stray continuation
    // byte.
    for (const char* text : {"\xC3", "\xF0\x9F\x98", "\xFF\xFE", "\xED\xA0\x80", "\xC0\x80", "\xE0\x80\x80", "a\x80"}) {
        std::string_view broken = text;
        char32_t last = 0;
        std::size_t at = 0;
        while (at < broken.size()) last = nextCharacter(broken, at);
        EXPECT_EQ(at, broken.size());
        EXPECT_EQ(last, U'\xFFFD') << text;
    }
    // One character each of one, two, three and four bytes.
    std::string back, all = "aя✓😀";
    for (std::size_t at = 0; at < all.size();) appendCharacter(back, nextCharacter(all, at));
    EXPECT_EQ(back, all);
}

}  // namespace
}  // namespace platform
