#pragma once

#include <string>
#include <string_view>

namespace framework::TextUtils {

// Standard Base64 with its closing "=".
std::string base64Encode(std::string_view text);

}  // namespace framework::TextUtils
