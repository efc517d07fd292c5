#pragma once

#include <string_view>

namespace framework::LanguageUtils {

// The country whose flag stands for a language. `language` is its place in the alphabetical list of the
// device's languages, from Afrikaans to Vietnamese; whatever else it is counts as "US".
std::string_view toCountryCode(int language);

}  // namespace framework::LanguageUtils
