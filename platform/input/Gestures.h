#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "platform/data/FixedList.h"
#include "platform/data/Record.h"
#include "platform/input/Input.h"

namespace platform {

enum class GestureType {
    TouchStart,
    TouchDown,
    TouchUp,
    SimpleTap,
    LongTapStart,
    LongTap,
    LongTapEnd,
    DoubleTap,
    DragStart,
    Drag,
    DragEnd,
    SwipeStart,
    Swipe,
    SwipeEnd,
    TouchStart2Fingers,
    PinchIn,
    PinchOut,
    PinchEnd,
};
const Type& typeOf(const GestureType*);

struct Gesture {
    Vec2 position;    // on the screen; midway between two fingers
    Vec2 delta;       // the way since the last event
    Vec2 swipe;       // the way since the finger came down
    float pinch = 0;  // how much two fingers moved apart since the last event
};

// A gesture recogniser: a state machine for each finger.
//
// A finger comes with TouchStart and TouchDown and leaves with TouchUp, the last of its events. While it
// rests it taps or, after a while, taps long: LongTapStart, then LongTap every frame. When it moves it
// swipes, and when it had tapped long before, it drags as well. The movement that starts a swipe is also
// its first step, so that the steps add up to the whole way.
//
// A second finger cancels the first one's gesture. The first raises no more events, not even TouchUp, because a player
// who pinches does not want to press what lies below.
class GestureRecogniser {
public:
    using Listener = std::function<void(GestureType, const Gesture&)>;

    explicit GestureRecogniser(Listener listener) : _listener(std::move(listener)) {}

    bool detectsInterface = true;  // leaves touches out that began on the interface
    float slop = 10;               // how many pixels a resting finger may slip

    void touch(const Touch& touch, double time);
    void tick(double time);  // once a frame
    void reset();            // forgets the fingers

    static constexpr double longTapAfter = 0.5;     // seconds
    static constexpr double doubleTapWithin = 0.3;  // between the ends of two taps

private:
    struct Finger {
        std::int64_t id;
        Vec2 start;
        Vec2 position;
    };
    enum class Doing { Nothing, Resting, TappingLong, Swiping, Dragging, TwoFingers, Pinching };
    using Types = FixedList<GestureType, 5>;

    void begin(double time);
    Types move();
    Types lift(double time);
    Types end();
    Vec2 position() const;
    float distance() const;
    Gesture gesture() const;
    void tell(const Types& types, const Gesture& gesture);

    Listener _listener;
    std::vector<Finger> _fingers;
    Doing _doing = Doing::Nothing;
    double _since = 0;  // when the first finger came down
    double _lastTap = -1;
    Vec2 _lastTapAt;
    Vec2 _toldPosition;  // with the last event
    float _toldDistance = 0;
};

// Recognises gestures on the screen while it runs.
class Gestures : public Component {
public:
    Event<GestureType, const Gesture&> recognised;
    bool detectsInterface = true;

protected:
    void enabled() override;
    void update() override;
    void disabled() override;

private:
    GestureRecogniser _recogniser{
        [this](GestureType type, const Gesture& gesture) { recognised.raise(type, gesture); }};
    Connection _touched;
};
const Type& typeOf(const Gestures*);

}  // namespace platform
