#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Stage.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScrollList.h"
#include "platform/ui/TextField.h"

namespace {

using namespace platform;
using testing::ElementsAre;

class FormTest : public testing::Test, protected Stage {
protected:
    TextField& field(Vec2 corner, const std::string& name) {
        Image& image = add<Image>(canvas, corner, {400, 60});
        TextField& field = image.object().add<TextField>();
        Label& label = add<Label>(image.object(), {0, 0}, {400, 60});
        label.takesTouches = false;
        field.label = label;
        connections.push_back(
            field.changed.connect([this, name](const std::string& text) { heard.push_back(name + " " + text); }));
        return field;
    }
    void type(const std::string& text) {
        input.type(text);
        frame();
    }
    void press(Key key) {
        input.take(key, true);
        input.take(key, false);
        frame();
    }
};

TEST_F(FormTest, AFieldTellsOfItsTextWhenThePlayerHasFinished) {
    TextField& name = field({100, 800}, "name");
    TextField& age = field({100, 600}, "age");
    age.longest = 2;
    type("nobody listens");
    tap({200, 830});
    type("Ann");
    type("e <b>");
    EXPECT_TRUE(heard.empty());
    tap({200, 630});
    type("437");
    press(Key::Backspace);
    press(Key::Enter);
    type("5");
    EXPECT_EQ(name.text, "Anne <b>");
    EXPECT_THAT(heard, ElementsAre("name Anne <b>", "age 4"));

    age.setText("9");
    age.setText("9");
    tap({200, 630});
    type("1");
    press(Key::Escape);  // as it was before
    tap({200, 630});
    type("0");
    age.object().setActive(false);
    EXPECT_THAT(heard, ElementsAre("name Anne <b>", "age 4", "age 9", "age 90"));
}

TEST_F(FormTest, TheKeysThatATextTakesCloseNoPopup) {
    TextField& name = field({100, 800}, "name");
    int escapes = 0;
    connections.push_back(world.frameEnd.connect([&] { escapes += input.isPressed(Key::Escape); }));
    interface.setFocus(&name);
    type("Ann");
    press(Key::Escape);
    EXPECT_EQ(name.label->text, "");
    EXPECT_EQ(interface.focus(), nullptr);
    EXPECT_EQ(escapes, 0);
    press(Key::Escape);
    EXPECT_EQ(escapes, 1);
}

TEST_F(FormTest, TheTabKeyGoesOnToTheNextField) {
    TextField& name = field({100, 800}, "name");
    TextField& locked = field({100, 700}, "locked");
    TextField& age = field({100, 600}, "age");
    locked.isInteractable = false;
    age.setText("7");
    tap({200, 830});
    type("Ann");
    press(Key::Tab);
    EXPECT_EQ(interface.focus(), &age);
    type("8");  // in place of what was there
    press(Key::Tab);
    EXPECT_EQ(interface.focus(), &name);
    EXPECT_THAT(heard, ElementsAre("age 7", "name Ann", "age 8"));
    name.isInteractable = age.isInteractable = false;  // the form is on its way
    press(Key::Tab);
    EXPECT_EQ(interface.focus(), &name);
}

TEST_F(FormTest, ArabicIsTypedFromTheRight) {
    TextField& name = field({100, 800}, "name");
    name.setText("سلام");
    tap({499, 830});
    Rect first = name.label->cursorArea(0);
    EXPECT_NEAR(first.right(), 200, 5);  // at the right end of the field
    press(Key::Left);                    // onwards, as the eye goes
    type("ي");
    EXPECT_EQ(name.label->text, "سيلام");
}

TEST_F(FormTest, AFingerMovesTheCursorAndSelects) {
    TextField& name = field({100, 800}, "name");
    name.setText("left right");
    tap({480, 830});  // behind the text
    frame(30);
    tap({102, 830});  // before it
    type("x");
    EXPECT_EQ(name.label->text, "xleft right");
    frame(30);
    drag({102, 830}, {480, 830});
    type("y");
    EXPECT_EQ(name.label->text, "y");
    type(" much more than there is room for in a field of this width");
    Rect cursor = name.label->cursorArea(name.label->text.size());
    float right = name.label->object().position().x + cursor.right();
    EXPECT_NEAR(right, 200, 5);  // in sight, at the field's right end
    for (int i = 0; i < 50; ++i) press(Key::Backspace);
    EXPECT_EQ(name.label->object().position().x, 0);  // there is room again for all of it
}

TEST_F(FormTest, AMouseThatIsDraggedOverAFieldInAListSelectsItsText) {
    TextField& stars = field({160, 1220}, "stars");
    stars.setText("30000");
    canvas.add<ScrollView>();
    frame();
    drag({500, 1250}, {162, 1250}, 8);
    type("45");
    EXPECT_EQ(stars.label->text, "45");
}

TEST_F(FormTest, TextGoesOverTheClipboard) {
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    TextField& from = field({100, 800}, "from");
    TextField& to = field({100, 600}, "to");
    Object& hint = to.object().addChild("hint");
    to.placeholder = hint;
    from.setText("left right");
    auto command = [&](char key) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        event.key.keysym.mod = KMOD_LCTRL;
        input.take(event);
        event.type = SDL_KEYUP;
        input.take(event);
        frame();
    };
    tap({200, 830});
    frame(30);
    tap({110, 830});
    tap({110, 830});  // twice: the word
    command('c');
    type("x");
    tap({200, 630});
    EXPECT_TRUE(hint.isActive());
    command('v');
    command('v');
    EXPECT_FALSE(hint.isActive());
    command('a');
    command('x');
    EXPECT_TRUE(hint.isActive());
    command('v');
    press(Key::Enter);
    EXPECT_EQ(from.text, "x right");
    EXPECT_EQ(to.text, "leftleft");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// A list of numbered rows, every third of them twice as high.
class ListTest : public FormTest {
protected:
    ScrollList* list = nullptr;
    Template row;
    int filled = 0;
    int count = 10000;
    std::function<float(int)> height = [](int row) { return row % 3 ? 80.0f : 160.0f; };

    ListTest() {
        Scenes& scenes = world.root().add<Scenes>(Resources(assetsFolder()));
        scenes.registerComponents<Element, Image, Label, Button>();
        row = scenes.parse("row", R"({"Image": {"sizeDelta": [300, 10]}, "Button": {}})");
        Element& window = add<Image>(canvas, {0, 0}, {720, 600});
        window.clips = true;
        list = &window.object().add<ScrollList>();
        add(window.object(), {0, 0}, {720, 100});
        connections.push_back(
            list->snapped.connect([this](int row) { heard.push_back("snapped " + std::to_string(row)); }));
        connections.push_back(list->dragStarted.connect([this] { heard.push_back("drag"); }));
        connections.push_back(list->dragEnded.connect([this] { heard.push_back("end"); }));
    }
    void fill() {
        list->setRows({[this] { return count; }, height,
                       [this](int row) -> Object& {
                           ++filled;
                           Object& cell = list->cellFor(this->row);
                           cell.setName(std::to_string(row));
                           return cell;
                       }});
        frame();
    }
    // The rows in sight. They stand below each other, and nothing else is there.
    std::vector<int> seen() {
        std::vector<int> rows;
        float below = 0;
        for (const ScrollList::Cell& cell : list->cells()) {
            rows.push_back(cell.row);
            if (!cell.object) continue;
            Rect area = cell.object->get<Element>()->rect();
            auto onCanvas = [&](float y) { return canvas.toLocal(cell.object->toWorld({0, y})).y; };
            EXPECT_TRUE(cell.object->isActiveInTree());
            if (rows.size() > 1) {
                EXPECT_NEAR(onCanvas(area.top()), below - list->spacing, 0.1f);
            }
            below = onCanvas(area.y);
        }
        int active = 0;
        for (const auto& cell : list->object().children()[0]->children()) active += cell->isActive();
        EXPECT_EQ(active, int(rows.size()));
        return rows;
    }
};

TEST_F(ListTest, HasCellsOnlyForWhatIsInSight) {
    list->spacing = 10;
    fill();
    EXPECT_THAT(seen(), ElementsAre(0, 1, 2, 3, 4));  // 160, 80, 80, 160 and 80 high, with 10 between them
    EXPECT_EQ(list->cells()[3].object->name(), "3");
    EXPECT_EQ(list->cells()[3].object->get<Element>()->size().y, 160);

    // To the end and back with one flick after another.
    Object* content = canvas.children()[0]->children()[0].get();
    filled = 0;
    for (int i = 0; i < 500 && list->position().y > 0; ++i) drag({300, 100}, {300, 500}, 3), frame(20);
    frame(200);
    EXPECT_EQ(list->position().y, 0);
    EXPECT_EQ(seen().back(), 9999);
    for (int i = 0; i < 500 && list->position().y < 1; ++i) drag({300, 500}, {300, 100}, 3), frame(20);
    frame(200);
    EXPECT_EQ(list->position().y, 1);
    EXPECT_THAT(seen(), ElementsAre(0, 1, 2, 3, 4));
    EXPECT_GT(filled, 10000);
    EXPECT_LT(content->children().size(), 14u);

    list->jumpTo(9000);
    frame();
    EXPECT_EQ(seen().front(), 9000);
    list->object().setActive(false);
    list->reload();
    list->jumpTo(70);  // before anybody sees it
    list->object().setActive(true);
    frame();
    EXPECT_EQ(seen().front(), 70);
    list->reload();
    frame();
    EXPECT_EQ(seen().front(), 0);

    list->cells()[1].object->destroy();  // its owner has removed the row's object
    list->jumpTo(50);
    frame();
    count = 2;
    list->reload();
    frame();
    EXPECT_THAT(seen(), ElementsAre(0, 1));
    count = 0;
    list->reload();
    frame();
    EXPECT_TRUE(seen().empty());
}

TEST_F(ListTest, ACellMayLoadTheListAnew) {
    list->setRows({[this] { return count; }, height,
                   [this](int row) -> Object& {
                       if (row == 6 && std::exchange(count, 2) != 2) list->reload();
                       return list->cellFor(this->row);
                   }});
    frame();
    list->jumpTo(1);  // the seventh row comes into sight
    frame(2);
    EXPECT_THAT(seen(), ElementsAre(0, 1));
}

TEST_F(ListTest, AWheelRestsOnARow) {
    count = 10;
    height = [](int) { return 80.0f; };
    list->object().get<Element>()->setHeight(240);
    list->object().get<Element>()->moveCornerTo({0, 0});
    list->marginTop = list->marginBottom = 80;
    list->snaps = true;
    fill();
    frame(30);
    EXPECT_TRUE(heard.empty());
    auto hears = [&] {
        frame(120);
        return std::exchange(heard, {});
    };
    drag({300, 200}, {300, 20});  // beyond the top: it comes back
    EXPECT_THAT(hears(), ElementsAre("drag", "end", "snapped 0"));
    drag({300, 20}, {300, 130}, 8, 15);
    EXPECT_THAT(hears(), ElementsAre("drag", "end", "snapped 1"));
    drag({300, 20}, {300, 220}, 5);  // with a swing
    EXPECT_THAT(hears(), ElementsAre("drag", "end", "snapped 9"));
    list->jumpTo(3);
    EXPECT_THAT(hears(), ElementsAre("snapped 3"));

    list->snaps = false;
    drag({300, 20}, {300, 130}, 8, 15);
    EXPECT_THAT(hears(), ElementsAre("drag", "end"));
    list->snaps = true;
    EXPECT_THAT(hears(), ElementsAre("snapped 4"));
    auto click = [&](float y) {  // beside the buttons
        touch(Phase::Began, {100, y});
        touch(Phase::Ended, {100, y});
    };
    click(100);
    EXPECT_TRUE(hears().empty());
    click(230);
    EXPECT_THAT(hears(), ElementsAre("snapped 3"));
    click(10);
    frame(5);
    click(100);  // stops it on its way
    EXPECT_THAT(hears(), ElementsAre("snapped 4"));
    const Vec2 rest = list->position();
    list->jumpTo(4);
    EXPECT_EQ(rest, list->position());

    SDL_Event wheel{};
    wheel.type = SDL_MOUSEWHEEL;
    wheel.wheel.y = -1;
    wheel.wheel.mouseX = 300;
    wheel.wheel.mouseY = Stage::height - 100;
    input.take(wheel);
    input.take(wheel);
    EXPECT_THAT(hears(), ElementsAre("snapped 6"));

    // Its popup closes under the finger and opens again.
    touch(Phase::Began, {300, 100});
    list->object().setActive(false);
    list->object().setActive(true);
    list->jumpTo(9);
    EXPECT_THAT(hears(), ElementsAre("snapped 9"));
}

TEST_F(ListTest, FollowsOneFingerAtATime) {
    fill();
    auto place = [&] {
        return (1 - list->position().y) * (list->object().children()[0]->get<Element>()->size().y - 600);
    };
    touch(Phase::Began, {200, 100}, 1);
    touch(Phase::Began, {500, 100}, 2);
    for (float y = 100; y <= 300; y += 20) {
        input.take(Touch{1, Phase::Moved, {200, y}});
        touch(Phase::Moved, {500, y}, 2);
    }
    EXPECT_NEAR(place(), 200, 15);
    touch(Phase::Ended, {200, 300}, 1);
    for (float y = 300; y <= 500; y += 20) touch(Phase::Moved, {500, y}, 2);  // the other one takes it along
    EXPECT_NEAR(place(), 400, 30);
}

}  // namespace
