#include <gtest/gtest.h>

#include "app/standins/StandIns.h"
#include "platform/program/Program.h"
#include "tools/desks/store/IAP_Demo.h"

TEST(StoreBench, WritesWhatTheAdapterTells) {
    auto program = platform::Program::headless();
    platform::World& world = program->world();
    program->scenes().registerComponents<tools::IAP_Demo>();
    tools::IAP_Demo& alone = tools::IAP_Demo::open(world, nullptr);
    ASSERT_EQ(program->play("tap Start \n wait for Messages \"IAP manager dont find!\""), "");
    alone.object().destroy();

    app::IAPAdapter adapter(world.root().add<platform::Component>(), app::makeStandIns(world).store);
    tools::IAP_Demo::open(world, &adapter);
    ASSERT_EQ(program->play("tap Start \n wait for Messages \"IAPManager OnProductListLoadet\" \n tap Reload \n wait "
                            "for no Line \n wait 2"),
              "");
    adapter.emulateValidationFromServer = true;
    adapter.buy("gemwend.coins.1");
    ASSERT_EQ(program->play("expect Messages \"On purchased: gemwend.coins.1\" \n tap Reload"), "");
    adapter.reloadProductList();
    EXPECT_EQ(program->play("wait 290 \n expect no Line \n wait 20 \n expect Line"), "");
}
