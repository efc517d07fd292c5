#pragma once

#include "platform/ui/Control.h"

namespace platform {

class ToggleGroup;

// On or off.
class Toggle : public Control {
public:
    bool isOn = false;            // changed by `setOn`
    OptionalHandle<Object> mark;  // is only active while it is on
    OptionalHandle<ToggleGroup> group;

    Toggle() { pressedScale = 0.92f; }

    // Tells of every change, whoever makes it.
    void setOn(bool on);
    Event<bool> changed;

protected:
    void created() override;
    void click(Vec2) override;

private:
    void pick();
};

// Keeps at most one of its toggles on. Switching one on switches the other off, and each tells of it.
class ToggleGroup : public Component {
public:
    bool allowsNone = false;  // a touch may switch off the one that is on

    Toggle* picked() const { return _picked.get(); }  // none when all are off
    void allOff();

private:
    friend class Toggle;
    Handle<Toggle> _picked;
};

const Type& typeOf(const Toggle*);
const Type& typeOf(const ToggleGroup*);

}  // namespace platform
