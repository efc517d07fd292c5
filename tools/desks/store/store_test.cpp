// The bench of the store adapter, over the practice store.

#include "app/standins/StandIns.h"
#include "platform/program/Program.h"
#include "tools/desks/store/IAP_Demo.h"

namespace {

// Holds the adapter while the bench comes and goes.
struct StoreHost : platform::Component {
    explicit StoreHost(app::StoreSdk& store) : adapter(*this, store) {}

    app::IAPAdapter adapter;
};

}  // namespace

int main(int argc, char** argv) {
    return platform::Program::start(
        {.name = "store_test", .title = "Gemwend: store test"}, argc, argv, [](platform::Program& program) {
            platform::World& world = program.world();
            program.scenes().registerComponents<tools::IAP_Demo>();
            auto& host = world.root().addChild("Store").add<StoreHost>(app::makeStandIns(world).store);
            tools::IAP_Demo::open(world, &host.adapter);
        });
}
