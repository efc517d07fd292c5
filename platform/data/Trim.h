#pragma once

#include <string_view>

namespace platform {

// Without the blanks and line breaks around it.
std::string_view trimmed(std::string_view text);

}  // namespace platform
