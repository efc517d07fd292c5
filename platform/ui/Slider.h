#pragma once

#include "platform/ui/Control.h"

namespace platform {

// A value that a finger moves along a bar, or that a bar shows.
class Slider : public Control {
public:
    float value = 0;
    float least = 0, most = 1;
    bool isWhole = false;            // only whole numbers
    OptionalHandle<Element> fill;    // reaches from the left as far as the value
    OptionalHandle<Element> handle;  // stands where the value is

    void setValue(float value);  // keeps it in its range, and tells of every change, whoever makes it
    Event<float> changed;

protected:
    void enabled() override { show(); }
    void update() override {
        Control::update();
        show();
    }
    void click(Vec2 point) override { follow(point); }
    bool takesDrag(Vec2 way) const override;
    void beginDrag(Vec2 point) override { follow(point); }
    void drag(Vec2 point, Vec2) override { follow(point); }

private:
    void follow(Vec2 point);
    void show();
};
const Type& typeOf(const Slider*);

}  // namespace platform
