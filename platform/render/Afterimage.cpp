#include "platform/render/Afterimage.h"

#include <algorithm>
#include <cstdint>

namespace platform {

namespace {

// Of two opaque pixels. The second one's share goes from 0 to 256.
std::uint32_t mixed(std::uint32_t one, std::uint32_t other, std::uint32_t share) {
    const auto mix = [&](std::uint32_t parts) {
        return ((one & parts) * (256 - share) + (other & parts) * share) >> 8 & parts;
    };
    return 0xFF000000 | mix(0xFF00FF) | mix(0x00FF00);
}

}  // namespace

void Afterimage::layOver(SDL_Renderer& renderer, float opacity) const {
    if (!_texture) return;  // a card without room for it cuts instead
    SDL_SetTextureBlendMode(_texture.get(), SDL_BLENDMODE_BLEND);
    SDL_SetTextureAlphaMod(_texture.get(), Uint8(opacity * 255));
    SDL_RenderCopy(&renderer, _texture.get(), nullptr, nullptr);
}

void Afterimage::layOver(Pixels& target, float opacity) const {
    if (target.width != _pixels.width || target.height != _pixels.height) return;
    const auto share = std::uint32_t(opacity * 256);
    std::ranges::transform(target.words, _pixels.words, target.words.begin(),
                           [share](std::uint32_t now, std::uint32_t before) { return mixed(now, before, share); });
}

}  // namespace platform
