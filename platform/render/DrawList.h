#pragma once

#include <SDL2/SDL_render.h>
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace platform {

struct Pixels;
class Sheets;

enum class Blend : std::uint8_t { Normal, Additive };

// All triangles of a frame, from back to front (the painter's algorithm). Those in a row that share a texture and a
// blend mode are batched into one draw call. Places are pixels from the top left corner.
class DrawList {
public:
    // With room for a busy screen, so that it doesn't grow in a quiet frame just because one more petal is falling.
    DrawList() {
        _vertices.reserve(1 << 14);
        _indices.reserve(3 << 13);
        _batches.reserve(1 << 8);
    }
    void clear();

    // A scissor rectangle: nothing that follows is drawn outside of it.
    void setWindow(const std::optional<SDL_Rect>& window) { _window = window; }

    // Room for the four corners of a quadrangle, in order around it. Valid until the next call.
    SDL_Vertex* quad(SDL_Texture* texture, Blend blend);
    void polygon(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners);  // convex

    // Makes the list fit for SDL's software renderer. It cuts off parts of pixels, which would leave gaps between
    // neighbours, and reads wrong parts of the texture when a triangle is large.
    void simplify();

    void submit(SDL_Renderer& renderer) const;
    void draw(Pixels& target, const Sheets& sheets) const;  // the same without a renderer

    std::size_t triangles() const { return _indices.size() / 3; }
    std::size_t calls() const { return _batches.size(); }

private:
    struct Batch {
        SDL_Texture* texture;
        Blend blend;
        std::optional<SDL_Rect> window;
        std::size_t firstVertex, firstIndex;
    };

    int begin(SDL_Texture* texture, Blend blend);    // the index of the next vertex within its batch
    Batch endOf(std::size_t batch) const;            // where the next one begins
    void split(const std::array<int, 3>& triangle);  // into the last batch, in pieces that aren't large

    std::vector<SDL_Vertex> _vertices;
    std::vector<int> _indices;
    std::vector<Batch> _batches;
    std::optional<SDL_Rect> _window;
};

}  // namespace platform
