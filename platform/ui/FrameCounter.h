#pragma once

#include "platform/ui/Label.h"

namespace platform {

enum class CounterMode {
    Disabled,
    Background,  // ready, but out of sight
    Normal,
};

// Tells on a label how quickly the game runs and how much memory it takes.
class FrameCounter : public Component {
public:
    CounterMode mode = CounterMode::Normal;
    Handle<Label> label;

protected:
    void update() override;

private:
    double _next = 0;
};
const Type& typeOf(const CounterMode*);
const Type& typeOf(const FrameCounter*);

}  // namespace platform
