#pragma once

#include <optional>

#include "platform/ui/Element.h"

namespace platform {

// A part of the interface that is drawn in the order of the tree, whatever lies nearer to the viewer. It
// belongs on an object with an element, and it may lie in the world among other things.
class Canvas : public Visible {
public:
    bool sorts = true;         // has an order of its own; otherwise it stays within that of the canvas above
    int sortingOrder = 0;      // the larger one is drawn over the others
    bool takesTouches = true;  // its elements do; those of a canvas within it follow their own

protected:
    void enabled() override;
    void disabled() override;
    const Surroundings& surround(const Surroundings& outer) override;

private:
    Surroundings _inner;
};

// Makes its canvas fill the camera's view, whatever the screen: as if the screen were `reference` large, or larger in
// one direction.
class CanvasScaler : public Component {
public:
    Vec2 reference{1080, 1920};
    // The side that is as long as in the reference, although the other may be cut off then: 0 the width, 1 the height;
    // or something between.
    std::optional<float> match;

protected:
    void created() override { scale(); }

private:
    friend class Interface;
    void scale();
};

const Type& typeOf(const Canvas*);
const Type& typeOf(const CanvasScaler*);

}  // namespace platform
