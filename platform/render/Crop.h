#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

class Picture;
class Pictures;

// A rectangle in parts of a picture's size, with y down.
struct Crop {
    double left = 0, top = 0, width = 1, height = 1;
};

// Only an SVG with a view box can be cropped.
bool canCrop(std::string_view svg);

// That part of an SVG as an SVG of its own, in the size given. Absent for one that can't be cropped.
std::optional<std::string> cropSvg(std::string_view svg, const Crop& crop, double width, double height);

// An upright screen shows about half of a square backdrop, and the rest need be neither drawn nor kept. This gives
// the narrowest middle of a large SVG that holds so much of its width, and any other picture as it is.
const Picture& middleOf(Pictures& pictures, const Picture& picture, float seenPart);

// Such a middle is a picture with a name of its own: "screens/title#narrow". Absent for every other name.
struct Middle {
    std::string_view wholeName;
    Crop crop;
};
std::optional<Middle> middleNamed(std::string_view name);

}  // namespace platform
