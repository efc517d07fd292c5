#include <gtest/gtest.h>

#include "framework/device/TapwiseInputManager.h"
#include "platform/scene/World.h"

using namespace platform;

namespace {

TEST(TapwiseInputManager, PassesGesturesOnWhileItRuns) {
    World world;
    world.root().add<Input>();
    Object& object = world.root().addChild("Input");
    auto& gestures = object.addChild("Gestures").add<Gestures>();
    auto& input = object.add<framework::TapwiseInputManager>();
    std::string heard;
    Connection listening[] = {
        input.on(GestureType::Swipe).connect([&](const Gesture& gesture) { heard += gesture.swipe.x > 0 ? 'r' : 'l'; }),
        input.on(GestureType::Swipe).connect([&](const Gesture&) { heard += '2'; }),
        input.on(GestureType::PinchEnd).connect([&](const Gesture&) { heard += 'p'; }),
    };
    gestures.recognised.raise(GestureType::Swipe, {.swipe = {1, 0}});
    gestures.recognised.raise(GestureType::DoubleTap, {});
    gestures.recognised.raise(GestureType::PinchEnd, {});
    EXPECT_EQ(heard, "r2p");
    input.setEnabled(false);
    gestures.recognised.raise(GestureType::PinchEnd, {});
    input.setEnabled(true);
    gestures.recognised.raise(GestureType::Swipe, {.swipe = {-1, 0}});
    EXPECT_EQ(heard, "r2pl2");

    input.setUIDetectionEnable(false);
    EXPECT_FALSE(gestures.detectsInterface);
}

}  // namespace
