#pragma once

#include "framework/scene/CachedBehaviour.h"
#include "platform/data/Record.h"

namespace framework {

// A piece of the interface: it shows data and reports clicks, and knows no rule of the game. It is visible
// while its own object is switched on. Scene documents set its fields and bind controls to its events;
// heirs describe theirs likewise, with this class as their base.
class UIViewBase : public CachedBehaviour {
public:
    virtual void show() { setVisible(true); }
    virtual void hide() { setVisible(false); }
    virtual void setVisible(bool isVisible) { object().setActive(isVisible); }
    virtual bool isVisible() const { return object().isActive(); }
};
// Documents can't show or hide a view: the manager would not know of it.
BOOST_DESCRIBE_STRUCT(UIViewBase, (), ())

}  // namespace framework
