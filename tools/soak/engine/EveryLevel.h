#pragma once

#include <functional>
#include <string>

#include "engine/core/CoreConfigurator.h"

namespace tools {

// Plays every packaged level, several at a time, and prints what `play` says about each. Whatever it throws is a fault
// and printed too. True when there was none.
bool playEveryLevel(const platform::Resources& resources, const std::function<std::string(int level)>& play);

}  // namespace tools
