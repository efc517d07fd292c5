#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// Decodes the code point at a place of a UTF-8 text and steps behind it. What is no character reads as U+FFFD.
char32_t nextCharacter(std::string_view text, std::size_t& at);

void appendCharacter(std::string& out, char32_t character);

// The place before the character that ends at a place.
std::size_t characterBefore(std::string_view text, std::size_t at);

}  // namespace platform
