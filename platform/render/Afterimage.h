#pragma once

#include <SDL2/SDL_render.h>
#include <memory>
#include <utility>

#include "platform/render/Pixels.h"

namespace platform {

using RenderTarget = std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)>;

// A frame that is kept as one picture and laid over later ones, for a cross-fade. It needs nothing of what that frame
// showed, so the old scene and its sheets may go at once. `Graphics` owns it.
class Afterimage {
public:
    // On the graphics card, for a window; or in memory, for pictures that are saved.
    explicit Afterimage(RenderTarget frame) : _texture(std::move(frame)) {}
    explicit Afterimage(Pixels frame) : _pixels(std::move(frame)) {}

    void layOver(SDL_Renderer& renderer, float opacity) const;
    void layOver(Pixels& target, float opacity) const;

private:
    RenderTarget _texture{nullptr, SDL_DestroyTexture};
    Pixels _pixels;
};

}  // namespace platform
