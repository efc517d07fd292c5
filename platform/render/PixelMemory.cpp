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
    constexpr std::size_t hugePage = 2 << 20;
    const std::size_t count = std::size_t(width) * std::size_t(height), bytes = count * sizeof(std::uint32_t);
    if (bytes < hugePage) return Pixels(width, height);

    Pixels pixels;
    pixels.width = width;
    pixels.height = height;
    pixels.words.reserve(count);
#if defined(MADV_HUGEPAGE) && defined(MADV_POPULATE_WRITE)
    // Only advice: where it is refused, the pages come one by one. Those at the two ends come in one go at least.
    const auto page = std::size_t(sysconf(_SC_PAGESIZE));
    void* first = pixels.words.data();
    std::size_t room = bytes;
    if (std::align(page, page, first, room))
        for (int advice : {MADV_HUGEPAGE, MADV_POPULATE_WRITE}) madvise(first, room / page * page, advice);
#endif
    pixels.words.resize(count);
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
