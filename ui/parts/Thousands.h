#pragma once

#include <string>

namespace ui {

// With a comma between groups of three digits, in every language: "1,234,567".
std::string withThousands(std::string digits);
std::string withThousands(int number);

}  // namespace ui
