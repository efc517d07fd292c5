#pragma once

#include <cstdint>
#include <vector>

#include "platform/input/Input.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Control.h"

namespace platform {

// Gives the interface its places once a frame, and brings fingers to its controls. A component of the root,
// behind `Input` and `Graphics`.
class Interface : public Component {
public:
    // The topmost element at a point of the screen that takes touches.
    Element* elementAt(Vec2 screen) const;

    // The control that is typed into. A touch elsewhere takes that away from it.
    Control* focus() const { return _focus.get(); }
    void setFocus(Control* control);

    // Whether a finger that comes down here now would be the second half of a double click whose first half went
    // elsewhere. It goes to nobody: what has opened or come to light meanwhile isn't meant.
    bool isAfterthought(Vec2 screen) const;

    // For a sound: a control that gives way and isn't silent was clicked, and has done what it does.
    Event<> clicked;

protected:
    void created() override;
    void update() override;

private:
    using Controls = std::vector<Handle<Control>>;  // from the innermost out

    struct Finger {
        std::int64_t id;
        Vec2 start, now, told;  // on the screen
        Controls path = {};     // that it came down on
        Handle<Control> under = {}, pressed = {}, dragged = {};
    };
    struct Tap {
        Vec2 at;
        bool isOnControl = false;
        Handle<Control> control = {};  // the innermost there; it may be gone by now
        double time = -1;
    };

    friend class Canvas;

    void settle();
    Controls controlsAt(Vec2 screen) const;
    float tapLength() const;  // a finger that moves further is no tap
    bool isDragged(const Control& control) const;
    void touch(const Touch& touch);
    void begin(const Touch& touch);
    void move(Finger& finger);
    void drag(Finger& finger);
    void end(Finger& finger, bool isCancelled);

    std::vector<Canvas*> _canvases;  // that run
    std::vector<Finger> _fingers;
    Tap _lastTap;
    Handle<Control> _focus;
};

}  // namespace platform
