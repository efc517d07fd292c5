#include <array>
#include <gtest/gtest.h>
#include <memory>

#include "platform/data/Json.h"
#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "ui/parts/CheckTimer.h"
#include "ui/parts/EffectScripts.h"

using namespace platform;
using namespace ui;

namespace {

struct EffectScripts : testing::Test {
    void step(int frames) {
        for (int i = 0; i < frames; ++i) program->world().step(1 / 60.f);
    }
    static Curve curve(const char* keys) { return fromJson<Curve>(keys); }

    std::unique_ptr<Program> program = Program::headless();
    Handle<Object> object = program->world().root().addChild("Effect");
};

TEST_F(EffectScripts, CurvesMoveAlongTheElementsOwnAxesAndEnd) {
    auto& image = object->add<Image>();
    object->setRotation(90);
    auto& control = object->add<CurvesAnimationControl>();
    control.elements = {{.transform = object,
                         .renderer = image,
                         .alpahaACurve = curve("[[0, 1], [1, 0]]"),
                         .scaleXCurve = curve("[[0, 1], [1, 3]]"),
                         .scaleYCurve = curve("[[0, 1]]"),
                         .translateXCurve = curve("[[0, 1]]")}};
    control.animationSpeed = 2;
    control.isPlay = true;
    step(16);
    EXPECT_NEAR(image.material->opacity, 0.5, 0.01);
    EXPECT_NEAR(object->scale().x, 2, 0.01);
    EXPECT_NEAR(object->position().x, 0, 0.01);
    EXPECT_NEAR(object->position().y, 16, 0.01);
    step(17);
    EXPECT_FALSE(control.isPlay);

    step(120);
    control.lifetime = 1;
    control.isPlay = true;
    step(55);
    EXPECT_TRUE(object);
    step(10);
    EXPECT_FALSE(object);
}

TEST_F(EffectScripts, AHighlightChangesItsOwnImageOnly) {
    const auto shared = std::make_shared<Material>(Material{.colour = {0.8f, 0.4f, 0, 1}});
    auto& image = object->add<Image>();
    image.material = shared;
    auto& control = object->add<UIButtonAnimationControl>();
    control.image = image;
    step(1);
    control.highlight = 0.5f;
    step(3);
    EXPECT_FLOAT_EQ(image.material->colour.r, 0.4f);
    EXPECT_FLOAT_EQ(image.material->colour.a, 0.5f);
    EXPECT_FLOAT_EQ(shared->colour.r, 0.8f);
}

TEST_F(EffectScripts, ARotatorTakesFiftyStepsASecond) {
    object->add<Rotator>().speedRotate = 2;
    step(60);
    EXPECT_NEAR(object->rotation(), 100, 0.01);
}

TEST_F(EffectScripts, PointsWithoutAColourAreWhiteAndNewForOneFrame) {
    auto& control = object->add<ParticlesControl>();
    control.setPoints(std::array{Vec3{1, 2, 3}, Vec3{4, 5, 6}}, std::array{Colour{1, 0, 0, 1}});
    ASSERT_EQ(control.cloud().size(), 2u);
    EXPECT_EQ(control.cloud()[0].colour.g, 0);
    EXPECT_EQ(control.cloud()[1].colour.g, 1);
    EXPECT_TRUE(control.arePointsUpdated());
    step(1);
    EXPECT_FALSE(control.arePointsUpdated());
}

TEST_F(EffectScripts, AWarmedUpPictureIsThereWhenItIsFirstAskedFor) {
    Pictures& pictures = program->world().get<Graphics>().pictures();
    auto& warmup = object->add<ShadersWarmup>();
    warmup.pictures = {pictures.find("ui/star")};
    warmup.startShadersWarmup();
    pictures.complete();
    EXPECT_TRUE(pictures.patch(*warmup.pictures[0], 1));
}

TEST_F(EffectScripts, TheCheckTimerRunsOnceHoweverOftenItIsStarted) {
    auto& owner = object->add<Rotator>();
    CheckTimer timer;
    int checks = 0;
    for (int start = 0; start < 2; ++start) timer.start(owner, [&] { ++checks; });
    step(150);
    EXPECT_EQ(checks, 3);
    timer.stop();
    timer.start(owner, [&] { checks += 10; });
    step(50);
    EXPECT_EQ(checks, 13);
}

}  // namespace
