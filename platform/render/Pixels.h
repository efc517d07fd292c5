#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

// Pixels as they are drawn: one 32-bit word each, alpha first, colours not multiplied by it.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> words;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), words(std::size_t(width) * std::size_t(height)) {}
    std::uint32_t* row(int y) { return words.data() + std::size_t(y) * std::size_t(width); }
    const std::uint32_t* row(int y) const { return words.data() + std::size_t(y) * std::size_t(width); }
};

// The pixels of a PNG or JPEG file; absent when the bytes are none, or are damaged.
std::optional<Pixels> decodePicture(std::string_view bytes);

// An SVG drawn at a size; a clear pixel where it can't be read.
Pixels drawSvg(std::string_view text, int width, int height);

// False when the disk refuses.
bool writePng(const std::filesystem::path& file, const Pixels& pixels);

// Every new pixel is the mean of all that it covers.
Pixels shrink(const Pixels& from, int width, int height);

// Gives every value of a picture the mean of the square around it. Done twice it looks like soft light.
void blur(std::vector<float>& values, int width, int height, int radius);

}  // namespace platform
