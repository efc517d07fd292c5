#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/render/TextLayout.h"
#include "platform/ui/Element.h"

namespace platform {

enum class Rise : std::uint8_t { Top, Middle, Bottom };

// A text in an element. It may hold the tags that `TextLayout` knows.
class Label : public Element {
public:
    std::string text;
    std::string key;  // of the game's texts: then the text is that one, in the player's language
    TextStyle style;
    Rise rise = Rise::Middle;
    bool wraps = true;   // breaks lines at the element's width
    float smallest = 0;  // above 0: the letters shrink down to this size until the text fits
    bool fits = false;   // makes the element as high as the text, and as wide if it doesn't wrap

    Rect textArea();  // what the text takes up, in the object's points

    // For text editing. Places are bytes, points and areas the object's own.
    struct Marked {
        std::size_t begin, end;  // what is selected
        std::size_t cursor;
        bool isLit;  // the cursor is seen just now
    };
    std::optional<Marked> marked;
    Rect cursorArea(std::size_t place);
    std::size_t placeAt(Vec2 point);

protected:
    void created() override;
    void fit() override;
    void draw(Painter& painter) override;

private:
    TextLayout& layout();  // as it is to be drawn now
    Vec2 corner();         // where its text begins: the top left one
    void translate();

    std::string _key;  // whose text it has
    TextLayout _layout;
};

const Type& typeOf(const Rise*);
const Type& typeOf(const Label*);

}  // namespace platform
