#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/render/PictureCache.h"
#include "platform/render/Sheets.h"
#include "platform/scene/Geometry.h"

namespace platform {

// What is taken of a picture: all that was painted, its shape in white, or the light that falls on its
// edge from the top left, in white too.
enum class Look : std::uint8_t { Painted, Shape, Rim };

// A picture by its name. It belongs to the `Pictures` and stays where it is, so that anybody may keep a
// pointer to it. How many pixels it has is decided when it is drawn.
class Picture {
public:
    const std::string& name() const { return _name; }
    Vec2 size() const { return _size; }  // in the units of an SVG's width and height, or in pixels

    // The nine-slice border: the sides that keep their size when the picture is stretched. An SVG gives them as
    // data-border="left top right bottom".
    struct Border {
        float left = 0, top = 0, right = 0, bottom = 0;
    };
    Border border() const { return _border; }

private:
    friend class Pictures;

    struct Raster {
        Look look;
        float density;        // pixels per unit of the picture's size
        Patch patch;          // without a sheet: not drawn yet
        bool isAsked = true;  // for, lately
    };

    std::string _name;
    Vec2 _size;
    Border _border;
    std::string _svg;      // its text; empty where there are pixels
    bool _isSoft = false;  // drawn once, in its own size
    Pixels _pixels;
    std::vector<Raster> _rasters;  // one as a rule
    unsigned _age = 0;             // of the sheets that these lie on
    float _keptDensity = 0;        // that the cache has been asked to keep
};

// In documents: the name.
const Type& typeOf(const Picture* const*);

// All pictures of a folder, by their path without an ending: "gems/blue". An SVG is drawn at the size that
// the screen needs when it is seen for the first time; so is a picture of pixels that shows much smaller.
class Pictures {
public:
    // What has been drawn is kept in a file for the next start, if one is given.
    Pictures(std::filesystem::path folder, Sheets& sheets, const std::filesystem::path& cache = {});

    // Absent when there is no such file, and when it is no picture, which the log tells.
    const Picture* find(std::string_view name);

    // Puts a picture under a name of its own, such as one that was downloaded. An old one of that name
    // changes into it.
    const Picture* add(std::string_view name, Pixels pixels);

    // An upright screen shows about half of a square backdrop, and the rest need be neither drawn nor kept. This gives
    // the narrowest middle of a large SVG that holds so much of its width, and any other picture as it is.
    const Picture& middleOf(const Picture& picture, float seenPart);

    // Takes the files as they are now, for hot reloading.
    void reload();

    // Where the picture lies, sharp enough for so many pixels per unit. Absent when it hasn't been drawn yet:
    // then it is noted, and `complete` draws all that were.
    const Patch* patch(const Picture& picture, float density, Look look = Look::Painted);

    // Draws what is missing, on all processors. Tells whether anything was, and the frame is to be put together again.
    bool complete();

    // Asks in every frame for a large picture that isn't seen yet, such as another page of a map. One that will come
    // into sight soon is made ready; one that may some day is drawn into the cache. No frame waits for either: `goOn`
    // draws one at a time on another thread.
    enum class Sight : std::uint8_t { Soon, SomeDay };
    void drawAhead(const Picture& picture, float density, Sight sight);

    // After a frame: goes on drawing ahead, and lets go of large pictures that nobody asks for any more.
    void goOn();

private:
    struct Missing {
        Picture* picture;
        std::size_t raster;
    };

    struct Ahead {
        Picture* picture;
        float density;
        Sight sight;
    };

    struct Drawing;

    std::unique_ptr<Picture> load(std::string_view name) const;
    float possible(const Picture& picture, float density) const;
    Picture::Raster* rasterFor(Picture& picture, float density, Look look);
    static SDL_Point pixelsOf(const Picture& picture, float density);
    Drawing draw(const Picture& picture, float density, Look look) const;
    Pixels drawAlone(const Picture& picture, float density, Look look);
    void begin(const Ahead& ahead);
    void letGo();

    std::filesystem::path _folder;
    Sheets& _sheets;
    PictureCache _cache;
    std::map<std::string, std::unique_ptr<Picture>, std::less<>> _pictures;
    std::vector<Missing> _missing;
    unsigned _frames = 0;
    std::optional<Ahead> _next;
    Ahead _underWay{};
    std::future<Pixels> _drawnAhead;  // of what is under way
};

// Every picture below a folder that can't be drawn as it was meant, as "gems/blue.svg: line 12, <use>: is not drawn".
std::vector<std::string> checkPictures(const std::filesystem::path& folder);

}  // namespace platform
