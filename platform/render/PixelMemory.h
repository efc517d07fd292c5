#pragma once

#include "platform/render/Pixels.h"

// Fresh memory costs a page fault for every 4 KB, and for a backdrop these take many times longer than filling it.
namespace platform {

// Room for pixels that the caller is about to write, and so not cleared. A large one lies on transparent huge pages
// where the system has them.
Pixels pixelsOnHugePages(int width, int height);

// Has the allocator keep what one scene's pictures leave for those of the next, in one heap for all drawing threads.
// It holds for the whole process.
void reuseFreedMemory();

}  // namespace platform
