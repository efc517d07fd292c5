#pragma once

#include <string>
#include <string_view>

namespace server {

// 128 bits from the system's random source, in hexadecimal.
std::string newKey();

// SHA-256 in hexadecimal. A key is random and long, so it needs no salt.
std::string hashOf(std::string_view bytes);

}  // namespace server
