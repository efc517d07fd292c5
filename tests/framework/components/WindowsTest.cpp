#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "framework/components/Components.h"
#include "framework/device/SoundManager.h"
#include "framework/view/UIManager.h"
#include "platform/program/Program.h"

using namespace framework;
using namespace platform;

namespace {

std::unique_ptr<Program> start(std::vector<std::string> options) {
    options.insert(options.begin(), {"test", "--headless", "--assets", assetsFolder()});
    std::vector<char*> argv;
    for (std::string& option : options) argv.push_back(option.data());
    auto program = std::make_unique<Program>(ProgramSettings{.name = "test"}, int(argv.size()), argv.data());
    knowFramework(program->scenes());
    return program;
}

// A player's fingers on a window with popups over it.
TEST(Windows, PopupsComeAndGoUnderTheFingers) {
    auto script = std::filesystem::path(testing::TempDir()) / ("windows" + std::to_string(getpid()));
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
    std::filesystem::remove(script);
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
