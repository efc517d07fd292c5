// What the map costs at 1080x2400: drawing its pictures, a quiet frame, and a drag from the first level to the last,
// without rasterising the frames. Ends with 1 when a quiet frame allocates or the drag doesn't reach the last page.
#include <chrono>
#include <cstdio>
#include <thread>

#include "framework/components/Components.h"
#include "platform/program/InputScript.h"
#include "platform/program/Program.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/map/Components.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapController.h"

namespace {

using namespace platform;

// With a pause as a display leaves it, in which the next pages are drawn.
void show(Frames& frames, World& world) {
    frames.measure(world);
    std::this_thread::sleep_for(std::chrono::milliseconds(4));
}

int measure(const Options&) {
    const TemporaryFolder data;
    const auto program = Program::headless({"--size", "1080x2400", "--frames", "1", "--data", data.string()});
    framework::registerFrameworkComponents(program->scenes());
    ui::registerMapComponents(program->scenes());
    World& world = program->world();
    const Graphics& graphics = world.get<Graphics>();
    auto& map = *program->scenes().create("Map").get<ui::MapController>();
    for (int node = 0; node < map.mapNodesCount(); ++node) map.setLevel(node, node + 1, app::NodeType::Completed, 2);
    map.setPlayerToNode(0);
    map.setFocusAtNode(0);

    Frames first, settling, quiet, drag;
    first.measure(world);
    first.print("the first frame, which draws the page in sight");
    std::printf("pictures: %zu MB\n", graphics.pictureBytes() >> 20);

    for (int frame = 0; frame < 1800; ++frame) show(settling, world);  // until every prop has shown itself
    for (int frame = 0; frame < 600; ++frame) quiet.measure(world);
    quiet.print("quiet");

    for (int swipe = 0; swipe < 14; ++swipe) {
        program->script().play("drag", "drag 90% 50% to 10% 50% in 40");
        while (!program->script().isOver()) show(drag, world);
    }
    drag.print("a drag from level 1 to 60");
    const bool isAtTheEnd = map.mapComponent->currentLocation() == ui::MapComponent::locationsCount - 1;
    return !isAtTheEnd || quiet.allocations > 0;
}

}  // namespace

int main(int argc, char** argv) {
    return runMain({.name = "map_bench", .purpose = "Times the map's frames."}, argc, argv, measure);
}
