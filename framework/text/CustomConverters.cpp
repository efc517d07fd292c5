#include "framework/text/CustomConverters.h"

#include <cmath>

namespace framework::CustomConverters {

std::string scoreToString(std::int64_t score) {
    std::string text = std::to_string(score);
    int firstDigit = score < 0;
    for (int at = int(text.size()) - 3; at > firstDigit; at -= 3) text.insert(std::size_t(at), 1, ',');
    return text;
}

std::string minutesToTimeString(double minutes) {
    constexpr double longest = 1e12;
    if (!(minutes >= 0 && minutes < longest)) return {};
    // A third of a minute has no exact number: a hair below 20 seconds is 20 seconds.
    auto seconds = std::int64_t(std::floor(minutes * 60 + 0.01));
    std::string hours = seconds >= 3600 ? std::to_string(seconds / 3600) + ":" : "";
    return hours + std::to_string(seconds / 60 % 60) + ":" + std::to_string(seconds % 60);
}

}  // namespace framework::CustomConverters
