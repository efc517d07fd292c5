#pragma once

#include <filesystem>
#include <gmock/gmock.h>

#include "platform/data/Resources.h"
#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {

// A world that is drawn into memory, with the game's fonts and pictures of its own.
struct Offscreen : testing::Test {
    TemporaryFolder assets;
    World world;
    Graphics* graphics = nullptr;

    Offscreen() {
        put("fonts.json", *readFile(platform::assetsFolder() / "fonts.json"));
        put("pictures/white.svg", "<svg width='100' height='100'><rect width='100' height='100' fill='#fff'/></svg>");
    }

    void put(const std::string& name, std::string_view text) const { writeFile(assets / name, text); }

    Graphics& start(int width = 100, int height = 100) {
        graphics = &world.root().add<Graphics>(assets, ScreenSettings{"", width, height, false});
        return *graphics;
    }

    // What would be on the screen now.
    Pixels shot() {
        std::filesystem::path file = assets / "shot.png";
        graphics->save(file);
        return *decodePicture(*readFile(file));
    }
};

// The colour of a pixel, from the lower left corner, without its alpha.
inline std::uint32_t colourAt(const Pixels& pixels, int x, int y) {
    return pixels.row(pixels.height - 1 - y)[x] & 0xFFFFFF;
}

}  // namespace platform
