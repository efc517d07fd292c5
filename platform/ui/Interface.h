#pragma once

#include <cstdint>
#include <optional>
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
    // elsewhere. It goes to nobody: what has opened or come to light meanwhile isn't meant. As long as the first half's
    // aim is still in its place, nothing has.
    bool isAfterthought(Vec2 screen) const;

    float tapLength() const;  // in pixels; a finger that moves further is no tap

    // For a sound: a control that gives way and isn't silent was clicked, and has done what it does.
    Event<> clicked;

protected:
    void created() override;
    void update() override;

private:
    using Controls = std::vector<Handle<Control>>;  // from the innermost out
    // The innermost control at a point, or else the element there; absent in the field.
    using Spot = std::optional<Handle<Object>>;

    struct Finger {
        std::int64_t id;
        Vec2 start, now, told;  // on the screen
        Spot spot;              // that it came down on
        Controls path = {};
        Handle<Control> pressed = {}, dragged = {};
    };
    struct Tap {
        Vec2 at;
        Spot spot = {};  // it may be gone by now
        double time = -1;
    };

    friend class Canvas;

    void settle();
    Controls controlsAt(Vec2 screen) const;
    Spot spotAt(Vec2 screen) const;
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
