#include "platform/render/Pictures.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <thread>
#include <unistd.h>
#include <utility>

#include "platform/data/Resources.h"
#include "platform/render/Crop.h"
#include "platform/render/Svg.h"
#include "platform/scene/Log.h"

namespace platform {

namespace {

constexpr const char* endings[] = {".svg", ".png", ".jpg"};
constexpr int largeArea = 1 << 20;  // pixels

// Few, so that a window that is being resized isn't drawn anew all the time: for phones of 9:20 and of 9:16.
constexpr struct {
    std::string_view ending;
    double width;
} middles[] = {{"#narrow", 0.46}, {"#upright", 0.58}};

constexpr float smallestBackdrop = 1024;

// Such a middle is a picture with a name of its own: "screens/title#narrow". Absent for every other name.
struct Middle {
    std::string_view wholeName;
    Crop crop;
};
std::optional<Middle> middleNamed(std::string_view name) {
    for (const auto& [ending, width] : middles)
        if (name.ends_with(ending))
            return Middle{name.substr(0, name.size() - ending.size()), {.left = (1 - width) / 2, .width = width}};
    return std::nullopt;
}

std::uint32_t alpha(std::uint32_t pixel) { return pixel >> 24; }

// Alpha bleeding: gives transparent pixels the colour of a neighbour. Bilinear filtering mixes neighbours, and the
// black of a transparent pixel would show as a dark seam.
void bleed(Pixels& pixels) {
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            if (alpha(pixels.row(y)[x]) != 0) continue;
            pixels.row(y)[x] = 0;
            for (auto [nx, ny] : {std::pair{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}})
                if (nx >= 0 && ny >= 0 && nx < pixels.width && ny < pixels.height && alpha(pixels.row(ny)[nx]) != 0)
                    pixels.row(y)[x] = pixels.row(ny)[nx] & 0xFFFFFF;
        }
}

// The shape in white. Soft shadows don't belong to it.
void takeShape(Pixels& pixels) {
    constexpr std::uint32_t shadow = 100;  // the alpha of the darkest
    for (std::uint32_t& pixel : pixels.words)
        pixel = 0xFFFFFF | (std::max(alpha(pixel), shadow) - shadow) * 255 / (255 - shadow) << 24;
}

// What is left of the shape when a blurred copy of it is moved towards the light and taken away.
void takeRim(Pixels& pixels) {
    takeShape(pixels);
    int width = pixels.width, height = pixels.height, depth = std::max(1, std::min(width, height) / 32);
    std::vector<float> cover(pixels.words.size());
    std::transform(pixels.words.begin(), pixels.words.end(), cover.begin(),
                   [](std::uint32_t pixel) { return float(alpha(pixel)) / 255; });
    blur(cover, width, height, depth);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            int fromX = x - depth, fromY = y - depth;
            float shade = fromX < 0 || fromY < 0 ? 0 : cover[std::size_t(fromY * width + fromX)];
            pixels.row(y)[x] = 0xFFFFFF | std::uint32_t((1 - shade) * float(alpha(pixels.row(y)[x]))) << 24;
        }
}

// A little too coarse or too fine can't be seen, and a picture that grows isn't drawn in every frame.
bool isCloseTo(float drawn, float density) { return drawn > density * 0.85f && drawn < density * 1.6f; }

template <class Work>
void onAllProcessors(std::size_t count, const Work& work) {
    std::atomic<std::size_t> next = 0;
    auto help = [&] {
        for (std::size_t i; (i = next++) < count;) work(i);
    };
    std::vector<std::future<void>> helpers;  // each waits for its thread when it goes
    for (std::size_t i = 1; i < std::min<std::size_t>(count, std::thread::hardware_concurrency()); ++i)
        helpers.push_back(std::async(std::launch::async, help));
    help();
    for (std::future<void>& helper : helpers) helper.get();
}

}  // namespace

// The pixels of a picture, on their way to a sheet.
struct Pictures::Drawing {
    Pixels painted;
    std::optional<std::uint64_t> freshKey = {};  // of an SVG that the cache doesn't have yet
    std::optional<Pixels> inWhite = {};          // for the other looks

    static Drawing of(const Pixels& original, int width, int height) {
        Drawing drawing{shrink(original, width, height)};
        bleed(drawing.painted);  // an SVG is drawn like that already
        return drawing;
    }

    static Drawing of(std::string_view svg, int width, int height, const PictureCache& cache) {
        const std::uint64_t key = PictureCache::key(svg, width, height);
        if (std::optional<Pixels> kept = cache.find(key)) return {std::move(*kept)};
        return {drawSvg(svg, width, height), key};
    }

    void take(Look look) {
        if (look == Look::Shape) takeShape(inWhite.emplace(painted));
        if (look == Look::Rim) takeRim(inWhite.emplace(painted));
    }

    Pixels& seen() { return inWhite ? *inWhite : painted; }
};

Pictures::Pictures(std::filesystem::path folder, Sheets& sheets, const std::filesystem::path& cache)
    : _folder(std::move(folder)), _sheets(sheets), _cache(cache) {}

const Picture* Pictures::find(std::string_view name) {
    auto known = _pictures.find(name);
    if (known == _pictures.end()) known = _pictures.emplace(name, load(name)).first;
    return known->second.get();
}

const Picture& Pictures::middleOf(const Picture& picture, float seenPart) {
    if (picture.size().x < smallestBackdrop) return picture;
    for (const auto& [ending, width] : middles) {
        if (seenPart > width) continue;
        thread_local std::string name;  // keeps its room: a quiet frame allocates nothing
        const Picture* middle = find(name.assign(picture.name()).append(ending));
        return middle ? *middle : picture;
    }
    return picture;
}

void Pictures::reload() {
    complete();
    _drawnAhead = {};
    std::erase_if(_pictures, [](const auto& known) { return !known.second; });
    for (const auto& [name, picture] : _pictures)
        if (auto changed = load(name)) *picture = std::move(*changed);
}

std::unique_ptr<Picture> Pictures::load(std::string_view name) const {
    if (const std::optional<Middle> middle = middleNamed(name)) {
        std::unique_ptr<Picture> picture = load(middle->wholeName);
        if (!picture) return nullptr;
        picture->_name = name;
        picture->_size.x = std::round(picture->_size.x * float(middle->crop.width));
        picture->_svg = cropSvg(picture->_svg, middle->crop, picture->_size.x, picture->_size.y).value_or("");
        return picture->_svg.empty() ? nullptr : std::move(picture);
    }
    for (const char* ending : endings) {
        std::filesystem::path file = _folder / (std::string(name) + ending);
        std::optional<std::string> content = readFile(file);
        if (!content) continue;

        auto picture = std::make_unique<Picture>();
        picture->_name = name;
        if (file.extension() == ".svg") {
            SvgHead head = readSvgHead(*content);
            picture->_size = {head.width, head.height};
            picture->_border = {head.left, head.top, head.right, head.bottom};
            picture->_isSoft = head.isSoft;
            picture->_svg = std::move(*content);
        } else if (std::optional<Pixels> pixels = decodePicture(*content)) {
            picture->_size = {float(pixels->width), float(pixels->height)};
            picture->_pixels = std::move(*pixels);
        }
        if (picture->_size.x > 0 && picture->_size.y > 0) return picture;
        log(LogLevel::Error, file.string() + " is no picture");
        return nullptr;
    }
    return nullptr;
}

const Picture* Pictures::add(std::string_view name, Pixels pixels) {
    auto& picture = _pictures[std::string(name)];
    if (_underWay.picture == picture.get()) _drawnAhead = {};
    if (picture)
        std::erase_if(_missing, [&](const Missing& missing) { return missing.picture == picture.get(); });
    else
        picture = std::make_unique<Picture>();
    *picture = Picture();
    picture->_name = name;
    picture->_size = {float(pixels.width), float(pixels.height)};
    picture->_pixels = std::move(pixels);
    return picture.get();
}

const Patch* Pictures::patch(const Picture& asked, float density, Look look) {
    Picture& picture = const_cast<Picture&>(asked);  // the pictures are ours; others only look at them
    density = possible(picture, density);
    if (const Picture::Raster* known = rasterFor(picture, density, look))
        return known->patch.sheet ? &known->patch : nullptr;
    picture._rasters.push_back({look, density, {}});
    _missing.push_back({&picture, picture._rasters.size() - 1});
    return nullptr;
}

// No sharper than is of use.
float Pictures::possible(const Picture& picture, float density) const {
    const float longest = std::max(picture._size.x, picture._size.y), least = 1 / longest;
    float most = float(_sheets.largest()) / longest;
    if (picture._svg.empty()) most = std::min(most, 1.0f);
    if (picture._isSoft) density = 1;
    return density > least ? std::min(density, most) : least;
}

Picture::Raster* Pictures::rasterFor(Picture& picture, float density, Look look) {
    if (picture._age != _sheets.age()) {
        picture._rasters.clear();
        std::erase_if(_missing, [&](const Missing& one) { return one.picture == &picture; });
        picture._age = _sheets.age();
    }
    Picture::Raster* best = nullptr;
    for (Picture::Raster& raster : picture._rasters)
        if (raster.look == look && isCloseTo(raster.density, density) &&
            (!best || std::abs(raster.density - density) < std::abs(best->density - density)))
            best = &raster;
    if (best) best->isAsked = true;
    return best;
}

bool Pictures::complete() {
    // Some may have been forgotten meanwhile.
    std::erase_if(_missing, [](const Missing& one) { return one.raster >= one.picture->_rasters.size(); });
    if (_missing.empty()) return false;

    const auto rasterOf = [](const Missing& one) -> Picture::Raster& { return one.picture->_rasters[one.raster]; };
    const auto drawTogether = [&](const std::vector<Missing>& batch) {
        std::vector<Drawing> drawings(batch.size());
        onAllProcessors(batch.size(), [&](std::size_t i) {
            drawings[i] = draw(*batch[i].picture, rasterOf(batch[i]).density, rasterOf(batch[i]).look);
        });
        std::vector<PictureCache::Drawn> fresh;
        for (std::size_t i = 0; i < batch.size(); ++i) {
            rasterOf(batch[i]).patch = _sheets.add(drawings[i].seen());
            if (drawings[i].freshKey) fresh.push_back({*drawings[i].freshKey, std::move(drawings[i].painted)});
        }
        _cache.add(std::move(fresh));
    };

    // A large one keeps the processors busy by itself. The others go in batches as large as that, which use the same
    // memory one after the other.
    std::vector<Missing> batch;
    int batchArea = 0;
    for (const Missing& one : _missing) {
        Picture::Raster& raster = rasterOf(one);
        const auto [width, height] = pixelsOf(*one.picture, raster.density);
        if (width * height >= largeArea) {
            if (_drawnAhead.valid() && _underWay.picture == one.picture)
                _drawnAhead.wait();  // and find it in the cache
            raster.patch = _sheets.addAlone(drawAlone(*one.picture, raster.density, raster.look));
            continue;
        }
        batch.push_back(one);
        if ((batchArea += width * height) < largeArea) continue;
        drawTogether(std::exchange(batch, {}));
        batchArea = 0;
    }
    drawTogether(batch);
    _missing.clear();
    _next.reset();  // it may be among these
    return true;
}

void Pictures::drawAhead(const Picture& asked, float density, Sight sight) {
    Picture& picture = const_cast<Picture&>(asked);
    density = possible(picture, density);
    const bool isDone = sight == Sight::Soon ? rasterFor(picture, density, Look::Painted) != nullptr
                                             : isCloseTo(picture._keptDensity, density);
    if (!isDone && !_next) _next = {&picture, density, sight};
}

void Pictures::goOn() {
    constexpr unsigned patience = 32;  // frames
    if (++_frames % patience == 0) letGo();

    const std::optional<Ahead> next = std::exchange(_next, {});
    if (!_drawnAhead.valid()) {
        if (next) begin(*next);
    } else if (_drawnAhead.wait_for(std::chrono::seconds()) == std::future_status::ready) {
        Pixels pixels = _drawnAhead.get();
        auto [picture, density, sight] = _underWay;
        if (sight == Sight::Soon && !rasterFor(*picture, density, Look::Painted))
            picture->_rasters.push_back({Look::Painted, density, _sheets.addAlone(std::move(pixels))});
    }
}

void Pictures::begin(const Ahead& ahead) {
    Picture& picture = *ahead.picture;
    const float density = ahead.density;
    if (ahead.sight == Sight::SomeDay) {
        picture._keptDensity = density;
        const auto [width, height] = pixelsOf(picture, density);
        if (_cache.contains(PictureCache::key(picture._svg, width, height))) return;
    }
    _underWay = ahead;
    _drawnAhead = std::async(std::launch::async, [this, &picture, density] {
        // Of this thread and those that it begins: the frames go first.
        [[maybe_unused]] const int priority = nice(10);
        return drawAlone(picture, density, Look::Painted);
    });
}

// Second chance, as in page replacement: whoever was asked for since the last time stays.
void Pictures::letGo() {
    for (const auto& [name, picture] : _pictures) {
        if (!picture || picture->_age != _sheets.age()) continue;
        std::erase_if(picture->_rasters, [this](const Picture::Raster& raster) {
            return !raster.isAsked && _sheets.removeAlone(raster.patch.sheet);
        });
        for (Picture::Raster& raster : picture->_rasters) raster.isAsked = false;
    }
}

SDL_Point Pictures::pixelsOf(const Picture& picture, float density) {
    const auto pixels = [&](float length) { return std::max(1, int(std::lround(length * density))); };
    return {pixels(picture._size.x), pixels(picture._size.y)};
}

Pictures::Drawing Pictures::draw(const Picture& picture, float density, Look look) const {
    const auto [width, height] = pixelsOf(picture, density);
    Drawing drawing = picture._svg.empty() ? Drawing::of(picture._pixels, width, height)
                                           : Drawing::of(picture._svg, width, height, _cache);
    drawing.take(look);
    return drawing;
}

Pixels Pictures::drawAlone(const Picture& picture, float density, Look look) {
    Drawing drawing = draw(picture, density, look);
    if (drawing.freshKey) _cache.addNow(*drawing.freshKey, drawing.painted);
    return std::move(drawing.seen());
}

std::vector<std::string> checkPictures(const std::filesystem::path& folder) {
    std::vector<std::string> faults;
    std::vector<std::filesystem::path> files;
    if (std::filesystem::is_directory(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    for (const std::filesystem::path& file : files) {
        std::string name = file.lexically_relative(folder).string() + ": ";
        std::string content = readFile(file).value_or("");
        if (file.extension() == ".svg") {
            for (const SvgFault& fault : checkSvg(content)) faults.push_back(name + fault.text());
            SvgHead head = readSvgHead(content);
            if (head.width <= 0 || head.height <= 0) faults.push_back(name + "says no width and height");
        } else if (std::find(std::begin(endings), std::end(endings), file.extension()) != std::end(endings)) {
            if (!decodePicture(content)) faults.push_back(name + "is no picture");
        }
    }
    return faults;
}

}  // namespace platform
