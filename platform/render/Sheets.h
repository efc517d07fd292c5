#pragma once

#include <SDL2/SDL_render.h>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/render/Pixels.h"

namespace platform {

// A region of an atlas, in texture coordinates. The corners lie at the first and behind the last pixel.
struct Patch {
    SDL_Texture* sheet = nullptr;
    float left = 0, top = 0, right = 0, bottom = 0;  // parts of the sheet's size
};

// Texture atlases, called sheets here. Pictures and glyphs are packed into few large textures (skyline packing), so
// that most of a frame is one draw call.
class Sheets {
public:
    // Without a window the pixels stay where `DrawList::draw` finds them, and the textures are only their names.
    explicit Sheets(SDL_Renderer& renderer, bool hasWindow = true);
    const Pixels& pixels(SDL_Texture* sheet) const { return _pixels.at(sheet); }

    // Nothing may be larger than this, in either direction.
    int largest() const { return _largest; }

    Patch add(const Pixels& pixels);
    Patch addAlone(Pixels pixels);           // on a texture of its own, where `add` puts what is large too
    bool removeAlone(SDL_Texture* texture);  // false for one that several share

    // Makes empty sheets until there are so many. A new one takes milliseconds, which are better spent while loading.
    void reserve(std::size_t count);

    // Forgets everything: all patches are void, and what is still seen is drawn anew. The age is a generation counter,
    // by which those who keep patches notice.
    void clear();
    unsigned age() const { return _age; }

    std::size_t bytes() const { return _bytes; }  // on the graphics card

private:
    struct Free {
        void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
    };
    using Texture = std::unique_ptr<SDL_Texture, Free>;

    // The skyline: the upper edge of what is packed, from left to right.
    struct Step {
        int x, y, width;
    };
    struct Sheet {
        Texture texture;
        int size;
        std::vector<Step> skyline;
    };

    Texture create(int width, int height);
    static bool place(std::vector<Step>& skyline, int size, int width, int height, SDL_Point& at);
    Patch upload(const Sheet& sheet, SDL_Point at, const Pixels& pixels);

    SDL_Renderer& _renderer;
    bool _hasWindow;
    std::unordered_map<SDL_Texture*, Pixels> _pixels;
    int _largest;
    int _size;  // of a sheet
    std::vector<Sheet> _sheets;
    struct Single {
        Texture texture;
        std::size_t bytes;
    };
    std::vector<Single> _single;  // what is too large to share
    std::vector<std::uint32_t> _framed;
    std::size_t _bytes = 0;
    unsigned _age = 1;
};

}  // namespace platform
