#include "platform/ui/Interface.h"

#include <algorithm>

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"

namespace platform {

namespace {

bool isReady(const Handle<Control>& control) { return control && control->isRunning() && control->isInteractable; }

// A point of the screen among a control's own points.
Vec2 pointIn(const Control& control, Vec2 screen) {
    const Camera* camera = control.world().get<Graphics>().cameraOf(control.object());
    return camera ? control.object().toLocal(camera->toWorld(screen)).flat() : screen;
}

// Whether a finger that came down on a control is still there. A thumb rolls, so it may leave it a little.
bool isOver(const Control& control, Vec2 screen) {
    Rect area = control.object().get<Element>()->rect();
    float border = std::min(area.width, area.height) * 0.25f;
    area = {area.x - border, area.y - border, area.width + 2 * border, area.height + 2 * border};
    return area.contains(pointIn(control, screen));
}

}  // namespace

void Interface::created() {
    world().layout.connect(*this, [this] { settle(); });
    auto& input = world().get<Input>();
    input.isInterfaceAt = [this](Vec2 point) { return elementAt(point) != nullptr; };
    input.touched.connect(*this, [this](const Touch& change) { touch(change); });
}

Element* Interface::elementAt(Vec2 screen) const {
    auto isHit = [](Visible& visible, Vec2 point) {
        auto* element = dynamic_cast<Element*>(&visible);
        if (!element || !element->takesTouches || !element->rect().contains(point)) return false;
        const Canvas* canvas = element->object().findAbove<Canvas>();
        return !canvas || canvas->takesTouches;
    };
    return static_cast<Element*>(world().get<Graphics>().topmost(screen, isHit));
}

// Only canvases at the top: the others lie in them.
void Interface::settle() {
    for (std::size_t i = 0; i < _canvases.size(); ++i) {
        auto* element = _canvases[i]->object().get<Element>();
        if (!element || element->parent()) continue;
        if (auto* scaler = element->object().get<CanvasScaler>()) scaler->scale();
        element->settle();
    }
}

// ---------------------------------------------------------------------------------------------------
// Fingers.

void Interface::touch(const Touch& touch) {
    if (touch.phase == Touch::Phase::Began) return begin(touch);
    auto finger = std::ranges::find(_fingers, touch.finger, &Finger::id);
    if (finger == _fingers.end()) return;
    finger->now = touch.position;
    if (!touch.isOver()) return move(*finger);

    // What is called back may send anything here again.
    Finger last = std::move(*finger);
    _fingers.erase(finger);
    end(last, touch.phase == Touch::Phase::Cancelled);
}

void Interface::begin(const Touch& touch) {
    Element* element = touch.isOnInterface ? elementAt(touch.position) : nullptr;
    Finger finger{touch.finger, touch.position, touch.position, touch.position, {}, {}, {}};
    for (Object* object = element ? &element->object() : nullptr; object; object = object->parent())
        if (auto* control = object->get<Control>(); control && control->isRunning()) finger.path.push_back(control);

    if (!finger.path.empty()) finger.pressed = finger.path.front();
    for (auto control = finger.path.rbegin(); control != finger.path.rend(); ++control)
        if (*control && (*control)->catchFinger()) {
            finger.pressed = *control;
            finger.path.erase(finger.path.begin(), control.base() - 1);  // what lies within hears nothing of it
            break;
        }
    if (_focus && !(finger.pressed == _focus)) setFocus(nullptr);
    _fingers.push_back(finger);
    if (!isReady(finger.pressed)) return;
    finger.pressed->_isPressed = true;
    finger.pressed->press(pointIn(*finger.pressed, touch.position));
}

void Interface::move(Finger& finger) {
    if (finger.dragged) return;  // `update` tells of it once a frame
    float tap = std::max(world().screen.x, world().screen.y) * 0.01f;
    if (Vec2 way = finger.now - finger.start; way.length() > tap)
        for (const Handle<Control>& control : finger.path)
            if (isReady(control) && control->takesDrag(way)) {
                finger.dragged = control;
                finger.told = finger.start + way * (tap / way.length());
                if (finger.pressed) finger.pressed->_isPressed = false;
                finger.pressed = nullptr;
                return finger.dragged->beginDrag(pointIn(*control, finger.now));
            }
    if (finger.pressed) finger.pressed->_isPressed = isReady(finger.pressed) && isOver(*finger.pressed, finger.now);
}

void Interface::update() {
    // The list may change while they are told.
    for (std::size_t i = 0; i < _fingers.size(); ++i)
        if (isReady(_fingers[i].dragged)) drag(_fingers[i]);
}

void Interface::drag(Finger& finger) {
    Control& control = *finger.dragged;
    Vec2 point = pointIn(control, finger.now), way = point - pointIn(control, finger.told);
    finger.told = finger.now;
    control.drag(point, way);
}

void Interface::end(Finger& finger, bool isCancelled) {
    if (isReady(finger.dragged) && finger.now != finger.told) drag(finger);
    for (const Handle<Control>& control : finger.path)
        if (control) control->loseFinger();
    if (finger.dragged) finger.dragged->endDrag();
    if (!finger.pressed) return;
    finger.pressed->_isPressed = false;
    if (!isCancelled && isReady(finger.pressed) && isOver(*finger.pressed, finger.now))
        finger.pressed->click(pointIn(*finger.pressed, finger.now));
}

void Interface::setFocus(Control* control) {
    Handle<Control> before = std::exchange(_focus, Handle<Control>(control));
    if (before && before.get() != control) before->loseFocus();
}

}  // namespace platform
