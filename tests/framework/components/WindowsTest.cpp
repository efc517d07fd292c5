#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/components/Components.h"
#include "framework/device/SoundManager.h"
#include "framework/view/UIManager.h"
#include "platform/program/Program.h"
#include "tests/support/TemporaryFolder.h"

using namespace framework;
using namespace platform;

namespace {

std::unique_ptr<Program> start(std::vector<std::string> options) {
    auto program = Program::headless(std::move(options));
    registerFrameworkComponents(program->scenes());
    return program;
}

// A player's fingers on a window with popups over it.
TEST(Windows, PopupsComeAndGoUnderTheFingers) {
    TemporaryFolder folder;
    auto script = folder / "script";
    std::ofstream(script) << R"(
        tap Window/Buttons/Plain
        wait 30
        tap Plain/Panel/Buttons/More   # the next one takes its place
        wait 30
        tap Next/Panel/Buttons/More    # a modal one opens over it
        wait 30
        tap Modal/Panel/Buttons/Close
        wait 30
        tap Next/Panel/Buttons/Close   # the first one comes back
        wait 30
        tap Plain/Panel/Buttons/Close
        wait 30
        tap Window/Buttons/Blocker
        wait 30
        tap Blocker/Panel/Buttons/More # in vain
        wait 30
        tap Blocker/Panel/Buttons/Close
        wait 30
        tap Window/Buttons/Panel
        tap Note/Card/Close
        wait 30
    )";
    auto program = start({"--input", script});
    Object& scene = program->scenes().create("windows/Windows");
    UIManager& manager = *scene.get<UIManager>();
    manager.show(manager.find<UIWindowView>());

    std::vector<std::string> events;
    std::vector<Connection> listening;
    for (UIScreenView* view : scene.findAll<UIScreenView>(Among::All)) {
        listening.push_back(view->showed.connect([&, view] { events.push_back("+" + view->object().name()); }));
        listening.push_back(view->hided.connect([&, view] { events.push_back("-" + view->object().name()); }));
    }
    EXPECT_EQ(program->run(), 0);
    EXPECT_THAT(events, testing::ElementsAre("+Plain", "+Next", "-Plain", "+Modal", "-Modal", "-Next", "+Plain",
                                             "-Plain", "+Blocker", "-Blocker", "+Note", "-Note"));
}

TEST(Sounds, AreAllThere) {
    auto program = start({"--frames", "1"});
    SoundManager& manager = *program->scenes().create("Sounds").get<SoundManager>();
    manager.initialize();
    EXPECT_EQ(manager.defaultSounds.size(), 86u);
    manager.playMusic("map_music", true, true);
    EXPECT_TRUE(manager.isMusicPlaying("map_music"));
}

}  // namespace
