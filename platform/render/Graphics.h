#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "platform/render/Camera.h"
#include "platform/render/Fonts.h"
#include "platform/render/Painter.h"
#include "platform/render/Pictures.h"
#include "platform/render/Sheets.h"
#include "platform/render/Visible.h"

struct SDL_Window;

namespace platform {

struct ScreenSettings {
    std::string title;
    int width = 720, height = 1280;  // in pixels
    bool hasWindow = true;           // without one nothing is drawn but what is saved
};

// Draws the world at the end of every frame. It is a component of the root and holds what all drawing needs.
class Graphics : public Component {
public:
    // The folder holds "fonts.json" and "pictures".
    Graphics(const std::filesystem::path& assets, ScreenSettings settings);
    ~Graphics();

    Pictures& pictures() { return *_pictures; }
    Fonts& fonts() { return *_fonts; }

    // Draws the world as it is now, twice as large, scales it down and writes it as a PNG file.
    // Throws when the file can't be written.
    void save(const std::filesystem::path& file);

    // Puts the triangles of a frame together, as every frame of a window does.
    const DrawList& paint(float scale = 1);

    // Lets go of all pictures and letters that are not on the screen.
    void releaseUnused() { _sheets->clear(); }

    SDL_Window* window() const { return _window; }

protected:
    void created() override;

private:
    friend class Camera;

    struct Item {
        int order;
        float depth;
        std::uint32_t place;  // in the tree
        Visible* visible;
        const Surroundings* surroundings;
    };

    void fitScreen();
    void show();
    void paint(const Camera& camera, float scale);
    void collect(const Object& object, const Surroundings& outer);

    ScreenSettings _settings;
    SDL_Window* _window = nullptr;
    struct SDL_Surface* _nothing = nullptr;  // what a renderer without a window draws on
    SDL_Renderer* _renderer = nullptr;
    std::unique_ptr<Sheets> _sheets;
    std::unique_ptr<Pictures> _pictures;
    std::unique_ptr<Fonts> _fonts;
    std::unique_ptr<Painter> _painter;

    std::vector<Camera*> _cameras;  // the last is drawn over the others
    std::vector<Item> _items;
    std::vector<Connection> _connections;
};

}  // namespace platform
