/*
 * Tests input from the raw event up to the named gesture. The first fixture feeds a
 * GestureRecogniser directly and keeps its own clock; the second sends SDL events to the Input of
 * a World, where they take effect with the next step, and covers touches, keys, the Gestures
 * component and the TouchBox search. Gesture names are strung together into one text, so a
 * comparison checks their order and number at once.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/input/Gestures.h"
#include "platform/input/TouchBox.h"
#include "platform/scene/World.h"

namespace {

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

// Drives the recogniser without a World. Time stands still between calls of wait(), so touches in
// between happen at the same moment.
class Recognising : public testing::Test {
protected:
    GestureRecogniser recogniser{[this](GestureType type, const Gesture& gesture) {
        told += (told.empty() ? "" : " ") + std::string(nameOf(type));
        // Adds up the delta of whatever event comes, not just of Swipe.
        way += gesture.delta;
        last = gesture;
    }};
    std::string told;
    Vec2 way;
    Gesture last;
    double now = 0;

    void touch(Touch::Phase phase, Vec2 at, int finger = 1, bool onInterface = false) {
        recogniser.touch({finger, phase, at, onInterface}, now);
    }
    void down(Vec2 at, int finger = 1) { touch(Touch::Phase::Began, at, finger); }
    void move(Vec2 at, int finger = 1) { touch(Touch::Phase::Moved, at, finger); }
    void up(Vec2 at, int finger = 1) { touch(Touch::Phase::Ended, at, finger); }
    // The clock moves on first, so the tick already sees the new time.
    void wait(double seconds) { recogniser.tick(now += seconds); }
    // Hands over the names and empties the text, so the next comparison sees only what came since.
    std::string take() { return std::exchange(told, ""); }
};

TEST_F(Recognising, Taps) {
    down({100, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown");
    // 5 units of movement still count as holding still.
    move({105, 100});
    wait(0.1);
    up({105, 100});
    EXPECT_EQ(take(), "SimpleTap TouchUp");
    wait(0.1);
    // 0.1 s after the first tap and 5 units beside it, this is near enough in time and place for a
    // double one.
    down({110, 100}), up({110, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown DoubleTap TouchUp");
    down({110, 100}), up({110, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown SimpleTap TouchUp");  // the third begins anew
    wait(0.4);
    down({110, 100}), up({110, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown SimpleTap TouchUp");  // too late for a double one
    down({300, 100}), up({300, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown SimpleTap TouchUp");  // somewhere else
}

TEST_F(Recognising, LongTapsAndWhatIsDraggedAfterThem) {
    down({100, 100});
    // Not yet a long tap: LongTapStart comes with the tick at 0.6 s, after take() has dropped the
    // rest, and each later tick gives one LongTap.
    wait(0.4);
    take();
    wait(0.2), wait(0.1), wait(0.1);
    EXPECT_EQ(take(), "LongTapStart LongTap LongTap");
    // Leaving the spot ends the long tap and starts a drag and a swipe together; without a long
    // tap before it there is only the swipe.
    move({150, 100});
    EXPECT_EQ(take(), "LongTapEnd DragStart SwipeStart Drag Swipe");
    move({160, 100});
    EXPECT_EQ(take(), "Drag Swipe");
    up({160, 100});
    EXPECT_EQ(take(), "DragEnd SwipeEnd TouchUp");
}

TEST_F(Recognising, SwipesWhoseStepsAddUpToTheWholeWay) {
    down({100, 100});
    move({104, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown");
    // The first step reports 12, counted from where the finger came down, and not the 8 since the
    // last move, so the 4 held back before are not lost.
    move({112, 100});
    EXPECT_EQ(take(), "SwipeStart Swipe");
    EXPECT_EQ(last.delta, Vec2(12, 0));
    // Set by hand, because the callback may have added the same way for SwipeStart and for Swipe.
    // From here 30 up and 22 to the left make (-10, 30), so the closing events must add nothing.
    way = {12, 0};
    move({112, 130});
    move({112, 130});  // no movement, no event
    EXPECT_EQ(take(), "Swipe");
    // swipe is the whole way since the finger came down, delta only the last step.
    EXPECT_EQ(last.swipe, Vec2(12, 30));
    up({90, 130});  // the way to where the finger left counts, too
    EXPECT_EQ(take(), "Swipe SwipeEnd TouchUp");
    EXPECT_EQ(way, Vec2(-10, 30));
}

TEST_F(Recognising, PinchesAndCallsOffWhatOneFingerDid) {
    down({100, 100});
    move({130, 100});
    take();
    // The second finger ends the swipe without a TouchUp. Position is now the middle of both: 130
    // and 230 give 180.
    down({230, 100}, 2);
    EXPECT_EQ(take(), "SwipeEnd TouchStart2Fingers");
    EXPECT_EQ(last.position, Vec2(180, 100));
    // The fingers are 100 apart, then 120, then 140, so pinch is 20 for each step and not the sum.
    move({250, 100}, 2);
    move({270, 100}, 2);
    EXPECT_EQ(take(), "PinchOut PinchOut");
    EXPECT_FLOAT_EQ(last.pinch, 20);
    // The distance shrinks from 140 to 120.
    move({150, 100});
    EXPECT_EQ(take(), "PinchIn");
    up({150, 100});
    EXPECT_EQ(take(), "PinchEnd");
    move({50, 50}, 2), up({50, 50}, 2);
    EXPECT_EQ(take(), "");  // the finger that is left means nothing any more
    down({100, 100}), up({100, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown SimpleTap TouchUp");
}

TEST_F(Recognising, LeavesOutWhatBeginsOnTheInterface) {
    touch(Touch::Phase::Began, {100, 100}, 1, true);
    // The finger on the interface was never counted, so this one is the first and starts a touch,
    // not a pinch.
    down({200, 100}, 2);
    EXPECT_EQ(take(), "TouchStart TouchDown");  // not a second finger
    up({100, 100}), up({200, 100}, 2);
    EXPECT_EQ(take(), "SimpleTap TouchUp");
    // With this off, a touch on the interface is treated like any other.
    recogniser.detectsInterface = false;
    touch(Touch::Phase::Began, {100, 100}, 1, true);
    EXPECT_EQ(take(), "TouchStart TouchDown");
}

TEST_F(Recognising, EndsWithoutATapWhenTheTouchIsCancelled) {
    down({100, 100});
    // A cancelled touch gives neither tap nor TouchUp, but a swipe already begun still gets its
    // SwipeEnd, so listeners can close what they opened.
    touch(Touch::Phase::Cancelled, {100, 100});
    down({100, 100});
    move({150, 100});
    touch(Touch::Phase::Cancelled, {150, 100});
    EXPECT_EQ(take(), "TouchStart TouchDown TouchStart TouchDown SwipeStart Swipe SwipeEnd");
}

// Sends SDL events through the Input of a real World. The world is declared first, because input
// and scene are references into it.
class Screen : public testing::Test {
protected:
    World world;
    Input& input = world.root().add<Input>();
    Object& scene = world.root().addChild("scene");

    void mouse(Uint32 type, int x, int y) {
        SDL_Event event{};
        event.type = type;
        // SDL_Event is a union, so the fields to fill depend on the type: motion carries a mask of
        // held buttons, a click a single button.
        if (type == SDL_MOUSEMOTION) {
            event.motion.state = SDL_BUTTON_LMASK;
            event.motion.x = x, event.motion.y = y;
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x, event.button.y = y;
        }
        input.take(event);
    }
    // The scancode stays 0, unknown, so the key has to be told by its sign alone.
    void key(Uint32 type, SDL_Keycode code) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = code;
        input.take(event);
    }
    void step() { world.step(1 / 60.0f); }
};

TEST_F(Screen, HandsTouchesOutFrameByFrame) {
    world.screen = {720, 1280};
    mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
    // Pressing and moving fall into one frame: it shows Began at the newest place, x = 30, and
    // nothing before the step.
    mouse(SDL_MOUSEMOTION, 30, 20);
    EXPECT_THAT(input.touches(), IsEmpty());
    step();
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.touches()[0].phase, Touch::Phase::Began);
    // SDL counts y from the top, so 20 becomes 1280 - 20.
    EXPECT_EQ(input.touches()[0].position, Vec2(30, 1260));  // counted from below
    step();
    EXPECT_EQ(input.touches()[0].phase, Touch::Phase::Resting);
    mouse(SDL_MOUSEBUTTONUP, 30, 20);
    // A finger that has left is listed for one more frame as Ended, then it is gone.
    step();
    EXPECT_EQ(input.touches()[0].phase, Touch::Phase::Ended);
    step();
    EXPECT_THAT(input.touches(), IsEmpty());
}

TEST_F(Screen, CountsAFingerOnce) {
    world.screen = {720, 1280};
    SDL_Event event{};
    event.type = SDL_FINGERDOWN;
    event.tfinger.fingerId = 7;
    // SDL gives finger positions as fractions of the window: 0.25 is 180 of 720 across, and 960 of
    // 1280 when counted from below.
    event.tfinger.x = event.tfinger.y = 0.25f;
    input.take(event);
    event.tfinger.touchId = SDL_MOUSE_TOUCHID;  // the mouse, passed off as another finger
    event.tfinger.fingerId = 8;
    input.take(event);
    event = {};  // and the finger, passed off as the mouse
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.which = SDL_TOUCH_MOUSEID;
    input.take(event);
    step();
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.touches()[0].position, Vec2(180, 960));
}

TEST_F(Screen, KnowsKeysByFrame) {
    // One letter each for pressed, held and released, as several may be true in the same frame.
    auto state = [&](Key key) {
        return std::string(input.isPressed(key) ? "p" : "") + (input.isHeld(key) ? "h" : "") +
               (input.isReleased(key) ? "r" : "");
    };
    std::vector<std::string> states;
    auto see = [&] { step(), states.push_back(state(Key::Escape)); };
    key(SDL_KEYDOWN, SDLK_AC_BACK);  // a phone's back key
    see();
    see();
    key(SDL_KEYUP, SDLK_AC_BACK);
    see();
    see();
    // Both have to show in the same frame, or a quick press would be lost; the key no longer
    // counts as held.
    key(SDL_KEYDOWN, SDLK_ESCAPE), key(SDL_KEYUP, SDLK_ESCAPE);  // shorter than a frame
    see();
    EXPECT_THAT(states, ElementsAre("ph", "h", "r", "", "pr"));
}

TEST_F(Screen, KnowsKeysOnAnyKeyboard) {
    // The sign decides where it can: French a stays a although it lies in the place of Q, and ö
    // stays ö. The Cyrillic sign gives way to the place, so shortcuts work there, too.
    for (auto [sign, place, key] : {std::tuple{SDL_Keycode(0x441), SDL_SCANCODE_C, Key('c')},   // Russian: с
                                    {SDLK_a, SDL_SCANCODE_Q, Key('a')},                         // French
                                    {SDL_Keycode(0xF6), SDL_SCANCODE_SEMICOLON, Key(0xF6)}}) {  // German: ö
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {place, sign, KMOD_CTRL, 0};
        input.take(event);
        step();
        EXPECT_TRUE(input.isPressed(key));
    }

    // A Russian one types its letter also when Ctrl is held.
    std::string typed;
    Connection typing = input.typed.connect([&](const std::string& text) { typed += text; });
    for (Uint16 held : {KMOD_CTRL, KMOD_NONE}) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {SDL_SCANCODE_C, 0x441, held, 0};
        input.take(event);
        event = {};
        event.type = SDL_TEXTINPUT;
        // The mark typed while Ctrl is held must be dropped; the c that follows without Ctrl must
        // come through.
        event.text.text[0] = held ? '!' : 'c';
        input.take(event);
        step();
    }
    EXPECT_EQ(typed, "c");
}

TEST_F(Screen, LetsGoOfEverythingWhenThePlayerLeaves) {
    mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
    key(SDL_KEYDOWN, SDLK_SPACE);
    step();
    // This touch has not been through a step when the pause begins, yet it has to be listed as
    // Cancelled like the first.
    input.take(Touch{2, Touch::Phase::Began, {50, 50}});  // too late for a frame of its own
    world.paused.raise(true);
    step();
    ASSERT_EQ(input.touches().size(), 2u);
    for (const Touch& touch : input.touches()) EXPECT_EQ(touch.phase, Touch::Phase::Cancelled);
    EXPECT_TRUE(input.isReleased(Key::Space));
}

TEST_F(Screen, AThumbMayRollOverMorePixelsOnAFinerScreen) {
    world.screen = {1440, 2560};
    std::string told;
    Connection listening = scene.add<Gestures>().recognised.connect(
        [&](GestureType type, const Gesture&) { told += std::string(nameOf(type)) + ' '; });
    // 15 pixels would be a swipe in the tests above, where 12 are enough. On a screen twice as
    // fine they are worth half as much and stay a tap.
    mouse(SDL_MOUSEBUTTONDOWN, 150, 20), mouse(SDL_MOUSEMOTION, 165, 20), mouse(SDL_MOUSEBUTTONUP, 165, 20);
    step();
    EXPECT_EQ(told, "TouchStart TouchDown SimpleTap TouchUp ");
}

TEST_F(Screen, TellsGesturesToWhoeverRuns) {
    // The interface covers the left 100 pixels, so the first click below tells nothing.
    input.isInterfaceAt = [](Vec2 point) { return point.x < 100; };
    Gestures& gestures = scene.add<Gestures>();
    std::string told;
    gestures.recognised.connect(gestures, [&](GestureType type, const Gesture&) {
        told += std::string(nameOf(type)) + ' ';
        // The Swipe of the same movement still arrives, then nothing more in this step.
        if (type == GestureType::SwipeStart) gestures.setEnabled(false);  // from inside an event
    });
    mouse(SDL_MOUSEBUTTONDOWN, 50, 20), mouse(SDL_MOUSEBUTTONUP, 50, 20);  // on the interface
    mouse(SDL_MOUSEBUTTONDOWN, 150, 20), mouse(SDL_MOUSEMOTION, 250, 20), mouse(SDL_MOUSEMOTION, 300, 20);
    step();
    EXPECT_EQ(told, "TouchStart TouchDown SwipeStart Swipe ");
    mouse(SDL_MOUSEBUTTONUP, 300, 20);
    step();
    gestures.setEnabled(true);
    told.clear();
    mouse(SDL_MOUSEBUTTONDOWN, 150, 20);
    // 33 steps of 1/60 s are 0.55 s, enough for a long tap to start and go on.
    for (int frame = 0; frame < 33; ++frame) step();
    EXPECT_THAT(told, testing::StartsWith("TouchStart TouchDown LongTapStart LongTap "));

    // The listener from above was connected earlier and still hears LongTapEnd; this one then
    // destroys the scene, so the drag that would follow is never told.
    gestures.recognised.connect(gestures, [&](GestureType, const Gesture&) { scene.destroy(); });
    mouse(SDL_MOUSEMOTION, 350, 20), mouse(SDL_MOUSEBUTTONUP, 350, 20);
    told.clear();
    step();
    EXPECT_EQ(told, "LongTapEnd ");  // whoever destroys the scene hears no more
    // The world has to run on without the scene.
    step();
}

TEST_F(Screen, FindsTheNearestBoxUnderAPoint) {
    auto add = [&](const char* name, Vec3 position, Vec2 size) -> Object& {
        Object& object = scene.addChild(name);
        object.setPosition(position);
        object.add<TouchBox>().size = size;
        return object;
    };
    // Doubles places and sizes: near lies around (2, 0) and reaches from 1 to 3 across and from -1
    // to 1 in height, far from -4 to 4. The points below lie just inside or outside these edges.
    scene.setScale(2);
    Object& far = add("far", {0, 0, 5}, {4, 4});
    Object& near = add("near", {1, 0, -5}, {1, 1});
    // Same place and size as near, so only the order of adding can decide, and the later one wins.
    Object& later = add("later", {1, 0, -5}, {1, 1});
    auto at = [&](Vec2 point) {
        TouchBox* box = boxAt(world, point);
        return box ? box->object().name() : "";
    };
    EXPECT_EQ(at({2.9f, 0.9f}), "later");
    // An inactive object can't be hit, so the box behind it gets its turn.
    later.setActive(false);
    EXPECT_EQ(at({2.9f, 0.9f}), "near");
    EXPECT_EQ(at({3.1f, 0}), "far");
    EXPECT_EQ(at({2, 1.1f}), "far");
    EXPECT_EQ(at({4.1f, 0}), "");
    // The smaller z is nearer and comes first.
    EXPECT_THAT(boxesAt(world, {2, 0}), ElementsAre(near.get<TouchBox>(), far.get<TouchBox>()));
    // The box is no longer found right after this, without a step in between.
    near.destroy();
    EXPECT_EQ(at({2, 0}), "far");
}

}  // namespace
