#include "platform/render/Sheets.h"

#include <algorithm>
#include <climits>
#include <cstring>
#include <stdexcept>
#include <string>

#include "platform/render/PixelMemory.h"

namespace platform {

Sheets::Sheets(SDL_Renderer& renderer, bool hasWindow) : _renderer(renderer), _hasWindow(hasWindow) {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(&renderer, &info);
    _largest = (info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : 8192) - 2;
    _size = std::min(2048, _largest + 2);
}

Sheets::Texture Sheets::create(int width, int height) {
    SDL_Texture* texture = SDL_CreateTexture(&_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                             _hasWindow ? width : 1, _hasWindow ? height : 1);
    if (!texture) throw std::runtime_error(std::string("no room for a texture: ") + SDL_GetError());
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    _bytes += std::size_t(width) * std::size_t(height) * 4;
    return Texture(texture);
}

Patch Sheets::add(const Pixels& pixels) {
    // A frame of one pixel keeps the neighbours out when bilinear filtering reads beyond the edge.
    int width = pixels.width + 2, height = pixels.height + 2;
    if (width > _size / 2 || height > _size / 2) return addAlone(pixels);

    for (std::size_t i = 0;; ++i) {
        reserve(i + 1);
        Sheet& sheet = _sheets[i];
        if (SDL_Point at; place(sheet.skyline, sheet.size, width, height, at)) return upload(sheet, at, pixels);
    }
}

void Sheets::reserve(std::size_t count) {
    while (_sheets.size() < count) {
        // Two sheets hold a scene. What comes on top is little, and may come in mid-play: a quarter is made sooner.
        const int size = _sheets.size() < 2 ? _size : _size / 2;
        const Sheet& sheet = _sheets.emplace_back(Sheet{create(size, size), size, {{0, 0, size}}});
        if (_hasWindow) continue;
        Pixels& room = _pixels[sheet.texture.get()] = pixelsOnHugePages(size, size);
        std::ranges::fill(room.words, 0);  // what lies between the pictures must be the same in every run
    }
}

// Without neighbours it needs no frame, and the pixels are taken as they are.
Patch Sheets::addAlone(Pixels pixels) {
    const std::size_t bytes = pixels.words.size() * 4;
    SDL_Texture* texture = _single.emplace_back(create(pixels.width, pixels.height), bytes).texture.get();
    if (_hasWindow)
        SDL_UpdateTexture(texture, nullptr, pixels.words.data(), pixels.width * 4);
    else
        _pixels[texture] = std::move(pixels);
    return {texture, 0, 0, 1, 1};
}

bool Sheets::removeAlone(SDL_Texture* texture) {
    const auto found = std::ranges::find(_single, texture, [](const Single& one) { return one.texture.get(); });
    if (found == _single.end()) return false;
    _bytes -= found->bytes;
    _pixels.erase(texture);
    _single.erase(found);
    return true;
}

void Sheets::clear() {
    _sheets.clear();
    _single.clear();
    _pixels.clear();
    _bytes = 0;
    ++_age;
}

// Skyline packing, bottom-left: takes the lowest place, and among equals the one furthest left.
bool Sheets::place(std::vector<Step>& skyline, int size, int width, int height, SDL_Point& at) {
    std::size_t best = skyline.size();
    int lowest = INT_MAX;
    for (std::size_t i = 0; i < skyline.size() && skyline[i].x + width <= size; ++i) {
        int y = 0;
        for (std::size_t k = i; k < skyline.size() && skyline[k].x < skyline[i].x + width; ++k)
            y = std::max(y, skyline[k].y);
        if (y + height <= size && y < lowest) {
            lowest = y;
            best = i;
        }
    }
    if (best == skyline.size()) return false;

    at = {skyline[best].x, lowest};
    int end = at.x + width;
    std::size_t behind = best;
    while (behind < skyline.size() && skyline[behind].x + skyline[behind].width <= end) ++behind;
    if (behind < skyline.size() && skyline[behind].x < end) {
        skyline[behind].width -= end - skyline[behind].x;
        skyline[behind].x = end;
    }
    skyline.erase(skyline.begin() + long(best), skyline.begin() + long(behind));
    skyline.insert(skyline.begin() + long(best), {at.x, lowest + height, width});
    return true;
}

Patch Sheets::upload(const Sheet& sheet, SDL_Point at, const Pixels& pixels) {
    SDL_Texture* texture = sheet.texture.get();
    int width = pixels.width + 2, height = pixels.height + 2;
    _framed.resize(std::size_t(width) * std::size_t(height));
    for (int y = 0; y < height; ++y) {
        const std::uint32_t* from = pixels.row(std::clamp(y - 1, 0, pixels.height - 1));
        std::uint32_t* to = _framed.data() + std::size_t(y) * std::size_t(width);
        to[0] = from[0];
        std::memcpy(to + 1, from, std::size_t(pixels.width) * 4);
        to[width - 1] = from[pixels.width - 1];
    }
    SDL_Rect where{at.x, at.y, width, height};
    if (_hasWindow)
        SDL_UpdateTexture(texture, &where, _framed.data(), width * 4);
    else
        for (int y = 0; y < height; ++y)
            std::memcpy(_pixels[texture].row(at.y + y) + at.x, _framed.data() + y * width, std::size_t(width) * 4);
    const auto size = float(sheet.size);
    return {texture, float(at.x + 1) / size, float(at.y + 1) / size, float(at.x + width - 1) / size,
            float(at.y + height - 1) / size};
}

}  // namespace platform
