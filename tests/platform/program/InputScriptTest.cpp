#include <gmock/gmock.h>

#include "platform/device/Device.h"
#include "platform/net/Network.h"
#include "platform/program/InputScript.h"
#include "platform/program/Program.h"
#include "platform/ui/Control.h"
#include "tests/support/TemporaryFolder.h"

using namespace platform;

namespace {

constexpr const char* screen = R"({
    "Element": {}, "Canvas": {}, "CanvasScaler": {},
    "children": {
        "Play now": {"Image": {"sizeDelta": [400, 200]}, "Button": {},
                     "children": {"Text": {"Label": {"text": "Go <b>#1</b>", "sizeDelta": [400, 200]}}}},
        "Far": {"position": [5000, 0], "Image": {"sizeDelta": 200}, "Button": {},
                "children": {"Text": {"Label": {"text": "far"}}}},
        "Locked": {"position": [0, 400], "Image": {"sizeDelta": 200}, "Button": {"isInteractable": false}},
        "Under": {"position": [0, -400], "Image": {"sizeDelta": 200}, "Button": {}},
        "Cover": {"position": [0, -400], "Image": {"sizeDelta": 300}},
        "Hidden": {"active": false}
    }})";

struct InputScriptTest : testing::Test {
    std::unique_ptr<Program> program = Program::headless();
    World& world = program->world();
    Object& menu = program->scenes().parse("Menu", screen).create(world.root());

    // Does something in a later frame, while a script waits.
    Connection after(int frames, std::function<void()> deed) {
        return world.frameEnd.connect([this, due = world.frame() + frames, deed] {
            if (world.frame() == due) deed();
        });
    }
};

TEST_F(InputScriptTest, AStepThatFailsSaysItsLineAndWhatWasThere) {
    const std::pair<std::string, std::string> cases[] = {
        {"tap Far", "Menu/Far is off the screen"},
        {"tap Under", "Menu/Under is covered or cut off: a finger there hits Menu/Cover"},
        {"tap Locked", "Menu/Locked is not interactable"},
        {"tap Hidden", "there is no active object Hidden"},
        {"expect Hidden", "there is no active object Hidden"},
        {"expect nu/Cover", "there is no active object nu/Cover"},
        {"expect no Cover", "Menu/Cover is active"},
        {"wait for no Cover", "Menu/Cover is active"},
        {R"(expect "Play now" "Stop")", R"(Menu/Play now/Text shows "Go #1", not "Stop")"},
        {R"(expect Cover "Go")", "Menu/Cover has no label"},
        {R"(expect "Play now)", "a quote is never closed"},
        {"expect exception", "the exception never came"},
        {"pause 3", "3 is too much"},
    };
    for (const auto& [step, fault] : cases)
        EXPECT_EQ(program->play("# first\n" + step + "\nwait 1"), "script:2: " + fault);
}

TEST_F(InputScriptTest, ATapWaitsUntilItsControlCanBeReached) {
    int clicks = 0;
    const Connection clicked = menu.child("Under")->get<Button>()->clicked.connect([&] { ++clicks; });
    const Connection uncovered = after(100, [&] { menu.child("Cover")->setActive(false); });
    EXPECT_EQ(program->play(R"(
        expect Menu/Cover
        expect "Play now" "Go #1"   # a comment
        tap Under
        expect no Cover
    )"),
              "");
    EXPECT_EQ(clicks, 1);
}

TEST_F(InputScriptTest, TheListHoldsWhatIsSeenAndReached) {
    testing::internal::CaptureStdout();
    EXPECT_EQ(program->play("list"), "");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "control Menu/Play now\nlabel   Menu/Play now/Text \"Go #1\"\n");
}

TEST_F(InputScriptTest, ThePlayerLeavesAndComesBackAnotherDay) {
    std::vector<std::pair<bool, std::chrono::system_clock::time_point>> pauses;
    const Connection heard = world.paused.connect([&](bool isPaused) { pauses.emplace_back(isPaused, world.now()); });
    EXPECT_EQ(program->play("pause \n skip 31536001 \n skip -1 \n resume"), "");
    ASSERT_EQ(pauses.size(), 2u);
    EXPECT_TRUE(pauses[0].first && !pauses[1].first);
    EXPECT_EQ(pauses[1].second - pauses[0].second, std::chrono::days(365));
    EXPECT_LT(world.time(), 1);
}

TEST_F(InputScriptTest, OfflineEvenThisMachineIsOutOfReach) {
    const std::string here = "http://127.0.0.1:1/";
    EXPECT_EQ(program->play("offline"), "");
    EXPECT_FALSE(world.get<Device>().isReachable(here));
    EXPECT_EQ(world.get<Network>().http.start({.url = here}).error(), "there is no network");
    EXPECT_EQ(program->play("online"), "");
    EXPECT_TRUE(world.get<Device>().isReachable(here));
}

TEST_F(InputScriptTest, AProgramsOwnStepMayTakeManyFrames) {
    program->script().addStep("linger", [](InputScript&, ScriptLine& line) -> Routine {
        co_await frame(int(line.number()));
        if (line.has("badly")) throw std::runtime_error("it went badly");
    });
    EXPECT_EQ(program->play("linger 1000 \n linger 1 badly"), "script:2: it went badly");
    EXPECT_GT(world.frame(), 1000);
}

TEST_F(InputScriptTest, StepsThatAreNeverPlayedAreAFault) {
    const Connection end = after(5, [&] { world.quit(); });
    EXPECT_EQ(program->play("wait 10 \n expect Cover"), "script:2: the program ended before this step");
}

TEST(InputScript, AShotIsAPicture) {
    const TemporaryFolder folder;
    const std::string file = folder / "a shot.png";
    EXPECT_EQ(Program::headless({"--size", "40x40"})->play("shot \"" + file + '"'), "");
    EXPECT_TRUE(std::filesystem::exists(file));
}

}  // namespace
