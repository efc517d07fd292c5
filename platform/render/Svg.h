#pragma once

#include <string>
#include <string_view>
#include <vector>

// Pictures are drawn from a part of SVG. The rasteriser drops the rest without a word, or draws it
// wrongly, so a picture is checked before it goes into the game.
namespace platform {

struct SvgFault {
    int line;
    std::string element;
    std::string reason;

    std::string text() const;  // "line 12, <use>: is not drawn"
};

// All that wouldn't be drawn as its author meant it.
std::vector<SvgFault> checkSvg(std::string_view text);

// What the first element says of the whole picture.
struct SvgHead {
    float width = 0, height = 0;  // 0: it is no SVG, or says no size
    // data-border="20 20 20 20": what keeps its size when it is stretched
    float left = 0, top = 0, right = 0, bottom = 0;
    bool isSoft = false;  // data-soft="true": a glow, which has nothing to show when it is large
};
SvgHead readSvgHead(std::string_view text);

}  // namespace platform
