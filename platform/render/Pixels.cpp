#include "platform/render/Pixels.h"

#include <SDL2/SDL_image.h>
#include <algorithm>

namespace platform {

namespace {

std::optional<Pixels> take(SDL_Surface* loaded) {
    if (!loaded) return std::nullopt;
    Pixels pixels(loaded->w, loaded->h);
    bool isRead = SDL_ConvertPixels(loaded->w, loaded->h, loaded->format->format, loaded->pixels, loaded->pitch,
                                    SDL_PIXELFORMAT_ARGB8888, pixels.words.data(), loaded->w * 4) == 0;
    if (!isRead)  // colours from a palette
        if (SDL_Surface* plain = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ARGB8888, 0)) {
            for (int y = 0; y < plain->h; ++y)
                SDL_memcpy(pixels.row(y), static_cast<char*>(plain->pixels) + y * plain->pitch,
                           std::size_t(plain->w) * 4);
            SDL_FreeSurface(plain);
            isRead = true;
        }
    SDL_FreeSurface(loaded);
    return isRead && pixels.width > 0 && pixels.height > 0 ? std::optional(std::move(pixels)) : std::nullopt;
}

}  // namespace

std::optional<Pixels> decodePicture(std::string_view bytes) {
    if (bytes.empty()) return std::nullopt;
    return take(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
}

Pixels drawSvg(std::string_view text, int width, int height) {
    SDL_RWops* bytes = SDL_RWFromConstMem(text.data(), int(text.size()));
    std::optional<Pixels> pixels = take(IMG_LoadSizedSVG_RW(bytes, width, height));
    SDL_RWclose(bytes);
    return pixels ? std::move(*pixels) : Pixels(1, 1);
}

bool writePng(const std::filesystem::path& file, const Pixels& pixels) {
    auto* words = const_cast<std::uint32_t*>(pixels.words.data());
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(words, pixels.width, pixels.height, 32, pixels.width * 4,
                                                              SDL_PIXELFORMAT_ARGB8888);
    bool isWritten = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return isWritten;
}

Pixels shrink(const Pixels& from, int width, int height) {
    if (width >= from.width && height >= from.height) return from;
    Pixels to(width, height);
    for (int y = 0; y < height; ++y) {
        int top = y * from.height / height, bottom = std::max(top + 1, (y + 1) * from.height / height);
        for (int x = 0; x < width; ++x) {
            int left = x * from.width / width, right = std::max(left + 1, (x + 1) * from.width / width);
            std::uint64_t a = 0, r = 0, g = 0, b = 0;
            for (int sy = top; sy < bottom; ++sy)
                for (int sx = left; sx < right; ++sx) {
                    std::uint32_t pixel = from.row(sy)[sx], weight = pixel >> 24;
                    a += weight;
                    r += (pixel >> 16 & 255) * weight;
                    g += (pixel >> 8 & 255) * weight;
                    b += (pixel & 255) * weight;
                }
            auto count = std::uint64_t((right - left) * (bottom - top));
            if (a > 0) to.row(y)[x] = std::uint32_t((a / count) << 24 | (r / a) << 16 | (g / a) << 8 | b / a);
        }
    }
    return to;
}

void blur(std::vector<float>& values, int width, int height, int radius) {
    std::vector<float> line(std::size_t(std::max(width, height)));
    auto along = [&](float* first, int count, int step) {
        for (int i = 0; i < count; ++i) line[std::size_t(i)] = first[i * step];
        float sum = 0;
        for (int i = -radius; i < count; ++i) {
            if (i + radius < count) sum += line[std::size_t(i + radius)];
            if (i > radius) sum -= line[std::size_t(i - radius - 1)];
            if (i >= 0) first[i * step] = sum / float(2 * radius + 1);
        }
    };
    for (int y = 0; y < height; ++y) along(values.data() + y * width, width, 1);
    for (int x = 0; x < width; ++x) along(values.data() + x, height, width);
}

}  // namespace platform
