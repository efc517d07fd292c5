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
    input.isInterfaceAt = [this](Vec2 point) { return elementAt(point) || isAfterthought(point); };
    input.touched.connect(*this, [this](const Touch& change) { touch(change); });
    input.wheeled.connect(*this, [this](Vec2 point, Vec2 notches) {
        for (const Handle<Control>& control : controlsAt(point))
            if (isReady(control) && control->turn(notches)) return;
    });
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

Interface::Controls Interface::controlsAt(Vec2 screen) const {
    Controls controls;
    Element* element = elementAt(screen);
    for (Object* object = element ? &element->object() : nullptr; object; object = object->parent())
        if (auto* control = object->get<Control>(); control && control->isRunning()) controls.push_back(control);
    return controls;
}

Interface::Spot Interface::spotAt(Vec2 screen) const {
    if (const Controls controls = controlsAt(screen); !controls.empty()) return controls.front()->object();
    if (Element* element = elementAt(screen)) return element->object();
    return std::nullopt;
}

float Interface::tapLength() const { return std::max(world().screen.x, world().screen.y) * 0.01f; }

bool Interface::isAfterthought(Vec2 screen) const {
    constexpr double doubleClickSeconds = 0.5;
    if (_lastTap.time < 0 || world().time() > _lastTap.time + doubleClickSeconds) return false;
    if ((screen - _lastTap.at).length() > 3 * tapLength()) return false;
    return spotAt(screen) != _lastTap.spot && spotAt(_lastTap.at) != _lastTap.spot;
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
    if (isAfterthought(touch.position)) return;
    Finger finger{touch.finger, touch.position, touch.position, touch.position, spotAt(touch.position)};
    if (touch.isOnInterface) finger.path = controlsAt(touch.position);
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

bool Interface::isDragged(const Control& control) const {
    return std::ranges::any_of(_fingers, [&](const Finger& finger) { return finger.dragged.get() == &control; });
}

void Interface::move(Finger& finger) {
    if (finger.dragged) return;  // `update` tells of it once a frame
    float tap = tapLength();
    if (Vec2 way = finger.now - finger.start; way.length() > tap)
        for (const Handle<Control>& control : finger.path)
            if (isReady(control) && control->takesDrag(way)) {
                if (finger.pressed) finger.pressed->_isPressed = false;
                finger.pressed = nullptr;
                finger.told = finger.start + way * (tap / way.length());
                finger.start = finger.now;
                if (isDragged(*control)) return;  // by another finger; this one may take over when that has left
                finger.dragged = control;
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
    if (!isCancelled && !finger.dragged && (finger.now - finger.start).length() <= tapLength())
        _lastTap = {finger.start, finger.spot, world().time()};
    if (isReady(finger.dragged) && finger.now != finger.told) drag(finger);
    for (const Handle<Control>& control : finger.path)
        if (control) control->loseFinger();
    if (finger.dragged) finger.dragged->endDrag();
    if (!finger.pressed) return;
    finger.pressed->_isPressed = false;
    if (isCancelled || !isReady(finger.pressed) || !isOver(*finger.pressed, finger.now)) return;

    // A popup may have come over it while it was held, even in this frame. Its edge gives way, so its middle counts
    // too.
    settle();
    if (!finger.pressed) return;
    const Object& pressed = finger.pressed->object();
    const auto isOnTopAt = [&](Vec2 point) { return std::ranges::count(controlsAt(point), finger.pressed) > 0; };
    const Camera* camera = world().get<Graphics>().cameraOf(pressed);
    const Vec3 middle = pressed.toWorld(Vec3(pressed.get<Element>()->rect().centre()));
    if (!isOnTopAt(finger.start) && !isOnTopAt(finger.now) && !(camera && isOnTopAt(camera->toScreen(middle)))) return;
    const bool isHeard = !finger.pressed->isSilent && finger.pressed->pressedScale < 1;
    finger.pressed->click(pointIn(*finger.pressed, finger.now));
    if (isHeard) clicked.raise();
}

void Interface::setFocus(Control* control) {
    if (_focus.get() == control) return;
    Handle<Control> next(control), before = std::exchange(_focus, next);
    if (before) before->loseFocus();
    if (next && _focus == next) next->takeFocus();  // who heard of the end may have chosen another one
}

}  // namespace platform
