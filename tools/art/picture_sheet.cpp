// Pictures side by side, as small as players see them, in colour and below in grey:
// picture_sheet sheet.png 64 assets/pictures/level/gem_*.svg
#include <algorithm>
#include <stdexcept>

#include "platform/data/Options.h"
#include "platform/data/Resources.h"
#include "platform/render/Pixels.h"
#include "platform/render/Svg.h"

namespace {

using namespace platform;

constexpr std::uint32_t ground = 0xFF332873;  // that of the board

// Lays one colour over another, weighted by the alpha of the upper one; the lower one's alpha is
// ignored and the result is opaque. At alpha 128, 255 over 51 gives (255 * 128 + 51 * 127) / 255 =
// 153.
std::uint32_t over(std::uint32_t below, std::uint32_t above) {
    std::uint32_t alpha = above >> 24, mixed = 0xFF000000;
    for (int part = 0; part < 24; part += 8)
        mixed |= ((above >> part & 255) * alpha + (below >> part & 255) * (255 - alpha)) / 255 << part;
    return mixed;
}

// The weights add up to 256, so white stays 255. The product with 0x010101 puts the same byte into
// all three colours.
std::uint32_t grey(std::uint32_t colour) {
    std::uint32_t light = ((colour >> 16 & 255) * 54 + (colour >> 8 & 255) * 183 + (colour & 255) * 19) / 256;
    return 0xFF000000 | light * 0x010101;
}

int drawSheet(const Options& options) {
    const std::vector<std::string>& arguments = options.arguments();
    const int size = *options.numberAt(1, 1);
    // The rows are rounded up: 13 pictures take 12 columns and (13 + 11) / 12 = 2 rows.
    const int count = int(arguments.size()) - 2, columns = std::min(count, 12), rows = (count + columns - 1) / columns;
    // An eighth more than the picture leaves a gap: at size 64 a cell is 72, with 4 pixels on
    // either side.
    const int cell = size + size / 8;
    Pixels sheet(columns * cell, 2 * rows * cell);
    std::fill(sheet.words.begin(), sheet.words.end(), ground);
    for (int i = 0; i < count; ++i) {
        const std::string& file = arguments[std::size_t(2 + i)];
        const std::string svg = readFile(file).value_or("");
        if (svg.empty()) throw std::runtime_error(file + " can't be read");
        const SvgHead head = readSvgHead(svg);
        // The longer side becomes SIZE and the other keeps its proportion: 100 x 50 at size 64
        // becomes 64 x 32. The 1.0f keeps an empty head from dividing by zero, and the max around
        // each side keeps a very thin picture at one pixel.
        const float longest = std::max({head.width, head.height, 1.0f});
        const Pixels picture = drawSvg(svg, std::max(1, int(float(size) * head.width / longest)),
                                       std::max(1, int(float(size) * head.height / longest)));
        // Pictures smaller than their cell stand in its middle.
        const int left = i % columns * cell + (cell - picture.width) / 2;
        const int top = i / columns * cell + (cell - picture.height) / 2;
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                std::uint32_t& pixel = sheet.row(top + y)[left + x];
                pixel = over(pixel, picture.row(y)[x]);
            }
    }
    const auto half = std::ptrdiff_t(sheet.words.size() / 2);
    // The upper half of the words is the coloured half of the sheet, so this has to come after the
    // last picture is drawn.
    std::transform(sheet.words.begin(), sheet.words.begin() + half, sheet.words.begin() + half, grey);
    if (!writePng(arguments[0], sheet)) throw std::runtime_error(arguments[0] + " can't be written");
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "picture_sheet",
                                .arguments = "FILE.png SIZE PICTURE.svg...",
                                .purpose = "Draws pictures side by side, SIZE pixels each, in colour and in grey."};
    return platform::runMain(usage, argc, argv, drawSheet);
}
