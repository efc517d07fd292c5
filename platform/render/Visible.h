#pragma once

#include <memory>
#include <optional>

#include "platform/render/Painter.h"
#include "platform/scene/Component.h"

namespace platform {

// What an object hands down to all that is drawn below it.
struct Surroundings {
    Affine toPixels;    // from the world to the screen's pixels, with y down
    float density = 1;  // pixels per unit that pictures are drawn for: as if nothing were just popping up
    float opacity = 1;
    std::optional<SDL_Rect> window;  // nothing is seen outside of it

    int order = 0;               // what has a larger one comes later, whatever its z
    std::optional<float> depth;  // the z of all: then the tree's order decides, as in a canvas

    // Keeps what follows within an area of an object.
    void cut(const Affine& place, Rect area);
};

// A component that is seen, or that changes how others are. The larger z in the world is drawn first, and
// where two are equal, the one that comes first in the tree.
class Visible : public Component {
public:
    // How it is drawn, shared with others that look the same. Absent: nothing special.
    std::shared_ptr<Material> material;
    // A copy of its own, made at the first request.
    Material& ownMaterial();

    virtual void draw(Painter&) {}

    // What changes for this object and those below it. The answer is a member that lives until the next frame.
    virtual const Surroundings& surround(const Surroundings& outer) { return outer; }

private:
    const Material* _own = nullptr;
};

BOOST_DESCRIBE_STRUCT(Visible, (), (material))

}  // namespace platform
