#pragma once

#include <string>
#include <string_view>

namespace platform {

// Takes the character at a place of a UTF-8 text and steps behind it. What is no character reads as U+FFFD.
char32_t nextCharacter(std::string_view text, std::size_t& at);

void appendCharacter(std::string& out, char32_t character);

// The place before the character that ends at a place.
std::size_t characterBefore(std::string_view text, std::size_t at);

// The next place before or after a letter with all its accents and joined signs: what a reader takes for one.
std::size_t letterBefore(std::string_view text, std::size_t at);
std::size_t letterAfter(std::string_view text, std::size_t at);

}  // namespace platform
