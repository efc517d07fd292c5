/*
 * Sorts the screen's ratio into an orientation and reports changes through a routine at the end of
 * the frame.
 */
#include "framework/device/ScreenManager.h"

#include <cmath>

namespace framework {

BOOST_DESCRIBE_STRUCT(ScreenManager, (), ())
const platform::Type& typeOf(const ScreenManager*) { return platform::record<ScreenManager>("ScreenManager"); }

void ScreenManager::update() {
    constexpr float aspectEpsilon = 0.01f;
    platform::Vec2 screen = world().screen;
    if (screen.x <= 0 || screen.y <= 0) return;  // a minimised window
    float aspect = screen.x / screen.y;
    // Measured against the last accepted ratio, not the last frame's, so a slow drift still counts
    // once it adds up to 0.01.
    if (std::abs(aspect - _oldAspect) < aspectEpsilon) return;

    _oldAspect = aspect;
    // 1024 by 768 is 1.33 and gives Landscape4x3; 1920 by 1080 is 1.78 and gives Landscape.
    _orientationType = aspect < 0.99f        ? ScreenOrientationType::Portrait
                       : aspect < 1.4333333f ? ScreenOrientationType::Landscape4x3
                                             : ScreenOrientationType::Landscape;
    if (screenOrientationChanged.hasListeners()) start(report());
}

platform::Routine ScreenManager::report() {
    co_await platform::endOfFrame();
    screenOrientationChanged.raise(_orientationType);
}

}  // namespace framework
