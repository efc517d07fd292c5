#include "platform/render/DrawList.h"

#include <cmath>

namespace platform {

namespace {

bool isSame(const std::optional<SDL_Rect>& a, const std::optional<SDL_Rect>& b) {
    return a.has_value() == b.has_value() && (!a || SDL_RectEquals(&*a, &*b));
}

bool isLarge(const SDL_Vertex* vertices, const std::array<int, 3>& triangle) {
    // Twice the area times a place in a texture of 2048 pixels has to stay below what 29 bits hold.
    constexpr float most = 1 << 18;
    SDL_FPoint a = vertices[triangle[0]].position, b = vertices[triangle[1]].position,
               c = vertices[triangle[2]].position;
    bool isLevel = a.y == b.y || b.y == c.y || c.y == a.y, isUpright = a.x == b.x || b.x == c.x || c.x == a.x;
    if (isLevel && isUpright) return false;  // half of a rectangle, which is drawn in another way
    return std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) > most;
}

}  // namespace

void DrawList::clear() {
    _vertices.clear();
    _indices.clear();
    _batches.clear();
    _window.reset();
}

int DrawList::begin(SDL_Texture* texture, Blend blend) {
    if (_batches.empty() || _batches.back().texture != texture || _batches.back().blend != blend ||
        !isSame(_batches.back().window, _window))
        _batches.push_back({texture, blend, _window, _vertices.size(), _indices.size()});
    return int(_vertices.size() - _batches.back().firstVertex);
}

SDL_Vertex* DrawList::quad(SDL_Texture* texture, Blend blend) {
    int first = begin(texture, blend);
    _indices.insert(_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    _vertices.resize(_vertices.size() + 4);
    return &_vertices.back() - 3;
}

void DrawList::polygon(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners) {
    int first = begin(texture, blend);
    for (int i = 2; i < int(corners.size()); ++i) _indices.insert(_indices.end(), {first, first + i - 1, first + i});
    _vertices.insert(_vertices.end(), corners.begin(), corners.end());
}

DrawList::Batch DrawList::endOf(std::size_t batch) const {
    if (batch + 1 < _batches.size()) return _batches[batch + 1];
    return {nullptr, Blend::Normal, {}, _vertices.size(), _indices.size()};
}

void DrawList::simplify() {
    for (SDL_Vertex& vertex : _vertices)
        vertex.position = {std::round(vertex.position.x), std::round(vertex.position.y)};

    bool isFit = true;
    for (std::size_t i = 0; i < _batches.size(); ++i)
        for (std::size_t k = _batches[i].firstIndex; k < endOf(i).firstIndex; k += 3)
            isFit &= !isLarge(&_vertices[_batches[i].firstVertex], {_indices[k], _indices[k + 1], _indices[k + 2]});
    if (isFit) return;

    DrawList whole = std::move(*this);
    clear();
    for (std::size_t i = 0; i < whole._batches.size(); ++i) {
        const Batch &batch = whole._batches[i], end = whole.endOf(i);
        _batches.push_back({batch.texture, batch.blend, batch.window, _vertices.size(), _indices.size()});
        _vertices.insert(_vertices.end(), whole._vertices.begin() + std::ptrdiff_t(batch.firstVertex),
                         whole._vertices.begin() + std::ptrdiff_t(end.firstVertex));
        for (std::size_t k = batch.firstIndex; k < end.firstIndex; k += 3)
            split({whole._indices[k], whole._indices[k + 1], whole._indices[k + 2]});
    }
}

void DrawList::split(const std::array<int, 3>& triangle) {
    const std::size_t first = _batches.back().firstVertex;
    if (!isLarge(&_vertices[first], triangle)) {
        _indices.insert(_indices.end(), triangle.begin(), triangle.end());
        return;
    }
    // Across its longest side, so that neighbours part at the same place.
    auto length = [&](int side) {
        SDL_FPoint a = _vertices[first + std::size_t(triangle[std::size_t(side)])].position;
        SDL_FPoint b = _vertices[first + std::size_t(triangle[std::size_t(side + 1) % 3])].position;
        return std::hypot(a.x - b.x, a.y - b.y);
    };
    int side = length(0) >= length(1) ? (length(0) >= length(2) ? 0 : 2) : (length(1) >= length(2) ? 1 : 2);
    int a = triangle[std::size_t(side)], b = triangle[std::size_t(side + 1) % 3],
        c = triangle[std::size_t(side + 2) % 3];
    SDL_Vertex middle = _vertices[first + std::size_t(a)];
    const SDL_Vertex& other = _vertices[first + std::size_t(b)];
    middle.position = {std::round((middle.position.x + other.position.x) / 2),
                       std::round((middle.position.y + other.position.y) / 2)};
    middle.tex_coord = {(middle.tex_coord.x + other.tex_coord.x) / 2, (middle.tex_coord.y + other.tex_coord.y) / 2};
    _vertices.push_back(middle);
    int between = int(_vertices.size() - 1 - first);
    split({a, between, c});
    split({between, b, c});
}

void DrawList::submit(SDL_Renderer& renderer) const {
    for (std::size_t i = 0; i < _batches.size(); ++i) {
        const Batch &batch = _batches[i], end = endOf(i);
        SDL_BlendMode blend = batch.blend == Blend::Additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
        if (batch.texture)
            SDL_SetTextureBlendMode(batch.texture, blend);
        else
            SDL_SetRenderDrawBlendMode(&renderer, blend);
        SDL_RenderSetClipRect(&renderer, batch.window ? &*batch.window : nullptr);
        SDL_RenderGeometry(&renderer, batch.texture, _vertices.data() + batch.firstVertex,
                           int(end.firstVertex - batch.firstVertex), _indices.data() + batch.firstIndex,
                           int(end.firstIndex - batch.firstIndex));
    }
    SDL_RenderSetClipRect(&renderer, nullptr);
}

}  // namespace platform
