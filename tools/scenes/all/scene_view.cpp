// Shows a scene document alone, and again whenever a file of the game changes: scene_view ui/Button
#include <stdexcept>

#include "platform/program/Program.h"
#include "platform/program/Viewer.h"
#include "tools/scenes/all/Components.h"

int main(int argc, char** argv) {
    using namespace platform;
    return Program::start({.name = "scene_view", .title = "scene_view", .arguments = "DOCUMENT"}, argc, argv,
                          [](Program& program) {
                              tools::registerAllComponents(program.scenes());
                              const std::string& document = program.arguments()[0];
                              if (!program.scenes().assets().has("scenes/" + document))
                                  throw std::invalid_argument("there is no document " + document);
                              program.world().root().add<Viewer>(document);
                          });
}
