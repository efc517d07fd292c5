#pragma once

#include <string>

#include "platform/data/Rng.h"

namespace tools {

// Spoils a reply, and says how. It is cut off; or one or a few of its values, at any depth, are missing, null,
// of another type, huge, negative or unknown. What is no JSON is cut off or gets noise.
std::string spoil(std::string& reply, platform::Rng& random);

}  // namespace tools
