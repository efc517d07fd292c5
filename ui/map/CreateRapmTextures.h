#pragma once

#include <filesystem>
#include <vector>

#include "platform/render/Pixels.h"

namespace ui {

// For the map's artists: blends the colour ramp of a place into the next one's, as a look-up texture.
// No caller yet.
struct CreateRapmTextures {
    static constexpr int textureWidth = 256;

    std::vector<platform::Pixels> ramps;  // one for each place; only the first row counts
    int textureHeight = 2;

    // Writes "RampTextures/Lut_Loc_01.png" for place 0 below the folder, and gives that file. Throws when there is no
    // such ramp or the file can't be written.
    std::filesystem::path intarpolateRampTexture(int baseLocation, const std::filesystem::path& dataFolder) const;
};

}  // namespace ui
