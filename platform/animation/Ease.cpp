#include "platform/animation/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

BOOST_DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
                    InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc,
                    OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce,
                    OutBounce, InOutBounce)
const Type& typeOf(const Ease*) { return enumeration<Ease>("Ease"); }

namespace {

// A ball that is let go, touches the ground at 4/11, 8/11 and 10/11 of its time, and comes to rest.
float bounceOut(float t) {
    constexpr float gravity = 7.5625f;
    if (t < 4 / 11.0f) return gravity * t * t;
    if (t < 8 / 11.0f) return t -= 6 / 11.0f, gravity * t * t + 0.75f;
    if (t < 10 / 11.0f) return t -= 9 / 11.0f, gravity * t * t + 0.9375f;
    return t -= 10.5f / 11, gravity * t * t + 0.984375f;
}

// How each family begins. It ends the same way, seen from behind.
float in(int family, float t) {
    constexpr float pi = std::numbers::pi_v<float>;
    switch (family) {
        case 0: return 1 - std::cos(t * pi / 2);
        case 1: return t * t;
        case 2: return t * t * t;
        case 3: return t * t * t * t;
        case 4: return t * t * t * t * t;
        case 5: return std::exp2(10 * (t - 1));
        case 6: return 1 - std::sqrt(1 - t * t);
        case 7: return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
        case 8: return t * t * (2.70158f * t - 1.70158f);  // draws back by a tenth
        default: return 1 - bounceOut(1 - t);
    }
}

}  // namespace

float eased(Ease ease, float t) {
    int number = int(ease) - int(Ease::InSine);
    t = std::clamp(t, 0.0f, 1.0f);
    if (number < 0 || t == 0 || t == 1) return t;
    int family = number / 3;
    switch (number % 3) {
        case 0: return in(family, t);
        case 1: return 1 - in(family, 1 - t);
        default: return t < 0.5f ? in(family, 2 * t) / 2 : 1 - in(family, 2 - 2 * t) / 2;
    }
}

}  // namespace platform
