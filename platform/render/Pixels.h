#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <new>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

// Default-initialises, so that `resize` doesn't clear a backdrop's megabytes just before they are filled.
template <class T>
struct DefaultInitAllocator : std::allocator<T> {
    template <class U>
    void construct(U* place) {
        ::new (static_cast<void*>(place)) U;
    }
};

// A bitmap in ARGB8888: one 32-bit word for each pixel, with straight (not premultiplied) alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t, DefaultInitAllocator<std::uint32_t>> words;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), words(std::size_t(width) * std::size_t(height), 0) {}
    std::uint32_t* row(int y) { return words.data() + std::size_t(y) * std::size_t(width); }
    const std::uint32_t* row(int y) const { return words.data() + std::size_t(y) * std::size_t(width); }
};

inline constexpr std::uint32_t longestPictureSide = 4096;  // pixels

// The pixels of a PNG or JPEG file. Absent for any other format and for a damaged file. Downloads come through here,
// so a picture that is too large (a decompression bomb) is refused by its header, before it is decoded.
std::optional<Pixels> decodePicture(std::string_view bytes);

// An SVG rasterised at a size; one transparent pixel where it can't be read.
Pixels drawSvg(std::string_view text, int width, int height);

// False when the disk refuses. The old file stays then.
bool writePng(const std::filesystem::path& file, const Pixels& pixels);

// Downsamples with a box filter: every new pixel is the mean of all that it covers.
Pixels shrink(const Pixels& from, int width, int height);

// A separable box blur. Done twice it comes close to a Gaussian one.
void blur(std::vector<float>& values, int width, int height, int radius);

}  // namespace platform
