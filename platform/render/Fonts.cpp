#include "platform/render/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_MULTIPLE_MASTERS_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <harfbuzz/hb.h>
#include <set>
#include <span>
#include <stdexcept>

#include "platform/scene/Log.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(FontFiles, (), (regular, bold, weight))
BOOST_DESCRIBE_STRUCT(FontInstance, (), (file, wght))
BOOST_DESCRIBE_STRUCT(FontSettings, (), (folders, equals, fonts))
const Type& typeOf(const FontFiles*) { return record<FontFiles>("FontFiles"); }
const Type& typeOf(const FontInstance*) { return record<FontInstance>("FontInstance"); }
const Type& typeOf(const FontSettings*) { return record<FontSettings>("FontSettings"); }

struct Fonts::Library {
    FT_Library letters = nullptr;
    FT_Stroker stroker = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();

    Library() {
        if (FT_Init_FreeType(&letters) || FT_Stroker_New(letters, &stroker))
            throw std::runtime_error("the font library doesn't start");
    }
    ~Library() {
        hb_buffer_destroy(buffer);
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(letters);
    }
};

struct Fonts::Face {
    std::string file;
    float weight;
    FT_Face letters = nullptr;
    hb_font_t* shapes = nullptr;
    float unit = 1;  // of the font's own measures, in parts of the size

    ~Face() {
        hb_font_destroy(shapes);
        FT_Done_Face(letters);
    }
};

namespace {

// What belongs to the character before it: accents, joiners and marks that choose its form.
bool isJoined(char32_t c) {
    return (c >= 0x300 && c < 0x370) || (c >= 0x200C && c < 0x2010) || (c >= 0x202A && c < 0x202F) ||
           (c >= 0x2060 && c < 0x2070) || (c >= 0xFE00 && c < 0xFE10) || c <= ' ';
}

// Whether a contour is a counter (the hole of an "o") that closes when the letter grows by the radius.
bool isClosedBy(std::span<const FT_Vector> contour, bool isInkClockwise, FT_Fixed radius) {
    double area = 0, perimeter = 0;  // the shoelace formula: positive for counterclockwise
    for (std::size_t i = 0; i < contour.size(); ++i) {
        const FT_Vector from = contour[i], to = contour[(i + 1) % contour.size()];
        area += double(from.x * to.y - to.x * from.y) / 2;
        perimeter += std::hypot(double(to.x - from.x), double(to.y - from.y));
    }
    const auto [left, right] = std::ranges::minmax(contour, {}, &FT_Vector::x);
    const auto [low, high] = std::ranges::minmax(contour, {}, &FT_Vector::y);
    const double inradius =
        std::min(2 * std::abs(area) / perimeter, double(std::min(right.x - left.x, high.y - low.y)) / 2);
    return (area > 0) == isInkClockwise && inradius <= double(radius);
}

// The stroker turns such a counter inside out, and the background would shine through the outline there.
void fillClosingCounters(FT_Outline& outline, FT_Fixed radius) {
    const bool isInkClockwise = FT_Outline_Get_Orientation(&outline) == FT_ORIENTATION_TRUETYPE;
    short points = 0, contours = 0;  // that are kept
    for (int i = 0, begin = 0, end; i < outline.n_contours; ++i, begin = end) {
        end = outline.contours[i] + 1;
        if (isClosedBy({outline.points + begin, outline.points + end}, isInkClockwise, radius)) continue;
        for (int point = begin; point < end; ++point, ++points) {
            outline.points[points] = outline.points[point];
            outline.tags[points] = outline.tags[point];
        }
        outline.contours[contours++] = short(points - 1);
    }
    outline.n_points = points;
    outline.n_contours = contours;
}

}  // namespace

Fonts::Fonts(FontSettings settings, Sheets& sheets)
    : _library(std::make_unique<Library>()), _settings(std::move(settings)), _sheets(sheets) {
    for (const auto& [name, files] : _settings.fonts) {
        auto load = [&](const std::vector<std::string>& list, float weight) {
            Font font{};
            for (const std::string& file : list)
                if (std::uint8_t face = open(file, weight); face != 255) font.faces.push_back(face);
            if (font.faces.empty())
                throw std::runtime_error("none of the files of the font '" + name + "' is installed");
            const Face& first = *_faces[font.faces[0]];
            font.ascent = float(first.letters->ascender) * first.unit;
            font.descent = float(-first.letters->descender) * first.unit;
            return font;
        };
        Font regular = load(files.regular, files.weight);
        // A font without a bold sister gets one out of its own letters.
        Font bold = files.bold.empty() ? load(files.regular, files.weight + 0.04f) : load(files.bold, files.weight);
        _fonts.push_back({name, std::move(regular), std::move(bold)});
    }
    if (_fonts.empty()) throw std::runtime_error("the settings name no font");
}

Fonts::~Fonts() { _faces.clear(); }

std::uint8_t Fonts::open(const std::string& file, float weight) {
    for (std::size_t i = 0; i < _faces.size(); ++i)
        if (_faces[i]->file == file && _faces[i]->weight == weight) return std::uint8_t(i);
    auto face = std::make_unique<Face>(file, weight);
    if (!load(*face, file)) {
        const FontInstance* equal = _settings.equals.find(file);
        if (!equal || !load(*face, equal->file)) {
            log(LogLevel::Warning, "The font file " + file + " is not installed.");
            return 255;
        }
        const hb_variation_t wght{HB_TAG('w', 'g', 'h', 't'), equal->wght};
        hb_font_set_variations(face->shapes, &wght, 1);
        FT_Fixed axis = std::lround(equal->wght * 0x10000);
        FT_Set_Var_Design_Coordinates(face->letters, 1, &axis);
    }
    if (_faces.size() == 255) throw std::runtime_error("more than 255 font files");
    _faces.push_back(std::move(face));
    return std::uint8_t(_faces.size() - 1);
}

bool Fonts::load(Face& face, const std::string& file) const {
    for (const std::string& folder : _settings.folders) {
        std::string path = std::filesystem::path(folder) / file;
        if (FT_New_Face(_library->letters, path.c_str(), 0, &face.letters)) continue;
        hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
        hb_face_t* shapes = hb_face_create(blob, 0);
        face.shapes = hb_font_create(shapes);
        face.unit = 1 / float(hb_face_get_upem(shapes));
        hb_face_destroy(shapes);
        hb_blob_destroy(blob);
        return true;
    }
    return false;
}

const Fonts::Font& Fonts::font(std::string_view name, bool isBold) const {
    auto found = std::ranges::find(_fonts, name, &Named::name);
    if (found == _fonts.end()) {
        found = _fonts.begin();
        static std::set<std::string, std::less<>> missed;  // each is worth one line
        if (missed.emplace(name).second) log(LogLevel::Warning, "there is no font " + std::string(name));
    }
    return isBold ? found->bold : found->regular;
}

std::uint8_t Fonts::faceFor(const Font& font, char32_t character, std::uint8_t before) const {
    if (isJoined(character) && std::find(font.faces.begin(), font.faces.end(), before) != font.faces.end())
        return before;
    hb_codepoint_t index;
    for (std::uint8_t face : font.faces)
        if (hb_font_get_nominal_glyph(_faces[face]->shapes, character, &index)) return face;
    return font.faces[0];
}

const std::vector<Fonts::Shaped>& Fonts::shape(std::uint8_t id, std::string_view text, std::uint32_t begin,
                                               std::uint32_t end, bool isRightToLeft) {
    const Face& face = *_faces[id];
    hb_buffer_t* buffer = _library->buffer;
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), int(text.size()), begin, int(end - begin));
    hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(face.shapes, buffer, nullptr, 0);

    unsigned count;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    _shaped.clear();
    for (unsigned i = 0; i < count; ++i) {
        const hb_glyph_position_t& at = positions[i];
        float more = at.x_advance > 0 ? face.weight : 0;
        _shaped.push_back({infos[i].cluster, std::uint16_t(infos[i].codepoint),
                           float(at.x_offset) * face.unit + more / 2, float(at.y_offset) * face.unit,
                           float(at.x_advance) * face.unit + more});
    }
    return _shaped;
}

const Glyph& Fonts::glyph(const GlyphShape& shape) {
    if (_age != _sheets.age()) {
        _age = _sheets.age();
        // Two screens take turns, so what the one before last has shown is likely to come back.
        std::erase_if(_letters, [this](const auto& known) { return known.second.age + 2 < _age; });
    }
    std::uint64_t key = std::uint64_t(shape.isHollow) << 56 | std::uint64_t(shape.face) << 48 |
                        std::uint64_t(shape.index) << 32 | std::uint64_t(shape.pixels) << 16 |
                        std::uint64_t(shape.grown) << 8 | shape.blurred;
    auto [place, isNew] = _letters.try_emplace(key);
    Letter& letter = place->second;
    if (isNew) letter = draw(shape);
    if (letter.age != _age && !letter.cover.empty()) letter.glyph.patch = put(letter);
    letter.age = _age;
    return letter.glyph;
}

Patch Fonts::put(const Letter& letter) {
    Pixels pixels(int(letter.glyph.width), int(letter.glyph.height));
    std::ranges::transform(letter.cover, pixels.words.begin(),
                           [](std::uint8_t part) { return 0xFFFFFF | std::uint32_t(part) << 24; });
    return _sheets.add(pixels);
}

Fonts::Letter Fonts::draw(const GlyphShape& shape) const {
    const Face& face = *_faces[shape.face];
    float size = shape.pixels;
    FT_Set_Char_Size(face.letters, 0, FT_F26Dot6(size * 64), 72, 72);
    if (FT_Load_Glyph(face.letters, shape.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    auto render = [&](int grown, const auto& use) {
        FT_Glyph letter;
        if (FT_Get_Glyph(face.letters->glyph, &letter)) return;
        // Growing rounds the corners, so that bolder letters also look softer.
        if (auto radius = FT_Fixed(float(grown) * 32 + face.weight / 2 * size * 64); radius > 0) {
            if (letter->format == FT_GLYPH_FORMAT_OUTLINE)
                fillClosingCounters(reinterpret_cast<FT_OutlineGlyph>(letter)->outline, radius);
            FT_Stroker_Set(_library->stroker, radius, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_StrokeBorder(&letter, _library->stroker, false, true);
        }
        if (FT_Glyph_To_Bitmap(&letter, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
            auto* drawn = reinterpret_cast<FT_BitmapGlyph>(letter);
            use(drawn->bitmap, drawn->left, drawn->top);
        }
        FT_Done_Glyph(letter);
    };

    int edge = shape.blurred, left = 0, top = 0, width = 0, height = 0;
    std::vector<float> cover;
    render(shape.grown, [&](const FT_Bitmap& bitmap, int bitmapLeft, int bitmapTop) {
        if (bitmap.width == 0 || bitmap.rows == 0) return;
        left = bitmapLeft - edge;
        top = bitmapTop + edge;
        width = int(bitmap.width) + 2 * edge;
        height = int(bitmap.rows) + 2 * edge;
        cover.resize(std::size_t(width * height));
        for (int y = 0; y < int(bitmap.rows); ++y)
            for (int x = 0; x < int(bitmap.width); ++x)
                cover[std::size_t((y + edge) * width + x + edge)] = bitmap.buffer[y * bitmap.pitch + x];
    });
    if (cover.empty()) return {};
    if (shape.isHollow)
        render(0, [&](const FT_Bitmap& bitmap, int bitmapLeft, int bitmapTop) {
            for (int y = 0; y < int(bitmap.rows); ++y)
                for (int x = 0; x < int(bitmap.width); ++x)
                    cover[std::size_t((top - bitmapTop + y) * width + bitmapLeft - left + x)] *=
                        1 - float(bitmap.buffer[y * bitmap.pitch + x]) / 255;
        });
    if (edge > 1)
        for (int i = 0; i < 2; ++i) blur(cover, width, height, edge / 2);

    Letter letter{{{}, float(left), float(top - height), float(width), float(height)}, {}};
    letter.cover.resize(cover.size());
    std::ranges::transform(cover, letter.cover.begin(), [](float part) { return std::uint8_t(std::lround(part)); });
    return letter;
}

}  // namespace platform
