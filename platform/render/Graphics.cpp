/*
 * Turns the tree of objects into a list of triangles and draws it with SDL, or in memory where
 * there is no window. For a frame of a window, show() calls paint(), which lets collect() gather
 * what each camera sees, sorts that from back to front and has it drawn into the painter's list;
 * submit() then sends the list to the renderer. The list is kept until the next paint(), so
 * dissolve() can draw it once more as an afterimage, provided _drawn and _age show that it is
 * still usable. The functions at the end let documents name pictures, materials and meshes.
 */
#include "platform/render/Graphics.h"

#include <SDL2/SDL.h>
#include <algorithm>
#include <stdexcept>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"

namespace platform {

namespace {

constexpr std::size_t plenty = 256 << 20;  // bytes of the graphics card

// Only for failed SDL calls, as SDL_GetError() tells of the last of these. Other errors are thrown
// without it.
[[noreturn]] void fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

FontSettings readFonts(const std::filesystem::path& file) {
    std::optional<std::string> text = readFile(file);
    if (!text) throw std::runtime_error(file.string() + " is missing");
    return fromJson<FontSettings>(*text, {.source = file.string(), .strict = true, .comments = true});
}

// Keeps the shape. The window manager's title bar and frame come on top, and their size is unknown before there is one.
void fitToDisplay(ScreenSettings& settings) {
    constexpr int frame = 16, titleBar = 48;
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return;
    // The tighter side decides. With 1920x1008 usable and 720x1280 wanted, the height gives 960 /
    // 1280 = 0.75 and the width 2.64, so the window becomes 540x960.
    const double scale =
        std::min(double(usable.w - frame) / settings.width, double(usable.h - titleBar) / settings.height);
    settings.width = std::max(1, int(settings.width * scale));
    settings.height = std::max(1, int(settings.height * scale));
}

// A 2x2 box filter for opaque pixels: the second half of supersampling.
Pixels halved(const Pixels& from) {
    // Each part gets 16 bits of room, so four of them add up to at most 1020 without running into
    // the next.
    constexpr std::uint32_t part = 0xFF00FF;  // two of the four parts at a time
    Pixels to(from.width / 2, from.height / 2);
    for (int y = 0; y < to.height; ++y)
        for (int x = 0; x < to.width; ++x) {
            const std::uint32_t *upper = from.row(2 * y) + 2 * x, *lower = upper + from.width;
            auto mean = [&](int shift) {
                std::uint32_t sum = (upper[0] >> shift & part) + (upper[1] >> shift & part) +
                                    (lower[0] >> shift & part) + (lower[1] >> shift & part);
                // Adds 2 to both sums before dividing by 4, which rounds to the nearest: 10, 11,
                // 11, 11 give (43 + 2) >> 2 = 11. The mask removes the bits that the shift moves
                // over from the upper part.
                return (sum + 0x20002) >> 2 & part;
            };
            to.row(y)[x] = mean(8) << 8 | mean(0);
        }
    return to;
}

}  // namespace

Graphics::Graphics(const std::filesystem::path& assets, ScreenSettings settings) : _settings(std::move(settings)) {
    // SDL reads this hint when a texture is created, so it has to come before the sheets.
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    if (_settings.hasWindow) {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no screen");
        // Where there is none, SDL would open a window that nobody sees.
        if (SDL_GetCurrentVideoDriver() == std::string("offscreen") && !SDL_getenv("SDL_VIDEODRIVER"))
            throw std::runtime_error("there is no screen to play on; --headless does without");
        // Needs the video subsystem, and has to come before the window takes its size from the
        // settings.
        if (_settings.fitsDisplay) fitToDisplay(_settings);
        // The click that brings the window to the front presses what it hits.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        _window.reset(SDL_CreateWindow(_settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       _settings.width, _settings.height,
                                       SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
        if (!_window) fail("no window");
        _renderer.reset(SDL_CreateRenderer(_window.get(), -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE));
    } else {
        // A software renderer must have a surface, so it gets a single pixel. Frames without a
        // window come from drawInMemory() instead.
        _nothing.reset(SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_ARGB8888));
        _renderer.reset(SDL_CreateSoftwareRenderer(_nothing.get()));
    }
    if (!_renderer) fail("nothing to draw with");
    _sheets = std::make_unique<Sheets>(*_renderer, _settings.hasWindow);
    _pictures = std::make_unique<Pictures>(assets / "pictures", *_sheets, _settings.cache);
    _fonts = std::make_unique<Fonts>(readFonts(assets / "fonts.json"), *_sheets);
    _painter = std::make_unique<Painter>(*_pictures, *_fonts);
}

// Members go in reverse order of their declaration: painter, fonts, pictures and sheets before the
// renderer, and that before the window or surface it draws on. Keep that order in the header.
Graphics::~Graphics() = default;

// Balances SDL_InitSubSystem() in the constructor, which is called only where a window is wanted.
void Graphics::Free::operator()(SDL_Window* window) const {
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
void Graphics::Free::operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
void Graphics::Free::operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }

void Graphics::created() {
    // What no other camera sees is seen by this one.
    object().addChild("Camera").add<Camera>().order = -1;
    // At once, so that the size is known before the first input arrives; after that every input
    // signal brings it up to date, as the window can be resized.
    fitScreen();
    _connections.push_back(world().input.connect([this] { fitScreen(); }));
    _connections.push_back(world().draw.connect([this] { show(); }));
}

void Graphics::fitScreen() {
    int width = _settings.width, height = _settings.height;
    // On displays of high density the output has more pixels than the window's size says, so the
    // renderer is asked.
    if (_window) SDL_GetRendererOutputSize(_renderer.get(), &width, &height);
    world().screen = {float(width), float(height)};
}

void Graphics::show() {
    // Comes before the test for a window, so that a cross-fade also runs out without one.
    fadeAfterimage();
    if (!_window) return;
    paint();
    if (world().frame() == 1) SDL_ShowWindow(_window.get());  // a program that can't start flashes no window
    // After paint(), which resets it.
    _drawn = {world().time(), 1};
    submit();
    SDL_RenderPresent(_renderer.get());
}

void Graphics::submit() {
    SDL_RendererInfo info;
    // This changes the painter's list itself. dissolve() may submit the same list again, so
    // simplify() has to bear being repeated.
    if (SDL_GetRendererInfo(_renderer.get(), &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE)
        _painter->list().simplify();
    SDL_SetRenderDrawColor(_renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(_renderer.get());
    _painter->list().submit(*_renderer);
    if (_afterimage) _afterimage->layOver(*_renderer, _afterimageOpacity);
}

// The caller owns the texture. A copy must already have room for size.x * size.y pixels.
RenderTarget Graphics::drawOnCard(SDL_Point size, Pixels* copy) {
    SDL_Renderer* renderer = _renderer.get();
    RenderTarget target(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_TARGET, size.x, size.y),
                        SDL_DestroyTexture);
    if (!target) return target;
    SDL_SetRenderTarget(renderer, target.get());
    submit();
    // Reads from the current target, so it must come before the target is set back to the window.
    if (copy) SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, copy->words.data(), size.x * 4);
    SDL_SetRenderTarget(renderer, nullptr);
    return target;
}

Pixels Graphics::drawInMemory(SDL_Point size) const {
    Pixels frame(size.x, size.y);
    // Opaque black, just as submit() clears the card.
    std::ranges::fill(frame.words, 0xFF000000);
    _painter->list().draw(frame, *_sheets);
    if (_afterimage) _afterimage->layOver(frame, _afterimageOpacity);
    return frame;
}

void Graphics::dissolve(float seconds) {
    // The list points into the sheets, so it is of no use once their age has changed. A frame from
    // 0.4 seconds ago will do for dissolve(0.5), one from 0.6 seconds ago won't.
    const bool isAtHand = _drawn.scale > 0 && _age == _sheets->age() && world().time() - _drawn.time < seconds;
    if (!isAtHand) return;
    // The list's coordinates are pixels at the scale it was painted with, so the target needs that
    // scale too.
    const SDL_Point size{int(world().screen.x * _drawn.scale), int(world().screen.y * _drawn.scale)};
    _afterimage = _window ? Afterimage(drawOnCard(size)) : Afterimage(drawInMemory(size));
    // Only now, because the drawing above still lays an earlier afterimage over the frame with the
    // opacity that one had left. So a cross-fade can begin in the middle of another.
    _afterimageOpacity = 1;
    _dissolveSeconds = seconds;
}

void Graphics::fadeAfterimage() {
    constexpr float longestStep = 1 / 30.0f;  // a new scene's first frames are long, and would use it all up
    if (!_afterimage) return;
    // In a fade of 0.5 seconds, a frame of 0.2 seconds takes away 1/15 instead of 0.4. Below 30
    // frames a second the fade thus lasts longer than asked for.
    _afterimageOpacity -= std::min(world().delta(), longestStep) / _dissolveSeconds;
    if (_afterimageOpacity <= 0) _afterimage.reset();
}

// All callers share one object, so a change to it shows wherever it is used. If reading throws,
// the entry stays empty and the next call tries again.
std::shared_ptr<Material> Graphics::material(const std::string& name) {
    auto& known = _materials[name];
    if (!known) known = std::make_shared<Material>(world().get<Scenes>().read<Material>("materials/" + name));
    return known;
}

std::shared_ptr<const Mesh> Graphics::mesh(const std::string& name) {
    auto& known = _meshes[name];
    if (!known) known = std::make_shared<const Mesh>(world().get<Scenes>().read<Mesh>("meshes/" + name));
    return known;
}

// Whoever still holds a material or mesh keeps the old one until it asks again by name.
void Graphics::reload() {
    _pictures->reload();
    _materials.clear();
    _meshes.clear();
}

// The id decides between equal orders, as std::sort may otherwise swap them from frame to frame.
void Graphics::sortCameras() {
    std::sort(_cameras.begin(), _cameras.end(), [](const Camera* a, const Camera* b) {
        return a->order != b->order ? a->order < b->order : a->object().id() < b->object().id();
    });
}

const DrawList& Graphics::paint(float scale) {
    // What was drawn for other sizes adds up, as when the player zooms.
    if (_sheets->bytes() > std::max(plenty, 2 * _needed)) releaseUnused();
    unsigned age = std::exchange(_age, _sheets->age());
    _drawn = {};

    sortCameras();
    // As long as complete() returns true, the list is begun anew and all cameras are painted
    // again.
    do {
        _painter->begin();
        for (std::size_t i = 0; i < _cameras.size(); ++i) paint(*_cameras[i], scale);
    } while (_pictures->complete());
    if (scale == 1) _pictures->goOn();  // a picture that is saved stands for no frame
    // A changed age means that the sheets were emptied since the last frame, so they now hold
    // little besides what this one needed.
    if (age != _age) _needed = _sheets->bytes();
    return _painter->list();
}

// Lower orders come first, then greater depths, then earlier places in the tree. No two items of
// one collection share a place, so the result of sorting is fixed.
bool Graphics::Item::isBehind(const Item& other) const {
    if (order != other.order) return order < other.order;
    if (depth != other.depth) return depth > other.depth;
    return place < other.place;
}

Surroundings Graphics::surroundings(const Camera& camera, float scale) const {
    Vec2 screen = world().screen * scale;
    Surroundings all;
    // Turns y around, as pixels count downwards. On a screen 1280 high at scale 2, the point (100,
    // 200) becomes (200, 2560 - 400) = (200, 2160).
    all.toPixels = Affine{{scale, 0}, {0, -scale}, {0, screen.y}} * camera.toScreen();
    all.density = camera.pixelsPerUnit() * scale;
    const Rect& view = camera.viewport;
    if (view != Rect{0, 0, 1, 1})
        all.window = SDL_Rect{int(view.x * screen.x), int((1 - view.top()) * screen.y), int(view.width * screen.x),
                              int(view.height * screen.y)};
    return all;
}

void Graphics::paint(const Camera& camera, float scale) {
    Surroundings all = surroundings(camera, scale);
    if (camera.background) {
        Vec2 screen = world().screen * scale;
        const Rect& view = camera.viewport;
        // The background's rectangle is already in pixels, so its place leaves out the camera's
        // transform.
        _painter->take({.place = {}, .window = all.window});
        _painter->rectangle(
            {view.x * screen.x, (1 - view.top()) * screen.y, view.width * screen.x, view.height * screen.y},
            *camera.background);
    }

    // Items point to `all` and to what surround() returned, so they must not be used after this
    // call.
    _items.clear();
    collect(*camera.object().parent(), all);
    std::sort(_items.begin(), _items.end(), [](const Item& a, const Item& b) { return a.isBehind(b); });
    for (const Item& item : _items)
        guarded("drawing", [&] {
            const Surroundings& around = *item.surroundings;
            _painter->take({around.toPixels, item.visible->object().place(), around.density, around.opacity,
                            item.visible->material.get(), around.window});
            item.visible->draw(*_painter);
        });
}

void Graphics::collect(const Object& object, const Surroundings& outer) {
    const Surroundings* inner = &outer;
    std::size_t first = _items.size();
    for (const auto& component : object.components())
        if (auto* visible = dynamic_cast<Visible*>(component.get()); visible && visible->isRunning()) {
            // Each visible component wraps the surroundings left by the one before it, and the
            // children inherit the last.
            inner = &visible->surround(*inner);
            _items.push_back({0, 0, std::uint32_t(_items.size()), visible, nullptr});
        }
    // A second pass, because the final surroundings are known only after all components were
    // asked; they hold for the earlier ones too.
    for (std::size_t i = first; i < _items.size(); ++i) {
        _items[i].order = inner->order;
        _items[i].depth = inner->depth ? *inner->depth : object.place().origin.z;
        _items[i].surroundings = inner;
    }
    for (const auto& child : object.children()) {
        // A child with a camera of its own is left to that camera, or it would be drawn twice.
        auto isSeenByAnother = [&](const Camera* camera) { return camera->object().parent() == child.get(); };
        if (child->isActive() && std::none_of(_cameras.begin(), _cameras.end(), isSeenByAnother))
            collect(*child, *inner);
    }
}

// The nearest camera on the way up wins, which matches how collect() leaves out what another
// camera sees.
const Camera* Graphics::cameraOf(const Object& object) const {
    for (const Object* above = &object; above; above = above->parent())
        for (const Camera* camera : _cameras)
            if (camera->object().parent() == above) return camera;
    return nullptr;
}

Visible* Graphics::topmost(Vec2 screen, const std::function<bool(Visible&, Vec2)>& isHit) {
    sortCameras();
    Vec2 pixel{screen.x, world().screen.y - screen.y};
    SDL_Point point{int(pixel.x), int(pixel.y)};
    // From the camera drawn last to the first, so a hit ends the search.
    for (auto camera = _cameras.rbegin(); camera != _cameras.rend(); ++camera) {
        Surroundings all = surroundings(**camera, 1);
        if (all.window && !SDL_PointInRect(&point, &*all.window)) continue;
        _items.clear();
        collect(*(*camera)->object().parent(), all);
        const Item* top = nullptr;
        for (const Item& item : _items) {
            // Spares the sorting: an item behind the best hit so far can't win. `isHit` must not
            // lead to paint() or topmost(), as both refill _items.
            if (top && item.isBehind(*top)) continue;
            const Surroundings& around = *item.surroundings;
            if (around.window && !SDL_PointInRect(&point, &*around.window)) continue;
            Affine place = around.toPixels * item.visible->object().place();
            // A place without area has no inverse.
            if (place.area() != 0 && isHit(*item.visible, place.inverse()(pixel))) top = &item;
        }
        if (top) return top->visible;
    }
    return nullptr;
}

void Graphics::save(const std::filesystem::path& file) {
    constexpr int times = 2;
    const SDL_Point size{int(world().screen.x) * times, int(world().screen.y) * times};
    paint(times);
    // Lets dissolve() start from the saved picture, the only way to have a cross-fade without a
    // window.
    _drawn = {world().time(), times};
    Pixels large = _window ? Pixels(size.x, size.y) : drawInMemory(size);
    if (_window && !drawOnCard(size, &large)) fail("no room for a picture");

    if (!writePng(file, halved(large))) throw std::runtime_error(file.string() + " can't be written");
}

// --- what the fields of components may name

namespace {

Graphics& graphicsOf(JsonReader& reader) { return reader.context<Scenes>().world().get<Graphics>(); }

// Materials and meshes don't know the name of their file, so there is nothing to write.
void writeNothing(std::string& out, const void*) { out += "null"; }

}  // namespace

const Type& typeOf(const Picture* const*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         auto& picture = *static_cast<const Picture**>(value);
                                         // Set first, so that null, an empty name or a failure
                                         // leaves no stale pointer.
                                         picture = nullptr;
                                         std::string name = reader.readNull() ? "" : reader.readText();
                                         if (name.empty()) return;
                                         picture = graphicsOf(reader).pictures().find(name);
                                         if (!picture) reader.fail("there is no picture " + name);
                                     },
                                     [](std::string& out, const void* value) {
                                         const Picture* picture = *static_cast<const Picture* const*>(value);
                                         writeJsonText(out, picture ? picture->name() : "");
                                     }};
    return custom<const Picture*>("picture", kind);
}

const Type& typeOf(const std::shared_ptr<Material>*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         auto& material = *static_cast<std::shared_ptr<Material>*>(value);
                                         // Only null means none here; an empty text is looked up
                                         // like any other name.
                                         material = reader.readNull() ? nullptr
                                                                      : graphicsOf(reader).material(reader.readText());
                                     },
                                     writeNothing};
    return custom<std::shared_ptr<Material>>("material", kind);
}

const Type& typeOf(const std::shared_ptr<const Mesh>*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         auto& mesh = *static_cast<std::shared_ptr<const Mesh>*>(value);
                                         mesh =
                                             reader.readNull() ? nullptr : graphicsOf(reader).mesh(reader.readText());
                                     },
                                     writeNothing};
    return custom<std::shared_ptr<const Mesh>>("mesh", kind);
}

}  // namespace platform
