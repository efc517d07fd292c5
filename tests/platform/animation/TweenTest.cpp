#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/animation/Tween.h"
#include "platform/scene/World.h"

namespace {

using namespace platform;
using testing::ElementsAre;
using testing::FloatNear;

TEST(Ease, RunsFromBeginningToEnd) {
    for (const Choice& choice : type<Ease>().choices) {
        Ease ease = Ease(choice.value);
        EXPECT_EQ(eased(ease, 0), 0) << choice.name;
        EXPECT_EQ(eased(ease, 1), 1) << choice.name;
        // An ease never jumps.
        for (int i = 0; i < 1000; ++i)
            EXPECT_NEAR(eased(ease, float(i) / 1000), eased(ease, float(i + 1) / 1000), 0.05) << choice.name << i;
    }
    struct Case {
        int number;  // as the tables of timings give it
        float half;
    };
    for (auto [number, half] : {Case{1, 0.5f},
                                {2, 0.29289f},
                                {4, 0.5f},
                                {6, 0.75f},
                                {7, 0.5f},
                                {26, -0.0877f},
                                {27, 1.0877f},
                                {30, 0.765625f}})
        EXPECT_NEAR(eased(Ease(number), 0.5f), half, 1e-4) << nameOf(Ease(number));
}

class Tweens : public testing::Test {
protected:
    World world;
    Object& object = world.root().addChild("gem");
    std::vector<float> seen;
    Tween::Step see = [this](float progress) { seen.push_back(progress); };
};

TEST_F(Tweens, WaitsRunsThereAndBackAndSaysWhenItIsDone) {
    int done = 0;
    Tween tween(see, {.seconds = 1, .delay = 0.5f, .loops = 2, .thereAndBack = true, .done = [&] { ++done; }});
    while (tween.advance(0.25f)) EXPECT_EQ(done, 0);
    EXPECT_THAT(seen, ElementsAre(0, 0.25f, 0.5f, 0.75f, 1, 0.75f, 0.5f, 0.25f, 0));
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(tween.advance(1));
    EXPECT_EQ(done, 1);
}

TEST_F(Tweens, SetsOutFromWhereItsObjectIsWhenItBegins) {
    object.setPosition(Vec3(0, 2, -3));
    Tween up(riseTo(object, 2.2f), {.seconds = 0.1f, .ease = Ease::OutQuad});
    Tween down(riseTo(object, 2), {.seconds = 0.4f, .ease = Ease::OutBounce, .delay = 0.1f});
    float highest = 0;
    for (int frame = 0; frame < 31; ++frame) {
        up.advance(1 / 60.0f);
        down.advance(1 / 60.0f);
        highest = std::max(highest, object.position().y);
    }
    EXPECT_NEAR(highest, 2.2f, 0.03f);
    EXPECT_EQ(object.position(), Vec3(0, 2, -3));
    EXPECT_FALSE(up.isRunning() || down.isRunning());
}

TEST_F(Tweens, StopWhereTheyAreOrAtTheirEnd) {
    int done = 0;
    auto make = [&](int loops) {
        object.setRotation(0);
        Tween tween(turnBy(object, 10), {.seconds = 1, .loops = loops, .thereAndBack = true, .done = [&] { ++done; }});
        tween.advance(0.5f);
        return tween;
    };
    make(1).stop();
    EXPECT_EQ(object.rotation(), 5);
    make(1).finish(Tween::Tell::Nobody);
    EXPECT_EQ(object.rotation(), 10);
    EXPECT_EQ(done, 0);
    make(2).finish();
    EXPECT_EQ(object.rotation(), 0);
    EXPECT_EQ(done, 1);
}

TEST_F(Tweens, FollowEachOtherWithoutLosingTime) {
    std::vector<int> order;
    Tween tween = Tween::inTurn({Tween(see, {.seconds = 0.25f, .done = [&] { order.push_back(1); }}),
                                 Tween(see, {.seconds = 0.5f, .done = [&] { order.push_back(2); }})},
                                [&] { order.push_back(3); });
    EXPECT_TRUE(tween.advance(0.5f));
    EXPECT_THAT(seen, ElementsAre(1, 0.5f));
    EXPECT_FALSE(tween.advance(0.25f));
    EXPECT_THAT(order, ElementsAre(1, 2, 3));
}

TEST_F(Tweens, FollowAPathAtAnEvenPace) {
    std::vector<int> reached;
    Tween straight(
        follow(object, {{0, 0}, {1, 0}, {1, 3}}, Path::Straight, [&](int point) { reached.push_back(point); }),
        {.seconds = 4});
    straight.advance(0);
    EXPECT_THAT(reached, ElementsAre(0));  // where it stood already
    straight.advance(2);
    EXPECT_NEAR(object.position().x, 1, 1e-4);
    EXPECT_NEAR(object.position().y, 1, 1e-4);
    EXPECT_THAT(reached, ElementsAre(0, 1));
    straight.advance(2);
    EXPECT_EQ(object.position(), Vec3(1, 3));
    EXPECT_THAT(reached, ElementsAre(0, 1, 2));

    object.setPosition(Vec3());
    Tween smooth(follow(object, {{1, 1}, {2, 0}}, Path::Smooth), {.seconds = 1});
    Vec3 before;
    float longest = 0, shortest = 1, highest = 0;
    for (int step = 0; step < 20; ++step) {
        smooth.advance(0.05f);
        float length = (object.position() - before).flat().length();
        longest = std::max(longest, length);
        shortest = std::min(shortest, length);
        highest = std::max(highest, object.position().y);
        before = object.position();
    }
    EXPECT_NEAR(highest, 1, 0.02f);
    EXPECT_LT(longest, shortest * 1.1f);
}

struct Owner : Component {
    float opacity = 1;
};

TEST_F(Tweens, AreDrivenByTheFrameAsLongAsTheirOwnerRuns) {
    Owner& owner = object.add<Owner>();
    std::vector<std::string> told;
    play(owner, Tween(moveTo(object, {1, 0}), {.seconds = 0.1f, .done = [&] { told.push_back("moved"); }}));
    owner.start([&]() -> Routine {
        co_await Tween(see, {.seconds = 0.2f});
        told.push_back("waited");
    });
    Tween dropped = play(owner, Tween(see, {.seconds = 10, .done = [&] { told.push_back("never"); }}));
    play(owner, Tween(fieldTo(owner, &Owner::opacity, 0), {.seconds = 0.1f}));
    for (int frame = 0; frame < 12; ++frame) world.step(1 / 60.0f);
    EXPECT_EQ(object.position(), Vec3(1, 0));
    EXPECT_EQ(owner.opacity, 0);
    EXPECT_THAT(told, ElementsAre("moved", "waited"));
    object.setActive(false);
    EXPECT_FALSE(dropped.isRunning());
}

TEST_F(Tweens, SurviveWhatTheirCallbacksDo) {
    Owner& owner = object.add<Owner>();
    Tween own;
    own = Tween([&](float) { own = Tween(); }, {.seconds = 1});  // drops itself in its own step
    own.advance(0.5f);
    play(owner, Tween(
                    [&](float progress) {
                        if (progress > 0) object.destroy();
                    },
                    {.seconds = 1}));
    play(owner, Tween(moveTo(object, {1, 0}), {.seconds = 1}));
    Tween outlives(follow(object, {{1, 0}}, Path::Straight), {.seconds = 1});
    for (int frame = 0; frame < 3; ++frame) world.step(0.1f);
    EXPECT_TRUE(outlives.advance(0.1f));
}

}  // namespace
