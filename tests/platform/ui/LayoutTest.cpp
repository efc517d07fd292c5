#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Stage.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Localization.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace platform;

class LayoutTest : public testing::Test, protected Stage {
protected:
    // Where an element lies in the canvas, from its lower left corner.
    Rect onCanvas(const Element& element) {
        Rect own = element.rect(), whole = canvas.get<Element>()->rect();
        Vec2 a = canvas.toLocal(element.object().toWorld({own.x, own.y})).flat() - Vec2{whole.x, whole.y};
        Vec2 b = canvas.toLocal(element.object().toWorld({own.right(), own.top()})).flat() - Vec2{whole.x, whole.y};
        return {std::round(a.x), std::round(a.y), std::round(b.x - a.x), std::round(b.y - a.y)};
    }
};

TEST_F(LayoutTest, AnElementHangsOnItsAnchors) {
    struct Case {
        Vec2 min, max, pivot, position, sizeDelta;
        Rect small, large;  // in a parent of 200 x 100 and of 400 x 300
    };
    for (const Case& c : {
             Case{{.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {0, 0}, {40, 20}, {80, 40, 40, 20}, {180, 140, 40, 20}},
             Case{{1, 1}, {1, 1}, {1, 1}, {-10, -5}, {40, 20}, {150, 75, 40, 20}, {350, 275, 40, 20}},
             Case{{0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {-20, -20}, {10, 10, 180, 80}, {10, 10, 380, 280}},
             Case{{0, 0}, {1, 0}, {0, 0}, {5, 0}, {-10, 30}, {5, 0, 190, 30}, {5, 0, 390, 30}},
         }) {
        Element& panel = add(canvas, {0, 0}, {200, 100});
        Element& element = panel.object().addChild("element").add<Element>();
        element.anchorMin = c.min;
        element.anchorMax = c.max;
        element.pivot = c.pivot;
        element.sizeDelta = c.sizeDelta;
        element.object().setPosition(c.position);
        frame();
        EXPECT_EQ(onCanvas(element), c.small);
        panel.setSize({400, 300});
        panel.moveCornerTo({0, 0});
        frame();
        EXPECT_EQ(onCanvas(element), c.large);
        panel.setSize({200, 100});  // around its middle: it doesn't move itself
        frame();
        EXPECT_EQ(onCanvas(element), (Rect{c.small.x + 100, c.small.y + 100, c.small.width, c.small.height}));
        panel.object().destroy();
    }
}

TEST_F(LayoutTest, ANewParentLeavesTheElementWhereItWas) {
    Element& element = add(add(canvas, {0, 0}, {200, 100}).object(), {20, 30}, {40, 20});
    Element& other = add(canvas, {300, 500}, {300, 300});
    frame();
    element.object().setParent(other.object());
    frame();
    EXPECT_EQ(onCanvas(element), (Rect{20, 30, 40, 20}));
    Vec2 fromAnchor = element.object().position().flat();
    element.object().setParent(canvas, Keep::LocalPlace);
    frame();
    EXPECT_EQ(onCanvas(element), (Rect{360 + fromAnchor.x - 20, 640 + fromAnchor.y - 10, 40, 20}));
}

TEST_F(LayoutTest, LayoutsPutTheirElementsInOrder) {
    Element& panel = add(canvas, {0, 0}, {300, 200});
    std::vector<Element*> all;
    for (Vec2 size : {Vec2{100, 40}, Vec2{50, 60}, Vec2{10, 10}, Vec2{70, 70}})
        all.push_back(&add(panel.object(), {}, size));
    all[2]->object().setActive(false);
    all[3]->ignoresLayout = true;
    all[3]->moveCornerTo({1, 2});
    auto places = [&] {
        frame();
        return std::vector{onCanvas(*all[0]), onCanvas(*all[1]), onCanvas(*all[3])};
    };

    auto& row = panel.object().add<HorizontalLayout>();
    row.spacing = 10;
    row.margins = {5, 5, 5, 5};
    row.align = {0, 1};
    EXPECT_THAT(places(), testing::ElementsAre(Rect{5, 155, 100, 40}, Rect{115, 135, 50, 60}, Rect{1, 2, 70, 70}));
    row.align = {1, 0};
    EXPECT_THAT(places(), testing::ElementsAre(Rect{135, 5, 100, 40}, Rect{245, 5, 50, 60}, Rect{1, 2, 70, 70}));
    row.setEnabled(false);

    auto& column = panel.object().add<VerticalLayout>();
    column.spacing = 10;
    column.margins = {5, 5, 20, 0};
    column.align = {0.5f, 1};
    EXPECT_THAT(places(), testing::ElementsAre(Rect{100, 140, 100, 40}, Rect{125, 70, 50, 60}, Rect{1, 2, 70, 70}));
    int resized = 0;
    Connection connection = panel.resized.connect([&] { ++resized; });
    column.fits = true;
    frame(2);
    EXPECT_EQ(panel.size(), (Vec2{110, 130}));
    EXPECT_EQ(resized, 1);
    column.setEnabled(false);

    row.fits = true;
    row.setEnabled(true);
    frame();
    EXPECT_EQ(panel.size(), (Vec2{170, 70}));
    row.smallest = {200, 50};
    frame();
    EXPECT_EQ(panel.size(), (Vec2{200, 70}));
    row.setEnabled(false);

    auto& grid = panel.object().add<GridLayout>();
    grid.cell = {30, 20};
    grid.spacing = {10, 5};
    grid.fits = true;
    grid.columns = 2;
    frame();
    panel.moveCornerTo({0, 0});
    EXPECT_THAT(places(), testing::ElementsAre(Rect{0, 0, 30, 20}, Rect{40, 0, 30, 20}, testing::_));
    grid.columns = 1;
    frame();
    panel.moveCornerTo({0, 0});
    EXPECT_THAT(places(), testing::ElementsAre(Rect{0, 25, 30, 20}, Rect{0, 0, 30, 20}, testing::_));
}

TEST_F(LayoutTest, WhatHangsOnTheEdgeOfALayoutFollowsItInTheFrameInWhichItGrows) {
    Element& panel = add(canvas, {100, 300}, {200, 100});
    Element& ribbon = panel.object().addChild("ribbon").add<Element>();
    ribbon.anchorMin = ribbon.anchorMax = {0.5f, 1};
    ribbon.sizeDelta = {60, 20};
    ribbon.ignoresLayout = true;
    Element& held = add(panel.object(), {}, {200, 500});
    panel.object().add<VerticalLayout>().fits = true;
    frame();
    EXPECT_EQ(onCanvas(panel), (Rect{100, 100, 200, 500}));
    EXPECT_EQ(onCanvas(held), (Rect{100, 100, 200, 500}));
    EXPECT_EQ(onCanvas(ribbon), (Rect{170, 590, 60, 20}));
}

TEST_F(LayoutTest, AnElementThatSwellsMovesNothingElse) {
    Element& panel = add(canvas, {100, 300}, {200, 100});
    Element& button = add(panel.object(), {}, {100, 40});
    Element& other = add(panel.object(), {}, {100, 60});
    panel.object().add<VerticalLayout>().fits = true;
    button.object().setScale(1.5f);
    frame();
    EXPECT_EQ(panel.size(), (Vec2{100, 100}));
    EXPECT_EQ(onCanvas(other), (Rect{150, 300, 100, 60}));
    EXPECT_EQ(onCanvas(button), (Rect{125, 350, 150, 60}));
}

TEST_F(LayoutTest, ALabelWithoutASizeStandsAroundItsPlace) {
    Label& label = add<Label>(canvas, {300, 300}, {0, 0});
    label.text = "12";
    label.style.align = Align::Centre;
    float left = label.cursorArea(0).centre().x, right = label.cursorArea(2).centre().x;
    EXPECT_GT(right - left, 10);
    EXPECT_NEAR(left + right, 0, 0.01f);
}

TEST_F(LayoutTest, ALabelFollowsTheLanguage) {
    auto& texts = world.root().add<Localization>("Key,English,German\nquit,Quit,Das Spiel beenden\nyes,Yes,Ja\n");
    Label& label = add<Label>(canvas, {100, 300}, {100, 40});
    label.wraps = false;
    label.fits = true;
    label.key = "quit";
    frame();
    EXPECT_EQ(label.text, "Quit");
    float width = label.size().x;
    EXPECT_GT(width, 0);
    texts.setLanguage("German");
    frame();
    EXPECT_EQ(label.text, "Das Spiel beenden");
    EXPECT_GT(label.size().x, 2 * width);

    label.fits = false;
    label.smallest = 4;
    label.setSize({width, 40});
    EXPECT_LE(label.textArea().width, width);
    label.key = "nothing";
    frame();
    EXPECT_EQ(label.text, "Das Spiel beenden");
}

TEST_F(LayoutTest, ALabelShowsItsTextAndItsCursor) {
    Label& label = add<Label>(canvas, {100, 600}, {500, 100});
    label.style.size = 60;
    TemporaryFolder folder;
    std::filesystem::path file = folder / "label.png";
    auto lit = [&] {
        frame();
        graphics.save(file);
        Pixels shot = *decodePicture(*readFile(file));
        return std::ranges::count_if(shot.words, [](std::uint32_t word) { return (word & 0xFF) > 0x20; });
    };
    auto nothing = lit();
    label.text = "Gem";
    auto text = lit();
    label.marked = Label::Marked{0, 0, 3, true};
    auto cursor = lit();
    label.marked = Label::Marked{0, 3, 3, false};
    auto selected = lit();
    EXPECT_EQ(nothing, 0);
    EXPECT_GT(text, 500);
    EXPECT_GT(cursor, text + 50);
    EXPECT_GT(selected, 2 * text);

    label.marked.reset();
    Element& whole = *canvas.get<Element>();
    whole.opacity = 0;
    EXPECT_EQ(lit(), 0);
    whole.opacity = 1;
    Element& window = add(canvas, {100, 600}, {60, 100});
    window.clips = true;
    label.object().setParent(window.object());
    auto cut = lit();
    EXPECT_GT(cut, 0);
    EXPECT_LT(cut, text);
}

TEST(CanvasScaler, MakesTheCanvasFillAnyScreen) {
    struct Case {
        int width, height;
        std::optional<float> match;
        Vec2 size;
    };
    for (auto [width, height, match, size] :
         {Case{1440, 2560, 0, {720, 1280}}, Case{1440, 3200, 0, {720, 1600}}, Case{1536, 2048, 1, {960, 1280}},
          Case{1440, 2560, 0.3f, {720, 1280}}, Case{2880, 1280, 0.5f, {1440, 640}},
          // All of the reference is there, upright or not.
          Case{1440, 3200, {}, {720, 1600}}, Case{2560, 1440, {}, {2275.6f, 1280}}}) {
        Stage stage(width, height);
        stage.canvas.get<CanvasScaler>()->match = match;
        stage.frame();
        Vec2 got = stage.canvas.get<Element>()->size();
        EXPECT_NEAR(got.x, size.x, 0.1) << width << "x" << height;
        EXPECT_NEAR(got.y, size.y, 0.1) << width << "x" << height;
        // A corner of the canvas is a corner of the screen.
        Vec2 corner = stage.graphics.cameraOf(stage.canvas)->toScreen(stage.canvas.toWorld(Vec3(got / 2)));
        EXPECT_NEAR(corner.x, width, 0.1);
        EXPECT_NEAR(corner.y, height, 0.1);
    }
}

}  // namespace
