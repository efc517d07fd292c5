#include "platform/render/Crop.h"

#include <sstream>

namespace platform {

namespace {

constexpr std::string_view viewBoxName = "viewBox=\"";

// The <svg> tag's view box, and all that follows the tag.
struct Viewed {
    Crop box;
    std::string_view body;
};

std::optional<Viewed> readViewBox(std::string_view svg) {
    const std::size_t begin = svg.find("<svg"), end = svg.find('>', begin), found = svg.find(viewBoxName, begin);
    if (end == svg.npos || found > end) return std::nullopt;
    Crop box;
    std::istringstream numbers(std::string(svg.substr(found + viewBoxName.size(), end - found)));
    if (!(numbers >> box.left >> box.top >> box.width >> box.height)) return std::nullopt;
    return Viewed{box, svg.substr(end + 1)};
}

}  // namespace

bool canCrop(std::string_view svg) { return readViewBox(svg).has_value(); }

std::optional<std::string> cropSvg(std::string_view svg, const Crop& crop, double width, double height) {
    const std::optional<Viewed> viewed = readViewBox(svg);
    if (!viewed) return std::nullopt;
    const Crop& box = viewed->box;

    std::ostringstream cropped;
    cropped.precision(9);
    cropped << "<svg width=\"" << width << "\" height=\"" << height << "\" preserveAspectRatio=\"none\" " << viewBoxName
            << box.left + crop.left * box.width << ' ' << box.top + crop.top * box.height << ' '
            << crop.width * box.width << ' ' << crop.height * box.height << "\">" << viewed->body;
    return std::move(cropped).str();
}

}  // namespace platform
