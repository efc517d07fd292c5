#pragma once

#include <string>
#include <vector>

#include "platform/scene/Scenes.h"

namespace platform {

// What is wrong with a program's documents and pictures: a line for each fault that names the file and the
// place in it.
std::vector<std::string> findFaults(Scenes& scenes);

}  // namespace platform
