#include <gtest/gtest.h>
#include <memory>

#include "platform/program/Program.h"
#include "ui/level/TutorialPopup.h"

namespace {

using namespace platform;
using enum ui::ArrowPositioningType;
using Beside = ui::ArrowControl::Beside;

struct TutorialArrow : testing::Test {
    TutorialArrow() {
        program->scenes().registerComponents<ui::ArrowControl>();
        Object& stage = program->scenes()
                            .parse("Stage", R"({"Element": {}, "children": {
            "Target": {"position": [10, 20], "Element": {"sizeDelta": [200, 100]}},
            "Arrow": {"template": "ingame/TutorialArrow"}}})")
                            .create(program->world().root());
        target = stage.child("Target")->get<Element>();
        arrow = stage.find<ui::ArrowControl>();
    }
    void wait(int frames) {
        while (frames-- > 0) program->world().step(0.1f);
    }
    Vec2 offset() const {
        const Vec3 at = arrow->object().worldPosition();
        return {at.x - 10, at.y - 20};
    }

    std::unique_ptr<Program> program = Program::headless();
    Element* target;
    ui::ArrowControl* arrow;
};

TEST_F(TutorialArrow, StandsOnEachSideAndPointsAtItsTarget) {
    const struct {
        ui::ArrowPositioningType side;
        Vec2 offset;
        float mirror;
    } cases[] = {
        {OnTheLeft, {-125, 0}, -1}, {OnTheRight, {125, 0}, 1}, {OnTheTop, {0, 75}, 1}, {OnTheBottom, {0, -75}, 1}};
    for (const auto& [side, expected, mirror] : cases) {
        SCOPED_TRACE(int(side));
        arrow->positioningArrow(side, Beside{target});
        EXPECT_NEAR(offset().x, expected.x, 0.01);
        EXPECT_NEAR(offset().y, expected.y, 0.01);
        EXPECT_EQ(arrow->arrowImage->scale().x, mirror);
        // The picture's tail is up, and has to lie further out than its tip.
        const Vec3 tip = arrow->arrowImage->toWorld({0, 0, 0}), tail = arrow->arrowImage->toWorld({0, 1, 0});
        EXPECT_GT((tail.x - tip.x) * expected.x + (tail.y - tip.y) * expected.y, 74);
    }
}

TEST_F(TutorialArrow, ChangesItsSideWhenTheScreenIsTurned) {
    arrow->positioningArrow(OnTheTop, Beside{.target = target, .wideSide = OnTheLeft});
    EXPECT_NEAR(offset().y, 75, 0.01);
    const Connection turned = program->world().input.connect([this] { program->world().screen = {1920, 1080}; });
    wait(1);
    EXPECT_NEAR(offset().x, -125, 0.01);
    EXPECT_EQ(arrow->arrowImage->scale().x, -1);
}

TEST_F(TutorialArrow, OnePlacementIsPendingAndCanBeCalledOff) {
    arrow->delayedPositioningArrow({.seconds = 0.5f}, OnTheLeft, Beside{target});
    arrow->setVisible(false);
    wait(10);
    EXPECT_FALSE(arrow->isVisible());

    arrow->delayedPositioningArrow({.seconds = 0.5f}, OnTheLeft, Beside{target});
    arrow->delayedPositioningArrow({.frames = 2}, OnTheTop, Vec3(13, 24, 0));
    wait(1);
    EXPECT_FALSE(arrow->isVisible());
    wait(10);
    EXPECT_NEAR(offset().x, 3, 0.01);

    arrow->delayedPositioningArrow({.frames = 0}, OnTheRight, Beside{target});
    EXPECT_NEAR(offset().x, 125, 0.01);
}

}  // namespace
