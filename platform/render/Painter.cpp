#include "platform/render/Painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/render/Mesh.h"

namespace platform {

namespace {

std::uint8_t byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

SDL_Vertex between(const SDL_Vertex& a, const SDL_Vertex& b, float t) {
    auto colour = [&](std::uint8_t from, std::uint8_t to) { return std::uint8_t(mix(from, to, t) + 0.5f); };
    return {{mix(a.position.x, b.position.x, t), mix(a.position.y, b.position.y, t)},
            {colour(a.color.r, b.color.r), colour(a.color.g, b.color.g), colour(a.color.b, b.color.b),
             colour(a.color.a, b.color.a)},
            {mix(a.tex_coord.x, b.tex_coord.x, t), mix(a.tex_coord.y, b.tex_coord.y, t)}};
}

// The part of a convex piece where `height` is not below zero. It must rise evenly across the piece.
template <class Piece, class Height>
Piece cut(const Piece& piece, const Height& height) {
    Piece left;
    for (int i = 0; i < piece.count; ++i) {
        const SDL_Vertex& from = piece.corners[std::size_t(i)];
        const SDL_Vertex& to = piece.corners[std::size_t((i + 1) % piece.count)];
        float a = height(from), b = height(to);
        if (a >= 0) left.corners[std::size_t(left.count++)] = from;
        if ((a > 0 && b < 0) || (a < 0 && b > 0))
            left.corners[std::size_t(left.count++)] = between(from, to, a / (a - b));
    }
    if (left.count < 3) left.count = 0;
    return left;
}

SDL_FRect around(std::span<const SDL_Vertex> corners) {
    float left = corners[0].position.x, right = left, top = corners[0].position.y, bottom = top;
    for (const SDL_Vertex& corner : corners) {
        left = std::min(left, corner.position.x);
        right = std::max(right, corner.position.x);
        top = std::min(top, corner.position.y);
        bottom = std::max(bottom, corner.position.y);
    }
    return {left, top, right - left, bottom - top};
}

}  // namespace

BOOST_DESCRIBE_ENUM(Fill, Rightwards, Upwards, Clockwise)
const Type& typeOf(const Fill*) { return enumeration<Fill>("Fill"); }

void Painter::begin() {
    _list.clear();
    _shapes.clear();
}

void Painter::take(const Brush& brush) {
    _brush = brush;
    if (!_brush.material) _brush.material = &_plain;
    _list.setWindow(brush.window);

    // While a thing pops up or shrinks away, its pictures stay as they are; those that are small for good are
    // drawn small.
    _place = brush.toPixels * brush.place;
    float now = std::sqrt(std::abs(_place.area()));
    _isFlat = !(now > 1e-6f);
    _density = brush.density <= 3 * now ? std::max(brush.density, now) : now;
}

SDL_Color Painter::shade(Colour colour) const {
    const Colour& all = _brush.material->colour;
    return {byte(colour.r * all.r), byte(colour.g * all.g), byte(colour.b * all.b),
            byte(colour.a * all.a * _brush.opacity * _brush.material->opacity)};
}

SDL_Vertex Painter::corner(Vec2 at, Vec2 part, const Patch& patch, SDL_Color colour) const {
    // Neighbours work out their common edge in different ways, and must still agree on it.
    auto whole = [](float pixel) { return std::nearbyint(pixel * 16) / 16; };
    Vec2 pixel = _place(at);
    return {{whole(pixel.x), whole(pixel.y)},
            colour,
            {mix(patch.left, patch.right, part.x), mix(patch.top, patch.bottom, part.y)}};
}

const Patch* Painter::patch(const Picture& picture, Vec2 stretched, Look look) {
    return _pictures.patch(picture, _density * std::max(std::abs(stretched.x), std::abs(stretched.y)), look);
}

void Painter::rectangle(Rect area, Colour colour) {
    if (!_isFlat) piece({}, area, {0, 0, 1, 1}, shade(colour));
}

void Painter::picture(const Picture& picture, Rect area, Colour colour) {
    if (_isFlat) return;
    const Material& material = *_brush.material;
    Vec2 stretched{area.width / picture.size().x, area.height / picture.size().y};
    if (const Patch* painted = patch(picture, stretched))
        piece(*painted, area, {0, 0, 1, 1}, shade(colour * material.mainColour));
    if (material.rimColour.a > 0)
        if (const Patch* rim = patch(picture, stretched, Look::Rim))
            piece(*rim, area, {0, 0, 1, 1}, shade(material.rimColour.faded(colour.a)));
    if (material.shineScale != Vec2())
        if (const Patch* shape = patch(picture, stretched, Look::Shape)) shine(*shape, area, colour.a);
}

// A band of light that is brightest in its middle, added to the picture where the picture is.
void Painter::shine(const Patch& patch, Rect area, float opacity) {
    constexpr float halfWidth = 0.2f, brightness = 0.6f;
    const Material& material = *_brush.material;
    auto height = [&](const SDL_Vertex& corner) {  // above the middle of the band
        float x = (corner.tex_coord.x - patch.left) / (patch.right - patch.left);
        float y = (corner.tex_coord.y - patch.bottom) / (patch.top - patch.bottom);
        return material.shineOffset.x + x * material.shineScale.x - material.shineOffset.y - y * material.shineScale.y;
    };
    SDL_Color light = shade(Colour{1, 1, 1, opacity * brightness});
    Piece whole;
    whole.count = 4;
    whole.corners[0] = corner({area.x, area.top()}, {0, 0}, patch, light);
    whole.corners[1] = corner({area.right(), area.top()}, {1, 0}, patch, light);
    whole.corners[2] = corner({area.right(), area.y}, {1, 1}, patch, light);
    whole.corners[3] = corner({area.x, area.y}, {0, 1}, patch, light);
    for (float side : {-1.0f, 1.0f}) {
        Piece half = cut(whole, [&](const SDL_Vertex& corner) { return height(corner) * side; });
        half = cut(half, [&](const SDL_Vertex& corner) { return halfWidth - height(corner) * side; });
        for (int i = 0; i < half.count; ++i) {
            SDL_Vertex& corner = half.corners[std::size_t(i)];
            corner.color.a = byte(float(light.a) / 255 * (1 - std::abs(height(corner)) / halfWidth));
        }
        if (half.count > 0) add(patch.sheet, Blend::Additive, {half.corners.data(), std::size_t(half.count)});
    }
}

void Painter::sliced(const Picture& picture, Rect area, Colour colour) {
    Picture::Border border = picture.border();
    const Patch* painted = _isFlat ? nullptr : patch(picture, {1, 1});
    if (!painted) return;
    Vec2 size = picture.size();
    // What is smaller than its border shrinks it.
    float scale = std::min({1.0f, area.width / std::max(border.left + border.right, 1.0f),
                            area.height / std::max(border.top + border.bottom, 1.0f)});
    const float x[] = {area.x, area.x + border.left * scale, area.right() - border.right * scale, area.right()};
    const float y[] = {area.top(), area.top() - border.top * scale, area.y + border.bottom * scale, area.y};
    const float partX[] = {0, border.left / size.x, 1 - border.right / size.x, 1};
    const float partY[] = {0, border.top / size.y, 1 - border.bottom / size.y, 1};
    SDL_Color shaded = shade(colour * _brush.material->mainColour);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect piece{x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]};
            if (piece.width > 0 && piece.height > 0)
                this->piece(*painted, piece,
                            {partX[column], partY[row], partX[column + 1] - partX[column], partY[row + 1] - partY[row]},
                            shaded);
        }
}

void Painter::filled(const Picture& picture, Rect area, Fill fill, float part, Colour colour) {
    part = std::clamp(part, 0.0f, 1.0f);
    const Patch* painted = _isFlat || part == 0
                               ? nullptr
                               : patch(picture, {area.width / picture.size().x, area.height / picture.size().y});
    if (!painted) return;
    SDL_Color shaded = shade(colour * _brush.material->mainColour);
    if (fill == Fill::Rightwards) {
        piece(*painted, {area.x, area.y, area.width * part, area.height}, {0, 0, part, 1}, shaded);
    } else if (fill == Fill::Upwards) {
        piece(*painted, {area.x, area.y, area.width, area.height * part}, {0, 1 - part, 1, part}, shaded);
    } else {
        // From the top around, over the corners of the picture.
        auto edge = [&](float turn) {
            float angle = turn * 2 * std::numbers::pi_v<float>, x = std::sin(angle), y = std::cos(angle);
            float out = 2 * std::max(std::abs(x), std::abs(y));
            Vec2 at{0.5f + x / out, 0.5f + y / out};
            return corner({area.x + at.x * area.width, area.y + at.y * area.height}, {at.x, 1 - at.y}, *painted,
                          shaded);
        };
        SDL_Vertex middle = corner(area.centre(), {0.5f, 0.5f}, *painted, shaded);
        float from = 0;
        for (float stop : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
            if (from >= part) break;
            float to = std::min(stop, part);
            add(painted->sheet, _brush.material->blend, std::array{middle, edge(from), edge(to)});
            from = to;
        }
    }
}

void Painter::mesh(const Mesh& mesh, const Picture* picture, Colour colour) {
    const Patch* painted = nullptr;
    if (picture && !_isFlat) {
        // How large the picture would be whole, going by the first triangle.
        Vec2 stretched{1, 1};
        if (mesh.triangles.size() >= 3) {
            const Mesh::Point &a = mesh.points[mesh.triangles[0]], &b = mesh.points[mesh.triangles[1]];
            const Mesh::Point& c = mesh.points[mesh.triangles[2]];
            float way = (a.at - b.at).length() + (b.at - c.at).length() + (c.at - a.at).length();
            auto units = [&](const Mesh::Point& p, const Mesh::Point& q) {
                return ((p.part - q.part) * picture->size()).length();
            };
            float taken = units(a, b) + units(b, c) + units(c, a);
            if (taken > 0) stretched = stretched * (way / taken);
        }
        painted = patch(*picture, stretched);
    }
    if (_isFlat || (picture && !painted)) return;
    Patch nothing;
    const Patch& patch = painted ? *painted : nothing;
    SDL_Color shaded = shade(colour * _brush.material->mainColour);
    auto vertex = [&](std::uint32_t point) {
        const Mesh::Point& from = mesh.points[point];
        return corner(from.at, {from.part.x, 1 - from.part.y}, patch, shaded);
    };
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
        add(patch.sheet, _brush.material->blend,
            std::array{vertex(mesh.triangles[i]), vertex(mesh.triangles[i + 1]), vertex(mesh.triangles[i + 2])});
}

void Painter::dots(const Picture& picture, std::span<const Dot> dots, float largest, Within within) {
    float unit = largest / std::max(picture.size().x, picture.size().y);
    const Patch* patch = _isFlat ? nullptr : this->patch(picture, {unit, unit});
    if (!patch) return;
    const Affine& place = within == Within::World ? _brush.toPixels : _place;
    const Material& material = *_brush.material;
    Colour main = material.mainColour;
    for (const Dot& dot : dots) {
        Vec2 middle = place(dot.at), up{-dot.right.y, dot.right.x};
        Vec2 right = place.right * dot.right.x + place.up * dot.right.y;
        up = place.right * up.x + place.up * up.y;
        SDL_Color colour = shade(dot.colour * main);
        auto corner = [&](Vec2 at, float x, float y) { return SDL_Vertex{{at.x, at.y}, colour, {x, y}}; };
        std::array<SDL_Vertex, 4> few;
        SDL_Vertex* corners = material.mask == Mask::None ? _list.quad(patch->sheet, material.blend) : few.data();
        corners[0] = corner(middle - right + up, patch->left, patch->top);
        corners[1] = corner(middle + right + up, patch->right, patch->top);
        corners[2] = corner(middle + right - up, patch->right, patch->bottom);
        corners[3] = corner(middle - right - up, patch->left, patch->bottom);
        if (material.mask != Mask::None) add(patch->sheet, material.blend, few);
    }
}

void Painter::text(TextLayout& layout, Vec2 corner, const TextStyle& style, Colour tint) {
    if (_isFlat || layout.isEmpty()) return;
    const Material& material = *_brush.material;
    Colour underlay = material.underlay.a > 0 ? material.underlay : style.underlay;
    auto letters = [&](TextLayout::Layer layer, Vec2 from, Colour colour) {
        SDL_Color plain = shade(colour * tint);
        for (const TextLayout::Quad& quad : layout.quads(_fonts, layer, style, _density)) {
            SDL_Color own = plain;
            if (layer == TextLayout::Face && quad.colour >= 0)
                own = shade(layout.colours()[std::size_t(quad.colour)].faded(colour.a) * tint);
            piece(quad.patch, {from.x + quad.left, from.y + quad.bottom, quad.width, quad.height}, {0, 0, 1, 1}, own);
        }
    };
    if (underlay.a > 0 && (style.underlayBlur > 0 || style.underlayOffset != Vec2()))
        letters(TextLayout::Underlay, corner + style.underlayOffset, underlay);
    if (style.outline.a > 0 && style.outlineWidth > 0) {
        // Of a text that fades the outline would shine through the letters.
        bool isClear = shade(style.colour * tint).a < 255;
        letters(isClear ? TextLayout::HollowOutline : TextLayout::Outline, corner, style.outline);
    }
    letters(TextLayout::Face, corner, style.colour * material.mainColour);
}

void Painter::piece(const Patch& patch, Rect area, Rect part, SDL_Color colour) {
    const Material& material = *_brush.material;
    std::array<SDL_Vertex, 4> few;
    SDL_Vertex* corners = material.mask == Mask::None ? _list.quad(patch.sheet, material.blend) : few.data();
    corners[0] = corner({area.x, area.top()}, {part.x, part.y}, patch, colour);
    corners[1] = corner({area.right(), area.top()}, {part.right(), part.y}, patch, colour);
    corners[2] = corner({area.right(), area.y}, {part.right(), part.top()}, patch, colour);
    corners[3] = corner({area.x, area.y}, {part.x, part.top()}, patch, colour);
    if (material.mask != Mask::None) add(patch.sheet, material.blend, few);
}

void Painter::add(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners) {
    const Material& material = *_brush.material;
    if (material.mask == Mask::None) {
        _list.polygon(texture, blend, corners);
        return;
    }
    SDL_FRect whole = around(corners);
    if (material.mask == Mask::Shape) {
        // Both halves of a rectangle have the same bounds.
        if (_shapes.empty() || _shapes.back().reference != material.reference ||
            !SDL_FRectEquals(&_shapes.back().area, &whole))
            _shapes.push_back({material.reference, whole});
        return;
    }

    // Every shape parts the pieces into what lies on it and what is left for the next shape.
    _pieces.resize(1);
    _pieces[0].count = int(corners.size());
    std::copy(corners.begin(), corners.end(), _pieces[0].corners.begin());
    auto emit = [&](const Piece& piece) {
        if (piece.count > 0) _list.polygon(texture, blend, {piece.corners.data(), std::size_t(piece.count)});
    };
    for (const Shape& shape : _shapes) {
        if (shape.reference != material.reference || !SDL_HasIntersectionF(&shape.area, &whole)) continue;
        const SDL_FRect& area = shape.area;
        _rest.clear();
        for (Piece inner : _pieces) {
            auto part = [&](const auto& height) {
                Piece outer = cut(inner, [&](const SDL_Vertex& corner) { return -height(corner); });
                if (outer.count > 0) _rest.push_back(outer);
                inner = cut(inner, height);
            };
            part([&](const SDL_Vertex& corner) { return corner.position.x - area.x; });
            part([&](const SDL_Vertex& corner) { return area.x + area.w - corner.position.x; });
            part([&](const SDL_Vertex& corner) { return corner.position.y - area.y; });
            part([&](const SDL_Vertex& corner) { return area.y + area.h - corner.position.y; });
            if (material.mask == Mask::Inside) emit(inner);
        }
        std::swap(_pieces, _rest);
    }
    if (material.mask == Mask::Outside)
        for (const Piece& piece : _pieces) emit(piece);
}

}  // namespace platform
