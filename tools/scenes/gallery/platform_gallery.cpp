// Every element, material, particle system, movement and gesture there is, on a few pages.
#include "platform/program/Program.h"
#include "tools/scenes/gallery/Gallery.h"

int main(int argc, char** argv) {
    using namespace platform;
    return Program::start(
        {.name = "platform_gallery", .title = "Gallery", .arguments = "[PAGE]"}, argc, argv, [](Program& program) {
            tools::registerGalleryComponents(program.scenes());
            tools::Gallery& gallery = *program.scenes().create("gallery/Gallery").find<tools::Gallery>();
            if (!program.arguments().empty()) gallery.open(program.arguments()[0]);
        });
}
