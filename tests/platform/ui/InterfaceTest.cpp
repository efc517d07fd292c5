#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Stage.h"
#include "platform/ui/Image.h"
#include "platform/ui/Interface.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"

namespace {

using namespace platform;
using testing::ElementsAre;

class InterfaceTest : public testing::Test, protected Stage {
protected:
    Button& button(Object& parent, Vec2 corner, const std::string& name) {
        Button& button = add<Image>(parent, corner, {200, 100}).object().add<Button>();
        connections.push_back(button.clicked.connect([this, name] { heard.push_back(name); }));
        return button;
    }
};

TEST_F(InterfaceTest, AButtonIsClickedWhereTheFingerComesUpAgain) {
    const Button& play = button(canvas, {100, 100}, "play");
    tap({200, 150});
    EXPECT_THAT(heard, ElementsAre("play"));
    drag({200, 150}, {500, 150});  // away from it
    drag({500, 150}, {200, 150});  // onto it
    tap({500, 150});
    EXPECT_EQ(heard.size(), 1u);
    drag({200, 150}, {210, 130});  // a thumb that rolls a little
    EXPECT_EQ(heard.size(), 2u);
    touch(Phase::Began, {200, 150});
    touch(Phase::Cancelled, {200, 150});
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_FALSE(play.isPressed());
}

TEST_F(InterfaceTest, AButtonThatIsCoveredWhileItIsHeldIsNotClicked) {
    Button& buy = button(canvas, {100, 100}, "buy");
    button(canvas, {400, 100}, "close");
    connections.push_back(buy.clicked.connect([&] { add<Image>(canvas, {0, 0}, {720, 600}); }));
    touch(Phase::Began, {500, 150}, 2);
    tap({200, 150});
    touch(Phase::Ended, {500, 150}, 2);
    EXPECT_THAT(heard, ElementsAre("buy"));
}

TEST_F(InterfaceTest, TheSecondHalfOfADoubleClickIsNotMeantForWhatHasJustOpened) {
    Button& level = button(canvas, {100, 100}, "level");
    tap({200, 150});
    frame(6);
    tap({200, 150});
    EXPECT_THAT(heard, ElementsAre("level", "level"));

    connections.push_back(level.clicked.connect([&] {
        Element& popup = add<Image>(canvas, {0, 0}, {720, 600});
        button(popup.object(), {100, 100}, "buy");
        button(popup.object(), {400, 100}, "close");
    }));
    tap({200, 150});
    frame(20);
    tap({205, 150});
    EXPECT_EQ(heard.size(), 3u);
    tap({500, 150});  // a tap elsewhere is a tap of its own
    frame(31);
    tap({200, 150});
    EXPECT_THAT(heard, ElementsAre("level", "level", "level", "close", "buy"));
}

TEST_F(InterfaceTest, QuickTapsSideBySideAreAllMeant) {
    button(canvas, {100, 100}, "left");
    button(canvas, {300, 100}, "right");
    for (const Vec2 point : {Vec2{290, 150}, {310, 150}, {310, 110}, {310, 90}, {310, 110}}) {
        tap(point);  // the last but one misses
        frame(6);
    }
    EXPECT_THAT(heard, ElementsAre("left", "right", "right", "right"));
}

TEST_F(InterfaceTest, TheSecondHalfOfADoubleClickIsNotMeantForTheFieldBelowASheetThatIsGone) {
    Button& close = button(canvas, {100, 100}, "close");
    connections.push_back(close.clicked.connect([&] { close.object().destroy(); }));
    std::vector<bool> taken;
    connections.push_back(input.touched.connect([&](const Touch& touch) { taken.push_back(touch.isOnInterface); }));
    tap({200, 150});
    frame(6);
    tap({200, 150});
    frame(31);
    tap({200, 150});
    EXPECT_THAT(taken, ElementsAre(true, true, true, true, false, false));
}

TEST_F(InterfaceTest, WhatLiesOnTopTakesTheTouch) {
    button(canvas, {100, 100}, "below");
    Element& popup = add<Image>(canvas, {0, 0}, {720, 600});
    button(popup.object(), {300, 300}, "above");
    tap({200, 150});
    tap({400, 350});
    EXPECT_THAT(heard, ElementsAre("above"));

    // The touches of the field are only those that the interface leaves.
    std::vector<bool> taken;
    connections.push_back(input.touched.connect([&](const Touch& touch) { taken.push_back(touch.isOnInterface); }));
    tap({200, 150});
    tap({200, 900});
    EXPECT_THAT(taken, ElementsAre(true, true, false, false));

    // A canvas of its own may lie above whatever comes later in the tree, and may let touches through.
    Canvas& high = canvas.children()[0]->add<Canvas>();
    high.sortingOrder = 5;
    tap({200, 150});
    EXPECT_THAT(heard, ElementsAre("above", "below"));
    high.takesTouches = false;
    tap({200, 150});
    popup.object().setActive(false);
    tap({200, 150});
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(InterfaceTest, ACanvasMayHangInTheWorld) {
    Object& map = world.root().addChild("Map");
    Camera& camera = map.addChild("Camera").add<Camera>();  // shows 7.2 by 12.8 in the upper half of the screen
    camera.size = 6.4f;
    camera.viewport = {0.25f, 0.5f, 0.5f, 0.5f};
    camera.object().setPosition(Vec2{100, 50});
    Object& sign = map.addChild("Sign");
    sign.setPosition(Vec2{101, 51});
    sign.setScale(0.01f);
    sign.add<Element>();
    sign.add<Canvas>();
    button(sign, {-100, -50}, "sign");
    frame();
    tap({410, 1010});  // 50 pixels up and to the right of the viewport's middle
    EXPECT_THAT(heard, ElementsAre("sign"));
    camera.object().setPosition(Vec2{103, 50});
    tap({410, 1010});
    tap({260, 1010});
    tap({100, 1010});  // not in the viewport
    EXPECT_THAT(heard, ElementsAre("sign", "sign"));
}

TEST_F(InterfaceTest, AControlThatCannotBeUsedStillKeepsTouchesToItself) {
    button(canvas, {100, 100}, "below");
    Button& above = button(canvas, {100, 100}, "above");
    above.isInteractable = false;
    tap({200, 150});
    EXPECT_TRUE(heard.empty());
    above.isInteractable = true;
    touch(Phase::Began, {200, 150});
    EXPECT_TRUE(above.isPressed());
    above.object().setActive(false);
    touch(Phase::Ended, {200, 150});
    EXPECT_TRUE(heard.empty());
}

TEST_F(InterfaceTest, ControlsMayDestroyWhatTheyAreIn) {
    Element& popup = add<Image>(canvas, {0, 0}, {720, 600});
    Button& close = button(popup.object(), {100, 100}, "close");
    connections.push_back(close.clicked.connect([&] { popup.object().destroy(); }));
    Button& other = button(canvas, {100, 700}, "other");
    connections.push_back(other.clicked.connect([&] { world.root().child("Canvas")->destroy(); }));
    touch(Phase::Began, {200, 750}, 2);
    tap({200, 150});
    touch(Phase::Ended, {200, 750}, 2);
    tap({200, 150});
    EXPECT_THAT(heard, ElementsAre("close", "other"));
}

TEST_F(InterfaceTest, TogglesTellOfEveryChange) {
    ToggleGroup& group = canvas.add<ToggleGroup>();
    std::vector<Toggle*> toggles;
    for (int i = 0; i < 3; ++i) {
        Object& object = add<Image>(canvas, {200.0f * float(i), 100}, {100, 100}).object();
        object.setActive(false);  // as documents make them: the fields come before it wakes
        Toggle& toggle = object.add<Toggle>();
        toggle.isOn = i == 0;
        toggle.group = group;
        toggle.mark = object.addChild("mark");
        toggles.push_back(&toggle);
        connections.push_back(
            toggle.changed.connect([this, i](bool on) { heard.push_back(std::to_string(i) + (on ? " on" : " off")); }));
    }
    for (Toggle* toggle : toggles) toggle->object().setActive(true);
    auto marks = [&] {
        std::vector<bool> marks;
        for (Toggle* toggle : toggles) marks.push_back(toggle->mark->isActive());
        return marks;
    };
    EXPECT_THAT(marks(), ElementsAre(true, false, false));
    tap({250, 150});
    EXPECT_THAT(marks(), ElementsAre(false, true, false));
    EXPECT_THAT(heard, ElementsAre("0 off", "1 on"));
    tap({250, 150});  // one of them stays on
    EXPECT_EQ(heard.size(), 2u);
    toggles[2]->setOn(true);
    group.allowsNone = true;
    tap({450, 150});
    EXPECT_THAT(heard, ElementsAre("0 off", "1 on", "1 off", "2 on", "2 off"));
    toggles[0]->setOn(true);
    heard.clear();
    group.allOff();
    group.allOff();
    EXPECT_THAT(heard, ElementsAre("0 off"));
}

TEST_F(InterfaceTest, ASliderFollowsTheFinger) {
    Slider& slider = add<Image>(canvas, {100, 100}, {400, 60}).object().add<Slider>();
    Element& fill = add(slider.object(), {0, 0}, {0, 60});
    fill.anchorMin = {0, 0};
    slider.fill = fill;
    Element& knob = add(slider.object(), {0, 0}, {20, 20});
    slider.handle = knob;
    knob.object().setPosition(Vec2{});
    slider.most = 10;
    slider.isWhole = true;
    std::vector<float> values;
    connections.push_back(slider.changed.connect([&](float value) { values.push_back(value); }));
    tap({300, 130});
    drag({300, 130}, {700, 130}, 4);
    slider.setValue(2);
    slider.setValue(-3);
    EXPECT_THAT(values, ElementsAre(5, 8, 10, 2, 0));
    slider.setValue(4);
    frame();
    EXPECT_NEAR(fill.size().x, 160, 0.01);
    EXPECT_NEAR(slider.object().toLocal(knob.object().worldPosition()).x, -200 + 160, 0.01);
}

TEST_F(InterfaceTest, AScrollViewTakesTheFingerFromItsButtons) {
    Element& window = add<Image>(canvas, {0, 0}, {720, 400});
    window.clips = true;
    ScrollView& view = window.object().add<ScrollView>();
    Element& content = add(window.object(), {0, 0}, {720, 1000});
    button(content.object(), {100, 700}, "row");
    button(content.object(), {100, 0}, "last");
    frame();
    EXPECT_NEAR(view.position().y, 1, 0.001);
    tap({200, 150});  // 1000 high: the row's middle lies at 750, which is 150 from the bottom of the window
    EXPECT_THAT(heard, ElementsAre("row"));
    drag({150, 150}, {210, 150}, 4);  // a thumb that slides aside
    EXPECT_EQ(heard.size(), 1u);
    drag({200, 100}, {200, 350}, 4);  // a flick
    EXPECT_EQ(heard.size(), 1u);
    EXPECT_GT(view.position().y, 0);
    tap({200, 150});  // only stops it
    EXPECT_EQ(heard.size(), 1u);
    drag({200, 100}, {200, 350}, 4);
    frame(200);
    EXPECT_EQ(view.position().y, 0);
    tap({200, 50});
    tap({200, 450});  // outside of the window
    EXPECT_THAT(heard, ElementsAre("row", "last"));
    view.setPosition({0, 1});
    frame();
    drag({180, 150}, {210, 150});  // a tap that slips
    EXPECT_EQ(heard.back(), "row");

    view.isHorizontal = true;
    content.setWidth(1440);
    frame();
    EXPECT_EQ(view.position().x, 0);
    drag({600, 200}, {240, 200}, 8, 15);
    EXPECT_NEAR(view.position().x, 0.5f, 0.05f);
}

}  // namespace
