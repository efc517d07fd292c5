// Makes a PNG of each picture, in the picture's own size. It is for those that are downloaded, which can't be SVG:
// make_png assets/server/pictures/*.svg
#include <cstdio>
#include <filesystem>

#include "platform/data/Resources.h"
#include "platform/render/Pixels.h"
#include "platform/render/Svg.h"

int main(int argc, char** argv) {
    using namespace platform;
    if (argc < 2) return std::fputs("make_png PICTURE.svg...\n", stderr), 2;
    for (int i = 1; i < argc; ++i) {
        const std::string svg = readFile(argv[i]).value_or("");
        const SvgHead head = readSvgHead(svg);
        if (head.width < 1 || head.height < 1) return std::fprintf(stderr, "%s is no picture\n", argv[i]), 1;
        if (const auto faults = checkSvg(svg); !faults.empty())
            return std::fprintf(stderr, "%s, %s\n", argv[i], faults.front().text().c_str()), 1;
        const auto png = std::filesystem::path(argv[i]).replace_extension(".png");
        if (!writePng(png, drawSvg(svg, int(head.width), int(head.height))))
            return std::fprintf(stderr, "%s can't be written\n", png.c_str()), 1;
    }
}
