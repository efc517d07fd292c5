#pragma once

#include <string>
#include <string_view>

#include "server/rules/Request.h"

namespace server {

// Finds the operation that a path names (or "cmd_id", for the empty path), checks who asks, runs it and returns its
// reply as JSON. Throws a Refusal.
std::string perform(std::string_view path, Request request);

}  // namespace server
