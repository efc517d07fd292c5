#include <cmath>
#include <gtest/gtest.h>

#include "framework/view/CanvasResizer.h"
#include "platform/scene/World.h"

using namespace platform;

TEST(CanvasResizer, MakesRoomOnVeryHighScreens) {
    World world;
    Object& object = world.root().addChild("Object");
    object.setActive(false);
    const Handle<CanvasScaler> scalers[] = {object.add<CanvasScaler>()};
    const Handle<Object> objects[] = {object};
    for (auto [height, match, scale] : {std::tuple(2159.f, std::optional<float>(), Vec3(1, 1, 1)),
                                        {2160.f, 0.55f, Vec3(0.9f, 0.9f, 1)},
                                        {1920.f, std::nullopt, Vec3(1, 1, 1)}}) {
        framework::CanvasResizer::resize({1080, height}, scalers);
        framework::CanvasResizer::scale({1080, height}, objects);
        EXPECT_EQ(scalers[0]->match, match);
        EXPECT_EQ(object.scale(), scale);
    }
    framework::CanvasResizer::resize({480, 1280}, scalers);
    EXPECT_NEAR(1080 * std::pow(1.5f, -*scalers[0]->match), 940, 0.1) << "a popup's width";
}
