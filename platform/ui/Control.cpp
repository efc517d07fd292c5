#include "platform/ui/Control.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Button, (Control), (clicked))
const Type& typeOf(const Control*) { return record<Control>("Control"); }
const Type& typeOf(const Button*) { return record<Button>("Button"); }

Element& Control::element() const {
    if (auto* element = object().get<Element>()) return *element;
    throw std::logic_error("a control needs an element on its object");
}

void Control::update() {
    Element& element = this->element();
    element._fading = isInteractable ? 1.0f : 0.5f;

    float goal = _isPressed ? pressedScale : 1;
    if (element._zoom == goal && _zoomSpeed == 0) return;
    // Down it goes quickly and straight, up it swings over a little. Steps are short, so that it swings
    // the same in long frames.
    float stiffness = 1100, damping = _isPressed ? 66.0f : 26.0f;
    for (float left = std::min(world().delta(), 0.1f); left > 0; left -= 1 / 240.0f) {
        float step = std::min(left, 1 / 240.0f);
        _zoomSpeed += (stiffness * (goal - element._zoom) - damping * _zoomSpeed) * step;
        element._zoom += _zoomSpeed * step;
    }
    if (std::abs(element._zoom - goal) < 0.001f && std::abs(_zoomSpeed) < 0.01f) {
        element._zoom = goal;
        _zoomSpeed = 0;
    }
}

void Control::disabled() {
    _isPressed = false;
    _zoomSpeed = 0;
    element()._zoom = element()._fading = 1;
}

}  // namespace platform
