#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/model/PVector2.h"
#include "platform/data/Json.h"

// How the level tool answers its designer, and how it reads what he types. Every action returns the line that says what
// came of it, or throws a `Refusal` with the reason and has changed nothing.
namespace tools {

using Outcome = std::string;
using Refusal = platform::DataError;  // a document that can't be taken is one as well

std::string cellText(engine::PVector2 cell);                      // "[2, 1]"
std::string countText(std::size_t count, std::string_view noun);  // "1 floor", "3 floors"
Outcome both(Outcome first, const Outcome& second);               // either may be empty

inline constexpr int mostPoints = 1'000'000'000;
inline constexpr int mostCount = 1'000'000;

// A whole number within its limits, with or without blanks around it.
int parseCount(std::string_view text, int least, int most);
// The same from 0 on, where an empty field counts as 0.
int parseInt(std::string_view text, int most = INT32_MAX);
float parseFloat(std::string_view text);

// The whole path. Both slashes separate, and "~" is the home folder. An empty one is refused.
std::filesystem::path validPath(std::string_view typed);
std::string loadFile(const std::filesystem::path& file);
void saveFile(const std::filesystem::path& file, std::string_view text);

}  // namespace tools
