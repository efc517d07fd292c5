#pragma once

#include "platform/ui/Element.h"

namespace platform {

// What answers to fingers. Its object has an element, and a finger reaches it through any element on that
// object or below it. A finger that moves further than a tap does is offered to the innermost control that
// takes its direction; what was pressed until then is let go without a click.
//
// Points are the object's own.
class Control : public Component {
public:
    bool isInteractable = true;  // one that isn't looks faded, and still keeps touches from what lies behind
    bool isSilent = false;       // `Interface::clicked` doesn't tell of it
    float pressedScale = 1;      // how small it gets under a finger

    bool isPressed() const { return _isPressed; }

protected:
    friend class Interface;

    virtual void press(Vec2 /*point*/) {}
    virtual void click(Vec2 /*point*/) {}  // the finger left where it had come down

    virtual bool takesDrag(Vec2 /*way*/) const { return false; }
    virtual void beginDrag(Vec2 /*point*/) {}
    virtual void drag(Vec2 /*point*/, Vec2 /*way*/) {}  // every frame, also while the finger rests
    virtual void endDrag() {}

    // A finger came down on it or on something in it, and has left again. The answer tells whether it wants
    // that finger to press nothing within.
    virtual bool catchFinger() { return false; }
    virtual void loseFinger() {}

    virtual bool turn(Vec2 /*notches*/) { return false; }  // the mouse's wheel over it; whether it takes that

    virtual void takeFocus() {}
    virtual void loseFocus() {}

    void update() override;
    void disabled() override;
    Element& element() const;

private:
    bool _isPressed = false;
    float _zoomSpeed = 0;
};

// Gives way under the finger at once and springs back when it leaves.
class Button : public Control {
public:
    Button() { pressedScale = 0.92f; }

    Event<> clicked;

protected:
    void click(Vec2) override { clicked.raise(); }
};

BOOST_DESCRIBE_STRUCT(Control, (), (isInteractable, isSilent, pressedScale))
const Type& typeOf(const Control*);
const Type& typeOf(const Button*);

}  // namespace platform
