#include "platform/render/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "platform/text/Bidi.h"
#include "platform/text/Utf8.h"

namespace platform {

namespace {

std::optional<Colour> readColour(std::string_view text) {
    std::uint32_t number = 0;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if (text.size() == 7) number = number << 8 | 255;
    auto part = [&](int shift) { return float(number >> shift & 255) / 255; };
    return Colour{part(24), part(16), part(8), part(0)};
}

// Chinese, Japanese and Korean are broken between any two characters.
bool isIdeograph(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x40000);
}

// What may not begin a line.
bool isClosing(char32_t c) {
    static constexpr char32_t closing[] =
        U"\u3001\u3002\uFF0C\uFF0E\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u300D\u300F\u3011\u30FC\u3063\u30C3";
    return std::find(std::begin(closing), std::end(closing) - 1, c) != std::end(closing) - 1;
}

bool mayBreak(char32_t before, char32_t after) {
    if (after == ' ') return false;  // blanks stay with the line that they end
    if (before == ' ' || before == 0x200B || before == '-') return true;
    return (isIdeograph(before) || isIdeograph(after)) && !isClosing(after);
}

}  // namespace

void TextLayout::set(Fonts& fonts, std::string_view text, const TextStyle& style, float width) {
    _style = style;
    _letters.clear();
    _lines.clear();
    _size = {};
    for (Drawn& drawn : _drawn) drawn.density = 0;
    readTags(text);
    if (_text.empty()) return;

    for (std::uint32_t begin = 0; begin <= _text.size();) {
        auto end = std::uint32_t(std::min(_text.find('\n', begin), _text.size()));
        breakLines(fonts, begin, end, width);
        begin = end + 1;
    }

    float whole = width > 0 ? width : _size.x;
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        const Line& line = _lines[i];
        std::size_t end = i + 1 < _lines.size() ? _lines[i + 1].firstLetter : _letters.size();
        bool isRight = _style.align == Align::Right || (_style.align == Align::Left && line.isRightToLeft);
        float shift = (whole - line.width) * (_style.align == Align::Centre ? 0.5f : isRight ? 1.0f : 0.0f);
        for (std::size_t k = line.firstLetter; k < end; ++k) _letters[k].x += shift;
    }
    _size.x = whole;
}

void TextLayout::fit(Fonts& fonts, std::string_view text, TextStyle style, Vec2 box, float smallest) {
    float largest = style.size;
    auto fits = [&](float size) {
        style.size = size;
        set(fonts, text, style, box.x);
        return _size.y <= box.y &&
               std::all_of(_lines.begin(), _lines.end(), [&](const Line& line) { return line.width <= box.x; });
    };
    if (fits(largest)) return;
    float low = std::min(smallest, largest), high = largest;
    while (high - low > 0.5f) {
        float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    fits(low);
}

// Takes the tags out and notes from where on they hold.
void TextLayout::readTags(std::string_view text) {
    _text.clear();
    _colours.clear();
    _formats.assign(1, {0, _style.size, _style.bold, -1});
    std::vector<Format> open;
    while (!text.empty()) {
        std::size_t begin = std::min(text.find('<'), text.size());
        _text += text.substr(0, begin);
        text.remove_prefix(begin);
        std::size_t end = text.find('>');
        if (end != text.npos && readTag(text.substr(1, end - 1), open)) {
            text.remove_prefix(end + 1);
        } else if (!text.empty()) {
            _text += '<';
            text.remove_prefix(1);
        }
    }
}

bool TextLayout::readTag(std::string_view tag, std::vector<Format>& open) {
    Format format = _formats.back();
    if (tag == "/b" || tag == "/size" || tag == "/color") {
        if (open.empty()) return false;
        format = open.back();
        open.pop_back();
    } else {
        open.push_back(format);
        if (tag == "b") {
            format.isBold = true;
        } else if (auto colour = tag.starts_with("color=") ? readColour(tag.substr(6)) : std::nullopt) {
            format.colour = std::int16_t(_colours.size());
            _colours.push_back(*colour);
        } else if (!tag.starts_with("size=") ||
                   std::from_chars(tag.data() + 5, tag.data() + tag.size(), format.size).ptr !=
                       tag.data() + tag.size()) {
            open.pop_back();
            return false;
        }
    }
    format.begin = std::uint32_t(_text.size());
    if (_formats.back().begin == format.begin) _formats.pop_back();
    _formats.push_back(format);
    return true;
}

const TextLayout::Format& TextLayout::formatAt(std::uint32_t place) const {
    auto behind = std::upper_bound(_formats.begin(), _formats.end(), place,
                                   [](std::uint32_t at, const Format& format) { return at < format.begin; });
    return *(behind - 1);
}

// Cuts a stretch of one direction into pieces of one font file and one format, and shapes them from left to right.
template <class Use>
void TextLayout::walk(Fonts& fonts, std::uint32_t begin, std::uint32_t end, bool isRightToLeft, const Use& use) const {
    struct Piece {
        std::uint32_t begin;
        std::uint8_t face;
    };
    std::vector<Piece> pieces;
    for (std::size_t at = begin; at < end;) {
        auto place = std::uint32_t(at);
        char32_t character = nextCharacter(_text, at);
        const Format& format = formatAt(place);
        std::uint8_t face =
            fonts.faceFor(fonts.font(_style.font, format.isBold), character, pieces.empty() ? 255 : pieces.back().face);
        if (pieces.empty() || face != pieces.back().face || format.begin == place) pieces.push_back({place, face});
    }
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        std::size_t which = isRightToLeft ? pieces.size() - 1 - i : i;
        std::uint32_t behind = which + 1 < pieces.size() ? pieces[which + 1].begin : end;
        const Piece& piece = pieces[which];
        use(formatAt(piece.begin), piece.face, fonts.shape(piece.face, _text, piece.begin, behind, isRightToLeft));
    }
}

float TextLayout::measure(Fonts& fonts, std::uint32_t begin, std::uint32_t end) const {
    float width = 0;
    walk(fonts, begin, end, false, [&](const Format& format, std::uint8_t, const auto& letters) {
        for (const Fonts::Shaped& letter : letters) width += letter.advance * format.size;
    });
    return width;
}

void TextLayout::breakLines(Fonts& fonts, std::uint32_t paragraph, std::uint32_t end, float width) {
    Bidi bidi(std::string_view(_text).substr(paragraph, end - paragraph));
    if (width <= 0 || measure(fonts, paragraph, end) <= width) {
        addLine(fonts, bidi, paragraph, paragraph, end);
        return;
    }
    auto withoutBlanks = [&](std::uint32_t from, std::uint32_t to) {
        while (to > from && _text[to - 1] == ' ') --to;
        return to;
    };
    // Words are measured one by one; a word that is wider than a line is cut where the line ends.
    std::uint32_t line = paragraph, word = paragraph;
    float taken = 0;
    for (std::size_t at = paragraph; at < end;) {
        char32_t character = nextCharacter(_text, at);
        auto place = std::uint32_t(at);
        std::size_t ahead = at;
        if (at < end && !mayBreak(character, nextCharacter(_text, ahead))) continue;

        if (taken + measure(fonts, word, withoutBlanks(word, place)) > width && word > line) {
            addLine(fonts, bidi, paragraph, line, word);
            line = word;
            taken = 0;
        }
        while (measure(fonts, line, withoutBlanks(line, place)) > width && line == word) {
            std::size_t cut = line;
            nextCharacter(_text, cut);
            for (std::size_t longer = cut; longer < place && measure(fonts, line, std::uint32_t(longer)) <= width;) {
                cut = longer;
                nextCharacter(_text, longer);
            }
            if (cut >= place) break;
            addLine(fonts, bidi, paragraph, line, std::uint32_t(cut));
            line = word = std::uint32_t(cut);
        }
        taken += measure(fonts, word, place);
        word = place;
    }
    if (line < end) addLine(fonts, bidi, paragraph, line, end);
}

void TextLayout::addLine(Fonts& fonts, const Bidi& bidi, std::uint32_t paragraph, std::uint32_t begin,
                         std::uint32_t end) {
    while (end > begin && _text[end - 1] == ' ') --end;
    const Fonts::Font& font = fonts.font(_style.font, _style.bold);
    float size = formatAt(begin).size;
    for (const Format& format : _formats)
        if (format.begin > begin && format.begin < end) size = std::max(size, format.size);

    Line line{std::uint32_t(_letters.size()), 0, bidi.rightToLeft()};
    float height = size * (font.ascent + font.descent) * (_lines.empty() ? 1 : _style.spacing);
    _size.y += height;
    float base = -_size.y + size * font.descent;
    std::vector<TextRun> runs;
    bidi.line(begin - paragraph, end - paragraph, runs);
    for (const TextRun& run : runs)
        walk(fonts, paragraph + run.begin, paragraph + run.end, run.rightToLeft,
             [&](const Format& format, std::uint8_t face, const auto& letters) {
                 for (const Fonts::Shaped& letter : letters) {
                     _letters.push_back({{face, letter.index},
                                         line.width + letter.x * format.size,
                                         base + letter.y * format.size,
                                         format.size,
                                         format.colour});
                     line.width += letter.advance * format.size;
                 }
             });
    _size.x = std::max(_size.x, line.width);
    _lines.push_back(line);
}

const std::vector<TextLayout::Quad>& TextLayout::quads(Fonts& fonts, Layer layer, const TextStyle& style,
                                                       float density) {
    auto halfPixels = [&](float length) {
        return std::uint8_t(std::clamp(std::lround(length * density * 2), 0l, 255l));
    };
    std::uint8_t grown = layer == Face ? 0 : halfPixels(style.outlineWidth);
    std::uint8_t blurred = layer == Underlay ? halfPixels(style.underlayBlur) : 0;

    Drawn& drawn = _drawn[layer];
    if (drawn.density == density && drawn.age == fonts.age() && drawn.grown == grown && drawn.blurred == blurred)
        return drawn.quads;
    drawn.density = density;
    drawn.age = fonts.age();
    drawn.grown = grown;
    drawn.blurred = blurred;
    drawn.quads.clear();
    for (const Letter& letter : _letters) {
        GlyphShape shape = letter.shape;
        shape.pixels = std::uint16_t(std::clamp(std::ceil(letter.size * density), 1.0f, 1000.0f));
        shape.grown = grown;
        shape.blurred = blurred;
        const Glyph& glyph = fonts.glyph(shape);
        if (!glyph.patch.sheet) continue;
        float unit = letter.size / shape.pixels;
        drawn.quads.push_back({glyph.patch, letter.x + glyph.left * unit, letter.y + glyph.bottom * unit,
                               glyph.width * unit, glyph.height * unit, letter.colour});
    }
    return drawn.quads;
}

}  // namespace platform
