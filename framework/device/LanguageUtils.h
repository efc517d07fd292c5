#pragma once

#include <string_view>

#include "platform/device/Device.h"

// No caller yet.
namespace framework::LanguageUtils {

// The country that stands for a language, in two letters.
std::string_view toCountryCode(platform::SystemLanguage language);

}  // namespace framework::LanguageUtils
