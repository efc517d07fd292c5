#include "platform/render/Pixels.h"

#include <SDL2/SDL_image.h>
#include <algorithm>
#include <future>
#include <string>

#include "platform/data/Resources.h"
#include "platform/render/Crop.h"
#include "platform/render/PixelMemory.h"

namespace platform {

namespace {

// SDL shares a pixel format among threads under a spin lock that the thread sanitizer can't see. Held here for good,
// each is made once, before any of them reads it.
void holdFormats() {
    [[maybe_unused]] static const SDL_PixelFormat* const formats[] = {SDL_AllocFormat(SDL_PIXELFORMAT_RGBA32),
                                                                      SDL_AllocFormat(SDL_PIXELFORMAT_RGB24)};
}

std::optional<Pixels> take(SDL_Surface* loaded) {
    if (!loaded) return std::nullopt;
    Pixels pixels = pixelsOnHugePages(loaded->w, loaded->h);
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

// What a file's header claims, read before any memory is spent on it.
struct Header {
    std::uint32_t width, height;
    SDL_Surface* (*load)(SDL_RWops*);
};

std::uint32_t bigEndian(std::string_view bytes) {
    std::uint32_t number = 0;
    for (unsigned char byte : bytes) number = number << 8 | byte;
    return number;
}

// Whether each chunk is there, up to the last, and few are packed. The library doesn't notice where a file ends, and
// would read a chunk that is cut off again and again. It also unpacks each text and profile, to up to 8 MB.
bool hasSaneChunks(std::string_view png) {
    constexpr int mostPacked = 10;
    int packed = 0;
    for (png.remove_prefix(8); png.size() >= 12 && packed <= mostPacked;) {
        const std::string_view type = png.substr(4, 4);
        if (type == "IEND") return true;
        packed += type == "zTXt" || type == "iTXt" || type == "iCCP";
        const std::uint64_t length = 12 + std::uint64_t(bigEndian(png.substr(0, 4)));
        png.remove_prefix(std::min<std::uint64_t>(length, png.size()));
    }
    return false;
}

std::optional<Header> pngHeader(std::string_view bytes) {
    if (!bytes.starts_with("\x89PNG\r\n\x1a\n") || !hasSaneChunks(bytes) || bytes.substr(12, 4) != "IHDR")
        return std::nullopt;
    return Header{bigEndian(bytes.substr(16, 4)), bigEndian(bytes.substr(20, 4)), IMG_LoadPNG_RW};
}

// A progressive picture comes in some ten scans. Each goes over all pixels, also one without data: a small file of very
// many would take minutes. Reads on from the frame as the decoder does, as notes and what phones append to a picture
// may hold a scan's two bytes too.
bool hasEndlessScans(std::string_view frame) {
    constexpr int most = 100;
    int scans = 0;
    for (std::size_t at = 0; at < frame.size() - 4 && scans <= most; at = frame.find('\xFF', at)) {
        const auto marker = static_cast<unsigned char>(frame[at + 1]);
        if (marker == 0xD9) break;  // the picture's end
        scans += marker == 0xDA;
        const bool isPadding = marker == 0xFF, isAlone = marker < 0xC0 || (marker >= 0xD0 && marker < 0xD8);
        at += isPadding ? 1 : isAlone ? 2 : 2 + bigEndian(frame.substr(at + 2, 2));
    }
    return scans > most;
}

// Walks the segments up to the first start of frame. A decoder would also pass over rubbish between them, and might
// find another frame than this: such a file is refused. So is arithmetic coding, which browsers don't show either: a
// few bytes of it keep a decoder busy for as long as megabytes.
std::optional<Header> jpegHeader(std::string_view bytes) {
    if (!bytes.starts_with("\xFF\xD8")) return std::nullopt;
    for (std::size_t at = 2; at + 9 <= bytes.size() && bytes[at] == '\xFF';) {
        const auto marker = static_cast<unsigned char>(bytes[at + 1]);
        const bool isFrame = marker >= 0xC0 && marker <= 0xC2, isTable = marker == 0xC4, isPadding = marker == 0xFF;
        if (isFrame && !hasEndlessScans(bytes.substr(at)))
            return Header{bigEndian(bytes.substr(at + 7, 2)), bigEndian(bytes.substr(at + 5, 2)), IMG_LoadJPG_RW};
        if (marker <= 0xDA && !isTable) break;  // a frame that is refused, or what stands before none
        at += isPadding ? 1 : 2 + bigEndian(bytes.substr(at + 2, 2));
    }
    return std::nullopt;
}

SDL_Surface* loadSvg(std::string_view svg, int width, int height) {
    holdFormats();
    SDL_RWops* bytes = SDL_RWFromConstMem(svg.data(), int(svg.size()));
    SDL_Surface* drawn = IMG_LoadSizedSVG_RW(bytes, width, height);
    SDL_RWclose(bytes);
    return drawn;
}

Pixels rasterise(std::string_view svg, int width, int height) {
    std::optional<Pixels> pixels = take(loadSvg(svg, width, height));
    return pixels ? std::move(*pixels) : Pixels(1, 1);
}

// Rasterises some rows of an SVG into their place, by a view box that shows no more than these.
void drawBand(std::string_view svg, Pixels& pixels, int top, int height) {
    const Crop rows{.top = double(top) / pixels.height, .height = double(height) / pixels.height};
    SDL_Surface* band = loadSvg(cropSvg(svg, rows, pixels.width, height).value(), pixels.width, height);
    const bool isDrawn = band && band->w == pixels.width && band->h == height &&
                         SDL_ConvertPixels(band->w, height, band->format->format, band->pixels, band->pitch,
                                           SDL_PIXELFORMAT_ARGB8888, pixels.row(top), pixels.width * 4) == 0;
    if (!isDrawn) std::fill(pixels.row(top), pixels.row(top + height), 0);
    SDL_FreeSurface(band);
}

}  // namespace

std::optional<Pixels> decodePicture(std::string_view bytes) {
    std::optional<Header> header = pngHeader(bytes);
    if (!header) header = jpegHeader(bytes);
    if (!header || std::max(header->width, header->height) > longestPictureSide) return std::nullopt;
    holdFormats();
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    std::optional<Pixels> pixels = take(header->load(file));
    SDL_RWclose(file);
    return pixels;
}

// A picture that fills the screen takes one core most of a second, so it is drawn in bands side by side. Their number
// goes by its size alone: every machine gets the same pixels.
Pixels drawSvg(std::string_view text, int width, int height) {
    constexpr int bands = 6, smallestArea = 1 << 20;
    if (width * height < smallestArea || !canCrop(text)) return rasterise(text, width, height);

    Pixels pixels = pixelsOnHugePages(width, height);
    std::vector<std::future<void>> drawn;
    for (int band = 0; band < bands; ++band) {
        const int top = height * band / bands, rows = height * (band + 1) / bands - top;
        drawn.push_back(std::async(std::launch::async, [&, top, rows] { drawBand(text, pixels, top, rows); }));
    }
    for (std::future<void>& band : drawn) band.get();
    return pixels;
}

bool writePng(const std::filesystem::path& file, const Pixels& pixels) {
    auto* words = const_cast<std::uint32_t*>(pixels.words.data());
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(words, pixels.width, pixels.height, 32, pixels.width * 4,
                                                              SDL_PIXELFORMAT_ARGB8888);
    // Into memory first: the library doesn't notice when the disk is full.
    std::string bytes;
    SDL_RWops* memory = SDL_AllocRW();
    memory->hidden.unknown.data1 = &bytes;
    memory->write = [](SDL_RWops* to, const void* data, std::size_t size, std::size_t count) {
        static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    const bool isEncoded = surface && IMG_SavePNG_RW(surface, memory, 0) == 0;
    SDL_FreeRW(memory);
    SDL_FreeSurface(surface);
    return isEncoded && writeFile(file, bytes);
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
