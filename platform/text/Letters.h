#pragma once

#include <cstddef>
#include <string_view>

namespace platform {

// The boundary before or after a grapheme cluster: a letter with all its accents and joined signs.
std::size_t letterBefore(std::string_view text, std::size_t at);
std::size_t letterAfter(std::string_view text, std::size_t at);

}  // namespace platform
