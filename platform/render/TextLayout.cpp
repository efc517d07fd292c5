#include "platform/render/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <tuple>

#include "platform/data/Number.h"
#include "platform/data/Utf8.h"
#include "platform/text/Bidi.h"

namespace platform {

BOOST_DESCRIBE_ENUM(Align, Left, Centre, Right)
BOOST_DESCRIBE_STRUCT(TextStyle, (),
                      (font, size, bold, align, spacing, colour, outline, outlineWidth, underlay, underlayOffset,
                       underlayBlur, hasTags))
const Type& typeOf(const Align*) { return enumeration<Align>("Align"); }
const Type& typeOf(const TextStyle*) { return record<TextStyle>("TextStyle"); }

namespace {

std::optional<float> readSize(std::string_view text) {
    const auto size = parseNumber<float>(text);
    return size && *size > 0 ? size : std::nullopt;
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
    if (!isNew(text, style, {width, 0}, 0, width > 0)) return;
    lay(fonts, style.size);
    alignLines(fonts);
}

void TextLayout::fit(Fonts& fonts, std::string_view text, const TextStyle& style, Vec2 box, float smallest,
                     bool wraps) {
    if (!isNew(text, style, box, smallest, wraps)) return;
    auto fits = [&](float size) {
        lay(fonts, size);
        return !_hasCutWords && (wraps || _size.x <= box.x) && _size.y <= box.y;
    };
    if (fits(style.size)) return alignLines(fonts);
    float low = std::min(smallest, style.size), high = style.size;
    while (high - low > style.size / 64) {
        float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    lay(fonts, low);
    alignLines(fonts);
}

bool TextLayout::isNew(std::string_view text, const TextStyle& style, Vec2 box, float smallest, bool wraps) {
    auto form = [](const TextStyle& style) {
        return std::tie(style.font, style.size, style.bold, style.align, style.spacing, style.hasTags);
    };
    if (_order.text == text && _order.box == box && _order.smallest == smallest && _order.wraps == wraps &&
        form(_order.style) == form(style))
        return false;
    _order = {std::string(text), style, box, smallest, wraps};
    return true;
}

void TextLayout::lay(Fonts& fonts, float size) {
    _style = _order.style;
    _style.size = size;
    for (Drawn& drawn : _drawn) drawn.density = 0;
    readTags(_order.text);
    breakParagraphs(fonts, _order.wraps ? _order.box.x : 0);
}

// Once the size is settled.
void TextLayout::alignLines(Fonts& fonts) {
    const float width = _order.wraps ? _order.box.x : 0;
    if (_style.align == Align::Centre && width > 0 && _lines.size() > 1 && !_hasCutWords) balanceLines(fonts, width);

    float whole = width > 0 ? width : _size.x;
    for (Line& line : _lines) {
        bool isRight = _style.align == Align::Right || (_style.align == Align::Left && line.isRightToLeft);
        line.left = (whole - line.width) * (_style.align == Align::Centre ? 0.5f : isRight ? 1.0f : 0.0f);
        for (const Letter& letter : lettersOf(line)) const_cast<Letter&>(letter).x += line.left;
    }
    _size.x = whole;
}

// Bisects for the narrowest width that needs no more lines.
void TextLayout::balanceLines(Fonts& fonts, float width) {
    const std::size_t count = _lines.size();
    float narrow = width / 2, wide = width;
    while (wide - narrow > _style.size / 2) {
        const float middle = (narrow + wide) / 2;
        breakParagraphs(fonts, middle);
        (_lines.size() > count || _hasCutWords ? narrow : wide) = middle;
    }
    breakParagraphs(fonts, wide);
}

void TextLayout::breakParagraphs(Fonts& fonts, float width) {
    _letters.clear();
    _lines.clear();
    _hasCutWords = false;
    _size = {};
    for (std::uint32_t begin = 0; begin <= _text.size();) {
        auto end = std::uint32_t(std::min(_text.find('\n', begin), _text.size()));
        breakLines(fonts, begin, end, width);
        begin = end + 1;
    }
}

// Takes the tags out and notes from where on they hold.
void TextLayout::readTags(std::string_view text) {
    _text.clear();
    _colours.clear();
    _formats.assign(1, {0, _style.size, _style.bold, -1});
    std::vector<Format> open;
    while (!text.empty()) {
        std::size_t begin = _style.hasTags ? std::min(text.find('<'), text.size()) : text.size();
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
        } else if (auto size = tag.starts_with("size=") ? readSize(tag.substr(5)) : std::nullopt) {
            format.size = *size;
        } else {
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
            addLine(fonts, bidi, paragraph, line, withoutBlanks(line, word));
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
            _hasCutWords = true;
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
    const Fonts::Font& font = fonts.font(_style.font, _style.bold);
    float size = formatAt(begin).size;
    for (const Format& format : _formats)
        if (format.begin > begin && format.begin < end) size = std::max(size, format.size);

    float height = size * (font.ascent + font.descent);
    float top = -_size.y - (_lines.empty() ? 0 : height * (_style.spacing - 1));
    float base = top - size * font.ascent;
    _size.y = height - top;
    Line line{begin, end, std::uint32_t(_letters.size()), 0, 0, top, height, bidi.rightToLeft()};
    std::vector<TextRun> runs;
    bidi.line(begin - paragraph, end - paragraph, runs);
    for (const TextRun& run : runs)
        walk(fonts, paragraph + run.begin, paragraph + run.end, run.rightToLeft,
             [&](const Format& format, std::uint8_t face, const auto& letters) {
                 for (const Fonts::Shaped& letter : letters) {
                     float advance = letter.advance * format.size;
                     _letters.push_back({{face, letter.index},
                                         line.width + letter.x * format.size,
                                         base + letter.y * format.size,
                                         format.size,
                                         format.colour,
                                         run.rightToLeft,
                                         letter.place,
                                         line.width,
                                         line.width + advance});
                     line.width += advance;
                 }
             });
    _size.x = std::max(_size.x, line.width);
    _lines.push_back(line);
}

std::span<const TextLayout::Letter> TextLayout::lettersOf(const Line& line) const {
    std::size_t end = &line == &_lines.back() ? _letters.size() : (&line + 1)->firstLetter;
    return std::span(_letters).subspan(line.firstLetter, end - line.firstLetter);
}

// Where a character of a line begins, from the left of the text.
float TextLayout::edge(const Line& line, std::size_t place) const {
    const Letter* nearest = nullptr;  // the one that stands there, or else the last before it
    for (const Letter& letter : lettersOf(line))
        if (letter.place <= place && (!nearest || letter.place > nearest->place)) nearest = &letter;
    if (!nearest) return line.left + (line.isRightToLeft ? line.width : 0);
    bool isBefore = nearest->place == place;
    return line.left + (isBefore != nearest->isRightToLeft ? nearest->from : nearest->to);
}

Rect TextLayout::cursor(std::size_t place) const {
    float width = _style.size / 16;
    if (_lines.empty()) return {-width / 2, -_style.size, width, _style.size};
    const Line* line = &_lines[0];
    for (const Line& next : _lines)
        if (next.begin <= place) line = &next;
    return {edge(*line, place) - width / 2, line->top - line->height, width, line->height};
}

std::size_t TextLayout::placeAt(Vec2 point) const {
    if (_lines.empty()) return 0;
    const Line* line = &_lines[0];
    for (const Line& next : _lines)
        if (next.top > point.y) line = &next;
    std::size_t nearest = line->begin;
    float distance = std::abs(edge(*line, nearest) - point.x);
    for (std::size_t place = line->begin; place < line->end;) {
        nextCharacter(_text, place);
        if (float other = std::abs(edge(*line, place) - point.x); other < distance) {
            distance = other;
            nearest = place;
        }
    }
    return nearest;
}

std::vector<Rect> TextLayout::areas(std::size_t begin, std::size_t end) const {
    std::vector<Rect> areas;
    for (const Line& line : _lines) {
        const Letter* last = nullptr;  // where two directions meet, what belongs together may lie apart
        for (const Letter& letter : lettersOf(line)) {
            if (letter.place < begin || letter.place >= end) continue;
            if (last && last + 1 == &letter)
                areas.back().width += letter.to - letter.from;
            else
                areas.push_back(
                    {line.left + letter.from, line.top - line.height, letter.to - letter.from, line.height});
            last = &letter;
        }
    }
    return areas;
}

const std::vector<TextLayout::Quad>& TextLayout::quads(Fonts& fonts, Layer layer, const TextStyle& style,
                                                       float density) {
    Drawn& drawn = _drawn[layer];
    // As with pictures: letters that grow or shrink a little aren't drawn in every frame.
    if (drawn.density > density * 0.85f && drawn.density < density * 1.6f) density = drawn.density;
    auto halfPixels = [&](float length) {
        return std::uint8_t(std::clamp(std::lround(length * density * 2), 0l, 255l));
    };
    std::uint8_t grown = layer == Face ? 0 : halfPixels(style.outlineWidth);
    std::uint8_t blurred = layer == Underlay ? halfPixels(style.underlayBlur) : 0;
    if (drawn.density == density && drawn.age == fonts.age() && drawn.grown == grown && drawn.blurred == blurred)
        return drawn.quads;
    drawn = {density, fonts.age(), grown, blurred, std::move(drawn.quads)};
    drawn.quads.clear();
    for (const Letter& letter : _letters) {
        GlyphShape shape = letter.shape;
        shape.pixels = std::uint16_t(std::clamp(std::ceil(letter.size * density), 1.0f, 1000.0f));
        shape.grown = grown;
        shape.blurred = blurred;
        shape.isHollow = layer == HollowOutline;
        const Glyph& glyph = fonts.glyph(shape);
        if (!glyph.patch.sheet) continue;
        float unit = letter.size / shape.pixels;
        drawn.quads.push_back({glyph.patch, letter.x + glyph.left * unit, letter.y + glyph.bottom * unit,
                               glyph.width * unit, glyph.height * unit, letter.colour});
    }
    return drawn.quads;
}

}  // namespace platform
