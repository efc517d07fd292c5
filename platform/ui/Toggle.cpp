#include "platform/ui/Toggle.h"

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Toggle, (Control), (isOn, mark, group, changed))
BOOST_DESCRIBE_STRUCT(ToggleGroup, (), (allowsNone, allOff))
const Type& typeOf(const Toggle*) { return record<Toggle>("Toggle"); }
const Type& typeOf(const ToggleGroup*) { return record<ToggleGroup>("ToggleGroup"); }

void Toggle::created() {
    if (mark) mark->setActive(isOn);
    pick();
}

void Toggle::click(Vec2) {
    if (!isOn || !group || group->allowsNone) setOn(!isOn);
}

void Toggle::setOn(bool on) {
    if (on == isOn) return;
    isOn = on;
    if (mark) mark->setActive(on);
    pick();
    changed.raise(on);
}

void Toggle::pick() {
    if (!group) return;
    if (!isOn) {
        if (group->_picked == this) group->_picked = nullptr;
        return;
    }
    Handle<Toggle> before = std::exchange(group->_picked, Handle<Toggle>(this));
    if (before && !(before == this)) before->setOn(false);
}

void ToggleGroup::allOff() {
    if (_picked) _picked->setOn(false);
}

}  // namespace platform
