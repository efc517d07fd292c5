#include <gmock/gmock.h>

#include "platform/scene/World.h"

using namespace platform;
using testing::ElementsAre;

namespace {

struct Actor : Component {};

struct RoutineTest : testing::Test {
    std::vector<std::string> lines;
    World world;
    Object& object = world.root().addChild("object");
    Actor& actor = object.add<Actor>();

    void say(const std::string& text) { lines.push_back(std::to_string(world.frame()) + " " + text); }

    // Says that it is gone, however a routine ends.
    struct Leaving {
        RoutineTest& test;
        std::string text;
        ~Leaving() { test.say(text); }
    };
};

TEST_F(RoutineTest, WaitsGoByTheFrame) {
    Connection drawn = world.draw.connect([&] {
        if (world.frame() < 3) say("draw");
    });
    Connection early = world.input.connect([&] {
        if (world.frame() != 1) return;
        actor.start([&]() -> Routine {
            say("early");
            co_await frame();
            say("next");
        });
    });
    bool isReady = false;
    actor.start([&]() -> Routine {
        say("start");
        co_await until([] { return true; });
        say("at once");
        co_await endOfFrame();
        say("end");
        co_await endOfFrame();
        say("end");
        co_await frame();
        say("frame");
        co_await seconds(0.5f);  // 30 frames
        say("seconds");
        co_await until([&] { return isReady; });
        say("ready");
        co_await seconds(0);
        say("last");
    });
    for (int i = 0; i < 40; ++i) {
        world.step(1 / 60.f);
        isReady = world.frame() == 36;
    }
    EXPECT_THAT(lines, ElementsAre("0 start", "0 at once", "1 early", "1 draw", "1 end", "2 next", "2 draw", "2 end",
                                   "3 frame", "33 seconds", "37 ready", "38 last"));
}

Routine countDown(std::vector<std::string>& lines, int from) {
    for (int i = from; i > 0; --i) {
        lines.push_back(std::to_string(i));
        co_await frame();
    }
    if (from > 2) throw std::runtime_error("too far");
}

TEST_F(RoutineTest, RoutinesWaitForEachOther) {
    auto run = actor.start([&]() -> Routine {
        co_await countDown(lines, 2);
        lines.push_back("and");
        try {
            co_await countDown(lines, 3);
        } catch (const std::runtime_error& error) {
            lines.push_back(error.what());
        }
        for (int i = 0; i < 100'000; ++i) co_await countDown(lines, 0);  // none of them waits
        lines.push_back("done");
    });
    for (int i = 0; i < 10; ++i) world.step(0.1f);
    EXPECT_FALSE(run);
    EXPECT_THAT(lines, ElementsAre("2", "1", "and", "3", "2", "1", "too far", "done"));
}

TEST_F(RoutineTest, ARoutineEndsWithItsOwner) {
    using Ending = std::function<void(Handle<Running>)>;
    const std::pair<const char*, Ending> endings[] = {
        {"stopped", [](Handle<Running> run) { run->stop(); }},
        {"all stopped", [&](Handle<Running>) { actor.stopRoutines(); }},
        {"disabled", [&](Handle<Running>) { actor.setEnabled(false), actor.setEnabled(true); }},
        {"inactive", [&](Handle<Running>) { object.setActive(false), object.setActive(true); }},
        {"destroyed", [&](Handle<Running>) { object.destroy(); }}};
    Handle<Running> others =
        world.root().addChild("other").add<Actor>().start([&]() -> Routine { co_await seconds(1000); });
    for (const auto& [name, end] : endings)
        for (bool fromInside : {false, true}) {
            SCOPED_TRACE(std::string(name) + (fromInside ? " from inside" : ""));
            if (std::string_view(name) == "destroyed" && fromInside) break;  // the object is gone by now
            lines.clear();
            Handle<Running> run;
            run = actor.start([&, fromInside]() -> Routine {
                Leaving outer{*this, "outer left"};
                co_await [](RoutineTest& test, const Ending& end, Handle<Running>& run, bool fromInside) -> Routine {
                    Leaving inner{test, "inner left"};
                    co_await frame();
                    if (fromInside) end(run);
                    co_await frame();
                    test.say("went on");
                }(*this, end, run, fromInside);
                say("went on");
            });
            world.step(0.1f);
            if (!fromInside) end(run);
            EXPECT_FALSE(run);
            auto now = std::to_string(world.frame());
            EXPECT_THAT(lines, ElementsAre(now + " inner left", now + " outer left"));
            world.step(0.1f);
        }
    EXPECT_TRUE(others);
}

TEST_F(RoutineTest, AnErrorEndsTheRoutineOnly) {
    expectExceptions(2);
    int errors = 0;
    auto listening = listenToLog([&](const LogLine& line) { errors += line.level == LogLevel::Exception; });
    auto failing = actor.start(countDown(lines, 3));
    auto unsure = actor.start([&]() -> Routine {
        co_await until([&]() -> bool { return world.frame() > 0 ? throw std::runtime_error("no answer") : false; });
    });
    auto sound = actor.start([&]() -> Routine { co_await seconds(10); });
    for (int i = 0; i < 5; ++i) world.step(0.1f);
    EXPECT_EQ(errors, 2);
    EXPECT_FALSE(failing);
    EXPECT_FALSE(unsure);
    EXPECT_TRUE(sound);
}

TEST_F(RoutineTest, NothingStartsOnAnInactiveObject) {
    object.setActive(false);
    EXPECT_FALSE(actor.start([&]() -> Routine {
        say("ran");
        co_return;
    }));
    EXPECT_THAT(lines, ElementsAre());
}

}  // namespace
