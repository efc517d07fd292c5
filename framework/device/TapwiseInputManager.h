#pragma once

#include <array>

#include "platform/input/Gestures.h"

namespace framework {

// Where the game gets its gestures. It passes on what the recogniser below it finds, as long as it runs:
// switching it off silences every listener.
//
//     _swiping = input.on(GestureType::Swipe).connect([this](const Gesture& gesture) { ... });
class TapwiseInputManager : public platform::Component {
public:
    platform::Event<const platform::Gesture&>& on(platform::GestureType type) { return _events[std::size_t(type)]; }

    // Whether touches that begin on the interface are left out.
    bool isUIDetectionEnabled() const { return _gestures && _gestures->detectsInterface; }
    void setUIDetectionEnable(bool isEnabled) {
        if (_gestures) _gestures->detectsInterface = isEnabled;
    }

protected:
    void created() override;
    void enabled() override;
    void disabled() override { _recognising.end(); }

private:
    std::array<platform::Event<const platform::Gesture&>, std::size_t(platform::GestureType::PinchEnd) + 1> _events;
    platform::Handle<platform::Gestures> _gestures;
    platform::Connection _recognising;
};
const platform::Type& typeOf(const TapwiseInputManager*);

}  // namespace framework
