#include "Offscreen.h"
#include "platform/data/Rng.h"

using namespace platform;

namespace {

// A crooked net of triangles covers a picture: every pixel belongs to exactly one of them.
TEST(Raster, NeighboursLeaveNoGapAndDoNotOverlap) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    {
        Sheets sheets(*renderer, false);
        Rng rng(7);
        constexpr int cells = 12, size = 10;
        for (int round = 0; round < 50; ++round) {
            SDL_Vertex net[cells + 1][cells + 1];
            for (int y = 0; y <= cells; ++y)
                for (int x = 0; x <= cells; ++x) {
                    auto shifted = [&](int at) {
                        float edge = at == 0 ? -9.f : at == cells ? cells * size + 9.f : float(at * size);
                        return edge + float(rng.below(round % 2 ? 64 : 2)) / 16;  // some meet in the middle of pixels
                    };
                    net[y][x] = {{shifted(x), shifted(y)}, {16, 16, 16, 255}, {0, 0}};
                }
            DrawList list;
            for (int y = 0; y < cells; ++y)
                for (int x = 0; x < cells; ++x)
                    for (int upper : {0, 1}) {
                        SDL_Vertex corners[] = {net[y][x], net[y + 1][x + 1], upper ? net[y][x + 1] : net[y + 1][x]};
                        list.polygon(nullptr, Blend::Additive, corners);
                    }
            Pixels target(cells * size, cells * size);
            list.draw(target, sheets);
            for (std::uint32_t pixel : target.words) ASSERT_EQ(pixel, 0xFF101010) << round;
        }
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

}  // namespace
