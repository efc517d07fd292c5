// For the pictures that are downloaded, which can't be SVG: make_png assets/server/pictures/*.svg
#include <filesystem>
#include <stdexcept>

#include "platform/data/Options.h"
#include "platform/data/Resources.h"
#include "platform/render/Pixels.h"
#include "platform/render/Svg.h"

namespace {

using namespace platform;

// The arguments are taken in order and the first bad one throws, so the pictures written before it
// stay and those after it aren't touched.
int makePngs(const Options& options) {
    for (const std::string& file : options.arguments()) {
        // A file that can't be read counts as an empty text and is left to the checks below.
        const std::string svg = readFile(file).value_or("");
        const SvgHead head = readSvgHead(svg);
        // The casts below cut fractions off, so a side under 1 would become 0 pixels wide or high;
        // 24.9 becomes 24.
        if (head.width < 1 || head.height < 1) throw std::runtime_error(file + " is no picture");
        if (const auto faults = checkSvg(svg); !faults.empty())
            throw std::runtime_error(file + ", " + faults.front().text());
        const auto png = std::filesystem::path(file).replace_extension(".png");
        if (!writePng(png, drawSvg(svg, int(head.width), int(head.height))))
            throw std::runtime_error(png.string() + " can't be written");
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const Usage usage{.name = "make_png",
                      .arguments = "PICTURE.svg...",
                      .purpose = "Writes a PNG beside each picture, in the picture's own size."};
    return runMain(usage, argc, argv, makePngs);
}
