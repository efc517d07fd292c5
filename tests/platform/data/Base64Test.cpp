/*
 * Holds base64Encode and base64Decode to each other on padded text, and lists texts the decoder
 * has to turn down.
 */
#include <gtest/gtest.h>
#include <utility>

#include "platform/data/Base64.h"

TEST(Base64, GoesThereAndBack) {
    for (auto [bytes, text] : {std::pair("", ""),
                               {"f", "Zg=="},
                               {"fo", "Zm8="},
                               {"foo", "Zm9v"},
                               {"\xC3\xA9?", "w6k/"},
                               {"1:3,4:0", "MTozLDQ6MA=="}}) {
        EXPECT_EQ(platform::base64Encode(bytes), text);
        EXPECT_EQ(platform::base64Decode(text), bytes);
    }
}

TEST(Base64, RefusesWhatIsNone) {
    // Padding must be complete and may stand only at the end; a blank or a byte outside the
    // alphabet spoils the whole text.
    for (const char* text : {"Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zm 9", "Zm9\xFF"})
        EXPECT_FALSE(platform::base64Decode(text)) << text;
}
