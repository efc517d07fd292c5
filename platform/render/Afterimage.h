#pragma once

#include <SDL2/SDL_render.h>
#include <memory>

#include "platform/render/DrawList.h"
#include "platform/render/Pixels.h"

namespace platform {

// A frame that is kept as one picture and laid over later ones, for a cross-fade. It needs nothing of what that frame
// showed, so the old scene and its sheets may go at once. `Graphics` owns it.
class Afterimage {
public:
    // On the graphics card, for a window; or in memory, for pictures that are saved. The size is that of the list.
    Afterimage(const DrawList& frame, SDL_Point size, SDL_Renderer& renderer);
    Afterimage(const DrawList& frame, SDL_Point size, const Sheets& sheets);

    void layOver(SDL_Renderer& renderer, float opacity) const;
    void layOver(Pixels& target, float opacity) const;

private:
    std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)> _texture{nullptr, SDL_DestroyTexture};
    Pixels _pixels;
};

}  // namespace platform
