#pragma once

#include "platform/scene/Object.h"

namespace tools {

// Where an element stands on a high screen and on a wide one.
struct Spot {
    platform::Vec2 anchor{0.5f, 0.5f};
    platform::Vec2 position;
    float scale = 1;
    int columns = 0;  // of its GridLayout, if it has one
};

class Placed : public platform::Component {
public:
    Spot high, wide;

protected:
    void update() override;

private:
    int _shown = -1;
};
const platform::Type& typeOf(const Placed*);

bool isWide(const platform::World& world);

}  // namespace tools
