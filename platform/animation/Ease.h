#pragma once

#include <cstdint>

#include "platform/data/Record.h"

namespace platform {

// Easing functions (Penner's): how a change runs from its beginning to its end. The numbers stand in tables of timings.
enum class Ease : std::uint8_t {
    Linear = 1,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
};
const Type& typeOf(const Ease*);

// How far the change has come after a part of its time, both from 0 to 1. Back and elastic eases go beyond.
float eased(Ease ease, float time);

}  // namespace platform
