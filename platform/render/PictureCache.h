#pragma once

#include <cstdint>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/render/Pixels.h"
#include "platform/scene/Worker.h"

namespace platform {

// A disk cache of rasterised SVG, so that the next start only reads it: an append-only file. The key is a hash of
// source and size (content-addressed), so a changed picture is simply a miss. A changed rasteriser is none: see `mark`.
// Any thread may call it.
class PictureCache {
public:
    // Without a file nothing is kept. One that grew too large or is damaged begins anew.
    explicit PictureCache(const std::filesystem::path& file);
    ~PictureCache();

    static std::uint64_t key(std::string_view source, int width, int height);

    bool contains(std::uint64_t key) const { return placeOf(key).has_value(); }
    std::optional<Pixels> find(std::uint64_t key) const;

    struct Drawn {
        std::uint64_t key;
        Pixels pixels;
    };
    void add(std::vector<Drawn> pictures);  // written while the program goes on
    void addNow(std::uint64_t key, const Pixels& pixels);

private:
    struct Head {
        std::uint64_t key;
        std::int32_t width, height;
        std::uint64_t mark;  // tells a record from rubbish
        std::uint64_t sum;   // of the pixels: a power cut may leave zeros in their place
    };

    std::optional<std::int64_t> placeOf(std::uint64_t key) const;

    int _file = -1;
    std::mutex _appending;
    mutable std::mutex _looking;
    std::unordered_map<std::uint64_t, std::int64_t> _places;  // of the heads
    Worker _writer;
};

}  // namespace platform
