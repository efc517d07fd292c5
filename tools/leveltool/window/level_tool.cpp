// Makes a level with the mouse (docs/level_tool.md).
#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "tools/leveltool/desk/Controls.h"
#include "tools/leveltool/window/LevelTool.h"

namespace {

void openTool(platform::Program& program) {
    framework::registerFrameworkComponents(program.scenes());
    level::registerLevelComponents(program.scenes());
    tools::registerDeskComponents(program.scenes());

    std::optional<tools::AdminServer> server;
    if (const auto file = program.options().text("--server")) server = tools::AdminServer::read(*file);
    tools::LevelTool& tool = tools::LevelTool::open(program.scenes(), server);
    if (const auto document = program.options().textAt(0)) tool.openDocument(*document);
}

}  // namespace

int main(int argc, char** argv) {
    return platform::Program::start({.name = "level_tool",
                                     .title = "Level tool",
                                     .arguments = "[DOCUMENT]",
                                     .options = {{"--server", "FILE", "names the admin server, as for seedgen"}},
                                     .width = 1440,
                                     .height = 900},
                                    argc, argv, openTool);
}
