#pragma once

#include <string>
#include <vector>

#include "platform/scene/Scenes.h"

namespace platform {

// What is wrong with a program's documents and pictures: a line for each fault that names the file and the
// place in it. Besides what is refused on reading, these are faults: a text key that has no text, a `Handle` field
// that is not set, a canvas without an element and an image without a size. A document that others go on from may
// leave the last three to them.
std::vector<std::string> findFaults(Scenes& scenes);

}  // namespace platform
