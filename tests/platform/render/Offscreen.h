#pragma once

#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "platform/data/Resources.h"
#include "platform/render/Graphics.h"
#include "platform/scene/World.h"

namespace platform {

// A folder that is gone after the test.
struct Folder {
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("render-" + std::to_string(getpid()) + "-" + std::to_string(count++));
    static inline int count = 0;

    Folder() { std::filesystem::create_directories(path); }
    ~Folder() { std::filesystem::remove_all(path); }
    void put(const std::string& name, std::string_view text) const { writeFile(path / name, text); }
};

// A world that is drawn into memory, with the game's fonts and pictures of its own.
struct Offscreen : testing::Test {
    Folder assets;
    World world;
    Graphics* graphics = nullptr;

    Offscreen() {
        assets.put("fonts.json", *readFile(platform::assetsFolder() / "fonts.json"));
        assets.put("pictures/white.svg",
                   "<svg width='100' height='100'><rect width='100' height='100' fill='#fff'/></svg>");
    }

    Graphics& start(int width = 100, int height = 100) {
        graphics = &world.root().add<Graphics>(assets.path, ScreenSettings{"", width, height, false});
        return *graphics;
    }

    // What would be on the screen now.
    Pixels shot() {
        std::filesystem::path file = assets.path / "shot.png";
        graphics->save(file);
        return *decodePicture(*readFile(file));
    }
};

// The colour of a pixel, from the lower left corner, without its alpha.
inline std::uint32_t colourAt(const Pixels& pixels, int x, int y) {
    return pixels.row(pixels.height - 1 - y)[x] & 0xFFFFFF;
}

}  // namespace platform
