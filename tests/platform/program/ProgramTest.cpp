#include <SDL2/SDL.h>
#include <csignal>
#include <fstream>
#include <gmock/gmock.h>

#include "platform/input/Gestures.h"
#include "platform/input/Input.h"
#include "platform/program/Check.h"
#include "platform/program/Program.h"
#include "platform/program/Viewer.h"
#include "platform/ui/Label.h"
#include "tests/support/TemporaryFolder.h"

using namespace platform;

namespace {

struct ProgramTest : testing::Test {
    TemporaryFolder folder;

    std::unique_ptr<Program> start(std::vector<std::string> options) {
        options.insert(options.begin(), {"--data", folder / "data"});
        return Program::headless(std::move(options));
    }
    Program openWindow() {
        SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        return {{"window"},
                Options({.name = "window", .options = {{"--data", "FOLDER", ""}, {"--size", "WxH", ""}}},
                        {"--data", folder / "data", "--size", "90x160"})};
    }
    std::string script(std::string_view text) {
        std::ofstream(folder / "script") << text;
        return folder / "script";
    }
};

// Says what it recognised, and where.
struct Notes : Component {
    std::vector<std::string> lines;

    void created() override {
        world().get<Gestures>().recognised.connect(*this, [this](GestureType type, const Gesture& gesture) {
            std::string line = std::string(nameOf(type)) + ' ' + std::to_string(int(gesture.position.x + 0.5f)) + ' ' +
                               std::to_string(int(gesture.position.y + 0.5f));
            if (lines.empty() || lines.back() != line) lines.push_back(line);
        });
    }
};

TEST_F(ProgramTest, AScriptTouchesLikeAPlayer) {
    auto program = start({"--size", "400x800", "--input", script(R"(
        wait for Gem
        tap Level/Gem
        wait 30
        drag 50% 50% to 300 400 in 2
        key Escape
    )")});
    World& world = program->world();
    world.root().add<Gestures>();
    Notes& notes = world.root().add<Notes>();
    Object& level = world.root().addChild("Level");
    level.setActive(false);
    level.addChild("Gem").setPosition(Vec2{1, -2});
    int escapes = 0;
    Connection awake = world.frameEnd.connect([&] {
        if (world.frame() == 5) level.setActive(true);
        escapes += world.get<Input>().isPressed(Key::Escape);
    });
    EXPECT_EQ(program->run(), 0);
    // Half the screen's height is five units.
    EXPECT_THAT(notes.lines,
                testing::ElementsAre("TouchStart 280 240", "TouchDown 280 240", "SimpleTap 280 240", "TouchUp 280 240",
                                     "TouchStart 200 400", "TouchDown 200 400", "SwipeStart 250 400", "Swipe 250 400",
                                     "Swipe 300 400", "SwipeEnd 300 400", "TouchUp 300 400"));
    EXPECT_EQ(escapes, 1);
}

TEST_F(ProgramTest, AScriptThatCannotGoOnFails) {
    for (const char* text : {"tap Nobody", "drag 1 2", "dance", "wait x", "key F13", "tap 1 2 3"}) {
        std::string error;
        auto listening = listenToLog([&](const LogLine& line) { error = line.text; });
        EXPECT_EQ(start({"--input", script(text)})->run(), 1) << text;
        EXPECT_THAT(error, testing::HasSubstr("script:1: ")) << text;
    }
}

TEST_F(ProgramTest, AnExceptionFailsAHeadlessRunUnlessTheScriptExpectsIt) {
    const struct {
        const char* script;
        int status, unexpected;
    } cases[] = {{"wait 9", 1, 2},
                 {"expect exception \n wait 9", 1, 1},
                 {"expect exception \n expect exception \n wait 9", 0, 0}};
    for (const auto& [text, status, unexpected] : cases) {
        auto program = start({"--input", script(text)});
        World& world = program->world();
        const Connection faulty = world.frameEnd.connect([&] {
            if (world.frame() == 5 || world.frame() == 6) throw std::runtime_error("the same twice");
        });
        EXPECT_EQ(program->run(), status) << text;
        EXPECT_EQ(resetExceptionCount().unexpected, unexpected) << text;
    }
}

TEST_F(ProgramTest, TheFirstFailingStatusIsTheProgramsOwn) {
    auto program = start({"--frames", "9"});
    program->world().quit(3);
    program->world().quit();
    EXPECT_EQ(program->run(), 3);
}

TEST_F(ProgramTest, NobodyElseMayReadWhatItStores) {
    start({});
    EXPECT_EQ(std::filesystem::status(folder / "data").permissions(), std::filesystem::perms::owner_all);
}

TEST_F(ProgramTest, WithoutAWindowASignalEndsIt) {
    const auto callOff = [&] {
        auto program = start({"--frames", "9"});
        std::raise(SIGTERM);
        std::exit(program->run());
    };
    EXPECT_EXIT(callOff(), testing::KilledBySignal(SIGTERM), "");
}

// A window comes back as it was, or as large as the screen.
TEST_F(ProgramTest, AMinimisedWindowDrawsNothingUntilItIsBack) {
    for (const SDL_WindowEventID back : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MAXIMIZED}) {
        Program program = openWindow();
        const auto tell = [](SDL_WindowEventID what) {
            SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}};
            SDL_PushEvent(&event);
        };
        World& world = program.world();
        std::vector<std::string> seen;
        const Connection drawing = world.draw.connect([&] {
            seen.push_back("frame");
            if (seen.size() == 1) tell(SDL_WINDOWEVENT_MINIMIZED);
        });
        const Connection pausing = world.paused.connect([&](bool isPaused) {
            seen.push_back(isPaused ? "away" : "back");
            if (!isPaused) return;
            SDL_Delay(250);
            tell(back);  // SDL hands these out in the loop's next round
            SDL_Event quit{.type = SDL_QUIT};
            SDL_PushEvent(&quit);
        });
        program.run();
        EXPECT_THAT(seen, testing::ElementsAre("frame", "away", "back", "frame"));
        EXPECT_LT(world.delta(), 0.1f) << "it goes on where it was";
    }
}

TEST_F(ProgramTest, AWindowIsClosedInOrderWhenItsTerminalGoes) {
    std::signal(SIGHUP, SIG_DFL);  // it is ignored where the tests run without a terminal
    Program program = openWindow();
    const Connection drawing = program.world().draw.connect([&] {
        if (program.world().frame() == 2) std::raise(SIGHUP);
        if (program.world().frame() == 100) program.world().quit(1);
    });
    EXPECT_EQ(program.run(), 0);
}

TEST_F(ProgramTest, TheViewerFollowsItsFile) {
    const std::filesystem::path file = folder / "assets/scenes/Sign.json";
    auto write = [&, time = std::filesystem::file_time_type::clock::now()](std::string_view text) mutable {
        ASSERT_TRUE(writeFile(file, text));
        std::filesystem::last_write_time(file, time += std::chrono::hours(1));  // the disk's own clock is coarse
    };
    writeFile(folder / "assets/fonts.json", *readFile(assetsFolder() / "fonts.json"));
    write(R"({"active": false, "content": {"Text": {"Label": {"text": "one"}}}})");
    auto program = start({"--frames", "1", "--assets", folder / "assets"});
    World& world = program->world();
    world.root().add<Viewer>("Sign");
    auto shown = [&] {
        for (int i = 0; i < 40; ++i) world.step(1 / 60.f);
        const Label* label = world.root().find<Label>();
        return label ? label->text : "nothing";
    };
    EXPECT_EQ(shown(), "one");
    write(R"({"Label": {"text": "two"}})");
    EXPECT_EQ(shown(), "two");
    expectExceptions(1);
    write(R"({"Label": {"text": )");  // half written: the log tells, and the next time it is whole again
    EXPECT_EQ(shown(), "nothing");
    write(R"({"Label": {"text": "three"}})");
    EXPECT_EQ(shown(), "three");
}

TEST_F(ProgramTest, WhatADocumentLacksIsAFault) {
    writeFile(folder / "assets/fonts.json", *readFile(assetsFolder() / "fonts.json"));
    writeFile(folder / "assets/texts.csv", "Key,English\nyes,Yes\n");
    writeFile(folder / "assets/scenes/Field.json", R"({"Image": {}, "TextField": {}})");
    writeFile(folder / "assets/scenes/Sign.json", R"({"Canvas": {}, "content": {
        "Yes": {"Label": {"key": "yes"}},
        "No": {"Label": {"key": "no"}},
        "Whole": {"template": "Field", "Image": {"sizeDelta": 9}, "TextField": {"label": "Yes"}},
        "Half": {"template": "Field"},
        "Grid": {"Element": {}, "GridLayout": {}, "children": {"Cell": {"Image": {}}}}}})");
    auto program = start({"--assets", folder / "assets"});
    EXPECT_THAT(
        findFaults(program->scenes()),
        testing::ElementsAre("scenes/Sign.json: Sign: a Canvas needs an Element on its object",
                             "scenes/Sign.json: Sign/No: there is no text no",
                             "scenes/Sign.json: Sign/Half: the Image has no size",
                             "scenes/Sign.json: Sign/Half: TextField.label is not set, and is no OptionalHandle"));
}

TEST_F(ProgramTest, TheDateGoesWithTheFrames) {
    auto program = start({"--frames", "90", "--date", "2026-02-28T23:59"});
    auto before = program->world().now();
    program->run();
    EXPECT_EQ(std::chrono::system_clock::to_time_t(before), 1772323140);
    EXPECT_NEAR(std::chrono::duration<double>(program->world().now() - before).count(), 1.5, 1e-4);
}

TEST_F(ProgramTest, PicturesShowTheirFrames) {
    std::string first = folder / "a.png", second = folder / "pictures/b.png";
    auto program = start({"--shot", "3:" + first, "--shot", "5:" + second, "--size", "40x40"});
    EXPECT_EQ(program->run(), 0);
    EXPECT_EQ(program->world().frame(), 5);
    EXPECT_TRUE(std::filesystem::exists(first));
    EXPECT_TRUE(std::filesystem::exists(second));
}

}  // namespace
