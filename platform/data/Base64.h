#pragma once

#include <optional>
#include <string>
#include <string_view>

// Standard Base64 with its closing "=".
namespace platform {

std::string base64Encode(std::string_view bytes);
// Absent for a text that is no Base64: a foreign character, a "=" too many or too few.
std::optional<std::string> base64Decode(std::string_view text);

}  // namespace platform
