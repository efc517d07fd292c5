#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/rules/Request.h"

namespace server {

// Finds the operation that a path names (or "cmd_id", for the empty path), checks who asks, runs it and returns its
// reply as JSON. Throws a Refusal.
std::string perform(std::string_view path, Request request);

// All operations, for the tests that have to reach each of them: a "cmd_id", or a path without its id.
std::vector<std::string_view> operationNames();

}  // namespace server
