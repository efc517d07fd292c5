#include "platform/input/Gestures.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_ENUM(GestureType, TouchStart, TouchDown, TouchUp, SimpleTap, LongTapStart, LongTap, LongTapEnd,
                    DoubleTap, DragStart, Drag, DragEnd, SwipeStart, Swipe, SwipeEnd, TouchStart2Fingers, PinchIn,
                    PinchOut, PinchEnd)
const Type& typeOf(const GestureType*) { return enumeration<GestureType>("GestureType"); }

// A listener may do anything, so all is settled before it is called.
void GestureRecogniser::touch(const Touch& touch, double time) {
    auto find = [&] {
        return std::find_if(_fingers.begin(), _fingers.end(), [&](const Finger& it) { return it.id == touch.finger; });
    };
    auto finger = find();
    if (touch.phase == Touch::Phase::Began) {
        if ((detectsInterface && touch.isOnInterface) || finger != _fingers.end()) return;
        if (_fingers.size() == 1) tell(end(), gesture());
        _fingers.push_back({touch.finger, touch.position, touch.position});
        if (_fingers.size() <= 2) begin(time);
        return;
    }
    if (finger == _fingers.end()) return;
    finger->position = touch.position;
    Types types = move();
    tell(types, gesture());
    if (!touch.isOver() || (finger = find()) == _fingers.end()) return;

    Gesture last = gesture();
    bool isThird = finger - _fingers.begin() >= 2;
    types = isThird ? Types() : touch.phase == Touch::Phase::Ended ? lift(time) : end();
    _fingers.erase(finger);
    tell(types, last);
}

void GestureRecogniser::tick(double time) {
    if (_doing == Doing::TappingLong) return tell({GestureType::LongTap}, gesture());
    if (_doing != Doing::Resting || time - _since < longTapAfter) return;
    _doing = Doing::TappingLong;
    tell({GestureType::LongTapStart}, gesture());
}

void GestureRecogniser::reset() {
    _fingers.clear();
    _doing = Doing::Nothing;
}

void GestureRecogniser::begin(double time) {
    _since = time;
    _toldPosition = position();
    _toldDistance = distance();
    bool isAlone = _fingers.size() == 1;
    _doing = isAlone ? Doing::Resting : Doing::TwoFingers;
    tell(isAlone ? Types{GestureType::TouchStart, GestureType::TouchDown} : Types{GestureType::TouchStart2Fingers},
         gesture());
}

GestureRecogniser::Types GestureRecogniser::move() {
    Gesture now = gesture();
    switch (_doing) {
        case Doing::Resting:
            if (now.swipe.length() <= slop) return {};
            _doing = Doing::Swiping;
            return {GestureType::SwipeStart, GestureType::Swipe};
        case Doing::TappingLong:
            if (now.swipe.length() <= slop) return {};
            _doing = Doing::Dragging;
            return {GestureType::LongTapEnd, GestureType::DragStart, GestureType::SwipeStart, GestureType::Drag,
                    GestureType::Swipe};
        case Doing::Swiping:
            if (now.delta == Vec2()) return {};
            return {GestureType::Swipe};
        case Doing::Dragging:
            if (now.delta == Vec2()) return {};
            return {GestureType::Drag, GestureType::Swipe};
        case Doing::TwoFingers:
            if (std::abs(now.pinch) <= slop) return {};
            _doing = Doing::Pinching;
            [[fallthrough]];
        case Doing::Pinching:
            if (now.pinch == 0) return {};
            return {now.pinch < 0 ? GestureType::PinchIn : GestureType::PinchOut};
        default: return {};
    }
}

GestureRecogniser::Types GestureRecogniser::lift(double time) {
    if (_fingers.size() > 1 || _doing == Doing::Nothing) return end();
    bool isTap = _doing == Doing::Resting;
    Types types = end();
    if (isTap) {
        bool isSecond = time - _lastTap <= doubleTapWithin && (position() - _lastTapAt).length() <= 4 * slop;
        types.push_back(isSecond ? GestureType::DoubleTap : GestureType::SimpleTap);
        _lastTap = isSecond ? -1 : time;
        _lastTapAt = position();
    }
    types.push_back(GestureType::TouchUp);
    return types;
}

// What the fingers do is over, although they may still be there.
GestureRecogniser::Types GestureRecogniser::end() {
    switch (std::exchange(_doing, Doing::Nothing)) {
        case Doing::TappingLong: return {GestureType::LongTapEnd};
        case Doing::Swiping: return {GestureType::SwipeEnd};
        case Doing::Dragging: return {GestureType::DragEnd, GestureType::SwipeEnd};
        case Doing::Pinching: return {GestureType::PinchEnd};
        default: return {};
    }
}

Vec2 GestureRecogniser::position() const {
    return _fingers.size() < 2 ? _fingers[0].position : (_fingers[0].position + _fingers[1].position) / 2;
}

float GestureRecogniser::distance() const {
    return _fingers.size() < 2 ? 0 : (_fingers[1].position - _fingers[0].position).length();
}

Gesture GestureRecogniser::gesture() const {
    Vec2 swipe = _fingers.size() < 2 ? _fingers[0].position - _fingers[0].start : Vec2();
    return {position(), position() - _toldPosition, swipe, distance() - _toldDistance};
}

void GestureRecogniser::tell(const Types& types, const Gesture& gesture) {
    if (types.empty()) return;
    _toldPosition = gesture.position;
    _toldDistance += gesture.pinch;
    for (GestureType type : types) _listener(type, gesture);
}

BOOST_DESCRIBE_STRUCT(Gestures, (), (detectsInterface))
const Type& typeOf(const Gestures*) { return record<Gestures>("Gestures"); }

void Gestures::enabled() {
    _touched = world().get<Input>().touched.connect([this](const Touch& touch) {
        _recogniser.detectsInterface = detectsInterface;
        _recogniser.slop = (world().screen.x + world().screen.y) / 200;
        _recogniser.touch(touch, world().time());
    });
}

void Gestures::update() { _recogniser.tick(world().time()); }

void Gestures::disabled() {
    _touched.end();
    _recogniser.reset();
}

}  // namespace platform
