#include "platform/render/DrawList.h"

#include <cmath>

namespace platform {

namespace {

bool isSame(const std::optional<SDL_Rect>& a, const std::optional<SDL_Rect>& b) {
    return a.has_value() == b.has_value() && (!a || SDL_RectEquals(&*a, &*b));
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

void DrawList::round() {
    for (SDL_Vertex& vertex : _vertices)
        vertex.position = {std::round(vertex.position.x), std::round(vertex.position.y)};
}

void DrawList::submit(SDL_Renderer& renderer) const {
    for (std::size_t i = 0; i < _batches.size(); ++i) {
        const Batch& batch = _batches[i];
        std::size_t lastVertex = i + 1 < _batches.size() ? _batches[i + 1].firstVertex : _vertices.size();
        std::size_t lastIndex = i + 1 < _batches.size() ? _batches[i + 1].firstIndex : _indices.size();
        SDL_BlendMode blend = batch.blend == Blend::Additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
        if (batch.texture)
            SDL_SetTextureBlendMode(batch.texture, blend);
        else
            SDL_SetRenderDrawBlendMode(&renderer, blend);
        SDL_RenderSetClipRect(&renderer, batch.window ? &*batch.window : nullptr);
        SDL_RenderGeometry(&renderer, batch.texture, _vertices.data() + batch.firstVertex,
                           int(lastVertex - batch.firstVertex), _indices.data() + batch.firstIndex,
                           int(lastIndex - batch.firstIndex));
    }
    SDL_RenderSetClipRect(&renderer, nullptr);
}

}  // namespace platform
