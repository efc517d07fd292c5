#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/render/Fonts.h"
#include "platform/scene/Geometry.h"

namespace platform {

enum class Align : std::uint8_t { Left, Centre, Right };

// How a text looks. Lengths are in the units of the text's surroundings.
struct TextStyle {
    std::string font = "text";
    float size = 32;
    bool bold = false;
    Align align = Align::Left;  // Left is where reading begins: on the right for Arabic
    float spacing = 1;          // from line to line, in parts of the font's own

    Colour colour;
    Colour outline{0, 0, 0, 1};
    float outlineWidth = 0;
    Colour underlay{0, 0, 0, 0.5f};  // a copy below the text: a shadow or a glow
    Vec2 underlayOffset;
    float underlayBlur = 0;

    bool hasTags = true;  // without them they are text like any other: for what players have written

    bool operator==(const TextStyle&) const = default;
};

const Type& typeOf(const Align*);
const Type& typeOf(const TextStyle*);

// A text with its letters in their places. It may hold the tags <b>, <size=40> and <color=#ffcc00>; any
// other stands in the text as it is. Its owner keeps it and sets it again when something has changed.
class TextLayout {
public:
    // Breaks lines at the width; 0 leaves them as long as they are. Centred lines are balanced, so that no word is left
    // alone on the last. Costs next to nothing when all is as before, so it may be called before every look at the
    // text.
    void set(Fonts& fonts, std::string_view text, const TextStyle& style, float width = 0);

    // The same with the largest size that fits the box, down to the smallest that is allowed.
    void fit(Fonts& fonts, std::string_view text, const TextStyle& style, Vec2 box, float smallest, bool wraps = true);

    // What the lines take up. The text begins at its top left corner, and goes down from there.
    Vec2 size() const { return _size; }
    float fontSize() const { return _style.size; }  // after `fit`
    bool isEmpty() const { return _letters.empty(); }
    bool isRightToLeft() const { return !_lines.empty() && _lines[0].isRightToLeft; }

    // For text editing. Places are bytes of the text without its tags.
    Rect cursor(std::size_t place) const;                               // a thin upright line before that character
    std::size_t placeAt(Vec2 point) const;                              // where a cursor is nearest
    std::vector<Rect> areas(std::size_t begin, std::size_t end) const;  // as few as cover them

    // The letters as pictures, for so many pixels per unit. They are kept until something changes. Of the style
    // only the outline's width and the underlay's softness count here; its colours are for the one who draws.
    struct Quad {
        Patch patch;
        float left, bottom, width, height;
        std::int16_t colour;  // of `colours`; -1: the style's own
    };
    enum Layer { Underlay, Outline, HollowOutline, Face };
    const std::vector<Quad>& quads(Fonts& fonts, Layer layer, const TextStyle& style, float density);
    const std::vector<Colour>& colours() const { return _colours; }

private:
    struct Format {  // what the tags say, from one byte on
        std::uint32_t begin;
        float size;
        bool isBold;
        std::int16_t colour;
    };
    struct Letter {
        GlyphShape shape;
        float x, y, size;
        std::int16_t colour;
        bool isRightToLeft;
        std::uint32_t place;
        float from, to;  // what it takes up of the line
    };
    struct Line {
        std::uint32_t begin, end;
        std::uint32_t firstLetter;
        float left, width, top, height;
        bool isRightToLeft;
    };
    struct Drawn {
        float density = 0;
        unsigned age = 0;
        std::uint8_t grown = 0, blurred = 0;
        std::vector<Quad> quads;
    };

    struct Order {  // what was asked for last
        std::string text;
        TextStyle style;
        Vec2 box;
        float smallest = 0;
        bool wraps = true;
    };

    bool isNew(std::string_view text, const TextStyle& style, Vec2 box, float smallest, bool wraps);
    void lay(Fonts& fonts, float size);
    void alignLines(Fonts& fonts);
    void readTags(std::string_view text);
    bool readTag(std::string_view tag, std::vector<Format>& open);
    void balanceLines(Fonts& fonts, float width);
    void breakParagraphs(Fonts& fonts, float width);
    void breakLines(Fonts& fonts, std::uint32_t begin, std::uint32_t end, float width);
    float measure(Fonts& fonts, std::uint32_t begin, std::uint32_t end) const;
    void addLine(Fonts& fonts, const class Bidi& bidi, std::uint32_t paragraph, std::uint32_t begin, std::uint32_t end);
    template <class Use>
    void walk(Fonts& fonts, std::uint32_t begin, std::uint32_t end, bool isRightToLeft, const Use& use) const;
    const Format& formatAt(std::uint32_t place) const;
    std::span<const Letter> lettersOf(const Line& line) const;
    float edge(const Line& line, std::size_t place) const;

    Order _order;
    TextStyle _style;
    std::string _text;  // without its tags
    std::vector<Format> _formats;
    std::vector<Colour> _colours;
    std::vector<Letter> _letters;
    std::vector<Line> _lines;
    bool _hasCutWords = false;
    Vec2 _size;
    Drawn _drawn[4];
};

}  // namespace platform
