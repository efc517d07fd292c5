#pragma once

#include "platform/render/Visible.h"
#include "platform/scene/Object.h"

namespace platform {

class Element;

// Gives the elements below its object their places, once a frame while it runs.
class Arranger {
protected:
    friend class Element;
    ~Arranger() = default;

    virtual void arrange() = 0;
    static void setArranger(Element& element, Arranger* arranger);
};

// The rectangle of an object in the interface. Two anchors, in parts of the parent's rectangle, span another
// rectangle, and this one is larger than it by `sizeDelta`: anchors that lie together give it a size of its
// own, anchors apart make it stretch with the parent. The object's position is its pivot's way from the anchors.
//
// The fields may be set at any time; what follows from them is worked out once a frame.
class Element : public Visible {
public:
    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 sizeDelta;
    float opacity = 1;           // of it and of all below it
    bool clips = false;          // what is below it is only seen within it
    bool takesTouches = false;   // touches end here instead of reaching what lies behind
    bool ignoresLayout = false;  // a layout of the parent passes it over

    Vec2 size() const;
    Rect rect() const { return rectOf(size()); }  // in the object's own points: the pivot is (0, 0)
    void setSize(Vec2 size);                      // keeps the anchors
    void setWidth(float width) { setSize({width, size().y}); }
    void setHeight(float height) { setSize({size().x, height}); }
    void moveCornerTo(Vec2 corner);  // the lower left one without its scale, from the parent's

    // Works out the places of all that is below it. Done once a frame; call it when a size is needed sooner.
    void settle();

    // The size has become another, by whatever way.
    Event<> resized;

protected:
    void created() override;
    void parentChanged() override { place(); }
    const Surroundings& surround(const Surroundings& outer) override;

    virtual void fit() {}  // takes its size from what it holds

private:
    friend class Control;
    friend class Interface;
    friend class Arranger;

    const Element* parent() const;
    Rect rectOf(Vec2 size) const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    void place();
    static void settleBelow(const Object& object);

    Arranger* _arranger = nullptr;
    Vec2 _toldSize;
    float _zoom = 1;    // while it is pressed
    float _fading = 1;  // while it can't be
    Surroundings _inner;
};
BOOST_DESCRIBE_STRUCT(Element, (Visible),
                      (anchorMin, anchorMax, pivot, sizeDelta, opacity, clips, takesTouches, ignoresLayout, resized))
const Type& typeOf(const Element*);

}  // namespace platform
