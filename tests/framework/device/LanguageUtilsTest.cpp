#include <gtest/gtest.h>

#include "framework/device/LanguageUtils.h"

using enum platform::SystemLanguage;

TEST(LanguageUtils, KnowACountryForEachLanguage) {
    for (auto [language, code] : {std::pair(Afrikaans, "ZA"),
                                  {Catalan, "ES"},
                                  {English, "US"},
                                  {Indonesian, "ID"},
                                  {Russian, "RU"},
                                  {Vietnamese, "VN"},
                                  {ChineseTraditional, "US"},
                                  {Unknown, "US"}})
        EXPECT_EQ(framework::LanguageUtils::toCountryCode(language), code);
}
