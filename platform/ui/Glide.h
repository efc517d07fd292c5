#pragma once

#include <optional>

namespace platform {

// Inertial scrolling with rubber-band ends. How far a content has moved behind its window, in one direction: it sticks
// to the finger, glides on when the finger lets go, gives way softly at its ends and comes back.
class Glide {
public:
    float length = 0;  // the last place; the first is 0
    float window = 1;  // the window's size, which says how soft the ends are

    float position() const { return _position; }
    float goal() const { return _target.value_or(_position); }  // where it settles
    float speed() const { return _speed; }
    bool isHeld() const { return _isHeld; }
    bool isMoving() const { return _isHeld || _speed != 0 || _target || isBeyond(); }

    void hold();                          // a finger stops it
    void drag(float way, float seconds);  // and takes it along; called every frame until `release`
    void release();
    void step(float seconds);  // every frame

    void jump(float position);    // at once
    void settle(float position);  // quickly but softly, with the speed that it has

private:
    bool isBeyond() const { return _position < 0 || _position > length; }
    float soft(float place) const;

    float _position = 0;
    float _finger = 0;  // where the content would be if it had no ends
    float _speed = 0;
    float _weight = 0;   // of all that the speed was made from
    float _carried = 0;  // what is left of the speed at which it was caught
    bool _isHeld = false;
    std::optional<float> _target;
};

}  // namespace platform
