// Steps through a play of the seed generator (docs/level_tool.md).
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/leveltool/replay/ReplayViewer.h"

namespace {

void openViewer(platform::Program& program) {
    level::registerLevelComponents(program.scenes());
    tools::registerDeskComponents(program.scenes());

    tools::ReplayViewer& viewer = tools::ReplayViewer::open(program.scenes());
    if (const auto pack = program.options().textAt(0)) viewer.openPack(*pack);
}

}  // namespace

int main(int argc, char** argv) {
    return platform::Program::start(
        {.name = "replay_viewer", .title = "Replay viewer", .arguments = "[PACK]", .width = 1440, .height = 900}, argc,
        argv, openViewer);
}
