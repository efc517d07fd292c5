#pragma once

#include <cstdint>
#include <string>

// Numbers as the screens show them.
namespace framework::CustomConverters {

// 1234567 as "1,234,567".
std::string scoreToString(std::int64_t score);

// Hours, where there are any, minutes and seconds, without leading zeros: 65.25 as "1:5:15". Empty for what
// is no time.
std::string minutesToTimeString(double minutes);

}  // namespace framework::CustomConverters
