#include "ui/map/CreateRapmTextures.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <string>

#include "platform/scene/Log.h"

namespace ui {

using namespace platform;

namespace {

std::uint32_t colourAt(const Pixels& ramp, int x) { return ramp.words.at(std::size_t(std::min(x, ramp.width - 1))); }

std::uint32_t blended(std::uint32_t from, std::uint32_t to, float part) {
    std::uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8)
        result |= std::uint32_t(std::lround(std::lerp(float(from >> shift & 255), float(to >> shift & 255), part)))
                  << shift;
    return result;
}

}  // namespace

std::filesystem::path CreateRapmTextures::intarpolateRampTexture(int baseLocation,
                                                                 const std::filesystem::path& dataFolder) const {
    const Pixels& from = ramps.at(std::size_t(baseLocation));
    const Pixels& to = ramps[std::min(std::size_t(baseLocation) + 1, ramps.size() - 1)];
    Pixels texture(textureWidth, textureHeight);
    for (int y = 0; y < textureHeight; ++y)
        for (int x = 0; x < textureWidth; ++x)
            texture.row(y)[x] =
                blended(colourAt(from, x), colourAt(to, x), float(y) / float(std::max(1, textureHeight - 1)));

    const std::string name = "Lut_Loc_" + std::to_string(baseLocation) + std::to_string(baseLocation + 1) + ".png";
    const std::filesystem::path file = dataFolder / "RampTextures" / name;
    std::filesystem::create_directories(file.parent_path());
    if (!writePng(file, texture)) throw std::runtime_error(file.string() + " can't be written");
    log(LogLevel::Log, "Created Ramp texrure: " + file.string());
    return file;
}

}  // namespace ui
