#include "platform/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/scene/World.h"

namespace platform {

const Type& typeOf(const ScrollView*) { return record<ScrollView>("ScrollView"); }

Vec2 ScrollView::position() const {
    auto part = [](const Glide& glide) { return glide.length > 0 ? glide.position() / glide.length : 0; };
    return {part(_x), 1 - part(_y)};
}

void ScrollView::setPosition(Vec2 position) {
    element().settle();  // the content may be new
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
    _x.jump(_x.position());
    _y.jump(_y.position());
    _fingers = 0;
}

void ScrollView::update() {
    Control::update();
    _x.step(world().delta());
    _y.step(world().delta());
}

void ScrollView::arrange() {
    Element* content = this->content();
    if (!content) return;
    Vec2 window = element().size(), size = content->size();
    _x.window = std::max(window.x, 1.0f);
    _y.window = std::max(window.y, 1.0f);
    _x.length = std::max(size.x - window.x, 0.0f);
    _y.length = std::max(size.y - window.y, 0.0f);
    // What is narrower than the window stands in its middle, and what is lower at its top.
    float left = std::max(window.x - size.x, 0.0f) / 2;
    content->moveCornerTo({left - _x.position(), window.y - size.y + _y.position()});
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

bool ScrollView::takesDrag(Vec2 way) const { return std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical; }

void ScrollView::drag(Vec2, Vec2 way) {
    if (isHorizontal) _x.drag(-way.x, world().delta());
    if (isVertical) _y.drag(way.y, world().delta());
}

}  // namespace platform
