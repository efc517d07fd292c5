#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/render/Afterimage.h"
#include "platform/render/Camera.h"
#include "platform/render/Fonts.h"
#include "platform/render/Mesh.h"
#include "platform/render/Painter.h"
#include "platform/render/Pictures.h"
#include "platform/render/Sheets.h"
#include "platform/render/Visible.h"

struct SDL_Surface;
struct SDL_Window;

namespace platform {

struct ScreenSettings {
    std::string title;
    int width = 720, height = 1280;    // in pixels
    bool hasWindow = true;             // without one nothing is drawn but what is saved
    std::filesystem::path cache = {};  // a file for pictures that were drawn once; none: they aren't kept
    bool fitsDisplay = false;          // the window keeps that shape, and is as large as the display has room for
};

// Draws the world at the end of every frame. It is a component of the root and holds what all drawing needs.
class Graphics : public Component {
public:
    // The folder holds "fonts.json" and "pictures".
    Graphics(const std::filesystem::path& assets, ScreenSettings settings);
    ~Graphics() override;

    Pictures& pictures() { return *_pictures; }
    Fonts& fonts() { return *_fonts; }
    Sheets& sheets() { return *_sheets; }

    // What documents share, by the name of its file. Throws a DataError.
    std::shared_ptr<Material> material(const std::string& name);
    std::shared_ptr<const Mesh> mesh(const std::string& name);

    // Takes pictures, materials and meshes from their files again, for hot reloading.
    void reload();

    // Draws the world as it is now, supersampled 2x2, and writes it as a PNG file. Throws when the file can't be
    // written.
    void save(const std::filesystem::path& file);

    // A cross-fade: the frame that was drawn last melts away over those that follow. Call it before that frame's
    // pictures are released. Without a window that frame is one that was saved a moment ago; else nothing happens.
    void dissolve(float seconds);

    // Puts the triangles of a frame together, as every frame of a window does.
    const DrawList& paint(float scale = 1);

    // The camera that sees an object; absent when none does.
    const Camera* cameraOf(const Object& object) const;

    // Hit testing: what is drawn last at a point of the screen, of all that `isHit` agrees to. It is asked with the
    // point in the object's own units.
    Visible* topmost(Vec2 screen, const std::function<bool(Visible&, Vec2)>& isHit);

    // Lets go of all pictures and letters that are not on the screen.
    void releaseUnused() { _sheets->clear(); }
    std::size_t pictureBytes() const { return _sheets->bytes(); }  // that they take on the graphics card

    SDL_Window* window() const { return _window.get(); }  // none without one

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

        bool isBehind(const Item& other) const;
    };

    void fitScreen();
    void show();

    // Each draws the painter's list, and what is left of a cross-fade over it.
    void submit();
    RenderTarget drawOnCard(SDL_Point size, Pixels* copy = nullptr);  // none where the card has no room
    Pixels drawInMemory(SDL_Point size) const;

    void fadeAfterimage();
    void sortCameras();
    Surroundings surroundings(const Camera& camera, float scale) const;
    void paint(const Camera& camera, float scale);
    void collect(const Object& object, const Surroundings& outer);

    struct Free {
        void operator()(SDL_Window* window) const;
        void operator()(SDL_Surface* surface) const;
        void operator()(SDL_Renderer* renderer) const;
    };

    ScreenSettings _settings;
    std::unique_ptr<SDL_Window, Free> _window;
    std::unique_ptr<SDL_Surface, Free> _nothing;  // what a renderer without a window draws on
    std::unique_ptr<SDL_Renderer, Free> _renderer;
    std::unique_ptr<Sheets> _sheets;
    std::unique_ptr<Pictures> _pictures;
    std::unique_ptr<Fonts> _fonts;
    std::unique_ptr<Painter> _painter;

    std::map<std::string, std::shared_ptr<Material>> _materials;
    std::map<std::string, std::shared_ptr<const Mesh>> _meshes;

    unsigned _age = 0;        // of the sheets at the last frame
    std::size_t _needed = 0;  // bytes for the first frame after they had been emptied

    struct Drawn {
        double time = 0;
        float scale = 0;  // 0: the painter's list is no frame that was seen
    } _drawn;
    std::optional<Afterimage> _afterimage;
    float _afterimageOpacity = 0, _dissolveSeconds = 0;

    std::vector<Camera*> _cameras;  // the last is drawn over the others
    std::vector<Item> _items;
    std::vector<Connection> _connections;
};

}  // namespace platform
