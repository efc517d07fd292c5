#pragma once

#include <optional>

#include "platform/scene/Object.h"

namespace ui {

// Where an element stands on a screen of one shape.
struct Spot {
    platform::Vec2 anchor{0.5f, 0.5f};
    std::optional<platform::Vec2> anchorMax;  // for one that stretches
    platform::Vec2 position;
    float rotation = 0;
    float scale = 1;
    std::optional<platform::Vec2> size;  // of a canvas: the size that it is designed for, and nothing else counts
    int columns = 0;                     // of its GridLayout, if it has one
};

// Gives its element one place on a high screen and another on a wide one.
class Placed : public platform::Component {
public:
    Spot high, wide;

protected:
    void enabled() override { update(); }
    void update() override;

private:
    const Spot* _taken = nullptr;
};
const platform::Type& typeOf(const Placed*);

bool isWide(const platform::World& world);

}  // namespace ui
