#include "platform/render/Visible.h"

#include <algorithm>
#include <cmath>

namespace platform {

void Surroundings::cut(const Affine& place, Rect area) {
    Affine to = toPixels * place;
    Vec2 a = to(Vec2{area.x, area.y}), b = to(Vec2{area.right(), area.top()});
    auto left = int(std::lround(std::min(a.x, b.x))), right = int(std::lround(std::max(a.x, b.x)));
    auto top = int(std::lround(std::min(a.y, b.y))), bottom = int(std::lround(std::max(a.y, b.y)));
    SDL_Rect inner{left, top, right - left, bottom - top};
    if (!window)
        window = inner;
    else if (!SDL_IntersectRect(&*window, &inner, &*window))
        window = SDL_Rect{left, top, 0, 0};
}

Material& Visible::ownMaterial() {
    if (!material || material.get() != _own) {
        material = material ? std::make_shared<Material>(*material) : std::make_shared<Material>();
        _own = material.get();
    }
    return *material;
}

}  // namespace platform
