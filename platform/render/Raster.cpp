#include <algorithm>
#include <array>
#include <cmath>

#include "platform/render/DrawList.h"
#include "platform/render/Sheets.h"

// Triangles in memory, as smooth as on a graphics card: how a program without a window is seen.
namespace platform {
namespace {

constexpr std::uint32_t evenParts = 0xFF00FF;  // two channels at a time in one register (SWAR)
constexpr std::uint32_t opaque = 0xFF000000;

// From a at 0 to b at 256.
std::uint32_t mixed(std::uint32_t a, std::uint32_t b, std::uint32_t part) {
    std::uint32_t even = ((a & evenParts) * (256 - part) + (b & evenParts) * part) >> 8 & evenParts;
    std::uint32_t odd = ((a >> 8 & evenParts) * (256 - part) + (b >> 8 & evenParts) * part) & ~evenParts;
    return even | odd;
}

std::uint32_t tinted(std::uint32_t pixel, const std::array<std::uint32_t, 4>& tint) {
    std::uint32_t result = 0;
    for (int i = 0; i < 4; ++i) result |= (((pixel >> (8 * i) & 255) * tint[std::size_t(i)] + 128) >> 8) << (8 * i);
    return result;
}

std::uint32_t added(std::uint32_t below, std::uint32_t light, std::uint32_t strength) {
    std::uint32_t result = opaque;
    for (int shift = 0; shift < 24; shift += 8)
        result |= std::min((below >> shift & 255) + ((light >> shift & 255) * strength >> 8), 255u) << shift;
    return result;
}

// Bilinear sampling. Places are 16.16 fixed point.
std::uint32_t sampled(const Pixels& sheet, std::int32_t x, std::int32_t y) {
    auto clamped = [](std::int32_t at, int size) { return std::clamp(at >> 16, 0, size - 1); };
    int left = clamped(x, sheet.width), right = clamped(x + 65536, sheet.width);
    const std::uint32_t* upper = sheet.row(clamped(y, sheet.height));
    const std::uint32_t* lower = sheet.row(clamped(y + 65536, sheet.height));
    auto partX = std::uint32_t(x >> 8 & 255), partY = std::uint32_t(y >> 8 & 255);
    return mixed(mixed(upper[left], upper[right], partX), mixed(lower[left], lower[right], partX), partY);
}

// A value that changes evenly over a triangle.
struct Slope {
    float value, across, down;  // at the first pixel, and from one to the next
};

class Triangle {
public:
    Triangle(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c) : _corners{&a, &b, &c} {
        if (area() < 0) std::swap(_corners[1], _corners[2]);
        _area = area();
    }

    void draw(Pixels& target, const SDL_Rect& window, const Pixels* sheet, Blend blend) const {
        if (_area == 0) return;
        auto [left, right] = bounds(&SDL_FPoint::x);
        auto [top, bottom] = bounds(&SDL_FPoint::y);
        int firstX = std::max(window.x, int(std::floor(left))),
            lastX = std::min(window.x + window.w, int(std::ceil(right))) - 1;
        int firstY = std::max(window.y, int(std::floor(top))),
            lastY = std::min(window.y + window.h, int(std::ceil(bottom))) - 1;
        if (firstX > lastX || firstY > lastY) return;

        float width = sheet ? float(sheet->width) * 65536 : 0, height = sheet ? float(sheet->height) * 65536 : 0;
        Slope u = slope(firstX, firstY, [&](const SDL_Vertex& corner) { return corner.tex_coord.x * width - 32768; });
        Slope v = slope(firstX, firstY, [&](const SDL_Vertex& corner) { return corner.tex_coord.y * height - 32768; });
        std::array<std::uint32_t, 4> tint = shade(*_corners[0]);
        bool isTinted = tint != std::array<std::uint32_t, 4>{256, 256, 256, 256};
        bool isShaded = tint != shade(*_corners[1]) || tint != shade(*_corners[2]);
        std::array<Slope, 4> shades;
        for (std::size_t i = 0; isShaded && i < 4; ++i)
            shades[i] = slope(firstX, firstY, [&](const SDL_Vertex& corner) { return float(shade(corner)[i]); });

        for (int y = firstY; y <= lastY; ++y) {
            int from = firstX, to = lastX;
            for (int i = 0; i < 3; ++i) narrow(i, y, from, to);
            auto down = float(y - firstY);
            auto at = [&](const Slope& slope, int x) {
                return slope.value + slope.down * down + slope.across * float(x - firstX);
            };
            auto x16 = std::int32_t(at(u, from)), y16 = std::int32_t(at(v, from));
            auto stepX = std::int32_t(u.across), stepY = std::int32_t(v.across);
            std::uint32_t* pixel = target.row(y) + from;
            for (int x = from; x <= to; ++x, ++pixel, x16 += stepX, y16 += stepY) {
                std::uint32_t colour = sheet ? sampled(*sheet, x16, y16) : 0xFFFFFFFF;
                if (isShaded)
                    for (std::size_t i = 0; i < 4; ++i)
                        tint[i] = std::uint32_t(std::clamp(at(shades[i], x), 0.f, 256.f));
                if (isTinted || isShaded) colour = tinted(colour, tint);
                std::uint32_t strength = (colour >> 24) + (colour >> 31);
                if (strength == 0) continue;
                *pixel = blend == Blend::Additive ? added(*pixel, colour, strength)
                         : strength == 256        ? colour
                                                  : mixed(*pixel, colour | opaque, strength);
            }
        }
    }

private:
    // In the order of a pixel's bytes, with 256 for the whole.
    static std::array<std::uint32_t, 4> shade(const SDL_Vertex& corner) {
        auto whole = [](std::uint8_t part) { return std::uint32_t(part + (part >> 7)); };
        return {whole(corner.color.b), whole(corner.color.g), whole(corner.color.r), whole(corner.color.a)};
    }

    std::pair<float, float> bounds(float SDL_FPoint::* part) const {
        return std::minmax({_corners[0]->position.*part, _corners[1]->position.*part, _corners[2]->position.*part});
    }

    double area() const { return height(0, _corners[2]->position.x, _corners[2]->position.y); }

    // How far a point lies within the side from one corner to the next. Exact, since places are whole sixteenths.
    double height(int side, double x, double y) const {
        const SDL_FPoint &from = _corners[std::size_t(side)]->position,
                         &to = _corners[std::size_t(side + 1) % 3]->position;
        return (double(to.x) - from.x) * (y - from.y) - (double(to.y) - from.y) * (x - from.x);
    }

    // Leaves the pixels of a row whose middle lies within a side. Where two triangles meet, a pixel belongs to one.
    void narrow(int side, int y, int& from, int& to) const {
        const SDL_FPoint &begin = _corners[std::size_t(side)]->position,
                         &end = _corners[std::size_t(side + 1) % 3]->position;
        double start = height(side, 0.5, y + 0.5), step = double(begin.y) - end.y;
        bool isOurs = step > 0 || (step == 0 && end.x > begin.x);  // a left or an upper side
        if (step == 0) {
            if (start < 0 || (start == 0 && !isOurs)) to = from - 1;
        } else if (step > 0) {
            from = int(std::clamp(std::ceil(-start / step), double(from), double(to) + 1));
        } else {
            to = int(std::clamp(std::ceil(start / -step) - 1, double(from) - 1, double(to)));
        }
    }

    template <class Value>
    Slope slope(int x, int y, const Value& value) const {
        double a = value(*_corners[0]), b = value(*_corners[1]) - a, c = value(*_corners[2]) - a;
        const SDL_FPoint &first = _corners[0]->position, &second = _corners[1]->position,
                         &third = _corners[2]->position;
        double across = (b * (double(third.y) - first.y) - c * (double(second.y) - first.y)) / _area;
        double down = (c * (double(second.x) - first.x) - b * (double(third.x) - first.x)) / _area;
        return {float(a + across * (x + 0.5 - first.x) + down * (y + 0.5 - first.y)), float(across), float(down)};
    }

    std::array<const SDL_Vertex*, 3> _corners;
    double _area;
};

}  // namespace

void DrawList::draw(Pixels& target, const Sheets& sheets) const {
    SDL_Rect all{0, 0, target.width, target.height};
    for (std::size_t i = 0; i < _batches.size(); ++i) {
        const Batch& batch = _batches[i];
        SDL_Rect window = all;
        if (batch.window && !SDL_IntersectRect(&all, &*batch.window, &window)) continue;
        const Pixels* sheet = batch.texture ? &sheets.pixels(batch.texture) : nullptr;
        const SDL_Vertex* vertices = _vertices.data() + batch.firstVertex;
        for (std::size_t k = batch.firstIndex, last = endOf(i).firstIndex; k < last; k += 3)
            Triangle(vertices[_indices[k]], vertices[_indices[k + 1]], vertices[_indices[k + 2]])
                .draw(target, window, sheet, batch.blend);
    }
}

}  // namespace platform
