#include <gtest/gtest.h>

#include "framework/device/ScreenManager.h"

using framework::ScreenManager;
using framework::ScreenOrientationType;
using enum framework::ScreenOrientationType;

namespace {

TEST(ScreenManager, ReportsEachNewShapeAtTheEndOfItsFrame) {
    platform::World world;
    auto& manager = world.root().add<ScreenManager>();
    std::vector<ScreenOrientationType> reports;
    auto listening = manager.screenOrientationChanged.connect([&](auto type) { reports.push_back(type); });

    struct Case {
        platform::Vec2 screen;
        std::vector<ScreenOrientationType> reports;
        ScreenOrientationType type;
    };
    for (const auto& [screen, expected, type] : {
             Case{{1080, 1920}, {Portrait}, Portrait},
             Case{{1080, 1895}, {}, Portrait},  // hardly another shape
             Case{{1080, 2160}, {Portrait}, Portrait},
             Case{{0, 0}, {}, Portrait},
             Case{{1000, 1000}, {Landscape4x3}, Landscape4x3},
             Case{{1024, 768}, {Landscape4x3}, Landscape4x3},
             Case{{1920, 1080}, {Landscape}, Landscape},
         }) {
        reports.clear();
        world.screen = screen;
        auto early = world.draw.connect([&] { EXPECT_TRUE(reports.empty()); });
        world.step(1 / 60.f);
        EXPECT_EQ(reports, expected) << screen.x;
        EXPECT_EQ(manager.getOrientationType(), type);
    }
}

}  // namespace
