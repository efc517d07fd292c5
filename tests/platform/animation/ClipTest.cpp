#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/animation/Skeleton.h"
#include "platform/scene/Fields.h"

namespace platform {

struct Lamp : Component {
    float power = 1;
    Colour colour;
    std::string text = "off";
    int count = 0;
};
BOOST_DESCRIBE_STRUCT(Lamp, (), (power, colour, text, count))
const Type& typeOf(const Lamp*) { return record<Lamp>("Lamp"); }

struct Hearer : Component {
    std::vector<std::string> heard;
    void hear(const std::string& event) { heard.push_back(event); }
};
BOOST_DESCRIBE_STRUCT(Hearer, (), (hear))
const Type& typeOf(const Hearer*) { return record<Hearer>("Hearer"); }

}  // namespace platform

namespace {

using namespace platform;
using testing::ElementsAre;
using testing::HasSubstr;

class Clips : public testing::Test {
protected:
    World world;
    Scenes& scenes = world.root().add<Scenes>(Resources(""));

    Clips() { scenes.registerComponents<Lamp, Hearer, ClipPlayer, Animator, Skeleton>(); }

    Object& make(const std::string& text) { return scenes.parse("test", text).create(world.root()); }
    void step(float seconds) {
        for (int frame = 0; frame < int(seconds * 100 + 0.5f); ++frame) world.step(0.01f);
    }
};

TEST_F(Clips, MoveFieldsOfObjectsByTheirNames) {
    Object& object = make(R"({
        "position": [5, 5, -2],
        "ClipPlayer": {"playsAtOnce": true, "clips": {"Open": {"ease": "OutQuad", "tracks": {
            "scale": [[0, 0], [0.5, 1, "Linear"]],
            "position.x": [[0, 0], [1, 10]],
            "Bulb/position": [[0.2, [1, 2]]],
            "Bulb/active": [[0, false], [0.5, true]],
            "Bulb/Lamp.power": [[0, 2], [1, 4]],
            "Bulb/Lamp.colour.a": [[0, 0], [1, 1]],
            "Bulb/Lamp.colour": [[0, "#000000"], [1, "#ffffff"]],
            "Bulb/Lamp.text": [[0, "dim"], [0.5, "bright"]],
            "Bulb/Lamp.count": [[0.2, 3]]}}}},
        "children": {"Bulb": {"position": [0, 0, 7], "Lamp": {}}}})");
    Object& bulb = *object.child("Bulb");
    Lamp& lamp = *bulb.get<Lamp>();
    EXPECT_EQ(object.scale().x, 0);  // already in the frame in which it appears
    EXPECT_FALSE(bulb.isActive());
    step(0.25f);
    EXPECT_NEAR(object.scale().x, 0.5f, 0.03f);
    step(0.25f);
    EXPECT_NEAR(object.position().x, 7.5f, 0.2f);
    EXPECT_EQ(object.position().y, 5);
    EXPECT_EQ(object.position().z, -2);
    EXPECT_EQ(bulb.position(), Vec3(1, 2, 7));
    EXPECT_NEAR(lamp.power, 3.5f, 0.03f);
    EXPECT_NEAR(lamp.colour.r, 0.75f, 0.02f);
    EXPECT_EQ(lamp.count, 3);
    step(0.1f);
    EXPECT_TRUE(bulb.isActive());
    EXPECT_EQ(lamp.text, "bright");
    EXPECT_TRUE(object.get<ClipPlayer>()->isPlaying());
    step(0.5f);
    EXPECT_FALSE(object.get<ClipPlayer>()->isPlaying());
    EXPECT_EQ(lamp.power, 4);
    EXPECT_EQ(object.get<ClipPlayer>()->length(), 1);
}

TEST_F(Clips, AreReadStrictly) {
    auto fault = [&](const std::string& clip) -> std::string {
        try {
            make(R"({"children": {"Bulb": {"Lamp": {}}}, "ClipPlayer": {"clips": {"Open": )" + clip + "}}}");
            return "";
        } catch (const DataError& error) {
            return error.what();
        }
    };
    struct Case {
        const char* clip;
        const char* message;
    };
    for (auto [clip, message] : {
             Case{R"({"tracks": {"Bulb/Lamp.power": [[0, 1]]}})", ""},
             Case{R"({"tracks": {"Bulb/Lamp.size": [[0, 1]]}})", "Lamp has no field size"},
             Case{R"({"tracks": {"Bulb/Lamb.power": [[0, 1]]}})", "there is no component Lamb"},
             Case{R"({"tracks": {"Bulb/Lamp.power": [[0, "x"]]}})",
                  "Open.tracks.Bulb/Lamp.power[0][1]: this is no number"},
             Case{R"({"tracks": {"Bulb/Lamp.power": [[1, 1], [0, 1]]}})", "keys come in the order of their times"},
             Case{R"({"tracks": {"Bulb/Lamp.power": [[0, 1, "Quick"]]}})", "Ease has no value Quick"},
             Case{R"({"tracks": {"Lantern/Lamp.power": [[0, 1]]}})", "moves Lantern, which is not here"},
             Case{R"({"tracks": {"Lamp.power": [[0, 1]]}})", "needs a Lamp at test"},
             Case{R"({"speed": 1})", "a clip has no field of this name"},
             Case{R"("nowhere")", "clips/nowhere"},
         }) {
        std::string told = fault(clip);
        EXPECT_THAT(told, HasSubstr(message)) << clip;
        EXPECT_EQ(told.empty(), !*message) << told;
    }
}

TEST_F(Clips, TellTheirEventsInOrderAndOnce) {
    Object& object = make(R"({
        "Hearer": {},
        "ClipPlayer": {"happened": "Hearer.hear", "clips": {
            "Stars": {"length": 0.5, "events": [[0.4, "third"], [0, "first"], [0.2, "second"], [0.5, "last"]]},
            "Round": {"length": 0.2, "loops": true, "events": [[0, "tick"], [0.1, "tock"]]}}}})");
    ClipPlayer& player = *object.get<ClipPlayer>();
    auto& heard = object.get<Hearer>()->heard;
    player.play("Stars");
    world.step(0.3f);
    EXPECT_THAT(heard, ElementsAre("first", "second"));
    world.step(0.5f);
    EXPECT_THAT(heard, ElementsAre("first", "second", "third", "last"));
    heard.clear();
    player.play("Round");
    world.step(0.25f);
    world.step(0.05f);
    world.step(0.05f);
    EXPECT_THAT(heard, ElementsAre("tick", "tock", "tick", "tock"));
    player.stop();
    step(1);
    EXPECT_EQ(heard.size(), 4u);
}

const char* bomb = R"({
    "Animator": {
        "states": {
            "Idle": {"clip": {"loops": true, "tracks": {"Lamp.power": [[0, 0], [1, 10]]}}, "start": "sync"},
            "Blink": {"clip": {"tracks": {"Lamp.count": [[0, 1], [0.2, 2]]}}, "speed": 2, "next": "Idle"},
            "End": {"clip": {"tracks": {"Lamp.text": [[0, "gone"]]}}}
        },
        "triggers": {"is_destruction": "End"}
    },
    "Lamp": {"power": 5}})";

TEST_F(Clips, MakeTheStatesOfAnAnimator) {
    Object& object = make(bomb);
    Animator& animator = *object.get<Animator>();
    Lamp& lamp = *object.get<Lamp>();
    EXPECT_EQ(animator.state(), "Idle");
    EXPECT_EQ(lamp.power, 0);

    animator.setFloat("sync", 0.3f);
    animator.playHash(Animator::hash("Idle"));
    EXPECT_NEAR(lamp.power, 3, 1e-4);
    step(0.1f);
    EXPECT_NEAR(lamp.power, 4, 1e-3);

    animator.play("Blink");
    EXPECT_EQ(lamp.power, 5);  // not its own: as the document has it
    EXPECT_EQ(lamp.count, 1);
    step(0.12f);
    EXPECT_EQ(animator.state(), "Idle");

    animator.setTrigger("is_destruction");
    step(1);
    EXPECT_EQ(animator.state(), "End");
    EXPECT_EQ(lamp.text, "gone");
    object.setActive(false);
    object.setActive(true);  // begins anew
    EXPECT_EQ(animator.state(), "Idle");
    EXPECT_EQ(lamp.text, "off");

    animator.setEnabled(false);
    float before = lamp.power;
    step(0.1f);
    EXPECT_EQ(lamp.power, before);
}

TEST_F(Clips, MoveASkeleton) {
    Object& cat = make(R"({
        "Skeleton": {"animations": {
            "Idle": {"tracks": {"Tail/rotation": [[0, 0], [0.5, 20], [1, 0]]}},
            "Hammer": {"tracks": {"Arm/rotation": [[0, 0], [0.5, 90]]}, "events": [[0.3, "Act_hammer"]]}}},
        "children": {"Tail": {}, "Arm": {"rotation": 10}}})");
    Skeleton& skeleton = *cat.get<Skeleton>();
    std::vector<std::string> told;
    skeleton.completed.connect(skeleton, [&](const Skeleton::Playing& playing) {
        told.push_back(playing.animation + (playing.loops ? " round" : ""));
        if (!playing.loops) skeleton.set(0, "Idle", true);  // as the character does, from inside the event
    });
    skeleton.happened.connect(skeleton,
                              [&](const Skeleton::Playing&, const std::string& event) { told.push_back(event); });

    skeleton.set(0, "Idle", true);
    step(2.25f);
    EXPECT_THAT(told, ElementsAre("Idle round", "Idle round"));
    EXPECT_NEAR(cat.child("Tail")->rotation(), 10, 0.5f);
    skeleton.set(0, "Hammer", false);
    EXPECT_EQ(cat.child("Tail")->rotation(), 0);
    step(0.4f);
    EXPECT_GT(cat.child("Arm")->rotation(), 60);
    step(0.2f);
    EXPECT_THAT(told, ElementsAre("Idle round", "Idle round", "Act_hammer", "Hammer"));
    EXPECT_EQ(cat.child("Arm")->rotation(), 10);
}

TEST_F(Clips, EndWithWhatTheyMove) {
    Object& object = make(R"({"Hearer": {}, "children": {"Bulb": {"Lamp": {}}},
        "ClipPlayer": {"clips": {"Open": {"loops": true, "tracks": {"Bulb/Lamp.power": [[0, 0], [0.1, 1]],
            "Bulb/rotation": [[0, 0], [0.1, 1]]}, "events": [[0.05, "now"], [0.06, "then"]]}}}})");
    ClipPlayer& player = *object.get<ClipPlayer>();
    player.play();
    object.child("Bulb")->destroy();
    step(0.02f);
    int heard = 0;
    player.happened.connect(player, [&](const std::string&) {
        ++heard;
        object.destroy();
    });
    world.step(0.5f);
    EXPECT_EQ(heard, 1);
    step(0.1f);
}

TEST(Curve, RunsBetweenItsKeys) {
    auto curve = fromJson<Curve>(R"([[0.5, 1], [1, 3], [2, 0, "InQuad"]])");
    for (auto [time, value] : {std::pair{0.0f, 1.0f}, {0.75f, 2.0f}, {1.5f, 2.25f}, {3.0f, 0.0f}})
        EXPECT_FLOAT_EQ(curve.at(time), value) << time;
    EXPECT_EQ(fromJson<Curve>(toJson(curve)).at(1.5f), 2.25f);
    EXPECT_EQ(Curve().at(1), 0);
}

}  // namespace
