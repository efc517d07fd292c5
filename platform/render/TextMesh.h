#pragma once

#include <string>

#include "platform/render/Visible.h"

namespace platform {

// A text in the field, around its object's origin. Its lengths are units of the world.
class TextMesh : public Visible {
public:
    std::string text;
    TextStyle style{.size = 0.5f, .align = Align::Centre};
    Colour colour;    // of everything: letters, outline and underlay
    float width = 0;  // where its lines are broken; 0: nowhere

    void draw(Painter& painter) override;

private:
    TextLayout _layout;
};
const Type& typeOf(const TextMesh*);

}  // namespace platform
