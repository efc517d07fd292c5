#include "platform/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/scene/World.h"
#include "platform/ui/Interface.h"

namespace platform {

const Type& typeOf(const ScrollView*) { return record<ScrollView>("ScrollView"); }

Vec2 ScrollView::position() const {
    auto part = [](const Glide& glide) { return glide.length > 0 ? glide.position() / glide.length : 0; };
    return {part(_x), 1 - part(_y)};
}

void ScrollView::setPosition(Vec2 position) {
    element().settle();  // the content may be new
    measure();
    _x.jump(position.x * _x.length);
    _y.jump((1 - position.y) * _y.length);
}

Element* ScrollView::content() const {
    for (const auto& child : object().children())
        if (auto* element = child->get<Element>()) return element;
    return nullptr;
}

void ScrollView::enabled() {
    setArranger(element(), this);
    element().clips = element().takesTouches = true;
}

void ScrollView::started() {
    if (!content()) throw std::logic_error("a scroll view moves the first element below it, and there is none");
}

void ScrollView::disabled() {
    Control::disabled();
    setArranger(element(), nullptr);
    for (Glide* glide : {&_x, &_y}) {
        glide->release();
        glide->jump(glide->position());
    }
    _fingers = 0;
}

void ScrollView::update() {
    Control::update();
    _x.step(world().delta());
    _y.step(world().delta());
}

void ScrollView::measure() {
    Vec2 window = element().size(), size = content() ? content()->size() : Vec2();
    _x.window = std::max(window.x, 1.0f);
    _y.window = std::max(window.y, 1.0f);
    _x.length = std::max(size.x - window.x, 0.0f);
    _y.length = std::max(size.y - window.y, 0.0f);
}

void ScrollView::arrange() {
    measure();
    Element* content = this->content();
    if (!content) return;
    // What is narrower than the window stands in its middle, and what is lower at its top.
    Vec2 free = element().size() - content->size();
    content->moveCornerTo({std::max(free.x, 0.0f) / 2 - _x.position(), free.y + _y.position()});
}

// A finger stops what is moving, and presses nothing then.
bool ScrollView::catchFinger() {
    ++_fingers;
    auto isFast = [](const Glide& glide) { return std::abs(glide.speed()) > glide.window * 0.2f; };
    bool stops = isFast(_x) || isFast(_y);
    _x.hold();
    _y.hold();
    return stops;
}

void ScrollView::loseFinger() {
    if (_fingers == 0 || --_fingers > 0) return;
    _x.release();
    _y.release();
}

// A tap may slip aside a little. A thumb that slides on over a list has pressed nothing in it.
bool ScrollView::takesDrag(Vec2 way) const {
    const bool isAlong = std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical;
    return isAlong || way.length() > 3 * world().get<Interface>().tapLength();
}

void ScrollView::drag(Vec2, Vec2 way) {
    if (isHorizontal) _x.drag(-way.x, world().delta());
    if (isVertical) _y.drag(way.y, world().delta());
}

bool ScrollView::turn(Vec2 notches) {
    constexpr float notch = 0.2f;  // of the window
    if (isHorizontal && notches.x != 0) return _x.settle(_x.goal() + notches.x * notch * _x.window), true;
    if (isVertical && notches.y != 0) return _y.settle(_y.goal() - notches.y * notch * _y.window), true;
    return false;
}

}  // namespace platform
