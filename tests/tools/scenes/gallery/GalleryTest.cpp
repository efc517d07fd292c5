#include <fstream>
#include <gmock/gmock.h>

#include "platform/program/Program.h"
#include "platform/ui/Slider.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/scenes/gallery/FormDemo.h"
#include "tools/scenes/gallery/Gallery.h"

namespace {

using namespace platform;

std::unique_ptr<Program> start(std::vector<std::string> options) {
    auto program = Program::headless(std::move(options));
    tools::registerGalleryComponents(program->scenes());
    return program;
}

// A player opens a popup over a button, closes it, drags and pinches. What begins on the interface is no gesture.
TEST(Gallery, FingersDoWhatTheyShould) {
    TemporaryFolder folder;
    auto script = folder / "script";
    std::ofstream(script) << R"(
        tap Interface/Open
        wait for Popup/Panel
        wait 20
        tap at Interface/Open    # lies behind the popup now
        tap Popup/Panel/Close
        wait 5
        drag 50% 60% to 60% 70% in 10
        wait 30
        pinch 50% 70% from 100 to 300 in 10
    )";
    auto program = start({"--input", script});
    Object& root = program->scenes().create("gallery/Gallery");
    root.find<tools::Gallery>()->open("Gestures");

    std::vector<std::string> events;
    auto note = [&](std::string event) {
        if (events.empty() || events.back() != event) events.push_back(std::move(event));
    };
    Object& page = *root.child("Pages/Gestures");
    Connection clicked = page.child("Interface/Open")->get<Button>()->clicked.connect([&] { note("clicked"); });
    Connection recognised = page.find<Gestures>()->recognised.connect(
        [&](GestureType type, const Gesture&) { note(std::string(nameOf(type))); });
    Connection frames = program->world().frameEnd.connect([&] {
        bool isOpen = page.child("Popup")->isActive();
        if (isOpen != (std::ranges::count(events, "opened") > std::ranges::count(events, "closed")))
            note(isOpen ? "opened" : "closed");
    });
    EXPECT_EQ(program->run(), 0);
    EXPECT_THAT(events, testing::ElementsAre("clicked", "opened", "closed", "TouchStart", "TouchDown", "SwipeStart",
                                             "Swipe", "SwipeEnd", "TouchUp", "TouchStart", "TouchDown",
                                             "TouchStart2Fingers", "PinchOut", "PinchEnd"));
}

// A player fills in the form, in another language.
TEST(Gallery, AFormTellsWhatThePlayerPutIn) {
    TemporaryFolder folder;
    auto script = folder / "script";
    std::ofstream(script) << R"(
        tap Languages/Russian
        tap Name/Field
        type Anna
        tap Agree/Box
        drag Tens/List to 47% 72% in 20
        wait 60
        drag Units/List to 64% 80% in 4
        wait 90
        tap 84% 58%                      # on the slider's bar
        tap Done
    )";
    auto program = start({"--input", script});
    Object& root = program->scenes().create("gallery/Gallery");
    root.find<tools::Gallery>()->open("Form");
    EXPECT_EQ(program->run(), 0);
    EXPECT_EQ(root.child("Pages/Form/Notes/Rows/Done/Text")->get<Label>()->text, "Готово");
    EXPECT_THAT(root.find<tools::FormDemo>()->lines(),
                testing::ElementsAre("name Anna", "agree yes", "tens 2", "units 9", "music 9", "done"));
}

// A bar only shows how far something has come.
TEST(Gallery, AFingerMovesTheSliderButNoBar) {
    TemporaryFolder folder;
    auto script = folder / "script";
    std::ofstream(script) << "tap Values/Slider\ntap at Values/Bar\n";
    auto program = start({"--input", script});
    program->scenes().create("gallery/Gallery").find<tools::Gallery>()->open("Controls");
    EXPECT_EQ(program->run(), 0);
    std::vector<float> values;
    for (const Slider* slider : program->world().root().findAll<Slider>()) values.push_back(slider->value);
    EXPECT_THAT(values, testing::ElementsAre(testing::FloatNear(0.5f, 0.01f), 0.7f));
}

}  // namespace
