#pragma once

#include "platform/data/Record.h"
#include "platform/scene/World.h"

namespace framework {

enum class ScreenOrientationType { None, Portrait, Landscape, Landscape4x3 };

// Watches the shape of the screen.
class ScreenManager : public platform::Component {
public:
    // At the end of each frame in which the ratio of width and height has changed, be the type the same or not.
    platform::Event<ScreenOrientationType> screenOrientationChanged;

    ScreenOrientationType getOrientationType() const { return _orientationType; }  // none before the first frame

protected:
    void update() override;

private:
    platform::Routine report();

    ScreenOrientationType _orientationType = ScreenOrientationType::None;
    float _oldAspect = 0;
};
const platform::Type& typeOf(const ScreenManager*);

}  // namespace framework
