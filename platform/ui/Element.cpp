#include "platform/ui/Element.h"

#include "platform/scene/Fields.h"

namespace platform {

const Type& typeOf(const Element*) { return record<Element>("Element"); }

void Arranger::setArranger(Element& element, Arranger* arranger) { element._arranger = arranger; }

const Element* Element::parent() const {
    const Object* parent = object().parent();
    return parent ? parent->get<Element>() : nullptr;
}

Vec2 Element::size() const {
    if (anchorMin == anchorMax) return sizeDelta;
    const Element* outer = parent();
    return outer ? outer->size() * (anchorMax - anchorMin) + sizeDelta : sizeDelta;
}

void Element::setSize(Vec2 size) { sizeDelta += size - this->size(); }

void Element::moveCornerTo(Vec2 corner) {
    place();
    const Element* outer = parent();
    Rect frame = outer ? outer->rect() : Rect();
    object().setPosition(Vec2{frame.x, frame.y} + corner + pivot * size() - object().origin());
}

void Element::created() {
    place();
    _toldSize = size();
}

// Moves the place from which the object's position counts: between the anchors, where the pivot is.
void Element::place() {
    const Element* outer = parent();
    if (!outer) return object().setOrigin({});
    Rect frame = outer->rect();
    object().setOrigin(Vec2{frame.x, frame.y} + frame.size() * (anchorMin + (anchorMax - anchorMin) * pivot));
}

// An object without an element may stand between two that have one.
void Element::settleBelow(const Object& object) {
    // Who hears of a new size may destroy anything here.
    for (std::size_t i = 0; i < object.children().size(); ++i) {
        const Object& child = *object.children()[i];
        if (!child.isActive()) continue;
        if (auto* element = child.get<Element>())
            element->settle();
        else
            settleBelow(child);
    }
}

// From the inside out: a layout takes its size from what it holds, and then gives that its places. What hangs on the
// edges of one that has grown is settled anew, or it would be seen in the old place for a frame.
void Element::settle() {
    fit();
    settleBelow(object());
    if (_arranger) {
        const Vec2 before = size();
        _arranger->arrange();
        if (size() != before) settleBelow(object());
    }
    place();
    if (Vec2 now = size(); now != _toldSize) {
        _toldSize = now;
        resized.raise();
    }
}

const Surroundings& Element::surround(const Surroundings& outer) {
    if (opacity == 1 && _fading == 1 && _zoom == 1 && !clips) return outer;
    _inner = outer;
    _inner.opacity *= opacity * _fading;
    const Affine& place = object().place();
    if (_zoom != 1) {
        Affine zoom{{_zoom, 0}, {0, _zoom}, Vec3(rect().centre() * (1 - _zoom))};
        _inner.toPixels = _inner.toPixels * place * zoom * place.inverse();
    }
    if (clips) _inner.cut(place, rect());
    return _inner;
}

}  // namespace platform
