#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/data/Record.h"
#include "platform/render/Sheets.h"

namespace platform {

// A font is a fallback chain of files, and each letter comes from the first file that has it.
struct FontFiles {
    std::vector<std::string> regular, bold;
    float weight = 0;  // makes all of them bolder and rounder, in parts of the letters' size
};

// A variable font's file, and which of its weights is meant: 400 is regular, 700 bold.
struct FontInstance {
    std::string file;
    float wght = 400;
};

// Where the fonts of this machine lie. They are installed, not packed with the game.
struct FontSettings {
    std::vector<std::string> folders;
    OrderedMap<std::string, FontInstance> equals;  // by the file whose place each takes where that is not installed
    OrderedMap<std::string, FontFiles> fonts;
};
const Type& typeOf(const FontFiles*);
const Type& typeOf(const FontInstance*);
const Type& typeOf(const FontSettings*);

// A glyph in the atlas. Lengths are pixels; the rectangle is measured from the pen position on the baseline, with y up.
struct Glyph {
    Patch patch;
    float left = 0, bottom = 0, width = 0, height = 0;
};

// How a letter is drawn: itself, grown on all sides for an outline, or grown and blurred for a shadow.
struct GlyphShape {
    std::uint8_t face = 0;
    std::uint16_t index = 0;
    std::uint16_t pixels = 0;             // the size of the letters
    std::uint8_t grown = 0, blurred = 0;  // in half pixels
    bool isHollow = false;                // without the letter itself
};

// All fonts, and the glyph cache. HarfBuzz shapes the text, FreeType rasterises the glyphs.
class Fonts {
public:
    // Says in the log which files are missing. A font without any file is an error.
    Fonts(FontSettings settings, Sheets& sheets);
    ~Fonts();

    struct Font {
        std::vector<std::uint8_t> faces;
        float ascent, descent;  // of a line, in parts of the size
    };
    // A name that nobody knows gives the first font.
    const Font& font(std::string_view name, bool isBold) const;

    // Which face of a font has a character. What joins its neighbour, such as an accent, stays in its face.
    std::uint8_t faceFor(const Font& font, char32_t character, std::uint8_t before) const;

    struct Shaped {
        std::uint32_t place;  // of its character in the text
        std::uint16_t index;
        float x, y, advance;  // in parts of the size
    };
    // Text shaping: the glyphs of a run of text, from left to right. The result holds until the next call.
    const std::vector<Shaped>& shape(std::uint8_t face, std::string_view text, std::uint32_t begin, std::uint32_t end,
                                     bool isRightToLeft);

    // Draws a letter if it is new, and puts it on the sheets. The reference holds as long as these keep their age.
    const Glyph& glyph(const GlyphShape& shape);
    unsigned age() const { return _sheets.age(); }

private:
    struct Face;

    std::uint8_t open(const std::string& file, float weight);
    bool load(Face& face, const std::string& file) const;

    struct Letter {
        Glyph glyph;
        std::vector<std::uint8_t> cover;  // kept, because growing a letter takes far longer than putting it on a sheet
        unsigned age = 0;                 // of the sheets that it was last put on
    };
    Letter draw(const GlyphShape& shape) const;
    Patch put(const Letter& letter);

    struct Library;
    std::unique_ptr<Library> _library;
    FontSettings _settings;
    std::vector<std::unique_ptr<Face>> _faces;
    struct Named {
        std::string name;
        Font regular, bold;
    };
    std::vector<Named> _fonts;

    Sheets& _sheets;
    unsigned _age = 0;
    std::unordered_map<std::uint64_t, Letter> _letters;
    std::vector<Shaped> _shaped;
};

}  // namespace platform
