#include "platform/render/PixelMemory.h"

#include <cstdint>
#include <memory>
#include <sys/mman.h>
#include <unistd.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace platform {

Pixels pixelsOnHugePages(int width, int height) {
    Pixels pixels;
    pixels.width = width;
    pixels.height = height;
    pixels.words.resize(std::size_t(width) * std::size_t(height));
#if defined(MADV_HUGEPAGE) && defined(MADV_POPULATE_WRITE)
    // Only advice: where it is refused, the pages come one by one. Those at the two ends come in one go at least.
    constexpr std::size_t hugePage = 2 << 20;
    const auto page = std::size_t(sysconf(_SC_PAGESIZE));
    void* first = pixels.words.data();
    std::size_t room = pixels.words.size() * sizeof(std::uint32_t);
    if (room >= hugePage && std::align(page, page, first, room))
        for (int advice : {MADV_HUGEPAGE, MADV_POPULATE_WRITE}) madvise(first, room / page * page, advice);
#endif
    return pixels;
}

void reuseFreedMemory() {
#ifdef __GLIBC__
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
#endif
}

}  // namespace platform
