#include "platform/ui/Glide.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr float kept = 0.13f;         // of the speed after a second
constexpr float stiffness = 14;       // of the way back, per second
constexpr float touchMemory = 0.04f;  // seconds of a finger's movement that count when it lets go
constexpr float catchMemory = 0.2f;   // seconds for which the speed before counts when it is thrown again

}  // namespace

void Glide::hold() {
    _isHeld = true;
    _target.reset();
    _carried = _speed;
    _speed = _weight = 0;
    // Takes it up where it is seen, also when it is beyond an end just now.
    _finger = _position;
    if (isBeyond()) {
        float end = std::clamp(_position, 0.0f, length);
        float seen = std::min(std::abs(_position - end) / window, 0.99f);
        _finger = end + std::copysign(seen / (1 - seen) / 0.55f * window, _position - end);
    }
}

void Glide::drag(float way, float seconds) {
    _finger += way;
    _position = soft(_finger);
    if (seconds <= 0) return;
    // An average in which the last moments count most, right from the first of them.
    float old = std::exp(-seconds / touchMemory);
    _speed = (_speed * _weight * old + way / seconds * (1 - old)) / (_weight * old + 1 - old);
    _weight = _weight * old + 1 - old;
    _carried *= std::exp(-seconds / catchMemory);
}

void Glide::release() {
    _isHeld = false;
    if (std::abs(_speed) < window * 0.1f)
        _speed = 0;
    else if (_speed * _carried > 0)  // one flick after another gets faster and faster
        _speed += _carried;
}

// The further beyond an end, the less a movement counts. Nothing gets further away than the window is wide.
float Glide::soft(float place) const {
    float end = std::clamp(place, 0.0f, length);
    float beyond = std::abs(place - end) * 0.55f / window;
    return end + std::copysign(beyond / (beyond + 1) * window, place - end);
}

void Glide::step(float seconds) {
    if (_isHeld || !isMoving()) return;
    if (!_target && isBeyond()) _target = std::clamp(_position, 0.0f, length);
    if (!_target) {
        float before = _speed;
        _speed *= std::pow(kept, seconds);
        _position += (_speed - before) / std::log(kept);
        if (std::abs(_speed) < window * 0.02f) _speed = 0;
        return;
    }
    // A spring that never swings over by itself, worked out exactly, so that long frames do no harm.
    float away = _position - *_target;
    float push = _speed + stiffness * away;
    float fading = std::exp(-stiffness * seconds);
    _position = *_target + (away + push * seconds) * fading;
    _speed = (_speed - stiffness * push * seconds) * fading;
    if (std::abs(_position - *_target) < window * 0.001f && std::abs(_speed) < window * 0.02f) jump(*_target);
}

void Glide::jump(float position) {
    _position = _finger = std::clamp(position, 0.0f, length);
    _speed = 0;
    _target.reset();
}

void Glide::settle(float position) { _target = std::clamp(position, 0.0f, length); }

}  // namespace platform
