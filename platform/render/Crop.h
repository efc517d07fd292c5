#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

// A rectangle in parts of a picture's size, with y down.
struct Crop {
    double left = 0, top = 0, width = 1, height = 1;
};

// Only an SVG with a view box can be cropped.
bool canCrop(std::string_view svg);

// That part of an SVG as an SVG of its own, in the size given. Absent for one that can't be cropped.
std::optional<std::string> cropSvg(std::string_view svg, const Crop& crop, double width, double height);

}  // namespace platform
