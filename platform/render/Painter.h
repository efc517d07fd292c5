#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "platform/render/DrawList.h"
#include "platform/render/Material.h"
#include "platform/render/Pictures.h"
#include "platform/render/TextLayout.h"

namespace platform {

struct Mesh;

// Which way a picture fills up.
enum class Fill : std::uint8_t { Rightwards, Upwards, Clockwise };
const Type& typeOf(const Fill*);

// What visible things draw with, in their own units, with y up.
class Painter {
public:
    Painter(Pictures& pictures, Fonts& fonts) : _pictures(pictures), _fonts(fonts) {}

    // A new frame, or the same once more.
    void begin();

    // Where and how the next thing is drawn.
    struct Brush {
        Affine toPixels;    // from the world, with y down
        Affine place;       // of the thing in the world
        float density = 1;  // pixels per unit that pictures are drawn for: as if nothing were just popping up
        float opacity = 1;
        const Material* material = nullptr;
        std::optional<SDL_Rect> window;  // nothing is drawn outside of it
    };
    void take(const Brush& brush);

    Fonts& fonts() { return _fonts; }

    void rectangle(Rect area, Colour colour);
    void picture(const Picture& picture, Rect area, Colour colour = {});
    void sliced(const Picture& picture, Rect area, Colour colour = {});  // its border keeps its size
    void filled(const Picture& picture, Rect area, Fill fill, float part, Colour colour = {});
    void mesh(const Mesh& mesh, const Picture* picture, Colour colour = {});
    // Many copies of a picture, each around its place. They may stand in the world itself instead of the thing.
    struct Dot {
        Vec2 at;
        Vec2 right;  // from its middle to its right edge
        Colour colour;
    };
    enum class Within { Thing, World };
    void dots(const Picture& picture, std::span<const Dot> dots, float largest, Within within);
    // From its top left corner on. The style gives its colours.
    void text(TextLayout& layout, Vec2 corner, const TextStyle& style, Colour tint = {});

    DrawList& list() { return _list; }

private:
    // A convex piece of a picture, while masks cut it.
    struct Piece {
        int count = 0;
        std::array<SDL_Vertex, 12> corners;
    };
    struct Shape {
        float reference;
        SDL_FRect area;
    };

    const Patch* patch(const Picture& picture, Vec2 stretched, Look look = Look::Painted);
    SDL_Color shade(Colour colour) const;
    SDL_Vertex corner(Vec2 at, Vec2 part, const Patch& patch, SDL_Color colour) const;
    // A part of the picture, from 0 to 1 with y down.
    void piece(const Patch& patch, Rect area, Rect part, SDL_Color colour);
    void add(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners);
    void shine(const Patch& patch, Rect area, float opacity);

    Pictures& _pictures;
    Fonts& _fonts;
    DrawList _list;
    Brush _brush;
    Affine _place;         // from the thing's units to pixels
    float _density = 1;    // that pictures and letters need now
    bool _isFlat = false;  // nothing can be seen
    Material _plain;
    std::vector<Shape> _shapes;  // those that masks have left in this frame
    std::vector<Piece> _pieces, _rest;
};

}  // namespace platform
