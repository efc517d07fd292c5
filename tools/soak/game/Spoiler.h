#pragma once

#include <string>

#include "platform/data/Rng.h"

namespace tools {

// Spoils a reply in one way, and says in which. It is cut off; or one of its values, at any depth, is missing, null,
// of another type, huge, negative or unknown. What is no JSON is cut off or gets noise.
std::string spoil(std::string& reply, platform::Rng& random);

}  // namespace tools
